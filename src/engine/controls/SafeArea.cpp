/*
 * Stretches the rect beside it over its whole parent, then pulls both corners in by the screen's
 * unsafe margins.
 */
#include "engine/controls/SafeArea.h"

#include "engine/frame/Screen.h"

namespace engine {
COMPONENT(SafeArea);

void SafeArea::recompute() {
    Rect* rect = Rect::of(object());
    if (!rect) return;
    rect->setAnchors(vec2(0), vec2(1));
    rect->setLowerLeftOffset(screen().unsafeLow);
    rect->setUpperRightOffset(-screen().unsafeHigh);
}

}  // namespace engine
