#pragma once
#include "engine/reflect/Fields.h"

// For components whose describe() stands in their source file, because it needs the types of what they refer to:
//
//     void Guest::describe(engine::Fields<Guest>& f) {
//         f.base<BaseCharacter>();
//         FIELD_LIST(Guest, characterSpeedType, _animationHolder)
//         OPTIONAL_LIST(Guest, ui)  // templates may leave these empty
//     }

#define FIELD_LIST(Type, ...) ENGINE_EXPAND(ENGINE_FIELDS_EACH(Type, __VA_ARGS__))
#define OPTIONAL_LIST(Type, ...) ENGINE_EXPAND(OPTIONAL_LIST_EACH(Type, __VA_ARGS__))
#define OPTIONAL_LIST_EACH(Type, member, ...)    \
    f.template optional<&Type::member>(#member); \
    __VA_OPT__(OPTIONAL_LIST_AGAIN ENGINE_PARENS(Type, __VA_ARGS__))
#define OPTIONAL_LIST_AGAIN() OPTIONAL_LIST_EACH
