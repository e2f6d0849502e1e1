#pragma once
#include <array>

#include "engine/reflect/MathTypes.h"
#include "engine/scene/Object.h"

namespace engine {

enum class Axis : uint8_t { Horizontal, Vertical };

/// The rectangle of an interface object. One unit is one pixel of the 1080-wide screen; y grows upwards. It places
/// its object: the object's local position is the pivot's point, seen from the parent's pivot.
class Rect : public Component, private Placer {
public:
    // As written in the template. Anchors and pivot are fractions of the parent and of itself.
    vec2 anchorMin{0.5f};
    vec2 anchorMax{0.5f};
    vec2 pivot{0.5f};
    vec2 anchoredPos{0};  ///< the pivot, relative to the anchor point
    vec2 sizeDiff{100};   ///< the size minus the anchors' span

    /// Setters mark the layout; it settles before the same frame is drawn.
    void setAnchors(vec2 min, vec2 max);
    void setPivot(vec2 pivot);
    void setAnchoredPos(vec2 position);
    void setSizeDiff(vec2 difference);
    void setSize(Axis axis, float pixels);
    vec2 lowerLeftOffset() const;
    vec2 upperRightOffset() const;
    void setLowerLeftOffset(vec2 offset);
    void setUpperRightOffset(vec2 offset);

    /// The last settled rectangle, around the pivot.
    vec2 low() const { return -pivot * size_; }
    vec2 high() const { return (vec2(1) - pivot) * size_; }
    vec2 size() const { return size_; }
    float width() const { return size_.x; }
    float height() const { return size_.y; }
    /// Lower left, upper left, upper right, lower right.
    std::array<vec3, 4> worldCorners() const;

    Rect* parentRect() const;

    FIELDS(Rect, anchorMin, anchorMax, pivot, anchoredPos, sizeDiff)

    void onCreate() override;

private:
    friend class LayoutSystem;
    void onPlacedByCode() override;
    void onChildrenChanged() override;

    vec2 size_{0};
};

/// Components that want to know when their rectangle changed its size or moved.
class RectListener {
public:
    virtual ~RectListener() = default;
    virtual void onRectChanged() = 0;
};

}  // namespace engine
