#pragma once
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/scene/Object.h"

namespace engine {

/// An object of a template, or one of its components.
struct Target {
    int object = -1;
    int component = -1;

    bool isNone() const { return object < 0; }
};

/// What a template makes, in the order of its plan.
struct Instance {
    std::vector<Object*> objects;
    std::vector<Component*> components;

    Shared* find(const Target& target) const;
};

/// An event wired to a member function of a component.
struct Wire {
    int component = -1;
    const ComponentType* type = nullptr;
    const CallInfo* call = nullptr;
    CallArgument constant;
    Target thing;  ///< the argument, when it is an object or component
};

/// The value of a field, read once from its text and put into each new instance.
struct Value {
    struct Member;
    using Members = std::vector<Member>;

    const TypeInfo* type = nullptr;
    /// Nothing yet, a number, a text, a reference (perhaps to none), a list's items, a record's members, wires.
    std::variant<std::monostate, int64_t, double, std::string, Target, std::vector<Value>, Members, std::vector<Wire>>
        content;

    bool isUnset() const { return content.index() == 0; }
    void put(void* field, const Instance& instance) const;
};

struct Value::Member {
    const FieldInfo* first;
    Value second;
};

}  // namespace engine
