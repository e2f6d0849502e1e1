/*
 * Writes values that were read once into the fields of a new instance. Value::put() picks the
 * setter by what the content holds and calls itself for list items and record members; targets and
 * wires are indexes that Instance turns into pointers, so the instance must have all its objects
 * and components before the first put.
 */
#include "engine/templates/Value.h"

namespace engine {
namespace {

void putMembers(const TypeInfo& type, const Value::Members& members, void* field, const Instance& instance) {
    void* record = type.kind == Kind::Reference ? type.create(field) : field;
    for (const auto& [member, value] : members) value.put(member->in(record), instance);
}

void connect(const TypeInfo& type, const Wire& wire, void* field, const Instance& instance) {
    const Ref<Component> target(instance.components[size_t(wire.component)]);
    const CallArgument argument =
        wire.thing.isNone() ? wire.constant : CallArgument(Ref<Shared>(instance.find(wire.thing)));
    // The handler keeps copies, as it may run long after the instance's lists are gone. Inside it,
    // "type" is the component's type from the wire, not the field's.
    type.connect(field, [target, argument, type = wire.type, call = wire.call] {
        if (target) call->on(type->address(*target), argument);
    });
}

}  // namespace

Shared* Instance::find(const Target& target) const {
    if (target.isNone()) return nullptr;
    // A component's target needs its object index too, or it counts as none: {2, -1} gives
    // objects[2], {2, 5} gives components[5].
    if (target.component < 0) return objects[size_t(target.object)];
    return components[size_t(target.component)];
}

// Unset content matches no branch, which leaves the field as it was.
void Value::put(void* field, const Instance& instance) const {
    if (const auto* integer = std::get_if<int64_t>(&content)) {
        type->setInteger(field, *integer);
    } else if (const auto* number = std::get_if<double>(&content)) {
        type->setNumber(field, *number);
    } else if (const auto* text = std::get_if<std::string>(&content)) {
        type->setText(field, *text);
    } else if (const auto* target = std::get_if<Target>(&content)) {
        target->isNone() ? type->clear(field) : static_cast<void>(type->assign(field, instance.find(*target)));
    } else if (const auto* items = std::get_if<std::vector<Value>>(&content)) {
        type->reset(field);
        for (const Value& item : *items) item.put(type->append(field), instance);
    } else if (const auto* members = std::get_if<Members>(&content)) {
        putMembers(*type, *members, field, instance);
    } else if (const auto* wires = std::get_if<std::vector<Wire>>(&content)) {
        for (const Wire& wire : *wires) connect(*type, wire, field, instance);
    }
}

}  // namespace engine
