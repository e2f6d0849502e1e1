#pragma once
#include <deque>
#include <string_view>
#include <vector>

#include "engine/base/The.h"
#include "engine/scene/Object.h"

namespace engine {

/// All objects of the running game. Root objects hang under an invisible one.
class Scene {
public:
    Scene();
    ~Scene();

    /// A new object. Without a parent it is built apart from the scene until `place` puts it there: hooks run
    /// only then, so that a whole instance exists before the first of them.
    Ref<Object> create(std::string name, Object* parent = nullptr);
    /// Puts a finished tree into the scene, below a parent or as a root object.
    void add(Object& object, Object* parent = nullptr);
    Object& root() const { return *root_; }

    /// Destroys all objects at once.
    void clear();

    /// Takes effect at the end of the frame; until then everything still works and can be found.
    void destroy(Object& object);

    template <class T>
    Ref<T> find(bool alsoInactive = false) const {
        return root_->findBelow<T>(alsoInactive);
    }
    template <class T>
    std::vector<Ref<T>> findAll(bool alsoInactive = false) const {
        return root_->findAllBelow<T>(alsoInactive);
    }
    Ref<Object> findNamed(std::string_view name) const;  ///< active ones only

    // What the system tells the game.
    void tellFocus(bool focused);
    void tellQuit();

    // Steps of a frame.
    void startNew();
    void update();
    void lateUpdate();
    void buryDestroyed();

private:
    friend class Object;
    friend class Component;

    void enable(Component& component);
    void disable(Component& component);
    void end(Object& object);
    void end(Component& component);
    void bury(Object& object);
    void bury(Component& component);
    void forgetReferences(Component& dead);
    void forgetLongDead();

    Ref<Object> root_;
    std::vector<Ref<Component>> running_;  // holes stay until the end of the frame
    std::vector<Ref<Component>> toStart_;
    std::vector<Ref<Object>> dying_;
    struct Grave {
        Ref<Component> component;
        uint64_t frame;
    };
    std::deque<Grave> buried_;  // the oldest first
    uint64_t frame_ = 0;
};

inline Scene& scene() { return the<Scene>(); }

int layerNamed(std::string_view name);  ///< "Default" is 0; a new name gets the next number
std::string_view layerName(int layer);

}  // namespace engine
