/*
 * Carries components through their lives and guards the calls to their hooks. A newly enabled one
 * waits in toStart_ until startNew() moves it to running_, the list that update() and lateUpdate()
 * walk. destroy() only notes an object; buryDestroyed() later runs its last hooks, takes it out of
 * the tree and lays its components in buried_, where they rest before letting go of their
 * references. Hooks may change these lists during a walk, so the walks go by index or over copies.
 */
#include "engine/scene/Scene.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"

namespace engine {
namespace {

// An exception ends only the hook that threw it: it is logged under the type and hook name, and
// the caller goes on with the next component.
template <class Hook>
void guarded(Component& component, const char* name, Hook hook) {
    try {
        hook();
    } catch (...) {
        log::exception(shortTypeName(typeid(component)) + "." + name);
    }
}

// Routines may go on reading what was destroyed. So dead components keep what they refer to for this many frames
// more, and longer while a routine of their own waits.
constexpr uint64_t RestingFrames = 600;

// The index is the layer's number, so names are only appended: "UI" stays 1, and the first new
// name gets 4.
std::vector<std::string>& layerNames() {
    static std::vector<std::string> names{"Default", "UI", "UICamera", "Obstacle"};
    return names;
}

}  // namespace

Scene::Scene() : root_(new Object()) {
    root_->name_ = "scene";
    root_->inScene_ = root_->activeInScene_ = true;
}

Scene::~Scene() {
    destroy(*root_);
    buryDestroyed();
    // Here neither age nor a waiting routine delays the end: each grave is emptied.
    while (!buried_.empty()) {
        const Ref<Component> component = std::move(buried_.front().component);
        buried_.pop_front();
        forgetReferences(*component.raw());
    }
}

Ref<Object> Scene::create(std::string name, Object* parent) {
    Ref<Object> object(new Object());
    object->name_ = std::move(name);
    if (parent) object->setParent(parent, false);
    return object;
}

void Scene::add(Object& object, Object* parent) { object.setParent(parent ? parent : root_.raw(), false); }

void Scene::clear() {
    // destroy() only lists the objects, so the burial follows within the same call. It also counts
    // as a frame for those already resting.
    for (const Ref<Object>& object : root_->children()) destroy(*object);
    buryDestroyed();
}

void Scene::destroy(Object& object) {
    if (object.dying_) return;
    object.dying_ = true;
    dying_.push_back(&object);
}

Ref<Object> Scene::findNamed(std::string_view name) const {
    Ref<Object> found;
    root_->visitBelow(false, [&](const Object& object) {
        if (object.name() != name) return false;
        found = const_cast<Object*>(&object);
        return true;
    });
    return found;
}

void Scene::enable(Component& component) {
    const Ref<Component> held(&component);
    // onCreate runs once, even for a component that is switched off. The flag is set before the
    // hook, so a nested call can't repeat it.
    if (!component.created_) {
        component.created_ = true;
        guarded(component, "onCreate", [&] { component.onCreate(); });
    }
    // Tested after onCreate, which may have switched the component or its object off.
    if (!component.enabled_ || component.running_ || !component.object().activeInScene()) return;
    component.running_ = true;
    // Switched off and on before its first start, a component is listed here twice; startNew()
    // skips the second entry by started_. One that has started may still have its place in
    // running_, and queued_ keeps it from being updated twice a frame.
    if (!component.started_)
        toStart_.push_back(held);
    else if (!component.queued_ && (component.wantsUpdate_ || component.wantsLateUpdate_)) {
        component.queued_ = true;
        running_.push_back(held);
    }
    guarded(component, "onEnable", [&] { component.onEnable(); });
}

void Scene::disable(Component& component) {
    // The entry in running_ or toStart_ stays behind; the walks pass over it because running_ is
    // now false.
    if (!component.running_) return;
    component.running_ = false;
    guarded(component, "onDisable", [&] { component.onDisable(); });
}

void Scene::startNew() {
    for (size_t i = 0; i < toStart_.size(); ++i) {  // a start may create more
        // A copy, not a reference into the list: onStart may enable others, and the growing list
        // may move its entries. Those newcomers start in this same pass.
        const Ref<Component> component = toStart_[i];
        // One that is off now is dropped with the list, and enable() lists it again later because
        // started_ is still false.
        if (!component || !component->running_ || component->started_) continue;
        component->started_ = true;
        // Queued whether or not it wants updates; lateUpdate() removes it if it doesn't.
        component->queued_ = true;
        running_.push_back(component);
        guarded(*component, "onStart", [&] { component->onStart(); });
    }
    toStart_.clear();
}

void Scene::update() {
    // The count is fixed first, so what hooks append during this walk is not updated in it. Hooks
    // only append, which keeps the indices valid.
    const size_t count = running_.size();
    for (size_t i = 0; i < count; ++i) {
        Component& component = *running_[i].raw();
        if (!component.running_ || !component.wantsUpdate_) continue;
        const Ref<Component> held(&component);
        guarded(component, "onUpdate", [&] { component.onUpdate(); });
    }
}

void Scene::lateUpdate() {
    const size_t count = running_.size();
    for (size_t i = 0; i < count; ++i) {
        Component& component = *running_[i].raw();
        if (!component.running_ || !component.wantsLateUpdate_) continue;
        const Ref<Component> held(&component);
        guarded(component, "onLateUpdate", [&] { component.onLateUpdate(); });
    }
    // The one place where running_ shrinks. queued_ must change together with the list, or
    // enable() would leave out a component that is gone from it or add one twice.
    std::erase_if(running_, [](const Ref<Component>& component) {
        const bool keep = component.raw()->running_ && (component->wantsUpdate_ || component->wantsLateUpdate_);
        component.raw()->queued_ = keep;
        return !keep;
    });
}

void Scene::tellFocus(bool focused) {
    // The list is a snapshot, and an earlier hook may have switched off a later component, hence
    // the second test.
    for (const Ref<Component>& component : findAll<Component>())
        if (component && component->running_) guarded(*component, "onFocus", [&] { component->onFocus(focused); });
}

void Scene::tellQuit() {
    for (const Ref<Component>& component : findAll<Component>())
        if (component && component->running_) guarded(*component, "onQuit", [&] { component->onQuit(); });
}

void Scene::buryDestroyed() {
    ++frame_;
    // Hooks may destroy more objects. These gather in the emptied dying_ and get a round of their
    // own before the call returns.
    while (!dying_.empty()) {
        const std::vector<Ref<Object>> dying = std::exchange(dying_, {});
        // Tear-downs test whether others exist, so all hooks run before the first thing is gone.
        for (const Ref<Object>& object : dying)
            if (object) object->setActive(false);
        for (const Ref<Object>& object : dying)
            if (object) end(*object);
        for (const Ref<Object>& object : dying)
            if (object) bury(*object);
    }
    forgetLongDead();
}

void Scene::end(Object& object) {
    // Walks copies, as onDestroy may add or remove components and children. An object's own
    // components hear of it before its children's.
    for (const Ref<Component>& component : std::vector(object.components_)) end(*component.raw());
    for (const Ref<Object>& child : object.children()) end(*child.raw());
}

void Scene::end(Component& component) {
    // Without onCreate there is no onDestroy. Clearing the flag also keeps the hook to one call
    // when a child is destroyed in the same round as its parent.
    if (!component.created_) return;
    component.created_ = false;
    guarded(component, "onDestroy", [&] { component.onDestroy(); });
}

void Scene::bury(Object& object) {
    // Erasing the object from its parent's list below may drop the last other reference to it.
    const Ref<Object> held(&object);
    // Needs the copy: each child erases itself from children_ as it is buried.
    for (const Ref<Object>& child : object.children()) bury(*child.raw());
    for (const Ref<Component>& component : object.components_) bury(*component.raw());
    object.placer_ = nullptr;
    object.inScene_ = false;  // a routine that still holds it may switch it on
    object.destroyed_.cancel();
    object.markGone();
    if (object.parent_) {
        auto& siblings = object.parent_->children_;
        std::erase_if(siblings, [&](const auto& child) { return child.raw() == &object; });
        object.tellParent();
        object.parent_ = nullptr;
    }
}

void Scene::bury(Component& component) {
    component.destroyed_.cancel();
    component.markGone();
    component.lastObject_ = component.object_;
    // Stamped with the current frame and put at the back, so the front is always the oldest.
    buried_.push_back({&component, frame_});
    component.onBuried();
}

void Scene::forgetLongDead() {
    // With RestingFrames at 600, a component buried in frame 100 is let go in frame 701 at the
    // earliest.
    while (!buried_.empty() && buried_.front().frame + RestingFrames < frame_) {
        const Ref<Component> component = std::move(buried_.front().component);
        buried_.pop_front();
        // A waiting routine earns another full rest. The new stamp keeps the order by age and ends
        // the loop, as it can't be overdue yet.
        if (component.raw()->routines() > 0)
            buried_.push_back({component, frame_});
        else
            forgetReferences(*component.raw());
    }
}

/// Things of the scene refer to each other in circles. In the end each lets go of all, and counting does the rest.
void Scene::forgetReferences(Component& dead) {
    // The caller must hold a reference of its own, since this may drop the last other one before
    // empty() runs.
    std::erase_if(dead.object_->components_, [&](const auto& own) { return own.raw() == &dead; });
    Component::empty(dead);
}

int layerNamed(std::string_view name) {
    auto& names = layerNames();
    const auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end()) return int(found - names.begin());
    names.emplace_back(name);
    return int(names.size()) - 1;
}

// An unknown number throws std::out_of_range, a negative one too, as the cast makes it huge.
std::string_view layerName(int layer) { return layerNames().at(size_t(layer)); }

}  // namespace engine
