#pragma once
#include "engine/assets/Catalogue.h"
#include "engine/templates/Value.h"

namespace engine {

class MarkupSource;

/// A tree of objects with components, read from a template file once and made any number of times.
class Template : public Shared {
public:
    /// Throws one InputError with a line for each mistake: file, line, component and field.
    Template(std::string address, MarkupSource& source);

    const std::string& address() const { return address_; }
    /// A new instance, apart from the scene; `scene().add()` puts it there and starts its hooks.
    Ref<Object> create() const;
    const vec3& rootScale() const { return nodes_[0].scale; }
    const quat& rootRotation() const { return nodes_[0].rotation; }
    size_t size() const { return nodes_.size(); }  ///< how many objects an instance has

private:
    friend class TemplateCompiler;
    struct Part {
        const ComponentType* type = nullptr;
        bool enabled = true;
        Value::Members fields;
    };
    struct Node {
        std::string name;
        int parent = -1;
        bool active = true;
        int layer = 0;
        vec3 position{0};
        quat rotation = NoRotation;
        vec3 scale{1};
        std::vector<Part> parts;
    };

    std::string address_;
    std::vector<Node> nodes_;  // parents before their children
};

}  // namespace engine
