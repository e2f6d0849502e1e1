#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// A small picture that holds for each pixel how far it lies from an outline, so that letters stay sharp at every
/// size and can be made bolder, outlined or blurred while drawing.
class DistanceField {
public:
    /// Distances up to this many pixels are kept.
    static constexpr int Spread = 9;

    explicit DistanceField(ivec2 size);

    /// A piece of a closed outline, in pixels.
    void addLine(vec2 from, vec2 to);
    /// Bytes for Atlas::addLetter, the lowest row first.
    std::vector<uint8_t> bytes() const;

    /// Outlines what is visible in a picture, shrunk by `scale` and moved.
    void addPicture(ivec2 size, const uint8_t* opacity, size_t rowBytes, float scale, vec2 shift);

private:
    void addCrossings(vec2 from, vec2 to);

    ivec2 size_;
    std::vector<float> squares_;  // the squared distance to the nearest line
    std::vector<int8_t> turns_;   // how the outline winds around what lies to the right
};

}  // namespace engine
