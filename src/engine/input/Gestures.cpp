/*
 * Sorts touches into taps and drags for all enabled components. Each follows the touch on its own:
 * going down notes place and time, moving beyond a small slack starts a drag, and lifting reports
 * either the drag's end with its momentum or a tap.
 */
#include "engine/input/Gestures.h"

#include "engine/frame/FrameLoop.h"
#include "engine/frame/Screen.h"

namespace engine {
COMPONENT(Gestures);

namespace {

constexpr double LongTap = 0.5;     // seconds
constexpr double DoubleTap = 0.35;  // seconds between two taps
constexpr float DragSlack = 0.02f;  // of the screen's width

std::vector<Ref<Gestures>>& running() {
    static std::vector<Ref<Gestures>> all;
    return all;
}

}  // namespace

void Gestures::onEnable() { running().push_back(this); }

// Forgets the touch without a dragStop; what is left of it is ignored until a finger goes down
// again.
void Gestures::onDisable() {
    touched_ = dragging_ = false;
    std::erase(running(), this);
}

void Gestures::touchAll(const Touch& touch) {
    // Goes through a copy, since listeners may switch components on or off. Those stopped
    // meanwhile are left out.
    for (const Ref<Gestures>& gestures : std::vector(running()))
        if (gestures && gestures->isRunning()) gestures->take(touch);
}

void Gestures::turnAll(float notches) {
    for (const Ref<Gestures>& gestures : std::vector(running()))
        if (gestures && gestures->isRunning()) gestures->wheel(notches);
}

void Gestures::take(const Touch& touch) {
    if (touch.kind == Touch::Down) {
        touched_ = true;
        dragging_ = false;
        start_ = last_ = touch.position;
        startTime_ = lastTime_ = frameTime().unscaledTime;
    } else if (touched_) {
        touch.kind == Touch::Move ? drag(touch.position) : finish(touch.position);
    }
}

void Gestures::drag(vec2 position) {
    const double now = frameTime().unscaledTime;
    if (!dragging_) {
        if (glm::length(position - start_) < DragSlack * float(screen().width())) return;
        dragging_ = true;
        // Added to the position it gives the start, so nothing jumps: from 100 to 125 it is -25.
        slack_ = start_ - position;
        momentum_ = vec2(0);
        rested_ = now - startTime_ >= LongTap;
        last_ = position;
        lastTime_ = now;
        dragStart(vec3(start_, 0), rested_);
    }
    // Several moves can share one frame's time; measuring only when it has advanced avoids a
    // division by zero.
    if (now > lastTime_) {
        momentum_ = glm::mix(momentum_, (position - last_) / float(now - lastTime_), 0.5f);
        last_ = position;
        lastTime_ = now;
    }
    dragUpdate(vec3(start_, 0), vec3(position, 0), vec3(slack_, 0));
}

void Gestures::finish(vec2 position) {
    touched_ = false;
    const double now = frameTime().unscaledTime;
    if (std::exchange(dragging_, false)) {
        if (now - lastTime_ > 0.1) momentum_ = vec2(0);  // the finger had come to rest
        dragStop(vec3(position, 0), vec3(momentum_, 0));
        return;
    }
    const bool again = now - lastTapTime_ < DoubleTap && glm::length(position - lastTap_) < 80;
    // After a double tap the next one counts as a first again, so three quick taps make only one
    // double.
    lastTapTime_ = again ? -1 : now;
    lastTap_ = position;
    tap(vec3(position, 0), again, now - startTime_ >= LongTap);
}

}  // namespace engine
