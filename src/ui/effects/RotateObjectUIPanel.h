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
    engine::Ref<engine::Object> rotateTransform;  ///< a preview beside it sets its own

    void Initialize();  ///< the figure faces the front again
    void Deinitialize();

    void onPointerDown(const engine::PointerEvent&) override { canRotate = true; }
    void onPointerUp(const engine::PointerEvent&) override { canRotate = false; }
    void onDestroy() override { Deinitialize(); }

    static void describe(engine::Fields<RotateObjectUIPanel>& f);

private:
    void OnDragUpdate(const engine::vec3& position);

    bool canRotate = false;
    engine::vec3 prevPos{0};
    engine::Ref<engine::Gestures> _gestures;
    int _dragStart = 0, _dragUpdate = 0;
};

}  // namespace Runtime
