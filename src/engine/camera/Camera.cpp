/*
 * Converts points between world, viewport and pixels for a view without perspective, and keeps the
 * list of running cameras. The conversions rest on the object's position and rotation, on
 * orthographicSize and on the shape of the target or else the screen. Enabling and disabling
 * maintain the list that mainCamera() searches.
 */
#include "engine/camera/Camera.h"

#include "engine/frame/Screen.h"

namespace engine {

COMPONENT(Camera);

namespace {

std::vector<Camera*>& running() {
    static std::vector<Camera*> cameras;
    return cameras;
}

}  // namespace

void Camera::onCreate() {
    if (target) target->setSize(ivec2(targetSize));
}

void Camera::onEnable() { running().push_back(this); }

void Camera::onDisable() { std::erase(running(), this); }

void Camera::addOverlay(Camera& camera) { overlays_.push_back(&camera); }

void Camera::removeOverlay(const Camera& camera) {
    // Overlays that were destroyed go as well, whichever camera was asked for.
    std::erase_if(overlays_, [&](const Ref<Camera>& overlay) { return !overlay || overlay == &camera; });
}

std::vector<Ref<Camera>> Camera::overlays() const {
    std::vector<Ref<Camera>> shown;
    for (const Ref<Camera>& overlay : overlays_)
        if (overlay && overlay->isRunning()) shown.push_back(overlay);
    return shown;
}

vec2 Camera::pixels() const { return target ? vec2(target->size()) : vec2(screen().width(), screen().height()); }

float Camera::aspect() const { return pixels().x / pixels().y; }

// With a size of 5 and an aspect of 2, a point 5 units to the right gives 5 / 10 * 0.5 + 0.5 =
// 0.75. The depth stays in world units.
vec3 Camera::worldToViewport(const vec3& point) const {
    const vec3 seen = glm::inverse(object().rotation()) * (point - object().position());
    return {seen.x / (orthographicSize * aspect()) * 0.5f + 0.5f, seen.y / orthographicSize * 0.5f + 0.5f, seen.z};
}

vec3 Camera::viewportToWorld(const vec3& point) const {
    const vec3 seen((point.x * 2 - 1) * orthographicSize * aspect(), (point.y * 2 - 1) * orthographicSize, point.z);
    return object().position() + object().rotation() * seen;
}

vec3 Camera::worldToScreen(const vec3& point) const { return worldToViewport(point) * vec3(pixels(), 1); }

vec3 Camera::screenToWorld(const vec3& point) const { return viewportToWorld(point / vec3(pixels(), 1)); }

Ray Camera::screenPointToRay(const vec2& point) const { return {screenToWorld(vec3(point, nearest)), forward()}; }

mat4 Camera::viewProjection() const {
    // The world is left-handed like the screen (x right, y up, z away), so nothing is mirrored on the way.
    mat4 view = glm::mat4_cast(glm::inverse(object().rotation()));
    // The right side is worked out while the last column is still 0, 0, 0, 1, so this is the
    // negated position, rotated.
    view[3] = view * vec4(-object().position(), 1);
    mat4 projection(1);
    projection[0][0] = 1 / (orthographicSize * aspect());
    projection[1][1] = 1 / orthographicSize;
    // Together with the next line this maps a depth of nearest to -1 and farthest to 1.
    projection[2][2] = 2 / (farthest - nearest);
    projection[3][2] = -(farthest + nearest) / (farthest - nearest);
    return projection * view;
}

Ref<Camera> mainCamera() {
    // When several are marked, the one enabled first wins.
    for (Camera* camera : running())
        if (camera->isMain) return camera;
    return nullptr;
}

const std::vector<Camera*>& runningCameras() { return running(); }

}  // namespace engine
