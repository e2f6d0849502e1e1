/*
 * Keeps one pool for each template address and finds it again by the name of an instance. `Rent`
 * therefore names what it hands out, and `Return` relies on that name: whoever renames a rented
 * object sends it to another pool.
 */
#include "core/assets/PoolManager.h"

#include "engine/scene/Scene.h"
#include "engine/templates/Pool.h"

namespace Runtime {

using engine::Object;
using engine::Pool;
using engine::Ref;

COMPONENT(PoolManager);

engine::Task<Ref<Object>> PoolManager::Rent(std::string source, bool isActive, engine::Token token) {
    const Ref<Object> instance = co_await GetPool(source).rent(token);
    instance->setParent(nullptr);
    // The whole source, suffix included; `GetPool` cuts the suffix again when the object comes
    // back.
    instance->setName(std::move(source));
    instance->setActive(isActive);
    co_return instance;
}

void PoolManager::Return(const Ref<Object>& instance) {
    if (instance) GetPool(instance->name()).giveBack(*instance);
}

void PoolManager::ReturnChildren(const Object& holder) {
    for (const Ref<Object>& child : holder.children()) Return(child);
}

Pool& PoolManager::GetPool(std::string_view source) {
    // "guest.17" gives "guest", and a name without a dot stays whole. ".17" leaves nothing and is
    // refused below.
    const std::string_view address = source.substr(0, source.find('.'));
    if (address.empty()) throw std::invalid_argument("source: a pool needs the address of a template");
    auto found = _dictionary.find(address);
    if (found == _dictionary.end()) {
        const std::string name(address);
        // Idle instances of these shared pools wait below the manager's own object.
        found = _dictionary.emplace(name, Create(name, &object())).first;
    }
    return *found->second;
}

Ref<Pool> PoolManager::Create(const std::string& source, Ref<Object> parent) {
    if (!parent) {
        parent = engine::scene().create(source);
        engine::scene().add(*parent);
    }
    return engine::make<Pool>(source, *parent);
}

void PoolManager::ReleaseInstances(std::string_view source, int keep, const std::function<void(Object&)>& onReleased) {
    // The limit comes before the cast: -1 would otherwise become a huge count, and nothing would
    // be trimmed.
    GetPool(source).trim(size_t(std::max(keep, 0)), onReleased);
}

}  // namespace Runtime
