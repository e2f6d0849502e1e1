/*
 * Switches components on and off, lets go of what dead ones hold, and keeps the registry that
 * finds component types by name or by C++ type. A dead component is emptied by destroying it and
 * building a blank one at the same address, so references to it stay valid.
 */
#include "engine/scene/Component.h"

#include <algorithm>
#include <map>
#include <typeindex>
#include <unordered_map>

#include "engine/scene/Scene.h"
#include "engine/task/Scheduler.h"

namespace engine {
namespace {

// Filled before main() by the COMPONENT lines, so it must be made on first use.
std::map<std::string, ComponentType, std::less<>>& byName() {
    static std::map<std::string, ComponentType, std::less<>> types;
    return types;
}

// Points at the entries of byName(), which is possible because a std::map never moves its nodes.
std::unordered_map<std::type_index, const ComponentType*>& byType() {
    static std::unordered_map<std::type_index, const ComponentType*> types;
    return types;
}

/// What the component that is being emptied leaves to the one in its place.
struct Remains {
    const Component* component = nullptr;
    uint32_t references = 0;
    Ref<Object> object;
};
// Set only while empty() runs a destructor. That destructor compares addresses, since members let
// go of may destroy other components meanwhile.
Remains* emptying = nullptr;

Task<> callAfter(float seconds, Ref<Component> component, std::function<void()> call) {
    // Noted before the wait. Switching the object off and on again raises its life, so the call is
    // dropped although the object is active once more.
    const uint32_t life = component->object().life();
    co_await delay(seconds, component->destroyToken());
    if (component->object().life() == life) call();
}

}  // namespace

Component::~Component() {
    if (!emptying || emptying->component != this) return;
    emptying->references = references();  // only now, for the members may have held some
    emptying->object = std::move(lastObject_);
}

void Component::empty(Component& dead) {
    const auto makeAt = dead.makeAt_;
    if (!makeAt) return;
    // The address of the whole object, which needn't be that of its Component part.
    void* const address = dynamic_cast<void*>(&dead);
    Remains remains;
    remains.component = &dead;
    emptying = &remains;
    dead.~Component();
    emptying = nullptr;

    Component& blank = *makeAt(address);
    // Holders from before will each release once, so the blank one takes over their number.
    for (uint32_t i = 0; i < remains.references; ++i) blank.retain();
    blank.markGone();
    blank.destroyed_.cancel();
    // The raw pointer must be read before the next line moves the reference away.
    blank.object_ = remains.object.raw();
    blank.lastObject_ = std::move(remains.object);
}

Object& Component::object() const {
    if (!object_) throwNullReference(typeid(Object*));
    return *object_;
}

void Component::setEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    // The placer hears of it even when the object is inactive; the scene does not.
    if (object_ && object_->placer()) object_->placer()->onComponentsChanged();
    if (!object_ || !object_->activeInScene()) return;
    enabled ? scene().enable(*this) : scene().disable(*this);
}

void Component::callLater(float seconds, std::function<void()> call) { run(callAfter(seconds, this, std::move(call))); }

void ComponentTypes::add(ComponentType type) {
    // Copied first, because `type` is moved from in the next statement.
    std::string name = type.name;
    const auto [entry, isNew] = byName().emplace(name, std::move(type));
    if (!isNew) throw std::logic_error("two component types are called " + name);
    byType()[*entry->second.type] = &entry->second;
}

const ComponentType* ComponentTypes::find(std::string_view name) {
    auto found = byName().find(name);
    return found == byName().end() ? nullptr : &found->second;
}

const ComponentType* ComponentTypes::of(const Component& component) {
    // Looks up the actual type; an unregistered subclass finds nothing, not its base.
    const auto found = byType().find(typeid(component));
    return found == byType().end() ? nullptr : found->second;
}

std::vector<const ComponentType*> ComponentTypes::all() {
    std::vector<const ComponentType*> types;
    for (auto& [name, type] : byName()) types.push_back(&type);
    return types;
}

}  // namespace engine
