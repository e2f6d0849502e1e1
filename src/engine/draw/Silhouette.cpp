/*
 * Makes one-colour copies of quads and slips them in beneath the originals. `putBeneath` runs the
 * quads from an index on through `of`, which refuses some and otherwise writes a moved, recoloured
 * copy. Letters and atlas pictures become distance-field letters, whose growth `keepInReach`
 * limits; the rest become boxes, which grow without that limit.
 */
#include "engine/draw/Silhouette.h"

#include "engine/draw/Atlas.h"
#include "engine/draw/DistanceField.h"

namespace engine {

namespace {

/// Around letters only so much room is kept; what would reach further shrinks.
void keepInReach(Quad& quad, float grow) {
    const float pixels = std::max(1.f, (quad.picture.z - quad.picture.x) * Atlas::PageSize);
    const float room = (quad.high.x - quad.low.x) / pixels * (DistanceField::Spread - 0.5f) - quad.radius;
    const float wanted = grow + quad.softness / 2;
    // Growth and blur shrink by the same factor: with room for 6, a grow of 8 and a softness of 8
    // want 12, so the factor is 0.5 and 4 + 4 / 2 fits.
    const float part = wanted > room ? std::max(room, 0.f) / wanted : 1;
    quad.radius += grow * part;
    quad.softness *= part;
}

}  // namespace

bool Silhouette::of(const Quad& quad, Quad& result) const {
    if (quad.kind > Quad::Letter || quad.light || (quad.kind != Quad::Picture && quad.softness > 0)) return false;
    result = quad;
    result.place.origin += shift;
    // The opacity comes from the top colour alone, even where the bottom one differs.
    result.top = result.bottom = packColour(colour, float(quad.top >> 24) / 255);
    result.softness = softness;
    result.border = 0;
    result.light = light;
    result.grey = 0;
    result.shade = true;
    if (quad.kind == Quad::Letter) {
        result.radius = quad.radius + quad.border;
        keepInReach(result, grow);
        return true;
    }
    if (quad.kind == Quad::Picture && !(quad.texture >> 31)) {
        const Atlas::Outline& outline = the<Atlas>().outlineOf({quad.texture, quad.picture});
        // The margin is a share of the quad's size: 0.1 of a quad 200 wide adds 20 on either side.
        const vec2 margin = outline.margin * (quad.high - quad.low);
        result.kind = Quad::Letter;
        result.texture = outline.cell.texture;
        result.picture = outline.cell.picture;
        result.low -= margin;
        result.high += margin;
        result.radius = 0;
        keepInReach(result, grow);
        return true;
    }
    result.kind = Quad::Box;
    result.low -= grow;
    result.high += grow;
    result.radius = std::max(0.f, quad.radius + grow);
    return true;
}

void Silhouette::putBeneath(std::vector<Quad>& quads, size_t first) const {
    static std::vector<Quad> beneath;
    beneath.clear();
    Quad made;
    // The copies gather apart, so the loop meets only the originals and `quads` shifts just once.
    for (size_t i = first; i < quads.size(); ++i)
        if (of(quads[i], made)) beneath.push_back(made);
    quads.insert(quads.begin() + std::ptrdiff_t(first), beneath.begin(), beneath.end());
}

}  // namespace engine
