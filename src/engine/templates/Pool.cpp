/*
 * Lends out objects made from one template and keeps the returned ones in idle_, where the last
 * returned is the first to go out again. The template is read as late as possible, and trim
 * destroys the surplus.
 */
#include "engine/templates/Pool.h"

#include "engine/scene/Scene.h"
#include "engine/templates/Templates.h"

namespace engine {

Task<Ref<Object>> Pool::rent(Token token) {
    token.throwIfCancelled();
    Ref<Object> instance = takeIdle();
    // An idle instance is enough to go on, so the template is awaited only when there is neither
    // one nor a loaded template.
    if (!template_) {
        if (the<Templates>().isLoaded(address_))
            template_ = the<Templates>().get(address_);
        else if (!instance)
            template_ = co_await loadAsset<Template>(address_, token);
    }
    if (!instance) {
        instance = template_->create();
        instance->setActive(false);
        scene().add(*instance, holder_.get());
    }
    // A stage may have brought the instance: its template was then never read.
    instance->setLocalScale(template_ ? template_->rootScale() : vec3(1));
    instance->setLocalRotation(template_ ? template_->rootRotation() : NoRotation);
    co_return instance;
}

Ref<Object> Pool::takeIdle() {
    while (!idle_.empty()) {
        const Ref<Object> instance = idle_.back();
        idle_.pop_back();
        // Entries that are gone or dying are dropped on the way, so null means that idle_ is now
        // empty.
        if (instance && !instance->isDying()) return instance;
    }
    return nullptr;
}

void Pool::giveBack(Object& instance) {
    if (!instance.exists() || instance.isDying()) return;
    instance.setActive(false);  // first, because one of its hooks may return it too
    const bool mayBeIdle = instance.parent() == holder_.raw();
    // The search is spared for an object with another parent, and starts where the latest returns
    // stand.
    if (mayBeIdle && std::find(idle_.rbegin(), idle_.rend(), &instance) != idle_.rend()) return;
    instance.setParent(holder_.get());
    idle_.push_back(&instance);
}

void Pool::trim(size_t keep, const std::function<void(Object&)>& onReleased) {
    while (idle_.size() > keep) {
        const Ref<Object> instance = takeIdle();
        if (!instance) return;
        if (onReleased) onReleased(*instance);
        scene().destroy(*instance);
    }
}

}  // namespace engine
