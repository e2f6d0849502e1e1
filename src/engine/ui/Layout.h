#pragma once
#include "engine/base/The.h"
#include "engine/ui/Rect.h"

namespace engine {

/// Settles what layout groups and fitters arrange. Changes mark their rectangle; marked ones settle twice a frame,
/// after the updates and after the late steps, and nothing else is looked at.
class Layout {
public:
    using Wish = Rect::Wish;

    void settle();

    /// What the rectangle wishes, or the arrangement inside it, may have changed.
    static void mark(Rect& rect);
    static const Wish& wish(Rect& rect, Axis axis);
    /// Gives a child its place along one axis; `start` counts from the parent's left or upper edge.
    static void put(Rect& child, Axis axis, float start, float size);
    static const LayoutElement* elementOf(Rect& rect) { return rect.parts().element; }
    /// Whether the file or code, not its content, says how big the rectangle is.
    static bool hasOwnSize(const Rect& rect, Axis axis) { return rect.given_[int(axis)] >= 0; }

private:
    friend class Rect;
    static void arrangeLater(Rect& rect);  // only inside it
    static void widthChanged(Rect& rect);
    static Wish measure(Rect& rect, Axis axis);
    static void arrange(Rect& rect, Axis axis);
    static void fitToContent(Rect& rect, Axis axis);
    static Rect* groupAbove(Rect& rect);

    std::vector<Ref<Rect>> marked_;
};

/// Settles now what was changed. Code that needs sizes before the end of the frame calls it.
void rebuildNow(Rect& rect);

}  // namespace engine
