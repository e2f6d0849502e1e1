#include "engine/controls/Button.h"

#include "engine/frame/FrameLoop.h"
#include "engine/ui/Canvas.h"

namespace engine {
COMPONENT(Button);

void Button::onPointerClick(const PointerEvent&) {
    if (canClick()) onClick();
}

bool Button::takesInput() const { return groupsAllowInput(object()); }

void Button::onUpdate() {
    constexpr float Pressed = 0.94f, Speed = 1.2f;  // scale, and its change per second
    Rect* rect = Rect::of(object());
    const float goal = pressed_ ? Pressed : 1;
    if (!rect || rect->drawnScale() == goal) return;
    const float step = Speed * frameTime().unscaledDelta;
    rect->setDrawnScale(std::clamp(goal, rect->drawnScale() - step, rect->drawnScale() + step));
}

void Button::onDisable() {
    pressed_ = false;
    if (Rect* rect = Rect::of(object())) rect->setDrawnScale(1);
}

}  // namespace engine
