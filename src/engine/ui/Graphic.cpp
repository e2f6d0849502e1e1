/*
 * Keeps what a graphic looks like in a draw list until that turns old. repaint() sets the flag and
 * puts the graphic on its canvas's list of changes; painted() clears it, paints afresh and lets
 * the enabled effects on the same object alter the result in component order.
 */
#include "engine/ui/Graphic.h"

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace engine {

void Graphic::describe(Fields<Graphic>& f) {
    f.field<&Graphic::colour_>("colour");
    f.field<&Graphic::hit>("hit");
}

Rect& Graphic::rect() const {
    Rect* rect = Rect::of(object());
    if (!rect) throw std::logic_error("a graphic needs a Rect on its object: " + object().name());
    return *rect;
}

void Graphic::setColour(const Colour& value) {
    if (value == colour_) return;
    colour_ = value;
    repaint();
}

void Graphic::setAlpha(float value) { setColour({colour_.r, colour_.g, colour_.b, value}); }

float Graphic::preferredSize(Axis, float) const { return 0; }

void Graphic::repaint(bool sizeToo) {
    Rect* rect = Rect::of(object());
    if (!rect) return;
    if (sizeToo) Layout::mark(*rect);
    // The size is marked first, because an old picture may still get a new wish.
    if (old_) return;
    old_ = true;
    if (Canvas* canvas = rect->canvas()) canvas->changed_.push_back(this);
}

const DrawList& Graphic::painted() {
    if (!old_) return picture_;
    // Cleared before painting, so a repaint() from inside paint() isn't lost.
    old_ = false;
    picture_.clear();
    try {
        paint(picture_);
        for (const Ref<Component>& component : object().components())
            if (component->enabled())
                if (auto* effect = dynamic_cast<GraphicEffect*>(component.raw())) effect->apply(*this, picture_);
    } catch (const std::exception&) {
        // What was added before the exception stays, until the picture is old again.
        log::exception(shortTypeName(typeid(*this)) + ".paint of " + object().name());
    }
    return picture_;
}

}  // namespace engine
