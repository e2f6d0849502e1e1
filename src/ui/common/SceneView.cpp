/*
 * Builds a fresh copy of the named template at each enabling, lets the camera inside it draw into
 * a texture that the RawImage shows, and destroys the copy when disabled.
 */
#include "ui/common/SceneView.h"

#include "engine/camera/Camera.h"
#include "engine/frame/Screen.h"
#include "engine/graphics/Image.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Templates.h"

namespace Runtime {

COMPONENT(SceneView);

void SceneView::onEnable() {
    shown_ = engine::the<engine::Templates>().get(scene)->create();
    const engine::Ref<engine::Camera> camera = shown_->findBelow<engine::Camera>(true);
    // Rounded up to whole pixels: 101 at a scale of 0.75 becomes 76.
    camera->targetSize = glm::ceil(camera->targetSize * engine::screen().pixelScale);  // no more than can be seen
    camera->target = engine::RenderTexture::named(scene);
    get<engine::RawImage>()->setTexture(camera->target);
    static int views = 0;  // they must not see each other
    // Places lie 100 apart and repeat after 50 enablings.
    shown_->setLocalPosition({100 * (++views % 50), -1000, 0});
    engine::scene().add(*shown_);
}

void SceneView::onDisable() {
    if (shown_) engine::scene().destroy(*shown_);
    shown_ = nullptr;
}

}  // namespace Runtime
