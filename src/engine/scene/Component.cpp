#include "engine/scene/Component.h"

#include <algorithm>
#include <map>
#include <typeindex>

#include "engine/base/TypeName.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

// Filled before main() by the COMPONENT lines, so it must be made on first use.
std::map<std::string, ComponentType, std::less<>>& byName() {
    static std::map<std::string, ComponentType, std::less<>> types;
    return types;
}

}  // namespace

Object& Component::object() const {
    if (!object_) throwNullReference(typeid(Object*));
    return *object_;
}

void Component::setEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    if (object_ && object_->placer()) object_->placer()->onComponentsChanged();
    if (!object_ || !object_->activeInScene()) return;
    enabled ? scene().enable(*this) : scene().disable(*this);
}

void ComponentTypes::add(ComponentType type) {
    std::string name = type.name;
    if (!byName().emplace(name, std::move(type)).second)
        throw std::logic_error("two component types are called " + name);
}

const ComponentType* ComponentTypes::find(std::string_view name) {
    auto found = byName().find(name);
    return found == byName().end() ? nullptr : &found->second;
}

const ComponentType* ComponentTypes::of(const Component& component) {
    return find(shortTypeName(typeid(component)));
}

std::vector<const ComponentType*> ComponentTypes::all() {
    std::vector<const ComponentType*> types;
    for (auto& [name, type] : byName()) types.push_back(&type);
    return types;
}

}  // namespace engine
