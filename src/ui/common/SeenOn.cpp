/*
 * Takes a world point through the main camera's viewport to the same share of the layer's
 * rectangle.
 */
#include "ui/common/SeenOn.h"

#include "engine/camera/Camera.h"
#include "engine/scene/Object.h"
#include "engine/ui/Rect.h"

namespace Runtime {

engine::vec3 SeenOn(const engine::Object& layer, const engine::vec3& point) {
    const engine::Ref<engine::Camera> camera = engine::mainCamera();
    // Without a camera the point comes back unchanged.
    if (!camera) return point;
    const engine::vec2 seen(camera->worldToViewport(point));
    const engine::Rect& screen = *engine::Rect::of(layer);
    // A share of 0.25 on a width of 1080 starting at -540 gives -270.
    return layer.toWorld(engine::vec3(screen.low() + seen * screen.size(), 0));
}

}  // namespace Runtime
