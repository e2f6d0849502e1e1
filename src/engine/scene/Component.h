#pragma once
#include <functional>
#include <new>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/task/Cancel.h"

namespace engine {

class Object;

/// A behaviour on a scene object. Derive, declare FIELDS, override the hooks you need, and write
/// `COMPONENT(MyType);` in the source file, so that templates can name it.
class Component : public Shared {
public:
    Component() = default;
    ~Component() override;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    /// The object that carries it; valid from before onCreate on, also after destruction.
    Object& object() const;
    bool enabled() const { return enabled_; }  ///< its own switch, apart from the object's
    void setEnabled(bool enabled);
    bool isRunning() const { return running_; }  ///< enabled on an object that is active in the scene
    /// Cancelled when the component is destroyed and at no other time.
    Token destroyToken() const { return destroyed_.token(); }

    template <class T>
    Ref<T> get() const;

    /// Calls after so many scaled seconds, unless the object was switched off or destroyed meanwhile: a call left
    /// from an earlier life must not reach an instance that was rented anew.
    void callLater(float seconds, std::function<void()> call);

    /// Once, before every other hook: when the object first becomes active in the scene.
    virtual void onCreate() {}
    virtual void onEnable() {}
    /// Once, before the first onUpdate and after everything new has had its onCreate.
    virtual void onStart() {}
    virtual void onUpdate() {}
    virtual void onLateUpdate() {}
    virtual void onDisable() {}
    virtual void onDestroy() {}
    /// The player turned to the game, or away from it.
    virtual void onFocus(bool) {}
    /// The game is about to end; before any onDestroy.
    virtual void onQuit() {}

    static void describe(Fields<Component>&) {}

    /// A new one, apart from any object. Use Object::add.
    template <class T>
    static Ref<T> create();

protected:
    /// For bases, which can't count on onDestroy being passed on: it is gone now, whether it was ever created or not.
    virtual void onBuried() {}

private:
    friend class Object;
    friend class Scene;

    /// Lets go of all that a long-dead component holds, by putting a new, equally dead one in its place.
    static void empty(Component& dead);

    Component* (*makeAt_)(void* address) = nullptr;
    Object* object_ = nullptr;  // owns this component
    Ref<Object> lastObject_;    // the same once both are destroyed, for routines that still ask
    CancelSource destroyed_;
    bool enabled_ = true;
    bool running_ = false;
    bool created_ = false;
    bool started_ = false;
    bool wantsUpdate_ = true;  // false when it has no such hook of its own
    bool wantsLateUpdate_ = true;
    bool queued_ = false;  // stands in the scene's list of running components
};

template <class T>
Ref<T> Component::create() {
    // A hook that can't be named here is a private one of the type's own.
    constexpr bool inheritsUpdate =
        requires { requires std::is_same_v<decltype(&T::onUpdate), void (Component::*)()>; };
    constexpr bool inheritsLateUpdate =
        requires { requires std::is_same_v<decltype(&T::onLateUpdate), void (Component::*)()>; };
    Ref<T> made(new T());
    Component& component = *made;
    component.makeAt_ = [](void* address) -> Component* { return new (address) T(); };
    component.wantsUpdate_ = !inheritsUpdate;
    component.wantsLateUpdate_ = !inheritsLateUpdate;
    return made;
}

/// What templates know of a component type.
struct ComponentType {
    std::string name;
    Ref<Component> (*create)() = nullptr;
    const RecordInfo& (*record)() = nullptr;
    void* (*address)(Component&) = nullptr;  ///< as the record's fields expect it
    const std::type_info* type = nullptr;
};

class ComponentTypes {
public:
    static void add(ComponentType type);
    static const ComponentType* find(std::string_view name);
    static const ComponentType* of(const Component& component);
    static std::vector<const ComponentType*> all();
};

template <class T>
struct ComponentRegistration {
    explicit ComponentRegistration(const char* name) {
        static_assert(Described<T>, "a component needs FIELDS(Type, ...), also when it has none");
        ComponentTypes::add({name, []() -> Ref<Component> { return Component::create<T>(); }, &recordInfo<T>,
                             [](Component& c) -> void* { return static_cast<T*>(&c); }, &typeid(T)});
    }
};

#define COMPONENT(Type) static const ::engine::ComponentRegistration<Type> registered##Type(#Type)

}  // namespace engine
