#include "engine/draw/Silhouette.h"

#include "engine/draw/Atlas.h"

namespace engine {

bool Silhouette::of(const Quad& quad, Quad& result) const {
    if (quad.kind > Quad::Letter || quad.light || (quad.kind == Quad::Box && quad.softness > 0)) return false;
    result = quad;
    result.place.origin += shift;
    result.top = result.bottom = packColour(colour, float(quad.top >> 24) / 255);
    result.softness = softness;
    result.border = 0;
    result.light = light ? 255 : 0;
    result.grey = 0;
    if (quad.kind == Quad::Letter) {
        result.radius = quad.radius + quad.border + grow;
        return true;
    }
    if (quad.kind == Quad::Picture && !(quad.texture >> 31)) {
        const Atlas::Outline& outline = the<Atlas>().outlineOf({quad.texture, quad.picture});
        const vec2 margin = outline.margin * (quad.high - quad.low);
        result.kind = Quad::Letter;
        result.texture = outline.cell.texture;
        result.picture = outline.cell.picture;
        result.low -= margin;
        result.high += margin;
        result.radius = grow;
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
    for (size_t i = first; i < quads.size(); ++i)
        if (of(quads[i], made)) beneath.push_back(made);
    quads.insert(quads.begin() + std::ptrdiff_t(first), beneath.begin(), beneath.end());
}

}  // namespace engine
