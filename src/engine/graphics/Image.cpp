/*
 * Paints sprites, plain rectangles and whole textures as quads. Setters repaint when their value
 * changes; the public fields don't. An image first paints itself in full and then cuts its quads
 * down to the fill.
 */
#include "engine/graphics/Image.h"

#include "engine/gl/RenderTexture.h"

namespace engine {

COMPONENT(Image);
COMPONENT(RawImage);

void Image::describe(Fields<Image>& f) {
    f.base<Graphic>();
    f.field<&Image::sprite_>("sprite");
    f.field<&Image::fillKind>("fillKind");
    f.field<&Image::fill_>("fill");
    f.field<&Image::keepsShape>("keepsShape");
    f.field<&Image::plain>("plain");
}

void RawImage::describe(Fields<RawImage>& f) {
    f.base<Graphic>();
    f.field<&RawImage::texture_>("texture");
    f.field<&RawImage::radius>("radius");
}

void Image::setSprite(const Ref<Sprite>& value) {
    if (sprite_.raw() == value.raw()) return;
    sprite_ = value;
    repaint();
}

void Image::setFill(float value) {
    value = std::clamp(value, 0.f, 1.f);
    if (fill_ == value) return;
    fill_ = value;
    repaint();
}

// With `keepsShape`, a rectangle of 200 x 100 gives a square of 100 in its middle, and the fill is
// measured over that square.
void Image::paint(DrawList& list) {
    auto& quads = list.quads();
    vec2 low = rect().low(), high = rect().high();
    if (keepsShape) {
        const vec2 middle = (low + high) * 0.5f, half(std::min(high.x - low.x, high.y - low.y) / 2);
        low = middle - half;
        high = middle + half;
    }
    // The list may hold quads already; only those from here on are cut or removed.
    const size_t first = quads.size();
    if (sprite_) {
        sprite_->paint(quads, low, high, colour());
    } else if (plain) {
        Quad quad;
        quad.low = low;
        quad.high = high;
        quad.top = quad.bottom = packColour(colour());
        quads.push_back(quad);
    }
    if (fillKind == FillKind::none || fill_ >= 1) return;
    if (fill_ <= 0) quads.resize(first);
    for (size_t i = first; i < quads.size(); ++i) cut(quads[i], low.x, high.x);
}

void Image::cut(Quad& quad, float low, float high) const {
    if (fillKind == FillKind::ring) {
        quad.cut = Quad::Ring;
        quad.cutTo = fill_;
        return;
    }
    const float end = low + (high - low) * fill_;
    if (quad.kind == Quad::Box && quad.radius > 0) {
        // A bar keeps its round end.
        const float shortest = std::min(quad.high.x - quad.low.x, std::min(quad.radius * 2, quad.high.y - quad.low.y));
        // The right end moves by what is missing, so layers keep their margins. At a quarter of 0
        // to 200, a quad from 4 to 196 ends at 46. It never gets shorter than its two round ends,
        // so a tiny fill shows a little more than its share.
        quad.high.x = std::max(quad.low.x + shortest, quad.high.x - (high - end));
        return;
    }
    quad.cut = Quad::Across;
    // The cut is a share of the quad, not of the image: at three quarters of 0 to 200, a quad from
    // 100 to 200 is cut at 0.5, one from 0 to 100 stays whole.
    quad.cutTo = std::clamp((end - quad.low.x) / (quad.high.x - quad.low.x), 0.f, 1.f);
}

void RawImage::setTexture(const Ref<RenderTexture>& value) {
    if (texture_.raw() == value.raw()) return;
    texture_ = value;
    repaint();
}

void RawImage::paint(DrawList& list) {
    auto& quads = list.quads();
    // The number is read while painting, so a new one shows after the next repaint.
    const uint32_t id = texture_ ? texture_->textureId() : 0;
    if (!id) return;
    Quad quad;
    quad.kind = Quad::Picture;
    quad.low = rect().low();
    quad.high = rect().high();
    quad.picture = {0, 0, 1, 1};
    quad.texture = wholeTexture(id);
    quad.top = quad.bottom = packColour(colour());
    quad.radius = radius;
    quads.push_back(quad);
}

}  // namespace engine
