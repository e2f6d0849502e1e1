/*
 * Places, shows and searches scene objects and interface rects, mostly by resetting their local
 * transform or anchors. The helpers keep no state and act on the object they are given.
 * SpawnEffect alone goes on after it returns, as a routine. ScaleLineRenderer is a component that
 * works each time it is updated.
 */
#include "core/util/TransformExtensions.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "engine/animation/Animator.h"
#include "engine/camera/Camera.h"
#include "engine/render/Particles.h"
#include "engine/render/Ribbon.h"

namespace Runtime {

using engine::Object;
using engine::Rect;
using engine::Ref;
using engine::vec2;
using engine::vec3;

COMPONENT(ScaleLineRenderer);

void TransformExtensions::SpawnEffect(vec3 position, std::string effectName, float delay, engine::Token token) {
    engine::run([=]() -> engine::Task<> {
        // The token reaches only this wait; without a delay it plays no part, and the renting does
        // not take it.
        if (delay > 0) co_await engine::delay(delay, token);
        const Ref<Object> effect = co_await Get<PoolManager>().Rent(effectName);
        effect->setPosition(position);
    });
}

// Layer 5 gives 32, a mask with only that bit set.
uint32_t TransformExtensions::GetLayerMaskByName(const std::string& name) { return 1u << engine::layerNamed(name); }

float TransformExtensions::CalculateNormalizedPosition(const Rect& content, const Rect& target) {
    const vec3 place = content.object().toLocal(target.object().position());
    // With a lower edge at -300 and a height of 400, a target at local y 0 gives 0.75. The content
    // needs a height other than 0.
    return std::clamp((place.y - content.low().y) / content.height(), 0.f, 1.f);
}

void TransformExtensions::SetUpVisual(Object& go, bool isUI) {
    go.setLocalPosition(vec3(0));
    go.setLocalScale(1);
    go.setLocalRotation(engine::NoRotation);
    const int layer = engine::layerNamed(isUI ? "UICamera" : "Default");
    // Only objects that carry a renderer change layer; the others below keep theirs.
    for (const Ref<engine::Renderer>& seen : go.findAllBelow<engine::Renderer>(true)) seen->object().setLayer(layer);
}

void TransformExtensions::FitUIParent(Rect& transform) {
    transform.setAnchors(vec2(0), vec2(1));
    // With the anchors on the parent's corners, a size difference of 0 means exactly the parent's
    // size.
    transform.setSizeDiff(vec2(0));
    transform.object().setLocalRotation(engine::NoRotation);
    transform.object().setLocalScale(1);
    transform.setAnchoredPos(vec3(0));
}

void TransformExtensions::SetRectTransformOverScreenInOverlayCameraMode(Rect& rectTransform) {
    // Reaches one unit past the anchors on each side.
    rectTransform.setLowerLeftOffset(vec2(-1));
    rectTransform.setUpperRightOffset(vec2(1));
}

void TransformExtensions::SetAnchorZero(Object& trans, Object& parent) {
    // The parent comes first, because the position, scale and rotation set below are relative to
    // it.
    trans.setParent(&parent, false);
    if (Rect* rect = Rect::of(trans))
        rect->setAnchoredPos(vec3(0));
    else
        trans.setLocalPosition(vec3(0));
    trans.setLocalScale(1);
    trans.setLocalRotation(engine::NoRotation);
    trans.setActive(true);
}

Ref<Object> TransformExtensions::TryFindChildGameObjectWithName(const Object& self, std::string_view name) {
    if (const Ref<Object> child = self.childNamed(name)) return child;
    // Each child's whole subtree is searched before the next child's, so a deep match under the
    // first wins over a shallow one under the second.
    for (const Ref<Object>& child : self.childList())
        if (const Ref<Object> found = TryFindChildGameObjectWithName(*child, name)) return found;
    return nullptr;
}

bool TransformExtensions::FitThePanelInsideTheCameraView(Rect& self, float offSetToTheScreenViewEdge,
                                                         float comparedOffet) {
    const Ref<engine::Camera> camera = engine::mainCamera();
    const bool right = camera->worldToViewport(self.object().position()).x >= 0.5f;
    // Only the corner on the panel's own half of the view is tested.
    const vec3 corner = self.worldCorners()[right ? 3 : 0];
    vec3 seen = camera->worldToViewport(corner);
    seen.x = std::clamp(seen.x, 0.f, 1.f);
    // Clamping changed x alone and kept the depth, so a corner already in view gives practically
    // no move.
    vec3 move = camera->viewportToWorld(seen) - corner;
    const float toEdge = right ? 1 - seen.x : seen.x;
    // The comparison is in shares of the view's width, the extra push in world units. A right
    // corner seen at 1.2 is clamped to 1, so its distance is 0 and it is pushed further left.
    if (toEdge <= comparedOffet) move.x += right ? -offSetToTheScreenViewEdge : offSetToTheScreenViewEdge;
    self.object().setPosition(self.object().position() + move);
    return right;
}

void TransformExtensions::SetActive(const std::vector<engine::Ref<engine::Object>>& objects, bool isActive) {
    for (const engine::Ref<engine::Object>& object : objects) object->setActive(isActive);
}

void TransformExtensions::SetAnimation(engine::Animator& animator, const std::string& anim, float speed) {
    // The speed belongs to the animator and stays set after this animation.
    animator.speed = speed;
    animator.update(0);
    animator.play(anim, 0);
}

void ScaleLineRenderer::describe(engine::Fields<ScaleLineRenderer>& f) {
    // The class assigns none of these itself; the parent and the line must be filled in before the
    // first update uses them.
    f.field<&ScaleLineRenderer::_originalWidth>("_originalWidth");
    f.field<&ScaleLineRenderer::_parent>("_parent");
    f.field<&ScaleLineRenderer::_lineRenderer>("_lineRenderer");
}

void ScaleLineRenderer::onUpdate() {
    const vec3 scale = _parent->worldScale();
    // Takes the mean of the three axes: a scale of 2, 2, 1 and an original width of 0.3 give 0.5.
    _lineRenderer->setWidthFactor((scale.x + scale.y + scale.z) / 3 * _originalWidth);
}

}  // namespace Runtime
