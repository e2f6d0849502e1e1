#pragma once
#include <functional>

#include "app/ui/WindowLife.h"
#include "engine/tween/Curve.h"
#include "ui/common/PendingPrize.h"

namespace Runtime {

/// The behaviour of `<prize-wheel/>`: it idles, turns onto a slot that was drawn beforehand, lets that slot blink and
/// stays there.
/// Slot i is under the pointer at an angle of i times its share of the circle.
///
///     co_await _wheel->Spin({.slot = 3, .settle = [prize] { Grant(prize); }, .light = [=](bool on) { … }});
///     ShowPrize();
///     _wheel->Release();
class SpinningWheel : public BaseWidget {
public:
    struct Turn {
        int slot = 0;
        /// Grants the prize, from copies. Runs exactly once: after the blinking, or as soon as the window closes or the
        /// player leaves the game.
        std::function<void()> settle{};
        std::function<void(bool)> light{};
        std::function<void(float)> onProgress{};  ///< each frame, with the share of the time that has passed
    };

    void Initialize();  ///< at each opening
    /// From now until Release nothing can be tapped, and the back key rests. Cancelled when the window closes.
    engine::Task<> Spin(Turn turn);
    void Release();
    bool IsSpinning() const { return _spinning; }
    int SlotUnderPointer() const;
    float SpinTime() const { return _spinTime; }

    void onUpdate() override;
    void onFocus(bool hasFocus) override;
    void onQuit() override { _prize.SettleEarly(); }

    FIELDS(SpinningWheel, _disc, _maskToIgnoreClick, _slotCount, _spinTime, _customEaseCurve, _freeRotateSpeed)

private:
    void SetAngle(float degrees);
    void SetSpinning(bool isSpinning);

    engine::Ref<engine::Object> _disc, _maskToIgnoreClick;
    int32_t _slotCount = 10;
    float _spinTime = 4;
    engine::Curve _customEaseCurve;
    float _freeRotateSpeed = 0;  ///< degrees a second

    float _angle = 0;
    bool _spinning = false;
    bool _idles = false;  ///< until the first spin
    PendingPrize _prize;
};

}  // namespace Runtime
