#pragma once
#include <string>

#include "core/util/StringExtensions.h"
#include "engine/reflect/Enum.h"
#include "engine/text/Format.h"

namespace Runtime {

/// The enumeration value's name as addresses and text keys spell it.
template <engine::NamedEnum E>
std::string SnakeName(E value) {
    return StringExtensions::SnakeCase(engine::enumName(value));
}
template <engine::NamedEnum E>
std::string KebabName(E value) {
    return StringExtensions::KebabCase(engine::enumName(value));
}

/// Puts numbers and names into the places {0}, {1} … of an address.
template <class... Arguments>
std::string FillAddress(const char* pattern, const Arguments&... arguments) {
    return engine::formatInvariant(pattern, arguments...);
}

}  // namespace Runtime
