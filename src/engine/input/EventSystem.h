#pragma once
#include "engine/input/Handlers.h"

namespace engine {

/// Brings touches to the interface. Without an installed one the interface takes none.
class EventSystem {
public:
    /// Every object hit at a point of the screen, the topmost first, over all canvases.
    std::vector<Ref<Object>> raycastAll(vec2 screenPoint) const;

    void touch(const Touch& touch);
    /// What was topmost at the last touch; a click may have closed it since.
    const Ref<Object>& target() const { return target_; }

    /// Whether a touch here is the second half of a double tap whose first half has changed what lies here: a price
    /// took the place of "Free", or a window has come or gone. It presses nothing.
    bool isStray(vec2 screenPoint) const;
    /// The same for the touch that is or was last on the screen.
    bool isStray() const { return isStray_; }
    /// For what the finger only stops while it passes by: this touch presses nothing.
    void ignoreTouch() { isStray_ = true; }
    /// For a button that stays where it is and now stands for something else, such as the next thing on sale. Who goes
    /// on tapping means that as well.
    void renew(const Object& button) {
        if (tapped_ == &button && quickTaps_ < 3) tapped_ = nullptr;
    }

    const Ref<TextTaker>& textTaker() const { return textTaker_; }
    void setTextTaker(Ref<TextTaker> taker);

private:
    void press(const PointerEvent& event);
    void move(vec2 position);
    void release(const PointerEvent& event);
    void endPress();
    Ref<Object> clickableAt(vec2 screenPoint) const;

    Ref<Object> down_;                          // got "down" and will get "up"
    Ref<Object> clickable_;                     // gets the click if the finger is released over it
    std::vector<Ref<DragScroller>> scrollers_;  // under the finger, the innermost first
    Ref<DragScroller> scrolling_;
    Ref<TextTaker> textTaker_;
    vec2 start_{0};
    Ref<Object> target_;

    // The last tap, other than stray ones.
    Ref<Object> tapped_;  // none for one that met nothing to click
    vec2 tapPlace_{0};
    double tapTime_ = -1;
    bool isStray_ = false;
    int quickTaps_ = 0;  // one after the other at one place, also stray ones
    double releaseTime_ = -1;
};

}  // namespace engine
