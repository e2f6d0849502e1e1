#pragma once
#include <cstdint>

#include "engine/base/Math.h"

namespace engine {

/// Pictures of one size in graphics memory, each with its smaller versions, of which one call can draw them all.
class TextureLayers {
public:
    /// Square ones; `levels` counts the picture itself, then each half the size of the one before.
    TextureLayers(int side, int levels) : side_(side), levels_(levels) {}
    ~TextureLayers();
    TextureLayers(const TextureLayers&) = delete;
    TextureLayers& operator=(const TextureLayers&) = delete;

    int count() const { return count_; }
    void grow(int count);  ///< keeps what there is; new ones hold anything
    /// Replaces a rectangle: four bytes for each pixel, all levels one after the other.
    void update(int layer, ivec2 low, ivec2 size, const uint8_t* pixels);
    void bind() const;

private:
    uint32_t id_ = 0;
    int side_, levels_;
    int count_ = 0;
};

}  // namespace engine
