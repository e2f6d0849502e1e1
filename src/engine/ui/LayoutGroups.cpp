/*
 * Works out how much room rows, columns and grids wish for and where their children go. Layout
 * asks wish() for a size and calls arrange() once per axis, width first, because the rows of a
 * grid follow from its width. Lines ask their children through childWish(), while a grid just
 * counts them and gives out cells. Places end in Layout::put(), counted from the left or upper
 * edge. Setters mark the layout when a value differs; code that writes fields directly has to call
 * changed().
 */
#include "engine/ui/LayoutGroups.h"

#include <cmath>

#include "engine/localize/Strings.h"
#include "engine/ui/PointsForward.h"

namespace engine {
COMPONENT(Row);
COMPONENT(Column);
COMPONENT(Grid);
COMPONENT(LayoutElement);
COMPONENT(Fitter);

// ---- Common ----------------------------------------------------------------------------------------------------

void LayoutGroup::changed() { Layout::mark(rect()); }

void LayoutGroup::setPadding(const Edges& value) {
    if (value == padding) return;
    padding = value;
    changed();
}

// wish() and arrange() both start from this list, so the room asked for and the room handed out
// concern the same children, in the object's child order.
std::vector<Rect*> LayoutGroup::arranged() const {
    std::vector<Rect*> children;
    children.reserve(object().childCount());
    for (const Ref<Object>& child : object().childList()) {
        Rect* rect = child.raw()->active() ? Rect::of(*child.raw()) : nullptr;
        if (!rect) continue;
        const LayoutElement* element = Layout::elementOf(*rect);
        if (!element || !element->ignoresLayout) children.push_back(rect);
    }
    return children;
}

Layout::Wish LayoutGroup::childWish(Rect& child, Axis axis) const {
    // A size the group doesn't control is taken as it is: least and preferred are equal, so it
    // neither shrinks nor grows.
    if (!controls(axis)) {
        const float size = child.size()[int(axis)];
        return {size, size, 0};
    }
    Layout::Wish wish = Layout::wish(child, axis);
    // A child with a given size isn't stretched by the group, but a flexible share of its own
    // still counts.
    if (expands(axis) && !Layout::hasOwnSize(child, axis)) wish.flexible = std::max(wish.flexible, 1.f);
    return wish;
}

// Shares out what is left by the alignment: room 200, taken 100 and 0.5 begin 50 behind the
// padding. y counts upwards, hence the 1 - y for a distance from the top. When the children need
// more than the room, the rest is negative and they stick out on the sides opposite to the
// alignment.
float LayoutGroup::begin(Axis axis, float taken, vec2 usualAlign) const {
    const vec2 at = align.given() ? align.at : usualAlign;
    const float left = room(axis) - taken;
    return axis == Axis::Horizontal ? float(padding.left) + left * at.x : float(padding.top) + left * (1 - at.y);
}

// ---- Row and Column --------------------------------------------------------------------------------------------

void LineGroup::setGap(float value) {
    if (value == gap) return;
    gap = value;
    changed();
}

// Along the line the children add up; across it the largest one counts. Their flexible shares
// aren't passed on to the group above.
Layout::Wish LineGroup::wish(Axis axis) const {
    const std::vector<Rect*> children = arranged();
    Layout::Wish all;
    for (Rect* child : children) {
        const Layout::Wish one = childWish(*child, axis);
        if (axis == along()) {
            all.least += one.least;
            all.preferred += one.preferred;
        } else {
            all.least = std::max(all.least, one.least);
            all.preferred = std::max(all.preferred, one.preferred);
        }
    }
    float extra = float(padding.along(int(axis)));
    // Three children have two gaps. An empty group is left out, because size() - 1 would wrap
    // round.
    if (axis == along() && !children.empty()) extra += gap * float(children.size() - 1);
    all.least += extra;
    all.preferred += extra;
    return all;
}

void LineGroup::arrange(Axis axis) {
    const std::vector<Rect*> children = arranged();
    if (children.empty()) return;
    axis == along() ? arrangeAlong(children) : arrangeAcross(children);
}

// Must not be called without children, which arrange() sees to. With least 100 and preferred 200
// in all, 150 free pixels give a shrink of 0.5, so each child gets half of what lies between its
// two sizes. With 300 free and two flexible shares, grow is 50 per share. Below the least sizes
// nothing shrinks further and the line overflows.
void LineGroup::arrangeAlong(const std::vector<Rect*>& children) {
    const Axis axis = along();
    std::vector<Layout::Wish> wishes;
    Layout::Wish all;
    for (Rect* child : children) {
        const Layout::Wish& one = wishes.emplace_back(childWish(*child, axis));
        all.least += one.least;
        all.preferred += one.preferred;
        all.flexible += one.flexible;
    }
    const float gaps = gap * float(children.size() - 1);
    const float free = room(axis) - gaps;
    const float spread = all.preferred - all.least;
    const float shrink = spread > 0 ? std::clamp((free - all.least) / spread, 0.f, 1.f) : 0;
    const float grow = all.flexible > 0 ? std::max(free - all.preferred, 0.f) / all.flexible : 0;
    float taken = gaps;
    for (Layout::Wish& one : wishes) {
        // From here on preferred holds the final size, which the loop below hands to put().
        one.preferred = one.least + (one.preferred - one.least) * shrink + one.flexible * grow;
        taken += one.preferred;
    }
    float at = begin(axis, taken, usualAlign());
    const auto turns = [](const Rect* child) {
        // isWords may be unset; then an arrow is what turns the row.
        return (Row::isWords && Row::isWords(child->object())) || child->get<PointsForward>();
    };
    const bool isTurned = axis == Axis::Horizontal && readsFromRight() && std::ranges::any_of(children, turns);
    // The padding stays on its sides: what stands in it doesn't turn round.
    if (isTurned) at = rect().size().x - float(padding.right) + float(padding.left) - at;
    for (size_t i = 0; i < children.size(); ++i) {
        const float size = wishes[i].preferred;
        // In a turned row `at` is the right edge of the next child and walks to the left, while
        // put() still wants the left edge.
        Layout::put(*children[i], axis, isTurned ? at - size : at, size);
        at += isTurned ? -size - gap : size + gap;
    }
}

void LineGroup::arrangeAcross(const std::vector<Rect*>& children) {
    const Axis axis = along() == Axis::Horizontal ? Axis::Vertical : Axis::Horizontal;
    for (Rect* child : children) {
        const Layout::Wish one = childWish(*child, axis);
        // A flexible child fills the room. Another one stays between least and preferred: 20 and
        // 60 give 60 in a room of 100, 40 in one of 40 and 20 in one of 10.
        const float size = one.flexible > 0 ? std::max(room(axis), one.least)
                                            : std::clamp(room(axis), one.least, std::max(one.least, one.preferred));
        Layout::put(*child, axis, begin(axis, size, usualAlign()), size);
    }
}

// ---- Grid ------------------------------------------------------------------------------------------------------

void Grid::setGap(vec2 value) {
    if (value == gap) return;
    gap = value;
    changed();
}

void Grid::setCellSize(vec2 value) {
    if (value == cellSize) return;
    cellSize = value;
    changed();
}

// The last column has no gap behind it, so one gap is added to the room: 320 pixels hold three
// cells of 100 with gaps of 10, as 330 / 110 is 3. The small addition keeps rounding errors from
// costing a column. A step of zero or less can't be divided by and puts all children in one row.
int Grid::columns() const {
    const float step = cellSize.x + gap.x;
    if (step <= 0) return std::max(1, int(object().childCount()));
    return std::max(1, int(std::floor((room(Axis::Horizontal) + gap.x + 0.001f) / step)));
}

Layout::Wish Grid::wish(Axis axis) const {
    const int cells = int(arranged().size());
    const int a = int(axis);
    // A grid that may choose its width likes to be about as wide as high.
    const int wide = axis == Axis::Horizontal ? int(std::ceil(std::sqrt(float(cells)))) : columns();
    // Ten cells like to be four wide, and in four columns they need three rows, the last one
    // partly filled.
    const int lines = axis == Axis::Horizontal ? wide : (cells + wide - 1) / wide;
    const auto extent = [&](int count) {
        return float(padding.along(a)) + float(count) * cellSize[a] + float(std::max(count - 1, 0)) * gap[a];
    };
    // A grid can get as narrow as one column, but its height can't shrink, since the rows follow
    // from the width it has.
    return {extent(axis == Axis::Horizontal ? std::min(cells, 1) : lines), extent(lines), 0};
}

void Grid::arrange(Axis axis) {
    const std::vector<Rect*> cells = arranged();
    if (cells.empty()) return;
    const int a = int(axis);
    // Fewer cells than columns count as a full line, so that alignment places what is really
    // there.
    const int wide = std::min(columns(), int(cells.size()));
    const int lines = axis == Axis::Horizontal ? wide : (int(cells.size()) + wide - 1) / wide;
    const float step = cellSize[a] + gap[a];
    const float first = begin(axis, float(lines) * step - gap[a], vec2(0, 1));
    for (int i = 0; i < int(cells.size()); ++i)
        Layout::put(*cells[size_t(i)], axis, first + step * float(axis == Axis::Horizontal ? i % wide : i / wide),
                    cellSize[a]);
}

// ---- Elements --------------------------------------------------------------------------------------------------

void LayoutElement::set(float& field, float value) {
    if (field == value) return;
    field = value;
    if (Rect* rect = Rect::of(object())) Layout::mark(*rect);
}

// Zero is a real wish and overrules; negative values leave what was measured.
void LayoutElement::applyTo(Layout::Wish& wish, Axis axis) const {
    const bool wide = axis == Axis::Horizontal;
    const auto overrule = [](float& value, float own) {
        if (own >= 0) value = own;
    };
    overrule(wish.least, wide ? leastWidth : leastHeight);
    overrule(wish.preferred, wide ? preferredWidth : preferredHeight);
    overrule(wish.flexible, wide ? flexibleWidth : flexibleHeight);
}

}  // namespace engine
