#include "engine/graphics/Effects.h"

#include "engine/frame/FrameLoop.h"
#include "engine/ui/Graphic.h"

namespace engine {

COMPONENT(GradientEffect);
COMPONENT(GradientFill);
COMPONENT(Shadow);
COMPONENT(Outline);
COMPONENT(ColourAdjust);
COMPONENT(Glow);
COMPONENT(Shine);
COMPONENT(Blur);

namespace {

template <class T>
void change(Effect& effect, T& member, const T& value) {
    if (member == value) return;
    member = value;
    effect.refresh();
}

uint32_t multiply(uint32_t a, uint32_t b) {
    uint32_t result = 0;
    for (int shift = 0; shift < 32; shift += 8) result |= ((a >> shift & 255) * (b >> shift & 255) + 127) / 255 << shift;
    return result;
}

uint32_t withOpacityOf(uint32_t colour, uint32_t opacity) { return multiply(colour, opacity | 0xffffff); }

bool isShape(const Quad& quad) { return quad.kind <= Quad::Letter && !(quad.kind == Quad::Box && quad.softness > 0); }

/// Spans the gradient over all that was painted, and gives every quad its piece.
template <class Paint>
void spread(const Gradient& gradient, std::vector<Quad>& quads, size_t first, const Paint& paint) {
    float low = 1e9f, high = -1e9f;
    for (size_t i = first; i < quads.size(); ++i) {
        if (!isShape(quads[i])) continue;
        low = std::min(low, quads[i].low.y);
        high = std::max(high, quads[i].high.y);
    }
    const auto at = [&](float y) { return packColour(gradient.at((high - y) / (high - low))); };
    for (size_t i = first; i < quads.size(); ++i)
        if (isShape(quads[i])) paint(quads[i], at(quads[i].high.y), at(quads[i].low.y));
}

}  // namespace

void Effect::refresh() {
    for (const auto& component : object().components())
        if (auto* graphic = dynamic_cast<Graphic*>(component.raw())) graphic->repaint();
}

void GradientEffect::setGradient(const Gradient& value) { change(*this, gradient, value); }

void GradientEffect::apply(std::vector<Quad>& quads, size_t first) const {
    spread(gradient, quads, first, [](Quad& quad, uint32_t top, uint32_t bottom) {
        quad.top = multiply(quad.top, top);
        quad.bottom = multiply(quad.bottom, bottom);
    });
}

void GradientFill::setGradient(const Gradient& value) { change(*this, gradient, value); }

void GradientFill::apply(std::vector<Quad>& quads, size_t first) const {
    spread(gradient, quads, first, [](Quad& quad, uint32_t top, uint32_t bottom) {
        quad.top = withOpacityOf(top, quad.top);
        quad.bottom = withOpacityOf(bottom, quad.bottom);
    });
}

void Shadow::setColour(const Colour& value) { change(*this, colour, value); }

void Shadow::apply(std::vector<Quad>& quads, size_t first) const {
    if (!inset) return Silhouette{colour, grow, softness, shift}.putBeneath(quads, first);
    Quad shadow;
    for (size_t i = first; i < quads.size(); ++i) {
        if (!(Silhouette{colour, 0, softness}.of(quads[i], shadow) && shadow.kind == Quad::Box)) continue;
        shadow.kind = Quad::Inset;
        quads.insert(quads.begin() + std::ptrdiff_t(i) + 1, shadow);
        return;
    }
}

void Outline::setColour(const Colour& value) { change(*this, colour, value); }

void Outline::apply(std::vector<Quad>& quads, size_t first) const {
    Silhouette{colour, width}.putBeneath(quads, first);
}

void ColourAdjust::apply(std::vector<Quad>& quads, size_t first) const {
    for (size_t i = first; i < quads.size(); ++i) quads[i].grey = grey;
}

void Glow::setStrength(float value) { change(*this, strength, std::clamp(value, 0.f, 1.f)); }

void Glow::apply(std::vector<Quad>& quads, size_t first) const {
    Colour light = colour;
    light.a *= strength;
    if (light.a > 0) Silhouette{light, width / 2, width, vec2(0), true}.putBeneath(quads, first);
}

void Shine::onUpdate() {
    const double now = frameTime().unscaledTime;
    const auto turn = float(std::fmod(now, double(every))) / takes;
    const float place = turn > 1 ? -1 : turn * (1 + width) - width / 2;
    change(*this, place_, place);
}

void Shine::apply(std::vector<Quad>& quads, size_t first) const {
    if (place_ < 0 && place_ + width / 2 <= 0) return;
    Quad band;
    const size_t end = quads.size();
    for (size_t i = first; i < end; ++i) {
        if (!Silhouette{{1, 1, 1, 0.45f}, 0, 0, vec2(0), true}.of(quads[i], band) || band.kind != Quad::Box) continue;
        band.cut = Quad::Across;
        band.cutFrom = std::max(0.f, place_ - width / 2);
        band.cutTo = std::min(1.f, place_ + width / 2);
        quads.push_back(band);
        return;
    }
}

void Blur::setStrength(float value) { change(*this, strength, std::clamp(value, 0.f, 1.f)); }

void Blur::apply(std::vector<Quad>& quads, size_t first) const {
    constexpr int Copies = 5;
    if (strength <= 0) return;
    const size_t end = quads.size();
    for (int copy = 0; copy < Copies; ++copy) {
        const float shift = strength * length * (float(copy) / (Copies - 1) - 0.5f);
        // Each layer covers its part of those beneath, so that all show alike.
        const uint32_t opacity = uint32_t(255 / (copy + 1)) << 24;
        for (size_t i = first; i < end; ++i) {
            Quad quad = quads[i];
            quad.place.origin.y += shift;
            quad.top = withOpacityOf(quad.top, opacity);
            quad.bottom = withOpacityOf(quad.bottom, opacity);
            quad.edge = withOpacityOf(quad.edge, opacity);
            quads.push_back(quad);
        }
    }
    quads.erase(quads.begin() + std::ptrdiff_t(first), quads.begin() + std::ptrdiff_t(end));
}

}  // namespace engine
