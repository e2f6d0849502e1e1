#pragma once
// Short words that template files use for places and distances.
#include "engine/reflect/MathTypes.h"

namespace engine {

/// A corner, edge or the centre of a rectangle: "top left", "bottom", "center".
struct Corner {
    vec2 at{-1};  ///< as fractions; unset at first

    bool given() const { return at.x >= 0; }
    friend bool operator==(const Corner&, const Corner&) = default;
};
std::string toText(const Corner& corner);
bool fromText(std::string_view text, Corner& corner);

/// Distances to the four edges, in pixels: "10" for all, "20 10" for the sides and for top and bottom, or
/// "left top right bottom".
struct Edges {
    int32_t left = 0, top = 0, right = 0, bottom = 0;

    int32_t along(int axis) const { return axis == 0 ? left + right : top + bottom; }
    friend bool operator==(const Edges&, const Edges&) = default;
};
std::string toText(const Edges& edges);
bool fromText(std::string_view text, Edges& edges);

ENUM(Stretch, uint8_t, none, width, height, all)

template <>
struct TypeOf<Corner> : CustomType<Corner> {};
template <>
struct TypeOf<Edges> : CustomType<Edges> {};

}  // namespace engine
