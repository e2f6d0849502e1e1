/*
 * Lends out view instances and plays their transitions. rentView takes an idle instance of the
 * template path or creates one, and keeps it hidden until play draws it. release returns the view
 * to its resting look and then either destroys it or parks it below an inactive root for the next
 * renting. Each view carries a counter, transitions_, by which a newer transition or a release
 * ends an older one that is still waiting for a frame.
 */
#include "engine/windows/Windows.h"

#include "engine/base/TypeName.h"
#include "engine/controls/ScrollView.h"
#include "engine/frame/FrameLoop.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"

namespace engine {
namespace {

// With an alpha of 1, look adds no canvas group to a view that has none.
Transition atOnce() {
    Transition transition;
    transition.alpha = 1;
    return transition;
}

// An eased part of 0 gives the transition's own scale and alpha, 1 the resting look. With a
// transition scale of 0.8 and a part of 0.5 the view stands at 0.9 of its resting scale. Where an
// easing goes beyond 1 the scale follows it, while the opacity stops at its resting value.
void look(View& view, const Transition& transition, float alpha, const vec3& scale, float progress) {
    const float part = ease(transition.easing, progress);
    view.object().setLocalScale(scale * glm::mix(transition.scale, 1.f, part));
    Ref<CanvasGroup> group = view.get<CanvasGroup>();
    if (!group && transition.alpha == 1) return;
    if (!group) group = view.object().add<CanvasGroup>();
    group->setAlpha(alpha * glm::mix(transition.alpha, 1.f, std::min(part, 1.f)));
}

}  // namespace

Task<Ref<View>> Windows::rentView(ViewOptions options, Ref<Object> parent) {
    if (!parent) throw Cancelled();
    Ref<View> view;
    Ref<Object> made;  // nothing else holds it before it is in the scene
    auto& idle = idle_[options.path];
    // The instance released last is tried first; those destroyed while idle are dropped on the
    // way.
    while (!view && !idle.empty()) {
        if (idle.back() && !idle.back()->object().isDying()) view = idle.back();
        idle.pop_back();
    }
    if (!view) {
        if (options.loadAsync && !the<Templates>().isLoaded(options.path)) co_await loadAsset<Template>(options.path);
        if (!parent) throw Cancelled();  // destroyed during the load
        made = create(options.path);
        view = made->get<View>();
    }
    Object& object = view->object();
    object.setLocalScale(view->scale_);
    object.setLocalRotation(view->rotation_);
    // Hidden before it gets its parent and becomes active, so that it isn't drawn until play has
    // applied the first step of the transition.
    Rect::of(object)->setHidden(true);
    // A new instance still has to join the scene, while a pooled one is there already below its
    // idle place and only changes its parent.
    if (made)
        scene().add(object, &*parent);
    else
        object.setParent(&*parent, false);
    Rect::of(object)->setAnchoredPos(view->place_);
    object.setActive(true);
    co_return view;
}

// Stores the template's scale, rotation, place and opacity on the view before a transition can
// alter them; rentView and look go back to these values. The path becomes the key under which
// release files the view.
Ref<Object> Windows::create(const std::string& path) const {
    const Ref<Object> object = the<Templates>().get(path)->create();
    object->setName(path);
    const Ref<View> view = object->get<View>();
    Rect* rect = Rect::of(*object);
    if (!view || !rect) throw InputError("template " + path + " is no window: a view or a rectangle is missing");
    view->path_ = path;
    view->scale_ = object->localScale();
    view->rotation_ = object->localRotation();
    rect->size();  // reads the place from the template
    view->place_ = rect->anchoredPos3D();
    if (const Ref<CanvasGroup> group = object->get<CanvasGroup>()) view->alpha_ = group->opacity();
    return object;
}

void Windows::refuse(View& view, const std::type_info& wanted) {
    // Copied first, because the message needs it after the view's object was given up.
    const std::string path = view.path();
    scene().destroy(view.object());
    throw InputError("template " + path + " is no " + shortTypeName(wanted));
}

/// The next opening begins where the first one did.
static void scrollBack(const View& view) {
    for (const Ref<ScrollView>& list : view.object().findAllBelow<ScrollView>(true)) {
        list->setPosition(Axis::Horizontal, 0);
        list->setPosition(Axis::Vertical, 1);
    }
}

void Windows::release(View& view, const ViewSettings& kind) {
    if (!view.exists() || view.object().isDying()) return;
    view.onReleased();
    // A play that still waits for its next frame sees the changed number and returns without
    // touching the view again.
    ++view.transitions_;
    // A progress of 1 restores the resting scale and opacity, wherever an interrupted transition
    // stopped.
    look(view, atOnce(), view.alpha_, view.scale_, 1);
    view.object().setActive(false);
    if (!kind.pooling) {
        scene().destroy(view.object());
        return;
    }
    scrollBack(view);
    if (!idleRoot_) {
        idleRoot_ = scene().create("idle-windows");
        idleRoot_->setActive(false);
        scene().add(*idleRoot_);
    }
    if (!view.idlePlace_) {
        view.idlePlace_ = scene().create("idle", &*idleRoot_);
        view.idlePlace_->add<Rect>();
    }
    keepPlace(view);
    idle_[view.path()].push_back(&view);
}

void Windows::forgetReleased() {
    // The exchange empties the pool before the first destruction. Each view hangs below its idle
    // place, so destroying that place takes both.
    for (const auto& [path, views] : std::exchange(idle_, {}))
        for (const Ref<View>& view : views)
            if (view && !view->object().isDying()) scene().destroy(*view->idlePlace_);
}

/// Hangs it into an idle rectangle that lies just where its container lies now.
void Windows::keepPlace(View& view) {
    Object& idle = *view.idlePlace_;
    if (const Object* container = view.object().parent()) {
        if (Rect* from = Rect::of(*container)) {
            Rect* to = Rect::of(idle);
            to->setPivot(from->pivot);
            to->setSize(from->size());
        }
        // World values go in as local ones, which fits as long as idleRoot_ itself is neither
        // moved nor scaled.
        idle.setLocalPosition(container->position());
        idle.setLocalRotation(container->rotation());
        idle.setLocalScale(container->worldScale());
    }
    view.object().setParent(&idle, false);
}

void Windows::setTakesTaps(View& view, bool takesTaps) {
    const Ref<CanvasGroup> group = view.get<CanvasGroup>();
    (group ? group : view.object().add<CanvasGroup>())->setInteractable(takesTaps);
}

Task<> Windows::enter(Ref<View> view, bool playAnimation, const ViewSettings& kind, Ref<View> backdrop) {
    // The view's own transition wins over that of its kind.
    const Ref<Transition> transition = view->enterTransition ? view->enterTransition : kind.enter;
    co_await play(view, playAnimation && transition ? *transition : atOnce(), true, backdrop);
    // play merely returns when its view is gone; the exception keeps the caller from going on with
    // it.
    if (!view) throw Cancelled();
}

Task<> Windows::exit(Ref<View> view, bool playAnimation, const ViewSettings& kind, Ref<View> backdrop) {
    // The order is the view's own exit, the exit of its kind, the view's enter, the enter of its
    // kind. Whichever is found runs backwards, since play gets false for enters.
    Ref<Transition> transition = view->exitTransition ? view->exitTransition : kind.exit;
    if (!transition) transition = view->enterTransition ? view->enterTransition : kind.enter;
    return play(view, playAnimation && transition ? *transition : atOnce(), false, backdrop);
}

Task<> Windows::play(Ref<View> view, Transition transition, bool enters, Ref<View> backdrop) {
    if (!view) co_return;
    if (backdrop) {
        Transition fade;
        fade.duration = transition.duration;
        // Without a duration the alpha of 1 leaves the backdrop's opacity alone instead of
        // blanking it.
        fade.alpha = transition.duration > 0 ? 0 : 1;
        run(play(backdrop, fade, enters, nullptr));
    }
    const int number = ++view->transitions_;
    float passed = 0;
    while (true) {
        const float part = transition.duration > 0 ? std::min(passed / transition.duration, 1.f) : 1.f;
        // Applied before the view is unhidden, so its first drawn frame is already the start of
        // the transition. With 0.15 of 0.3 seconds passed, part is 0.5; a leaving view counts down
        // from 1 instead.
        look(*view, transition, view->alpha_, view->scale_, enters ? part : 1 - part);
        if (enters) Rect::of(view->object())->setHidden(false);
        if (part == 1) co_return;
        co_await nextFrame();
        // During the wait the view may have been destroyed, or a later play or release may have
        // taken over.
        if (!view || number != view->transitions_) co_return;
        passed += frameTime().unscaledDelta;
    }
}

}  // namespace engine
