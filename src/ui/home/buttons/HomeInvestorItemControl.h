#pragma once
#include "core/tables/features/InvestorConfig.h"
#include "core/time/IUpdateTime.h"
#include "engine/bus/Hub.h"
#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class Button;
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

class HomeOfferBadge;
class Investor;

/// Times the investor's visits, calls his figure onto the stage and counts his time down. His window pays.
class HomeInvestorItemControl : public engine::Component, public IUpdateTime {
public:
    engine::Task<> Initialize();
    void DeInitialize();
    void ResetForNewStage();
    void UpdateTime(float deltaTime) override;
    bool CanClaim() const { return _isDisplaying && _coinGain > 0; }

    static void describe(engine::Fields<HomeInvestorItemControl>& f);

private:
    void Subscribe();
    void Show();
    void UpdateCoinGain();
    void OnClick();
    void OnHide();

    engine::Ref<HomeOfferBadge> _visual;
    engine::Ref<engine::Image> _coinImage;
    engine::Ref<engine::Text> _rewardText;
    engine::Ref<engine::Slider> _slider;
    engine::Ref<engine::Button> _clickButton;
    engine::Ref<engine::Object> _normalBg, _dangerBg;
    LoadedIcon _coinIcon;

    InvestorConfigItem _configItem;
    engine::Ref<Investor> _investor;  ///< goes with its stage
    bool _isStarted = false;          ///< a stall is built
    bool _isDisplaying = false;
    int _visit = 0;                  ///< counts them
    float _currentTimeInterval = 0;  ///< until the next visit
    float _currentTimeExist = 0;     ///< left of this one
    engine::BigInt _coinGain;
    int _gemGain = 0;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
