#pragma once
#include "app/ui/WindowLife.h"
#include "ui/rewards/FlyIconTarget.h"

namespace engine {
class Button;
class Slider;
class Text;
class TweenAnimation;
}  // namespace engine

namespace Runtime {

/// How full the piggy bank is: `<piggy-bank-row/>`. Gems from upgrades count once they have flown here.
class PiggyBankUpgradeItemControl : public BaseWidget, public IBaseFlyIconTriggered {
public:
    void Initialize();

    bool Receives(FlyIconType type) const override { return type == FlyIconType::PiggyBankGem; }
    engine::vec3 Position() const override;
    void ToggleContainer(bool) override {}
    void Triggered(engine::Ref<FlyIconTriggeredData> data) override;

    static void describe(engine::Fields<PiggyBankUpgradeItemControl>& f);

private:
    /// From an upgrade that the list doesn't show right now no gem flies.
    engine::Task<> UpdateAfterFlight();
    void UpdateUI();

    bool _selfControl = false;  ///< it hides while the bank isn't offered
    engine::Ref<engine::Text> _gemsText;
    engine::Ref<engine::Slider> _progressSlider;
    engine::Ref<engine::Button> _clickButton, _openButton;  ///< may be missing
    std::vector<engine::Ref<engine::Object>> _normalObjects, _fullObjects;
    engine::Ref<engine::TweenAnimation> _animation;
};

}  // namespace Runtime
