/*
 * Scrolls content by dragging, gliding and limits that pull back. `span` measures content and
 * viewport in one space, and both the 0 to 1 positions and the way back to the limits are derived
 * from it. While a finger drags, `onDrag` places the content and the late step merely measures its
 * speed; afterwards that speed drives the glide. Listeners hear of changes at the end of the late
 * step, after the content has been moved.
 */
#include "engine/controls/ScrollView.h"

#include <cmath>

#include "engine/frame/FrameLoop.h"
#include "engine/input/EventSystem.h"
#include "engine/ui/Canvas.h"

namespace engine {
COMPONENT(ScrollView);

namespace {

constexpr float GlideLeft = 0.135f;  // of the speed, after a second without a finger
constexpr float Aimable = 300;       // pixels per second
constexpr float PullBack = 14;       // how fast the limits bring the content back, per second
constexpr float Stretch = 0.55f;     // how far it follows a finger beyond its limits

/// The way beyond a limit that is shown while a finger pulls `way` beyond it.
float rubber(float way, float view) {
    // Grows ever slower and stays below `view`: in a view of 500 pixels, a pull of 100 beyond the
    // limit shows as about 50.
    return std::copysign((1 - 1 / (std::abs(way) * Stretch / view + 1)) * view, way);
}

}  // namespace

float ScrollView::Span::beyond(int axis) const {
    if (hidden() <= 0) return axis == 0 ? viewLow - low : viewLow + viewSize - low - size;  // pinned top left
    // The sign is the direction to move in. With a view from 0 to 500, content from 40 upwards
    // gives -40, and content from -700 to 300 gives 200.
    if (low > viewLow) return viewLow - low;
    return std::max(viewLow + viewSize - low - size, 0.f);
}

ScrollView::Span ScrollView::span(int axis) const {
    const vec3& place = content->object().localPosition();
    const vec3& scale = content->object().localScale();
    vec2 viewLow = viewport->low(), viewHigh = viewport->high();
    // The content is placed in its parent's space. When that is not the viewport itself, the
    // viewport's corners have to be brought there before the two can be compared.
    const Object* around = content->object().parent();
    if (around && around != &viewport->object()) {
        viewLow = vec2(around->toLocal(viewport->object().toWorld({viewLow, 0})));
        viewHigh = vec2(around->toLocal(viewport->object().toWorld({viewHigh, 0})));
    }
    return {place[axis] + content->low()[axis] * scale[axis], content->size()[axis] * scale[axis], viewLow[axis],
            viewHigh[axis] - viewLow[axis]};
}

void ScrollView::onCreate() {
    if (viewport && !viewport->get<ClipRect>()) viewport->object().add<ClipRect>();
}

vec2 ScrollView::position() const {
    vec2 at(0, 1);
    for (int axis = 0; axis < 2; ++axis) {
        const Span now = span(axis);
        // With content of 1000, a view of 400 and the content's low edge 150 below the view's,
        // this is 150 / 600 = 0.25.
        if (now.hidden() > 0) at[axis] = (now.viewLow - now.low) / now.hidden();
    }
    return at;
}

void ScrollView::setPosition(Axis axis, float value) {
    told_ = {};  // a list that was filled anew hears of its place also when that is the old one
    const int a = int(axis);
    // Otherwise an earlier glide would carry the content away from the new place.
    speed_[a] = 0;
    const Span now = span(a);
    if (now.hidden() > 0)
        shift(a, now.viewLow - value * now.hidden() - now.low);
    else if (on(a))
        shift(a, now.beyond(a));
}

void ScrollView::shift(int axis, float way) {
    if (way == 0) return;
    vec2 place = content->anchoredPos;
    place[axis] += way;
    content->setAnchoredPos(place);
}

// ---- The finger --------------------------------------------------------------------------------------------------

bool ScrollView::scrollsAlong(Axis axis) const {
    return content && viewport && on(int(axis)) && span(int(axis)).hidden() > 0;
}

bool ScrollView::isGliding() const { return !dragging_ && glm::length(speed_) > Aimable; }

void ScrollView::onGrab() {
    // Has to be asked before `stop`, which clears the speed it depends on.
    if (isGliding()) the<EventSystem>().ignoreTouch();
    stop();
}

void ScrollView::onDragStart(vec2 position) {
    dragging_ = localPoint(*viewport, position, grip_);
    dragged_ = before_ = content->anchoredPos;
}

void ScrollView::onDrag(vec2 position) {
    vec2 finger;
    if (!dragging_ || !localPoint(*viewport, position, finger)) return;
    const vec2 way = finger - std::exchange(grip_, finger);
    for (int axis = 0; axis < 2; ++axis) {
        if (!scrollsAlong(Axis(axis))) continue;
        // Sums up the finger's way without the stretch. Starting from the displayed place instead
        // would apply `rubber` again to what it had already shortened.
        dragged_[axis] += way[axis];
        shift(axis, dragged_[axis] - content->anchoredPos[axis]);
        const Span now = span(axis);
        const float beyond = now.beyond(axis);
        // The content now stands at the unstretched place. With `beyond` at -100 in a view of 500
        // it moves back by about 50, leaving the other 50 visible.
        if (beyond != 0) shift(axis, beyond - rubber(beyond, now.viewSize));
    }
}

void ScrollView::onDragEnd() { dragging_ = false; }

// ---- Every frame -------------------------------------------------------------------------------------------------

void ScrollView::onLateUpdate() {
    if (!content || !viewport) return;
    const float seconds = frameTime().unscaledDelta;
    for (int axis = 0; axis < 2; ++axis)
        if (on(axis) && seconds > 0) settle(axis, seconds);
    // Taken after settling, so that the next frame's drag speed covers just the movement since
    // this point.
    before_ = content->anchoredPos;
    const Seen now{content->anchoredPos, content->size(), viewport->size()};
    if (now == told_) return;
    told_ = now;
    onValueChanged(position());
}

void ScrollView::settle(int axis, float seconds) {
    if (dragging_) {
        const float speed = (content->anchoredPos[axis] - before_[axis]) / seconds;
        // Smooths the speed over several frames, so that one uneven finger movement does not
        // decide the glide. At 60 frames a second a new sample weighs a sixth; the cap keeps slow
        // frames from overshooting.
        speed_[axis] = glm::mix(speed_[axis], speed, std::min(seconds * 10, 1.f));
        return;
    }
    const Span now = span(axis);
    const float beyond = now.beyond(axis);
    if (now.hidden() <= 0 || std::abs(beyond) < 0.5f) {
        // The last half pixel is closed at once instead of being approached forever, but ways lost
        // in rounding are left, or the content would keep shifting.
        if (std::abs(beyond) > now.grain()) shift(axis, beyond);
    } else {
        shift(axis, beyond * (1 - std::exp(-PullBack * seconds)));
        // The glide fades as quickly as the limit pulls, so it does not push on against it.
        speed_[axis] *= std::exp(-PullBack * seconds);
    }
    if (speed_[axis] == 0) return;
    speed_[axis] *= std::pow(GlideLeft, seconds);
    if (std::abs(speed_[axis]) < 2) speed_[axis] = 0;
    shift(axis, speed_[axis] * seconds);
}

void ScrollView::onDisable() {
    dragging_ = false;
    stop();
}

}  // namespace engine
