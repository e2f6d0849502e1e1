#pragma once
#include "engine/draw/DrawList.h"
#include "engine/scene/Fadeable.h"
#include "engine/ui/Rect.h"

namespace engine {

/// Something drawn inside its object's rectangle: a picture, a text, a plain box.
class Graphic : public Component, public Fadeable {
public:
    Colour colour;     ///< tints what is drawn
    bool hit = false;  ///< takes touches

    void setColour(const Colour& value);
    void setAlpha(float value) override;
    float alpha() const override { return colour.a; }

    /// Adds what it draws now, `place` leading from its rectangle's pixels to the canvas. `alpha` is the groups'
    /// product. Called again only after repaint(), a new size or a new alpha: the canvas keeps the result.
    virtual void paint(DrawList& list, const Place2D& place, float alpha) = 0;
    /// The size it would like along an axis, for layout groups and fitters; `width` is the room when the height is
    /// asked for.
    virtual float preferredSize(Axis axis, float width) const;

    /// Marks the picture as old. A change that may also change the wished size passes true.
    void repaint(bool sizeToo = false);

    FIELDS(Graphic, colour, hit)
};

}  // namespace engine
