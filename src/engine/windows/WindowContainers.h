#pragma once
#include "engine/windows/Windows.h"

namespace engine {

/// The layers of windows on the screen, by name. Base of the component that builds them when the scene starts.
class WindowContainers : public Component {
public:
    size_t count() const { return containers_.size(); }
    /// None when there is no such container of that type.
    template <class T>
    Ref<T> find(std::string_view name) const {
        for (const std::pair<std::string, Ref<Component>>& entry : containers_)
            if (entry.first == name) return entry.second.as<T>();
        return nullptr;
    }

    /// Adds a layer around a container that stands in the scene already, or makes a new one below this object.
    void addLayer(const WindowLayer& layer, Ref<Component> existing = nullptr);

    FIELDS(WindowContainers)

private:
    Ref<Component> create(const WindowLayer& layer);

    std::vector<std::pair<std::string, Ref<Component>>> containers_;
};

}  // namespace engine
