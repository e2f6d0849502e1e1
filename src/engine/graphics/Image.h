#pragma once
#include "engine/gl/RenderTexture.h"
#include "engine/sprites/Sprite.h"
#include "engine/ui/Graphic.h"

namespace engine {

ENUM(FillKind, uint8_t, none, across, ring)

/// Shows a sprite: an icon, or a panel that stretches with its rectangle. Without a sprite nothing is drawn.
class Image : public Graphic {
public:
    Ref<Sprite> sprite;
    FillKind fillKind = FillKind::none;
    float fill = 1;           ///< how much shows of a filled image
    bool keepsShape = false;  ///< a square in the middle, whatever the rectangle
    bool plain = false;       ///< a rectangle in the plain colour while there is no sprite

    void setSprite(const Ref<Sprite>& value);
    void setFill(float value);  ///< clamped to 0 to 1
    void paint(DrawList& list) override;

    FIELDS_AND_BASE(Image, Graphic, sprite, fillKind, fill, keepsShape, plain)

private:
    void cut(Quad& quad, float low, float high) const;
};

/// Shows a texture of its own, such as what a preview camera draws.
class RawImage : public Graphic {
public:
    Ref<RenderTexture> texture;
    float radius = 0;  ///< of the corners

    void setTexture(const Ref<RenderTexture>& value);
    void paint(DrawList& list) override;

    FIELDS_AND_BASE(RawImage, Graphic, texture, radius)
};

}  // namespace engine
