/*
 * Finds the sizes rectangles wish for and hands them out from the outside in. A change climbs
 * through mark() to the topmost group it can affect, and that one is queued; settle() takes the
 * queue by depth and arrange() goes down again into what is still old. Wishes are kept per axis
 * until marked old. Width is finished before height, since the height of a text follows from its
 * width.
 */
#include "engine/ui/Layout.h"

#include "engine/base/Log.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutGroups.h"

namespace engine {
namespace {

bool fitsAlong(const Fitter* fitter, Axis axis) {
    return fitter && (axis == Axis::Horizontal ? fitter->fitWidth : fitter->fitHeight);
}

int depthOf(const Rect& rect) {
    int depth = 0;
    for (const Object* above = rect.object().parent(); above; above = above->parent()) ++depth;
    return depth;
}

}  // namespace

Rect* Layout::groupAbove(Rect& rect) {
    const LayoutElement* element = rect.parts().element;
    if (element && element->ignoresLayout) return nullptr;  // the group above doesn't look after it
    Rect* parent = rect.parentRect();
    return parent && parent->parts().group ? parent : nullptr;
}

// A change to a grid's own child still reaches the grid, as a cell may have come or gone; one from
// deeper inside stops at the cell. Only the topmost is queued, because arranging it descends to
// the others through their flags.
void Layout::mark(Rect& rect) {
    Rect* top = &rect;
    while (true) {
        top->wishes_[0].old = top->wishes_[1].old = top->arrangementOld_ = true;
        Rect* above = groupAbove(*top);
        // What happens inside one cell of a grid moves no other.
        if (!above || (top != &rect && dynamic_cast<Grid*>(above->parts().group))) break;
        top = above;
    }
    arrangeLater(*top);
}

void Layout::arrangeLater(Rect& rect) {
    rect.arrangementOld_ = true;
    // queued_ keeps a rectangle from standing in the list twice. Without a Layout the flag above
    // stays set, but nothing is queued.
    if (rect.queued_ || !has<Layout>()) return;
    rect.queued_ = true;
    the<Layout>().marked_.push_back(&rect);
}

void Layout::widthChanged(Rect& rect) {
    // Heights may follow from widths: texts wrap.
    for (Rect* above = &rect; above; above = groupAbove(*above)) above->wishes_[1].old = true;
}

void Layout::settle() {
    // Arranging one group may resize another one deeper down, which then waits for the next round.
    constexpr int MostRounds = 20;
    for (int round = 0; !marked_.empty(); ++round) {
        std::vector<std::pair<int, Ref<Rect>>> now;
        // The list is emptied first, so marks made while arranging wait for the next round.
        // Inactive rectangles drop out here.
        for (const Ref<Rect>& rect : std::exchange(marked_, {})) {
            rect.raw()->queued_ = false;
            if (rect && rect->object().activeInScene()) now.emplace_back(depthOf(*rect), rect);
        }
        if (round == MostRounds) {
            log::warning("the layout does not settle at " + (now.empty() ? "?" : now[0].second->object().name()));
            return;
        }
        // Outer groups go first, as they decide the size of the inner ones. An inner one reached
        // on the way down has lost its flag and is skipped below.
        std::stable_sort(now.begin(), now.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
        for (const auto& [depth, rect] : now) {
            if (!rect->arrangementOld_) continue;
            arrange(*rect, Axis::Horizontal);
            arrange(*rect, Axis::Vertical);
        }
    }
}

void Layout::arrange(Rect& rect, Axis axis) {
    fitToContent(rect, axis);
    if (LayoutGroup* group = rect.parts().group) {
        group->arrange(axis);
        for (Rect* child : group->arranged())
            if (child->arrangementOld_) arrange(*child, axis);
    }
    // The flag has to outlive the horizontal pass, or the vertical one wouldn't descend to this
    // rectangle. Clearing it last also covers marks that its own resizing has just set.
    if (axis == Axis::Vertical) rect.arrangementOld_ = false;
}

void Layout::fitToContent(Rect& rect, Axis axis) {
    if (!fitsAlong(rect.parts().fitter, axis)) return;
    const int a = int(axis);
    // sizeDiff comes on top of the span between the anchors: with a preferred 150 and a span of
    // 200 it becomes -50.
    const float difference = wish(rect, axis).preferred - rect.spanIn(rect.parentRect())[a];
    if (rect.sizeDiff[a] == difference) return;
    rect.sizeDiff[a] = difference;
    rect.fit();
}

const Layout::Wish& Layout::wish(Rect& rect, Axis axis) {
    Wish& known = rect.wishes_[int(axis)];
    if (known.old) known = measure(rect, axis);
    return known;
}

// Later sources overrule earlier ones: the group's wish, the largest graphic, a given size unless
// a fitter is at work, then the element. With anchors apart sizeDiff is no size of its own, so it
// isn't used as a fallback. Preferred is raised to least at the end, which line groups rely on
// when they shrink.
Layout::Wish Layout::measure(Rect& rect, Axis axis) {
    const Rect::Parts& parts = rect.parts();
    const int a = int(axis);
    const bool fits = fitsAlong(parts.fitter, axis);
    Wish wish;
    if (parts.group) wish = parts.group->wish(axis);
    for (const Graphic* graphic = parts.graphic; graphic; graphic = graphic->next_)
        wish.preferred = std::max(wish.preferred, graphic->preferredSize(axis, rect.size().x));
    if (rect.given_[a] >= 0 && !fits)
        wish.preferred = rect.given_[a];
    else if (wish.preferred == 0 && !parts.group && !parts.element && rect.anchorMin[a] == rect.anchorMax[a])
        wish.preferred = rect.sizeDiff[a];
    if (parts.element) parts.element->applyTo(wish, axis);
    wish.preferred = std::max(wish.preferred, wish.least);
    wish.old = false;
    return wish;
}

void Layout::put(Rect& child, Axis axis, float start, float size) {
    const int a = int(axis);
    const float edge = axis == Axis::Horizontal ? 0.f : 1.f;
    // Vertical places count downwards from the upper edge, so they are negative: start 10, height
    // 40 and a pivot in the middle give -30.
    const float point = axis == Axis::Horizontal ? start + size * child.pivot.x : -start - size * (1 - child.pivot.y);
    // Its fitter has the last word: any other size would be undone, with everything inside, at each arrangement.
    if (fitsAlong(child.parts().fitter, axis)) size = wish(child, axis).preferred;
    // Leaving unchanged children alone avoids resizing everything inside them, which would queue
    // more layout.
    if (child.anchorMin[a] == edge && child.anchorMax[a] == edge && child.sizeDiff[a] == size &&
        child.anchoredPos[a] == point)
        return;
    child.anchorMin[a] = child.anchorMax[a] = edge;
    child.sizeDiff[a] = size;
    child.anchoredPos[a] = point;
    child.fit();
}

// Settles the whole queue, not just this rectangle, since a group further up may decide its size.
void rebuildNow(Rect& rect) {
    Layout::mark(rect);
    the<Layout>().settle();
}

}  // namespace engine
