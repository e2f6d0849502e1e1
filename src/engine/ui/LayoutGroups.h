#pragma once
#include "engine/ui/Layout.h"

namespace engine {

/// Arranges the active children of its rectangle. On a controlled axis children get a size by their wishes: shrunk
/// between least and preferred when there is too little room, grown by their flexible shares when there is more.
/// A group never resizes itself; a Fitter does.
class LayoutGroup : public Component {
public:
    Edges padding;
    Corner align;  ///< where the children gather when room is left
    bool controlsWidth = true;
    bool controlsHeight = true;
    bool expandWidth = false;  ///< children that have no width of their own grow into the room that is left
    bool expandHeight = false;

    void setPadding(const Edges& value);
    void changed();  ///< call it after writing fields

    virtual Layout::Wish wish(Axis axis) const = 0;
    virtual void arrange(Axis axis) = 0;
    /// The children that take part.
    std::vector<Rect*> arranged() const;

    FIELDS(LayoutGroup, padding, align, controlsWidth, controlsHeight, expandWidth, expandHeight)

protected:
    Rect& rect() const { return *Rect::of(object()); }
    bool controls(Axis axis) const { return axis == Axis::Horizontal ? controlsWidth : controlsHeight; }
    bool expands(Axis axis) const { return axis == Axis::Horizontal ? expandWidth : expandHeight; }
    Layout::Wish childWish(Rect& child, Axis axis) const;
    float room(Axis axis) const { return rect().size()[int(axis)] - float(padding.along(int(axis))); }
    /// Where children of a given common size begin, from the left or upper edge.
    float begin(Axis axis, float taken, vec2 usualAlign) const;
};

/// Children in one line; see Row and Column.
class LineGroup : public LayoutGroup {
public:
    float gap = 0;  ///< between neighbours

    void setGap(float value);
    Layout::Wish wish(Axis axis) const override;
    void arrange(Axis axis) override;

    FIELDS_AND_BASE(LineGroup, LayoutGroup, gap)

protected:
    virtual Axis along() const = 0;

private:
    void arrangeAlong(const std::vector<Rect*>& children);
    void arrangeAcross(const std::vector<Rect*>& children);
    vec2 usualAlign() const { return along() == Axis::Horizontal ? vec2(0, 0.5f) : vec2(0.5f, 1); }
};

/// From left to right. A row with words in it turns round in languages that are read from the right.
class Row : public LineGroup {
public:
    static inline bool (*isWords)(const Object& child) = nullptr;  ///< told by those who draw them

    FIELDS_AND_BASE(Row, LineGroup)

protected:
    Axis along() const override { return Axis::Horizontal; }
};

/// From top to bottom. Children without a width of their own become as wide as the column.
class Column : public LineGroup {
public:
    Column() { expandWidth = true; }
    FIELDS_AND_BASE(Column, LineGroup)

protected:
    Axis along() const override { return Axis::Vertical; }
};

/// Cells of one size in rows; as many columns as fit, at least one.
class Grid : public LayoutGroup {
public:
    vec2 cellSize{100};
    vec2 gap{0};  ///< between columns and between rows

    void setGap(vec2 value);
    void setCellSize(vec2 value);
    int columns() const;
    Layout::Wish wish(Axis axis) const override;
    void arrange(Axis axis) override;

    FIELDS_AND_BASE(Grid, LayoutGroup, cellSize, gap)
};

/// Overrules what the object wishes by itself; -1 leaves it to the object.
class LayoutElement : public Component {
public:
    float leastWidth = -1, leastHeight = -1;
    float preferredWidth = -1, preferredHeight = -1;
    float flexibleWidth = -1, flexibleHeight = -1;  ///< its share of the room that is left
    bool ignoresLayout = false;                     ///< the group above leaves it alone

    void setPreferredWidth(float value) { set(preferredWidth, value); }
    void setPreferredHeight(float value) { set(preferredHeight, value); }
    void setFlexibleWidth(float value) { set(flexibleWidth, value); }
    void setFlexibleHeight(float value) { set(flexibleHeight, value); }
    void applyTo(Layout::Wish& wish, Axis axis) const;

    FIELDS(LayoutElement, leastWidth, leastHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight,
           ignoresLayout)

private:
    void set(float& field, float value);
};

/// Gives its rectangle the size that its content prefers.
class Fitter : public Component {
public:
    bool fitWidth = false;
    bool fitHeight = false;
    FIELDS(Fitter, fitWidth, fitHeight)
};

}  // namespace engine
