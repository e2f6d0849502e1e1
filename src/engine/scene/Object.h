#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

/// Told when code moves an object whose place something else computes: interface rectangles. The component that is
/// one serves its object by itself.
class Placer {
public:
    virtual ~Placer() = default;
    virtual void onPlacedByCode() = 0;     ///< local position, rotation or scale was set
    virtual void onChildrenChanged() {}    ///< added, removed, reordered, shown or hidden
    virtual void onComponentsChanged() {}  ///< one was added, removed, or switched on or off
};

/// One thing in the scene: a name, a place, children, and components that make it do something.
class Object final : public Shared {
public:
    const std::string& name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }
    int layer() const { return layer_; }
    void setLayer(int layer) { layer_ = layer; }  ///< of this object only, not of its children

    bool active() const { return active_; }                ///< its own switch
    bool activeInScene() const { return activeInScene_; }  ///< together with all parents'
    /// Runs the hooks of everything it switches before it returns; off and on again restarts what plays on enable.
    void setActive(bool active);
    Token destroyToken() const { return destroyed_.token(); }
    bool isDying() const { return dying_; }  ///< goes at the end of the frame
    /// Grows each time it stops being active: tells the lives of a pooled instance apart.
    uint32_t life() const { return life_; }

    // Place. World values follow the parents at once.
    const vec3& localPosition() const { return localPosition_; }
    const quat& localRotation() const { return localRotation_; }
    const vec3& localScale() const { return localScale_; }
    void setLocalPosition(const vec3& position);
    void setLocalRotation(const quat& rotation);
    void setLocalScale(const vec3& scale);
    void setLocalScale(float scale) { setLocalScale(vec3(scale)); }
    vec3 position() const;
    quat rotation() const;
    vec3 worldScale() const;
    void setPosition(const vec3& position);
    void setRotation(const quat& rotation);
    vec3 forward() const { return rotation() * vec3(0, 0, 1); }
    vec3 right() const { return rotation() * vec3(1, 0, 0); }
    vec3 up() const { return rotation() * vec3(0, 1, 0); }
    void lookAt(const vec3& point);
    void rotateAround(const vec3& worldAxis, float degrees);
    const mat4& worldMatrix() const;
    vec3 toWorld(const vec3& localPoint) const;
    vec3 toLocal(const vec3& worldPoint) const;
    /// Differs when the place in the world has changed since worldMatrix() was last read.
    uint32_t placeVersion() const { return placeVersion_; }

    // Family.
    Object* parent() const { return parent_; }
    void setParent(Object* parent, bool keepWorldPlace = true);
    size_t childCount() const { return children_.size(); }
    Object& child(size_t index) const { return *children_.at(index); }
    /// A snapshot: safe to walk while children come and go.
    std::vector<Ref<Object>> children() const { return children_; }
    const std::vector<Ref<Object>>& childList() const { return children_; }  ///< for walks that change nothing
    int siblingIndex() const;
    void setSiblingIndex(int index);
    void moveToLast();
    Ref<Object> childNamed(std::string_view name) const;
    /// By a path such as "panel/title"; empty when there is none.
    Ref<Object> find(std::string_view path) const;

    // Components. T may be a base class or an interface.
    template <class T>
    Ref<T> get() const {
        for (const auto& component : components_)
            if (T* match = dynamic_cast<T*>(component.raw())) return match;
        return nullptr;
    }
    template <class T>
    std::vector<Ref<T>> getAll() const {
        std::vector<Ref<T>> found;
        for (const auto& component : components_)
            if (T* match = dynamic_cast<T*>(component.raw())) found.push_back(match);
        return found;
    }
    template <class T>
    Ref<T> add() {
        Ref<T> component = Component::create<T>();
        attach(component);
        return component;
    }
    void attach(Ref<Component> component);
    void remove(Component& component);  ///< at once, unlike destroying an object
    const std::vector<Ref<Component>>& components() const { return components_; }

    // Searches below, this object included, depth first; active ones only unless asked.
    template <class T>
    Ref<T> findBelow(bool alsoInactive = false) const {
        Ref<T> found;
        visitBelow(alsoInactive, [&](const Object& object) { return bool(found = object.get<T>()); });
        return found;
    }
    template <class T>
    std::vector<Ref<T>> findAllBelow(bool alsoInactive = false) const {
        std::vector<Ref<T>> found;
        visitBelow(alsoInactive, [&](const Object& object) {
            for (auto& match : object.getAll<T>()) found.push_back(match);
            return false;
        });
        return found;
    }
    /// The nearest one above, this object included.
    template <class T>
    Ref<T> findAbove() const {
        for (const Object* object = this; object; object = object->parent_)
            if (auto match = object->get<T>()) return match;
        return nullptr;
    }
    /// Calls until one answers true.
    bool visitBelow(bool alsoInactive, const std::function<bool(const Object&)>& visit) const;

    /// Sets the local place without telling the placer, which is the caller.
    void place(const vec3& position);
    Placer* placer() const { return placer_; }

private:
    friend class Scene;
    friend class Component;
    friend Ref<Object> make<Object>();
    Object() = default;

    void refreshActive();
    void moved();
    void markMoved();
    void tellParent();

    std::string name_;
    std::vector<Ref<Object>> children_;
    std::vector<Ref<Component>> components_;
    Object* parent_ = nullptr;
    Placer* placer_ = nullptr;
    CancelSource destroyed_;

    vec3 localPosition_{0};
    quat localRotation_ = NoRotation;
    vec3 localScale_{1};
    mutable mat4 world_{1};
    mutable bool worldIsOld_ = true;
    uint32_t placeVersion_ = 0;

    uint32_t life_ = 0;
    int layer_ = 0;
    bool active_ = true;
    bool activeInScene_ = false;
    bool inScene_ = false;  // below the scene's root, not merely being built
    bool dying_ = false;
};

template <class T>
Ref<T> Component::get() const {
    return object().get<T>();
}

}  // namespace engine
