#pragma once
#include <vector>

#include "engine/reflect/MathTypes.h"

namespace engine {

/// Colours and opacities along a way from 0 to 1.
struct Gradient {
    struct ColourKey {
        Colour colour;
        float time = 0;
        FIELDS(ColourKey, colour, time)
        friend bool operator==(const ColourKey&, const ColourKey&) = default;
    };
    struct AlphaKey {
        float alpha = 1;
        float time = 0;
        FIELDS(AlphaKey, alpha, time)
        friend bool operator==(const AlphaKey&, const AlphaKey&) = default;
    };

    std::vector<ColourKey> colourKeys;
    std::vector<AlphaKey> alphaKeys;

    Colour at(float time) const;  ///< white and opaque without keys

    FIELDS(Gradient, colourKeys, alphaKeys)
    friend bool operator==(const Gradient&, const Gradient&) = default;
};

}  // namespace engine
