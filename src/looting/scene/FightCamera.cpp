/*
 * Sets an orthographic camera on every update so that fighters keep their size and the ground line
 * its place.
 */
#include "looting/scene/FightCamera.h"

#include "engine/camera/Camera.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Object.h"

namespace Runtime {

COMPONENT(FightCamera);

float FightCamera::SeenWidth() const { return width * float(engine::screen().width()) / engine::Screen::LeastWidth; }

void FightCamera::Aim() {
    engine::Camera& camera = *get<engine::Camera>();
    const float height = SeenWidth() / camera.aspect();
    camera.orthographicSize = height / 2;
    const float least = width * engine::Screen::LeastHeight / engine::Screen::LeastWidth;
    // With the default halves, a least height of 10 and a seen height of 12 give 5 + 1 = 6, so the
    // origin lies mid-screen.
    const float above = groundLine * least + extraAbove * (height - least);
    const engine::vec3 offset(0, above - height / 2, -camera.farthest / 2);
    object().setLocalPosition(object().localRotation() * offset);
}

}  // namespace Runtime
