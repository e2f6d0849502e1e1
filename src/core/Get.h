#pragma once
#include <typeindex>
#include <unordered_map>

#include "engine/scene/Scene.h"

namespace Runtime {

/// The single instances of one run of the game. The application owns it; each test makes its own.
class Singles {
public:
    Singles();
    ~Singles();
    /// Grows with every run, so that nothing remembers an instance of an earlier one.
    static uint64_t run() { return run_; }

    template <class T>
    T& find() {
        return static_cast<T&>(find(typeid(T), &make<T>));
    }

private:
    engine::Shared& find(const std::type_info& type, engine::Ref<engine::Shared> (*make)());

    template <class T>
    static engine::Ref<engine::Shared> make() {
        if constexpr (std::is_base_of_v<engine::Component, T>) {
            const engine::Ref<T> component = engine::scene().find<T>(true);
            if (!component) engine::throwMissingService(typeid(T));
            return component;
        } else {
            return engine::make<T>();
        }
    }

    static inline uint64_t run_ = 0;
    std::unordered_map<std::type_index, engine::Ref<engine::Shared>> all_;
};

/// The one instance of a manager: a component of the game's scene, or a plain service object (a `Shared` with a default
/// constructor) that is made when it is first asked for. Call it inside functions, never in a component's constructor.
template <class T>
T& Get() {
    static uint64_t run = 0;
    static T* instance = nullptr;
    if (run != Singles::run()) {
        instance = &engine::the<Singles>().find<T>();
        run = Singles::run();
    }
    return *instance;
}

}  // namespace Runtime
