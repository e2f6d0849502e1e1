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

    /// For a button that stays and now stands for something else, such as the next thing on sale: the second half of a
    /// double tap doesn't press it.
    void renew(Ref<Object> button) { renewed_.push_back(std::move(button)); }

    const Ref<TextTaker>& textTaker() const { return textTaker_; }
    void setTextTaker(Ref<TextTaker> taker);

private:
    void press(const PointerEvent& event);
    void move(vec2 position);
    void release(const PointerEvent& event);
    void endPress();
    void click(const Ref<Object>& target, const PointerEvent& event);

    Ref<Object> down_;                          // got "down" and will get "up"
    Ref<Object> clickable_;                     // gets the click if the finger is released over it
    std::vector<Ref<DragScroller>> scrollers_;  // under the finger, the innermost first
    Ref<DragScroller> scrolling_;
    Ref<TextTaker> textTaker_;
    vec2 start_{0};
    Ref<Object> target_;
    Ref<Object> clicked_;
    vec2 clickPlace_{0};
    double clickTime_ = 0;
    std::vector<Ref<Object>> renewed_;  // since that click
};

}  // namespace engine
