/*
 * Builds a flat plan of nodes from a template once, then makes instances from that plan. The
 * constructor expands the files into a sketch and compiles it into nodes_. create() runs over
 * nodes_ twice, first making the objects and components, then filling in their fields, since a
 * field may refer to something that comes later in the plan.
 */
#include "engine/templates/Template.h"

#include "engine/scene/Scene.h"
#include "engine/templates/Compiler.h"

namespace engine {

Template::Template(std::string address, MarkupSource& source) : address_(std::move(address)) {
    Problems problems;
    const std::unique_ptr<Sketch> sketch = expand(address_, source, problems);
    problems.throwAny();
    TemplateCompiler(*this, problems).compile(*sketch);
    problems.throwAny();
}

Ref<Object> Template::create() const {
    Instance instance;
    instance.objects.reserve(nodes_.size());
    Ref<Object> root;
    for (const Node& node : nodes_) {
        Object* parent = node.parent < 0 ? nullptr : instance.objects[size_t(node.parent)];
        const Ref<Object> object = scene().create(node.name, parent);
        if (!root) root = object;
        object->setActive(node.active);
        object->setLayer(node.layer);
        object->setLocalPosition(node.position);
        object->setLocalRotation(node.rotation);
        object->setLocalScale(node.scale);
        instance.objects.push_back(object.raw());
        for (const Part& part : node.parts) {
            const Ref<Component> component = part.type->create();
            if (!part.enabled) component->setEnabled(false);
            object->attach(component);
            instance.components.push_back(component.raw());
        }
    }
    // Takes the components in the order in which they were pushed above, so both passes must visit
    // nodes and parts alike, or values land in the wrong record.
    auto component = instance.components.begin();
    for (const Node& node : nodes_) {
        for (const Part& part : node.parts) {
            void* record = part.type->address(**component++);
            for (const auto& [field, value] : part.fields) value.put(field->in(record), instance);
        }
    }
    return root;
}

}  // namespace engine
