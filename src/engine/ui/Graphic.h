#pragma once
#include "engine/draw/DrawList.h"
#include "engine/scene/Fadeable.h"
#include "engine/ui/Rect.h"

namespace engine {

/// Something drawn inside its object's rectangle: a picture, a text, a plain box.
class Graphic : public Component, public Fadeable {
public:
    Colour colour;     ///< tints what is drawn
    bool hit = false;  ///< takes touches, also while it is fully transparent

    void setColour(const Colour& value);
    void setAlpha(float value) override;
    float alpha() const { return colour.a; }
    float opacity() const override { return colour.a; }

    /// Adds what it looks like now, in the pixels of its rectangle: (0, 0) is the pivot, rect().low() the lower left
    /// corner. The canvas keeps the result and moves, fades and clips it by itself; this is called again only after
    /// repaint() or with a new size.
    virtual void paint(DrawList& list) = 0;
    /// The size it would like along an axis, for layout groups and fitters; `width` is the room when the height is
    /// asked for. 0 leaves it to the rectangle.
    virtual float preferredSize(Axis axis, float width) const;

    /// Marks the picture as old. A change that may also change the wished size passes true.
    void repaint(bool sizeToo = false);
    Rect& rect() const;

    FIELDS(Graphic, colour, hit)

private:
    friend class Canvas;
    friend class Layout;
    friend class Rect;

    const DrawList& painted();

    DrawList picture_;
    bool old_ = true;
    uint32_t entry_ = 0;       // where its canvas keeps it
    Graphic* next_ = nullptr;  // on the same object
};

/// Components that change what the graphics beside them have painted: shadows, outlines, gradients. They call
/// repaint() of the graphic when they change themselves.
class GraphicEffect {
public:
    virtual ~GraphicEffect() = default;
    virtual void apply(const Graphic& graphic, DrawList& list) = 0;
};

}  // namespace engine
