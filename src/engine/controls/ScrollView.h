#pragma once
#include "engine/base/Event.h"
#include "engine/input/Handlers.h"

namespace engine {

/// Moves `content` behind the window of its `viewport`, outside which nothing shows. Positions run from 0 (left,
/// bottom) to 1 (right, top).
class ScrollView : public Component, public DragScroller {
public:
    Ref<Rect> content;
    Ref<Rect> viewport;
    bool horizontal = false;  ///< a switched-off axis is left alone: no drag, no glide, no limits
    bool vertical = true;
    /// Once in the late step of every frame in which the content's position or size or the viewport's size differ
    /// from the last time.
    Event<vec2> onValueChanged;

    vec2 position() const;  ///< 1 vertically and 0 horizontally where the content fits
    float horizontalPosition() const { return position().x; }
    float verticalPosition() const { return position().y; }
    /// Moves the content at once. Beyond 0 to 1 the limits bring it back over the next frames.
    void setHorizontalPosition(float value) { setPosition(Axis::Horizontal, value); }
    void setVerticalPosition(float value) { setPosition(Axis::Vertical, value); }
    void setPosition(Axis axis, float value);
    void stop() { speed_ = vec2(0); }
    bool dragging() const { return dragging_; }
    bool isGliding() const;  ///< too fast to aim at anything on it

    FIELDS(ScrollView, content, viewport, horizontal, vertical, onValueChanged)

    void onCreate() override;
    bool scrollsAlong(Axis axis) const override;
    void onGrab() override;
    void onDragStart(vec2 position) override;
    void onDrag(vec2 position) override;
    void onDragEnd() override;
    void onLateUpdate() override;
    void onDisable() override;

private:
    /// Content and viewport along one axis, in the pixels in which the content is placed.
    struct Span {
        float low, size;          // of the content
        float viewLow, viewSize;  // of the viewport
        /// Shorter ways are lost in the rounding of long lists.
        float grain() const { return 0.01f + size * 2e-7f; }
        float hidden() const { return size - viewSize > grain() ? size - viewSize : 0; }
        float beyond(int axis) const;  // how far it must move to be within its limits
    };
    struct Seen {
        vec2 place{0}, size{0}, view{-1};
        friend bool operator==(const Seen&, const Seen&) = default;
    };

    bool on(int axis) const { return axis == 0 ? horizontal : vertical; }
    Span span(int axis) const;
    void shift(int axis, float way);
    void settle(int axis, float seconds);

    vec2 speed_{0};
    vec2 grip_{0};     // the finger, in the viewport's pixels
    vec2 dragged_{0};  // where the content would be without the limits' pull
    vec2 before_{0};
    bool dragging_ = false;
    Seen told_;
};

}  // namespace engine
