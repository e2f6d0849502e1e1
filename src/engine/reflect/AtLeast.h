#pragma once
#include "engine/reflect/Fields.h"

namespace engine {

/// A list of which code takes the first `Count` entries for granted: a template that gives fewer doesn't load.
template <size_t Count, class T>
struct AtLeast : std::vector<T> {};

template <size_t Count, class T>
struct TypeOf<AtLeast<Count, T>> {
    static const TypeInfo& info() {
        static const TypeInfo made = [] {
            TypeInfo info = typeInfo<std::vector<T>>();
            info.lowest = Count;
            return info;
        }();
        return made;
    }
};

}  // namespace engine
