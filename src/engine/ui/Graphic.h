#pragma once
#include "engine/draw/DrawList.h"
#include "engine/scene/Fadeable.h"
#include "engine/ui/Rect.h"

namespace engine {

/// Something drawn inside its object's rectangle: a picture, a text, a plain box. What changes while it is seen has a
/// setter, which paints anew; the public fields are the template's, and nobody writes them later.
class Graphic : public Component, public Fadeable {
public:
    explicit Graphic(const Colour& colour = {}) : colour_(colour) {}

    bool hit = false;  ///< takes touches, also while it is fully transparent

    const Colour& colour() const { return colour_; }  ///< tints what is drawn
    void setColour(const Colour& value);
    void setAlpha(float value) override;
    float alpha() const { return colour_.a; }
    float opacity() const override { return colour_.a; }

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

    static void describe(Fields<Graphic>& f);

private:
    friend class Canvas;
    friend class Layout;
    friend class Rect;

    const DrawList& painted();

    Colour colour_;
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
