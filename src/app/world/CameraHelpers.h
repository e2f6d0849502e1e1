#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Camera;
class Canvas;
}  // namespace engine

namespace Runtime {

/// Panels that lie in the world and must be aimed at the camera that shows it.
class IWorldPanel {
public:
    virtual ~IWorldPanel() = default;
    virtual void SetUpCameraForCanvas(const engine::Ref<engine::Camera>& camera) = 0;
};

/// Aims its canvas at the main camera.
class CameraGetter : public engine::Component, public IWorldPanel {
public:
    void SetCamera(const engine::Ref<engine::Camera>& camera);
    void SetUpCameraForCanvas(const engine::Ref<engine::Camera>& camera) override { SetCamera(camera); }

    void onEnable() override;

    static void describe(engine::Fields<CameraGetter>& f);

private:
    engine::Ref<engine::Canvas> _canvas;
};

ENUM(LookAtCameraMode, int32_t, LookAt, LookAtInverted, CameraForward, CameraForwardInverted)

/// Turns its object to the main camera, when it is shown or all the time.
class LookAtCamera : public engine::Component {
public:
    using Mode = LookAtCameraMode;
    void UpdateRotate();

    void onEnable() override { UpdateRotate(); }
    void onLateUpdate() override;

    FIELDS(LookAtCamera, _mode, _shouldUpdate)

private:
    Mode _mode = Mode::LookAt;
    bool _shouldUpdate = false;
};

/// Aims everything anew when another camera becomes the main one.
class CameraChangeDetector : public engine::Component {
public:
    void onStart() override { AimAll(); }
    void onUpdate() override;

    static void describe(engine::Fields<CameraChangeDetector>& f);

private:
    void AimAll();

    engine::Ref<engine::Camera> currentMainCamera;
    engine::Ref<engine::Canvas> uiCanvas;
};

/// Makes a camera show so many units of the world's width on every screen.
class CameraFixedWidth : public engine::Component {
public:
    void onStart() override;

    static void describe(engine::Fields<CameraFixedWidth>& f);

private:
    float _screenWidth = 10;
    engine::Ref<engine::Camera> _camera;
};

}  // namespace Runtime
