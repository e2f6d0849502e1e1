#pragma once
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/draw/DrawList.h"
#include "engine/reflect/Fields.h"

namespace engine {

class Sprite;

/// A length in pixels, or below 1 as a part of the smaller side of the rectangle it lies in.
struct Length {
    float value = 0;
    float in(float side) const { return std::abs(value) < 1 ? value * side : value; }
};

/// How a sprite shows a template of the world.
struct ModelView {
    std::string address;
    std::string attributes;  ///< as in markup
    vec3 turn{160, 15, 0};   ///< degrees: about its own axis, seen from above, against the clock
    float height = 0;        ///< world units that are seen; 0 shows all of it
    float centre = 0;        ///< the height of the model that is in the middle then
    int pixels = 167;        ///< 36 of these fill a page of the atlas
    bool round = false;      ///< cut to a circle

    friend bool operator==(const ModelView&, const ModelView&) = default;
};

/// One part of a sprite.
struct SpriteLayer {
    enum Kind : uint8_t { Box, Letter, Inner, Model };

    Kind kind = Box;
    std::string text;   ///< the letter or emoji
    Ref<Sprite> inner;  ///< another sprite
    ModelView model;

    // Where it lies: the rectangle less the insets, or a square of `size` at a place given as a part of the sides.
    Length inset[4];  ///< left, bottom, right, top
    float size = 0;
    vec2 at{0.5f};
    float turn = 0;  ///< degrees, counterclockwise

    Colour top, bottom;
    bool tinted = true;  ///< follows the colour of the graphic that shows it
    Length radius;
    Length border;
    Colour borderColour;
    Length softness;
    bool shadowInside = false;  ///< falls inwards from the edge, `softness` deep
    bool light = false;
    bool grey = false;
    Length bolder;
    Length outline;
    Colour outlineColour;
    bool hasShadow = false;
    vec2 shadow{0};
    Length shadowSoftness;
    Colour shadowColour;
};

/// A picture for the interface: boxes, letters and emoji on top of each other. It has no size of its own: panels
/// stretch while their corners stay, and icons fill the middle.
class Sprite : public Shared {
public:
    std::string address;
    std::vector<SpriteLayer> layers;
    bool missing = false;  ///< a plain mark stands for it

    void paint(std::vector<Quad>& quads, vec2 low, vec2 high, const Colour& tint) const;

private:
    static void paintLayer(const SpriteLayer& layer, std::vector<Quad>& quads, vec2 low, vec2 high, const Colour& tint);
};

std::string toText(const Ref<Sprite>& sprite);
bool fromText(std::string_view address, Ref<Sprite>& sprite);

/// Templates and tables name a sprite by its address.
template <>
struct TypeOf<Ref<Sprite>> : CustomType<Ref<Sprite>> {};

}  // namespace engine
