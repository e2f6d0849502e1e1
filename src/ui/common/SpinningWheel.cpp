/*
 * Turns a disc by a single angle, _angle, which idling, spinning and SlotUnderPointer share.
 * Initialize has to come first, since it begins the life whose token Spin waits on. Spin hands the
 * prize to _prize before it first waits, so closing the window or losing focus can settle it
 * early. The tap mask stays up after the blinking until Release.
 */
#include "ui/common/SpinningWheel.h"

#include "app/ui/Window.h"
#include "engine/frame/FrameLoop.h"
#include "engine/number/Random.h"
#include "engine/tween/Tween.h"

namespace Runtime {

COMPONENT(SpinningWheel);

void SpinningWheel::Initialize() {
    BeginLife();
    _idles = true;
    _maskToIgnoreClick->setActive(false);
    WhenClosed([this] {
        _prize.SettleEarly();
        Release();
    });
}

Task<> SpinningWheel::Spin(Turn turn) {
    constexpr float FULL_TURNS = 5, BLINK_TIME = 0.15f;
    constexpr float LEEWAY = 15.f / 36;  // of a slot's width, to either side of its middle
    const engine::Token life = Life();
    _prize.Hold(turn.settle);
    _idles = false;
    SetSpinning(true);
    PlaySfx(SoundIds::LUCKY_WHEEL);

    const float start = _angle;
    // Slot 3 of 10 has its middle at 108 degrees; the leeway is 15 to either side, and five turns
    // add 1800, so the target lies between 1893 and 1923.
    const float target =
        (float(turn.slot) + engine::Random::range(-LEEWAY, LEEWAY)) * 360 / float(_slotCount) + FULL_TURNS * 360;
    const auto show = [=, this](float time) {
        SetAngle(std::lerp(start, target, std::clamp(_customEaseCurve.evaluate(time), 0.f, 1.f)));
        if (turn.onProgress) turn.onProgress(time);
    };
    co_await engine::tween([] { return 0.f; }, show, 1.f, _spinTime).easing(engine::Easing::Linear).token(life);
    // A closed window ends the run here, before the disc jumps to its target and the slot blinks.
    life.throwIfCancelled();
    // The curve need not end at exactly 1, so the final angle is set outright.
    SetAngle(target);

    for (const bool isLit : {true, false, true, false}) {
        if (turn.light) turn.light(isLit);
        co_await engine::delay(BLINK_TIME, life);
    }
    _prize.Settle();
}

void SpinningWheel::Release() {
    // Leaves the restriction in UIManager alone unless this wheel has set it.
    if (_spinning) SetSpinning(false);
}

// With 10 slots, 100 degrees rounds to slot 3; 350 rounds to 10, which the remainder turns into 0.
int SpinningWheel::SlotUnderPointer() const { return int(std::lround(_angle * float(_slotCount) / 360)) % _slotCount; }

void SpinningWheel::onUpdate() {
    if (_idles) SetAngle(_angle + _freeRotateSpeed * engine::frameTime().delta);
}

void SpinningWheel::onFocus(bool hasFocus) {
    if (!hasFocus) _prize.SettleEarly();
}

void SpinningWheel::SetAngle(float degrees) {
    // Adding 360 keeps the angle from going negative when idling backwards: -5 becomes 355.
    _angle = std::fmod(degrees + 360, 360.f);
    _disc->setLocalRotation(engine::fromDegrees({0, 0, _angle}));
}

void SpinningWheel::SetSpinning(bool isSpinning) {
    _spinning = isSpinning;
    _maskToIgnoreClick->setActive(isSpinning);
    Get<UIManager>().SetRestrictBySpecial(isSpinning);
}

}  // namespace Runtime
