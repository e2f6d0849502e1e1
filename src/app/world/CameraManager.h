#pragma once
#include "core/messages/SceneMessages.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {
class Camera;
class VirtualCamera;
}  // namespace engine

namespace Runtime {

/// The camera of the stall world: as wide as the stage, whatever the shape of the screen.
class CameraManager : public engine::Component {
public:
    void Initialize();
    /// `unitWidth`: how wide the stage's map is.
    void SetupCamera(float unitWidth);
    void DeInitialize();

    float CorrectSizeCamera() const {
        return _correctSizeCamera;
    }  ///< the size that fits the stage; 0 before the first

    void onEnable() override;
    void onUpdate() override;
    void onDisable() override;

    static void describe(engine::Fields<CameraManager>& f);

private:
    void FitScreen();
    void ZoomTo(float targetSize);
    engine::Task<> StartZoomCamera(float targetSize, engine::Token token);

    float _zoomSpeed = 2;  ///< a zoom takes one second divided by it
    engine::Ref<engine::VirtualCamera> _virtualCamera;
    engine::Ref<engine::Camera> _mainCamera;
    float _unitWidth = 0;
    float _correctSizeCamera = 0;
    engine::CancelSource _cancellationTokenSource;  // of the running zoom
    engine::Subscriptions _subscriptions;
    int _screenListener = 0;
};

}  // namespace Runtime
