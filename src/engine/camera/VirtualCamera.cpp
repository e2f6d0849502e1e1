/*
 * Lets the virtual camera that was enabled last place the main camera; when it is disabled, the
 * one enabled before it takes over.
 */
#include "engine/camera/VirtualCamera.h"

#include "engine/camera/Camera.h"

namespace engine {

COMPONENT(VirtualCamera);

namespace {

std::vector<VirtualCamera*>& virtualCameras() {
    static std::vector<VirtualCamera*> cameras;
    return cameras;
}

}  // namespace

void VirtualCamera::onEnable() { virtualCameras().push_back(this); }

void VirtualCamera::onDisable() { std::erase(virtualCameras(), this); }

void VirtualCamera::moveMainCamera() {
    vec3 place = follow ? follow->position() + followOffset : object().position();
    if (confiner && confiner->confines()) {
        const Bounds bounds = confiner->worldBounds();
        // With bounds from 0 to 10 on x, a target at 13 leaves the camera at 10.
        place = glm::clamp(place, bounds.low, bounds.high);
    }
    // The rig itself moves too, even when there is no main camera.
    object().setPosition(place);
    const Ref<Camera> camera = mainCamera();
    if (!camera) return;
    camera->object().setPosition(place);
    camera->object().setRotation(object().rotation());
    camera->orthographicSize = orthographicSize;
}

void stepVirtualCamera() {
    if (!virtualCameras().empty()) virtualCameras().back()->moveMainCamera();
}

}  // namespace engine
