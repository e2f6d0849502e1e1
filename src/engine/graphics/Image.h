#pragma once
#include "engine/sprites/Sprite.h"
#include "engine/ui/Graphic.h"

namespace engine {

class RenderTexture;

ENUM(FillKind, uint8_t, none, across, ring)

/// Shows a sprite: an icon, or a panel that stretches with its rectangle. Without a sprite nothing is drawn.
class Image : public Graphic {
public:
    FillKind fillKind = FillKind::none;
    bool keepsShape = false;  ///< a square in the middle, whatever the rectangle
    bool plain = false;       ///< a rectangle in the plain colour while there is no sprite

    const Ref<Sprite>& sprite() const { return sprite_; }
    void setSprite(const Ref<Sprite>& value);
    float fill() const { return fill_; }  ///< how much shows of a filled image
    void setFill(float value);            ///< clamped to 0 to 1
    void paint(DrawList& list) override;

    static void describe(Fields<Image>& f);

private:
    void cut(Quad& quad, float low, float high) const;

    Ref<Sprite> sprite_;
    float fill_ = 1;
};

/// Shows a texture of its own, such as what a preview camera draws.
class RawImage : public Graphic {
public:
    float radius = 0;  ///< of the corners

    const Ref<RenderTexture>& texture() const { return texture_; }
    void setTexture(const Ref<RenderTexture>& value);
    void paint(DrawList& list) override;

    static void describe(Fields<RawImage>& f);

private:
    Ref<RenderTexture> texture_;
};

}  // namespace engine
