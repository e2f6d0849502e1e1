#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// A 2D placement: a point p lands at `origin + x * p.x + y * p.y`.
struct Place2D {
    vec2 x{1, 0};
    vec2 y{0, 1};
    vec2 origin{0, 0};

    vec2 operator()(vec2 point) const { return origin + x * point.x + y * point.y; }
    friend bool operator==(const Place2D&, const Place2D&) = default;
    Place2D operator*(const Place2D& inner) const {
        return {x * inner.x.x + y * inner.x.y, x * inner.y.x + y * inner.y.y, (*this)(inner.origin)};
    }
};

/// What the interface draws, one rectangle each: a rounded box, a picture or a letter. The renderer draws long runs
/// of them in one call, so this is plain data that goes to the graphics card as it stands.
struct Quad {
    enum Kind : uint8_t {
        Box,      ///< filled, with round corners, a border and a soft edge (shadows are soft boxes)
        Picture,  ///< a piece of an atlas page or of a whole texture, tinted; it may have round corners too
        Letter,   ///< the same, but the atlas holds only how far the outline is
        Inset,    ///< a shadow that falls inwards from the edge of a box, `softness` deep
        Outside   ///< everything but the box, as far as the clip rectangle reaches
    };
    /// Shows only a part of the rectangle, from `cutFrom` to `cutTo`.
    enum Cut : uint8_t {
        Whole,
        Across,  ///< from left to right, 0 to 1
        Ring,    ///< of the circle, 0 to 1 clockwise from the top
        Slanted  ///< as Across, but leaning
    };

    Place2D place;  ///< from the local rectangle's pixels to the canvas
    vec2 low{0};    ///< the local rectangle
    vec2 high{0};
    vec4 picture{0};       ///< its corners in the atlas: u and v of the lower left, of the upper right
    uint32_t texture = 0;  ///< a place in the atlas, or wholeTexture(id)
    uint32_t top = ~0u;    ///< colours as RGBA bytes; between them runs a gradient
    uint32_t bottom = ~0u;
    uint32_t edge = 0;   ///< colour of the border, or of a letter's outline
    float radius = 0;    ///< of the corners; letters grow bolder by it
    float border = 0;    ///< width in pixels: inwards for boxes, outwards for letters
    float softness = 0;  ///< width of the blurred edge in pixels
    float grey = 0;      ///< 1 draws without colour
    float cutFrom = 0;
    float cutTo = 1;
    uint16_t clip = 0;  ///< index of the clip rectangle in the list; 0 is the whole screen
    Kind kind = Box;
    Cut cut = Whole;
    uint8_t light = 0;   ///< 255 adds to what is there instead of covering it
    bool shade = false;  ///< part of an outline or a shadow, which keeps its own colour
};

/// What Quad::texture holds for a texture of its own, such as what a camera has drawn.
constexpr uint32_t wholeTexture(uint32_t id) { return id | 1u << 31; }

uint32_t packColour(const Colour& colour, float alpha = 1);

/// Everything one canvas draws, in order.
class DrawList {
public:
    struct Clip {
        vec2 low{-1e9f};
        vec2 high{1e9f};
    };

    void clear();
    void add(const Quad& quad) { quads_.push_back(quad); }
    /// What follows is drawn only inside the rectangle too, until popClip().
    void pushClip(vec2 low, vec2 high);
    void popClip();
    uint16_t clip() const { return clipStack_.back(); }

    const std::vector<Quad>& quads() const { return quads_; }
    std::vector<Quad>& quads() { return quads_; }  ///< for effects, which change what was painted
    const std::vector<Clip>& clips() const { return clips_; }

private:
    std::vector<Quad> quads_;
    std::vector<Clip> clips_{Clip{}};
    std::vector<uint16_t> clipStack_{0};
};

}  // namespace engine
