/*
 * Keeps quads and their clip rectangles; quads refer to these by index, so a popped rectangle
 * stays in the list until clear().
 */
#include "engine/draw/DrawList.h"

#include <algorithm>
#include <cmath>

namespace engine {

uint32_t packColour(const Colour& colour, float alpha) {
    const auto byte = [](float value) { return uint32_t(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
    return byte(colour.r) | byte(colour.g) << 8 | byte(colour.b) << 16 | byte(colour.a * alpha) << 24;
}

void DrawList::clear() {
    quads_.clear();
    clips_.assign(1, Clip{});
    clipStack_.assign(1, 0);
}

void DrawList::pushClip(vec2 low, vec2 high) {
    // Cutting to the outer rectangle here makes each one complete, so drawing needs no stack.
    const Clip& outer = clips_[clip()];
    clips_.push_back({glm::max(low, outer.low), glm::min(high, outer.high)});
    clipStack_.push_back(uint16_t(clips_.size() - 1));
}

void DrawList::popClip() { clipStack_.pop_back(); }

}  // namespace engine
