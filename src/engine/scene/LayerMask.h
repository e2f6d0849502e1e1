#pragma once
#include "engine/reflect/Fields.h"
#include "engine/scene/Object.h"

namespace engine {

/// A choice of layers; in templates their names, "all" or "none".
struct LayerMask {
    uint32_t bits = ~0u;

    bool has(int layer) const { return bits >> layer & 1; }
    friend bool operator==(const LayerMask&, const LayerMask&) = default;
};

std::string toText(const LayerMask& mask);
bool fromText(std::string_view text, LayerMask& mask);

template <>
struct TypeOf<LayerMask> : CustomType<LayerMask> {};

}  // namespace engine
