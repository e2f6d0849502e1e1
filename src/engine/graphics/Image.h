#pragma once
#include "engine/gl/Texture.h"
#include "engine/graphics/Painted.h"
#include "engine/sprites/Sprite.h"

namespace engine {

ENUM(FillKind, uint8_t, None, Across, Ring)

/// Shows a sprite: an icon, or a panel that stretches with its rectangle. Without a sprite nothing is drawn.
class Image : public Painted {
public:
    Ref<Sprite> sprite;
    FillKind fillKind = FillKind::None;
    float fill = 1;             ///< how much shows of a filled image
    bool keepsShape = false;    ///< a square in the middle, whatever the rectangle
    bool plain = false;         ///< a rectangle in the plain colour while there is no sprite

    void setSprite(const Ref<Sprite>& value);
    void setFill(float value);  ///< clamped to 0 to 1

    FIELDS_AND_BASE(Image, Painted, sprite, fillKind, fill, keepsShape, plain)

protected:
    void draw(std::vector<Quad>& quads) override;

private:
    void cut(Quad& quad, float low, float high) const;
};

/// Shows a texture of its own, such as what a preview camera draws.
class RawImage : public Painted {
public:
    Ref<Texture> texture;
    float radius = 0;  ///< of the corners

    void setTexture(const Ref<Texture>& value);

    static void describe(Fields<RawImage>& f) {
        f.base<Painted>();
        f.field<&RawImage::radius>("radius");
    }

protected:
    void draw(std::vector<Quad>& quads) override;
};

}  // namespace engine
