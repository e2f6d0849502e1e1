/*
 * Turns the layers of a sprite into quads for a given rectangle and tint. Each layer works out its
 * own rectangle, appends its quads, and then turns, greys, outlines or shadows just those it
 * added. Inner sprites go through the same path again, so effects of an outer layer cover
 * everything inside it.
 */
#include "engine/sprites/Sprite.h"

#include "engine/draw/Silhouette.h"
#include "engine/letters/Fonts.h"
#include "engine/letters/Paragraph.h"
#include "engine/sprites/Sprites.h"

namespace engine {

namespace {

Colour operator*(const Colour& a, const Colour& b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

// A rotation that leaves `centre` where it is. The origin makes up for how far the bare rotation
// moves it: 90 degrees take (10, 0) to (0, 10), so the origin becomes (10, -10).
Place2D turned(float degrees, vec2 centre) {
    if (degrees == 0) return {};
    const float angle = glm::radians(degrees);
    Place2D place{{std::cos(angle), std::sin(angle)}, {-std::sin(angle), std::cos(angle)}, vec2(0)};
    place.origin = centre - place(centre);
    return place;
}

/// The letters of a text in the middle of a square, as large as fits.
void paintLetters(const SpriteLayer& layer, Quad quad, std::vector<Quad>& quads) {
    static Paragraph paragraph;
    paragraph.set(layer.text);
    // Bounds turned inside out: the first visible letter sets them, and if there is none they stay
    // so and the function returns before it divides by their size.
    vec2 low(1e9f), high(-1e9f);
    float pen = 0;
    for (const auto& glyph : paragraph.glyphs()) {
        const Letter& letter = glyph.font->letter(glyph.number);
        if (!letter.empty()) {
            // Room around the outline doesn't count.
            const vec2 room = letter.coloured ? vec2(0) : vec2(Font::Margin);
            low = glm::min(low, letter.low + glyph.shift + vec2(pen, 0) + room);
            high = glm::max(high, letter.high + glyph.shift + vec2(pen, 0) - room);
        }
        pen += glyph.advance;
    }
    if (low.x >= high.x) return;

    const vec2 room = quad.high - quad.low;
    // The tighter side decides: letters 20 wide and 10 high in a square of 40 are scaled by 2, not
    // 4.
    const float scale = std::min(room.x / (high.x - low.x), room.y / (high.y - low.y));
    // Puts the middle of the visible outlines, not of the advance widths, on the middle of the
    // square.
    const vec2 origin = (quad.low + quad.high) * 0.5f - (low + high) * 0.5f * scale;
    pen = 0;
    for (const auto& glyph : paragraph.glyphs()) {
        const Letter& letter = glyph.font->letter(glyph.number);
        const vec2 start = origin + (glyph.shift + vec2(pen, 0)) * scale;
        // Advanced before the test, since a space has no picture but still takes room.
        pen += glyph.advance;
        if (letter.empty()) continue;
        quad.kind = letter.coloured ? Quad::Picture : Quad::Letter;
        quad.texture = letter.cell.texture;
        quad.picture = letter.cell.picture;
        // The whole cell is drawn, with the margin that measuring left out, so the quad may reach
        // a little beyond the square.
        quad.low = start + letter.low * scale;
        quad.high = start + letter.high * scale;
        quads.push_back(quad);
    }
}

void paintModel(const ModelView& view, Quad quad, std::vector<Quad>& quads) {
    const vec2 size = quad.high - quad.low;
    const std::optional<AtlasCell> cell = the<Sprites>().pictureOf(view, std::min(size.x, size.y));
    if (!cell) return;
    quad.kind = Quad::Picture;
    quad.texture = cell->texture;
    quad.picture = cell->picture;
    quads.push_back(quad);
}

}  // namespace

void Sprite::paint(std::vector<Quad>& quads, vec2 low, vec2 high, const Colour& tint) const {
    for (const SpriteLayer& layer : layers) paintLayer(layer, quads, low, high, tint);
}

void Sprite::paintLayer(const SpriteLayer& layer, std::vector<Quad>& quads, vec2 low, vec2 high, const Colour& tint) {
    // Quads from here on belong to this layer; the steps at the end must not touch those beneath
    // it.
    const size_t first = quads.size();
    // Taken before the rectangle shrinks, so that lengths given as parts refer to the rectangle of
    // the whole sprite.
    const float side = std::min(high.x - low.x, high.y - low.y);
    if (layer.size > 0) {
        const vec2 centre = glm::mix(low, high, layer.at);
        // In a rectangle of 200 by 100, size 0.5 in the middle gives a square of 50, from (75, 25)
        // to (125, 75).
        low = centre - layer.size * side / 2;
        high = centre + layer.size * side / 2;
    }
    low += vec2(layer.inset[0].in(side), layer.inset[1].in(side));
    high -= vec2(layer.inset[2].in(side), layer.inset[3].in(side));
    // A layer with its own colours still takes the tint's alpha, so that it fades along with the
    // rest.
    const Colour colour = layer.tinted ? tint : Colour{1, 1, 1, tint.a};
    if (layer.kind == SpriteLayer::Inner) {
        layer.inner->paint(quads, low, high, colour * layer.top);
        const Place2D turn = turned(layer.turn, (low + high) * 0.5f);
        // The outer turn stands on the left and so applies after the turns that the inner layers
        // already have.
        for (size_t i = first; i < quads.size(); ++i) quads[i].place = turn * quads[i].place;
    } else {
        Quad quad;
        quad.place = turned(layer.turn, (low + high) * 0.5f);
        quad.low = low;
        quad.high = high;
        quad.top = packColour(layer.top * colour);
        quad.bottom = packColour(layer.bottom * colour);
        quad.edge = packColour(layer.borderColour * colour);
        quad.border = layer.border.in(side);
        quad.softness = layer.softness.in(side);
        quad.light = layer.light ? 255 : 0;
        if (layer.kind == SpriteLayer::Box) {
            // Unlike the other lengths, a radius is a part of the box's own smaller side after
            // size and insets: 0.5 makes any square a circle.
            quad.radius = layer.radius.in(std::min(high.x - low.x, high.y - low.y));
            quad.kind = layer.shadowInside ? Quad::Inset : Quad::Box;
            quads.push_back(quad);
        } else if (layer.kind == SpriteLayer::Model) {
            paintModel(layer.model, quad, quads);
        } else {
            // Letters have no corners; for them this field carries the extra weight.
            quad.radius = layer.bolder.in(side);
            paintLetters(layer, quad, quads);
        }
    }
    if (layer.grey)
        for (size_t i = first; i < quads.size(); ++i) quads[i].grey = 1;
    // The outline comes after greying and thus keeps its colour. It also comes before the shadow,
    // which is then handed the outlined shape.
    if (layer.outline.value > 0) Silhouette{layer.outlineColour, layer.outline.in(side)}.putBeneath(quads, first);
    if (layer.hasShadow)
        Silhouette{layer.shadowColour, 0, layer.shadowSoftness.in(side),
                   vec2(Length{layer.shadow.x}.in(side), Length{layer.shadow.y}.in(side))}
            .putBeneath(quads, first);
}

std::string toText(const Ref<Sprite>& sprite) { return sprite ? sprite->address : std::string(); }

bool fromText(std::string_view address, Ref<Sprite>& sprite) {
    // An unknown address gives a sprite marked as missing rather than a failure; an empty one
    // gives none.
    sprite = address.empty() ? nullptr : the<Sprites>().find(address);
    return true;
}

}  // namespace engine
