#pragma once
#include "ui/common/money/CurrencyParticleTarget.h"

namespace engine {
class Button;
class Text;
class TweenAnimation;
}  // namespace engine

namespace Runtime {

class ActivityView;

/// The way into an activity event on a home screen, while it runs. Collected coins fly here and are counted as they
/// land.
class HomeIntervalActivityEventItemControl : public CurrencyParticleTarget {
public:
    void Initialize();
    void Deinitialize();

    Runtime::MoneyType MoneyType() const override { return _moneyType; }
    engine::Ref<engine::Object> TargetTransform() const override { return _targetTransform; }
    int32_t Priority() const override { return 1; }
    void StartWaitingParticle(const engine::BigInt& value) override;
    void TriggerWhenAnyParticleFinished(const engine::BigInt& bonusValue) override;
    void TriggerWhenLastParticleFinished() override {}
    void TriggerWhenParticleStop() override;

    static void describe(engine::Fields<HomeIntervalActivityEventItemControl>& f);

private:
    void UpdateUI();

    bool _isTycoon = true;
    Runtime::MoneyType _moneyType{};
    engine::Ref<ActivityView> _view;
    engine::Ref<engine::Button> _clickButton;
    engine::Ref<engine::Text> _remainTimeText, _currentProgressText;
    engine::Ref<engine::Object> _targetTransform, _visual, _canClaim;
    engine::Ref<engine::TweenAnimation> _bonusAnimation;
    int64_t _waitingValue = 0;  ///< on its way
    int _flights = 0;
};

}  // namespace Runtime
