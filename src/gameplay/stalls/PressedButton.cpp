/*
 * Turns a held pointer into repeated calls of one action and a click into a single call of
 * another. Pressing starts a loop that releasing, disabling or another press cancels.
 */
#include "gameplay/stalls/PressedButton.h"

#include "core/Get.h"
#include "core/audio/AudioManager.h"

namespace Runtime {

using engine::Task;

COMPONENT(PressedButton);

namespace {

constexpr float PRESS_EVENT_INTERVAL = 0.1f;
constexpr float PRESS_HOLD = 0.15f;
constexpr float FASTEST_AFTER = 30;     // seconds of repeats
constexpr float LEAST_AUDIBLE = 0.02f;  // shorter intervals would only rattle

}  // namespace

void PressedButton::Initialize(Action pressAction, Action clickAction) {
    _pressAction = std::move(pressAction);
    _clickAction = std::move(clickAction);
}

void PressedButton::DeIntialize() {
    ForceCancel();
    ClearFunction();
}

void PressedButton::onPointerDown(const engine::PointerEvent&) {
    ForceCancel();
    _cts = {};
    run(PressedInterval(_cts.token()));
}

void PressedButton::onPointerClick(const engine::PointerEvent&) {
    Get<AudioManager>().PlayClick();
    // Called through a copy, since the action may replace the one stored here.
    if (const Action action = _clickAction) action();
}

Task<> PressedButton::PressedInterval(engine::Token token) {
    // A tap shorter than this never reaches the press action.
    co_await engine::delay(PRESS_HOLD, token);
    float interval = PRESS_EVENT_INTERVAL;
    float repeated = 0;
    while (true) {
        const Action action = _pressAction;  // a copy: buying sets the actions anew
        const bool didSomething = action && action();
        if (didSomething && interval >= LEAST_AUDIBLE) Get<AudioManager>().PlayClick();
        co_await engine::delay(interval, token);
        // While there is nothing to do, the loop keeps polling at the pace it has reached.
        if (!didSomething) continue;
        repeated += interval;
        // After 0.1 seconds of repeats the interval is about 0.083, and past 2 seconds it falls
        // below 0.02, where the click sound stops. The cap keeps it from shrinking below 0.1 / 61.
        interval = PRESS_EVENT_INTERVAL / (2 * std::min(repeated, FASTEST_AFTER) + 1);
    }
}

}  // namespace Runtime
