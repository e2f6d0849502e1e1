/*
 * Effects rework the quads that a graphic has painted: they recolour them, add silhouettes or
 * bands, or replace them by copies. A setter that changes something has the object's graphics
 * repaint, and apply() then passes the quads to change() of the effect. Each effect sees what
 * earlier ones left in the list, so their order matters.
 */
#include "engine/graphics/Effects.h"

#include "engine/frame/FrameLoop.h"

namespace engine {

COMPONENT(GradientEffect);
COMPONENT(GradientFill);
COMPONENT(DropShadow);
COMPONENT(Outline);
COMPONENT(ColourAdjust);
COMPONENT(Glow);
COMPONENT(Shine);
COMPONENT(Blur);

namespace {

// Equal values cause no repaint. Shine relies on this, as it sets its place on every update.
template <class T>
void set(Effect& effect, T& member, const T& value) {
    if (member == value) return;
    member = value;
    effect.refresh();
}

// Multiplies byte by byte, with 255 as one: 255 leaves the other value as it is, and 200 with 128
// gives 100.
uint32_t multiply(uint32_t a, uint32_t b) {
    uint32_t result = 0;
    for (int shift = 0; shift < 32; shift += 8)
        result |= ((a >> shift & 255) * (b >> shift & 255) + 127) / 255 << shift;
    return result;
}

// The lower three bytes become 255, so only the opacity in the top byte is scaled.
uint32_t withOpacityOf(uint32_t colour, uint32_t opacity) { return multiply(colour, opacity | 0xffffff); }

// Relies on the order of the kinds in Quad. Soft boxes are left out, so they neither widen a
// gradient nor take its colours.
bool isShape(const Quad& quad) {
    return quad.kind <= Quad::Letter && !quad.shade && !(quad.kind == Quad::Box && quad.softness > 0);
}

/// Spans the gradient over all that was painted, and gives every quad its piece.
template <class Paint>
void spread(const Gradient& gradient, std::vector<Quad>& quads, const Paint& paint) {
    float low = 1e9f, high = -1e9f;
    for (const Quad& quad : quads) {
        if (!isShape(quad)) continue;
        low = std::min(low, quad.low.y);
        high = std::max(high, quad.high.y);
    }
    // Time 0 is the upper end. If the shapes reach from 0 to 100, a quad from 50 to 100 gets the
    // colours at 0 and 0.5. Keys between a quad's two ends aren't sampled. Without shapes this is
    // never called.
    const auto at = [&](float y) { return packColour(gradient.at((high - y) / (high - low))); };
    for (Quad& quad : quads)
        if (isShape(quad)) paint(quad, at(quad.high.y), at(quad.low.y));
}

}  // namespace

void Effect::refresh() {
    for (const auto& component : object().components())
        if (auto* graphic = dynamic_cast<Graphic*>(component.raw())) graphic->repaint();
}

void Effect::apply(const Graphic&, DrawList& list) {
    if (enabled() && !list.quads().empty()) change(list.quads());
}

void GradientEffect::describe(Fields<GradientEffect>& f) {
    f.field<&GradientEffect::gradient_>("gradient");
    f.field<&GradientEffect::batching_>("batching");
}

void GradientEffect::setGradient(const Gradient& value) { set(*this, gradient_, value); }

void GradientEffect::change(std::vector<Quad>& quads) const {
    spread(gradient_, quads, [](Quad& quad, uint32_t top, uint32_t bottom) {
        quad.top = multiply(quad.top, top);
        quad.bottom = multiply(quad.bottom, bottom);
    });
}

void GradientFill::describe(Fields<GradientFill>& f) { f.field<&GradientFill::gradient_>("gradient"); }

void GradientFill::setGradient(const Gradient& value) { set(*this, gradient_, value); }

// The quad's own opacity still counts, multiplied with the gradient's, so a faded graphic stays
// faded.
void GradientFill::change(std::vector<Quad>& quads) const {
    spread(gradient_, quads, [](Quad& quad, uint32_t top, uint32_t bottom) {
        quad.top = withOpacityOf(top, quad.top);
        quad.bottom = withOpacityOf(bottom, quad.bottom);
    });
}

void DropShadow::describe(Fields<DropShadow>& f) {
    f.field<&DropShadow::colour_>("colour");
    f.field<&DropShadow::shift>("shift");
    f.field<&DropShadow::softness>("softness");
    f.field<&DropShadow::grow>("grow");
    f.field<&DropShadow::inset>("inset");
}

// Only the colour repaints by itself; the public fields show with the next repaint.
void DropShadow::setColour(const Colour& value) { set(*this, colour_, value); }

void DropShadow::change(std::vector<Quad>& quads) const {
    if (!inset) return Silhouette{colour_, grow, softness, shift}.putBeneath(quads, 0);
    // The last box is the face of a panel; those before it are its edge.
    for (size_t i = quads.size(); i-- > 0;) {
        Quad shadow;
        if (!Silhouette{colour_, 0, softness}.of(quads[i], shadow) || shadow.kind != Quad::Box) continue;
        shadow.kind = Quad::Inset;
        // Right after the box: above the face, but beneath what was painted later. `shift` and
        // `grow` play no part inside.
        quads.insert(quads.begin() + std::ptrdiff_t(i) + 1, shadow);
        return;
    }
}

void Outline::describe(Fields<Outline>& f) {
    f.field<&Outline::colour_>("colour");
    f.field<&Outline::width>("width");
}

void Outline::setColour(const Colour& value) { set(*this, colour_, value); }

void Outline::change(std::vector<Quad>& quads) const { Silhouette{colour_, width}.putBeneath(quads, 0); }

// Reaches shadows and outlines of earlier effects too, but not what later ones add.
void ColourAdjust::change(std::vector<Quad>& quads) const {
    for (Quad& quad : quads) quad.grey = grey;
}

void Glow::describe(Fields<Glow>& f) {
    f.field<&Glow::colour>("colour");
    f.field<&Glow::strength_>("strength");
    f.field<&Glow::width>("width");
}

void Glow::setStrength(float value) { set(*this, strength_, std::clamp(value, 0.f, 1.f)); }

void Glow::change(std::vector<Quad>& quads) const {
    Colour light = colour;
    light.a *= strength_;
    // At strength 0 no quad is added at all.
    if (light.a > 0) Silhouette{light, width / 2, width, vec2(0), 110}.putBeneath(quads, 0);
}

// Needs `every` and `takes` above 0. By default a run takes 0.7 of every 3 seconds, and the middle
// goes from -0.25 to 1.25, so that the band enters and leaves fully; after 0.35 seconds it is at
// 0.5. `width` must stay below 1, or a run would begin at the value for no band.
void Shine::onUpdate() {
    const double now = frameTime().unscaledTime;
    const auto turn = float(std::fmod(now, double(every))) / takes;
    const float place = turn > 1 ? -1 : turn * (1 + 2 * width) - width;
    set(*this, place_, place);
}

void Shine::change(std::vector<Quad>& quads) const {
    if (place_ <= -1) return;
    Quad band;
    const size_t end = quads.size();
    for (size_t i = 0; i < end; ++i) {
        if (!Silhouette{{1, 1, 1, 0.3f}, 0, 0, vec2(0), 255}.of(quads[i], band) || band.kind != Quad::Box) continue;
        band.cut = Quad::Slanted;
        band.cutFrom = place_ - width / 2;
        band.cutTo = place_ + width / 2;
        // Goes on top of everything, but takes its form from the first box. At place 0.5 and width
        // 0.25 it covers 0.375 to 0.625.
        quads.push_back(band);
        return;
    }
}

void Blur::describe(Fields<Blur>& f) {
    f.field<&Blur::strength_>("strength");
    f.field<&Blur::length>("length");
}

void Blur::setStrength(float value) { set(*this, strength_, std::clamp(value, 0.f, 1.f)); }

void Blur::change(std::vector<Quad>& quads) const {
    constexpr int Copies = 5;
    if (strength_ <= 0) return;
    const size_t end = quads.size();
    for (int copy = 0; copy < Copies; ++copy) {
        // At full strength and length 60 the copies move by -30, -15, 0, 15 and 30. Their
        // opacities are 255, 127, 85, 63 and 51.
        const float shift = strength_ * length * (float(copy) / (Copies - 1) - 0.5f);
        // Each layer covers its part of those beneath, so that all show alike.
        const uint32_t opacity = uint32_t(255 / (copy + 1)) << 24;
        for (size_t i = 0; i < end; ++i) {
            // A copy, not a reference: push_back may move the whole list.
            Quad quad = quads[i];
            quad.place.origin.y += shift;
            quad.top = withOpacityOf(quad.top, opacity);
            quad.bottom = withOpacityOf(quad.bottom, opacity);
            quad.edge = withOpacityOf(quad.edge, opacity);
            quads.push_back(quad);
        }
    }
    // The five copies take the place of the originals.
    quads.erase(quads.begin(), quads.begin() + std::ptrdiff_t(end));
}

}  // namespace engine
