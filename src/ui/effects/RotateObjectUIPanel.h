#pragma once
#include "engine/input/Handlers.h"

namespace engine {
class Gestures;
}

namespace Runtime {

/// A drag that begins on it turns the figure of a preview, a degree for each pixel.
class RotateObjectUIPanel : public engine::Component,
                            public engine::PointerDownHandler,
                            public engine::PointerUpHandler {
public:
    void Initialize();  ///< the figure faces the front again
    void Deinitialize();

    void onPointerDown(const engine::PointerEvent&) override { canRotate = true; }
    void onPointerUp(const engine::PointerEvent&) override { canRotate = false; }
    void onDestroy() override { Deinitialize(); }

    FIELDS(RotateObjectUIPanel, rotateTransform)

private:
    void OnDragUpdate(const engine::vec3& position);

    engine::Ref<engine::Object> rotateTransform;
    bool canRotate = false;
    engine::vec3 prevPos{0};
    engine::Ref<engine::Gestures> _gestures;
    int _dragStart = 0, _dragUpdate = 0;
};

}  // namespace Runtime
