#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/scene/Component.h"
#include "engine/task/Scheduler.h"

namespace engine {
class Pool;
}

namespace Runtime {

/// Objects that come and go often are rented and returned instead of being made and destroyed. An instance is named
/// after its template's address; a name such as "guest.17" still leads back to the pool of "guest".
class PoolManager : public engine::Component {
public:
    /// A root object of the scene, as it was when it was returned.
    engine::Task<engine::Ref<engine::Object>> Rent(std::string source, bool isActive = true, engine::Token token = {});
    /// One that was destroyed meanwhile is no mistake.
    void Return(const engine::Ref<engine::Object>& instance);
    void ReturnChildren(const engine::Object& holder);

    engine::Pool& GetPool(std::string_view source);
    /// A pool of its own whose idle instances wait below `parent`, or below a new object.
    engine::Ref<engine::Pool> Create(const std::string& source, engine::Ref<engine::Object> parent);
    void ReleaseInstances(std::string_view source, int keep,
                          const std::function<void(engine::Object&)>& onReleased = {});

    FIELDS(PoolManager)

private:
    std::map<std::string, engine::Ref<engine::Pool>, std::less<>> _dictionary;
};

}  // namespace Runtime
