#pragma once
#include "engine/reflect/Fields.h"

namespace engine {

/// Two numbers between which a value is chosen; in templates "0.6 to 1" or just "0.6".
struct Span {
    float low = 0;
    float high = 0;

    float at(float part) const { return low + (high - low) * part; }
    friend bool operator==(const Span&, const Span&) = default;
};

std::string toText(const Span& span);
bool fromText(std::string_view text, Span& span);

template <>
struct TypeOf<Span> : CustomType<Span> {};

}  // namespace engine
