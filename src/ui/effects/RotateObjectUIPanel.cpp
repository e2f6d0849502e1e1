/*
 * Turns an object as the player drags across the panel. Initialize subscribes to the gestures of
 * the InputManager, and a press on the panel sets canRotate, without which their drags are
 * ignored. Deinitialize ends the subscriptions.
 */
#include "ui/effects/RotateObjectUIPanel.h"

#include "app/world/InputManager.h"
#include "core/Get.h"
#include "engine/camera/Camera.h"
#include "engine/input/Gestures.h"
#include "engine/reflect/FieldLists.h"

namespace Runtime {

using engine::vec3;

COMPONENT(RotateObjectUIPanel);

void RotateObjectUIPanel::describe(engine::Fields<RotateObjectUIPanel>& f) {
    OPTIONAL_LIST(RotateObjectUIPanel, rotateTransform)
}

void RotateObjectUIPanel::Initialize() {
    // Without this a second Initialize would subscribe twice and leave the first handlers behind.
    Deinitialize();
    rotateTransform->setLocalRotation(engine::NoRotation);
    prevPos = vec3(0);
    canRotate = false;
    _gestures = Get<InputManager>().TouchInputController();
    _dragStart = _gestures->dragStart.add([this](vec3 position, bool) {
        if (canRotate) prevPos = position;
    });
    _dragUpdate = _gestures->dragUpdate.add([this](vec3, vec3 current, vec3) { OnDragUpdate(current); });
}

void RotateObjectUIPanel::Deinitialize() {
    // Emptying _gestures first makes a repeated call do nothing.
    const engine::Ref<engine::Gestures> gestures = std::exchange(_gestures, nullptr);
    if (!gestures) return;
    gestures->dragStart.remove(_dragStart);
    gestures->dragUpdate.remove(_dragUpdate);
}

void RotateObjectUIPanel::OnDragUpdate(const vec3& position) {
    if (!canRotate) return;
    const vec3 deltaPos = position - std::exchange(prevPos, position);
    const engine::Ref<engine::Camera> camera = engine::mainCamera();
    const vec3 right = camera ? camera->right() : vec3(1, 0, 0);
    // Only movement along the camera's right counts: 10 pixels that way give -10, and a drag at
    // right angles to it gives 0.
    rotateTransform->rotateAround(rotateTransform->up(), -glm::dot(deltaPos, right));
}

}  // namespace Runtime
