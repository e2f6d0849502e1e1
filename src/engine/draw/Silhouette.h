#pragma once
#include "engine/draw/DrawList.h"

namespace engine {

/// The shape of something drawn, in one colour, larger by `grow` and with a blurred edge: what shadows, outlines and
/// glows are made of.
struct Silhouette {
    Colour colour;
    float grow = 0;
    float softness = 0;
    vec2 shift{0};
    uint8_t light = 0;  ///< as Quad::light

    /// False for quads that cast none, such as shadows.
    bool of(const Quad& quad, Quad& result) const;
    /// Puts those of all quads from `first` on beneath them.
    void putBeneath(std::vector<Quad>& quads, size_t first) const;
};

}  // namespace engine
