/*
 * Passes a click on to `clicked` only if `canClick` agrees, and draws a press as a damped spring.
 * `showPressed` chooses the goal, `onUpdate` moves the drawn scale towards it, and `onDisable`
 * resets both.
 */
#include "engine/controls/Clickable.h"

#include <cmath>

#include "engine/frame/FrameLoop.h"
#include "engine/ui/Canvas.h"

namespace engine {

bool Clickable::canClick() const { return interactable && groupsAllowInput(object()); }

void Clickable::onPointerClick(const PointerEvent&) {
    if (canClick()) clicked();
}

void Clickable::onUpdate() {
    constexpr float Pressed = 0.93f, Stiffness = 1000, Damping = 30;
    Rect* rect = Rect::of(object());
    const float goal = pressed_ ? Pressed : 1;
    if (!rect || (rect->drawnScale() == goal && speed_ == 0)) return;
    // A spring that swings a little beyond its rest.
    const float seconds = std::min(frameTime().unscaledDelta, 1 / 30.f);
    // The new speed already moves the scale: pressed at rest, with 1/60 s, it becomes -70 / 60 =
    // -1.17 and the scale 0.981.
    speed_ += ((goal - rect->drawnScale()) * Stiffness - speed_ * Damping) * seconds;
    const float scale = rect->drawnScale() + speed_ * seconds;
    const bool rests = std::abs(scale - goal) < 0.002f && std::abs(speed_) < 0.1f;
    if (rests) speed_ = 0;
    rect->setDrawnScale(rests ? goal : scale);
}

void Clickable::onDisable() {
    pressed_ = false;
    speed_ = 0;
    if (Rect* rect = Rect::of(object())) rect->setDrawnScale(1);
}

}  // namespace engine
