#pragma once
#include "core/types/Features.h"
#include "engine/base/Event.h"
#include "engine/bus/Hub.h"
#include "ui/common/LoadedIcon.h"
#include "ui/common/money/CurrencyParticleTarget.h"

namespace engine {
class Button;
class Text;
class TweenAnimation;
}  // namespace engine

namespace Runtime {

/// How much of a currency the player has; of gold, that of the stage. What still flies towards it is held back, so that
/// it climbs as icons land.
class MoneyDisplayControl : public CurrencyParticleTarget {
public:
    /// Shows another currency than the template says.
    void InitMoneyType(Runtime::MoneyType moneyType);
    void UpdateUI();
    /// In the list of all currencies: seen once the player has some, or its feature is open.
    void CheckDisplay();
    void OnClick();  ///< the plus leads to where there is more

    engine::Event<> onFinished;  ///< the last icon of a flight has landed

    Runtime::MoneyType MoneyType() const override;
    engine::Ref<engine::Object> TargetTransform() const override;
    int32_t Priority() const override { return _priority; }
    void StartWaitingParticle(const engine::BigInt& value) override;
    void TriggerWhenAnyParticleFinished(const engine::BigInt& bonusValue) override;
    void TriggerWhenLastParticleFinished() override;
    void TriggerWhenParticleStop() override { Bounce(); }

    void onStart() override;
    void onEnable() override;
    void onDestroy() override { _subscriptions.dispose(); }
    static void describe(engine::Fields<MoneyDisplayControl>& f);

private:
    void LoadIcon();
    void ShowPlus();
    void Bounce();

    Runtime::MoneyType _moneyType{}, _overrideMoneyType{};
    int32_t _priority = 0;
    bool _notLoadUiIcon = false;  ///< the template's picture stays
    bool _showForAll = false;     ///< the template says what the plus does
    UnlockFeatureType _unlockFeatureType{};
    engine::Ref<engine::Button> _bonusButton;
    engine::Ref<engine::Object> _bonusIcon;
    engine::Ref<engine::Text> _valueText;
    engine::Ref<engine::Image> _iconImage;
    engine::Ref<engine::TweenAnimation> _bonusAnimation;
    LoadedIcon _icon;
    engine::BigInt _waitingValue;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
