#pragma once
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/actors/EntityStat.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

class AbstractCommonButton;

/// More profit for a while in exchange for an ad. The first time is free. Its owner passes on what the timer says.
class HomeBoostAdsItemControl : public engine::Component {
public:
    void Initialize();
    void DeInitialize();
    void UpdateUI();
    void ListenChangeCharacterMain();

    void SetupBoostAds() { ShowRunning(true); }
    void UpdateTimeBoostAds(double remainTotalSeconds);
    void EndTimeBoostAds();

    static void describe(engine::Fields<HomeBoostAdsItemControl>& f);

private:
    void UpdateBoostAdsProfitMultiplierText();
    void UpdateDurationValueText();
    void ShowRunning(bool isRunning);
    void OnClickBoostProfitAds();
    void ShowBuffEffect();

    engine::Ref<AbstractCommonButton> _boostProfitAdsBtn;
    engine::Ref<engine::Text> _boostValueText, _boostDurationText, _currentBoostTimeText;
    engine::Ref<engine::Object> _adSign, _buffEffect, _remainBoostAdsContainer, _notiBoostAdsObject;
    std::vector<engine::Ref<engine::Object>> _followGamObjects;        ///< shown and hidden with the button
    std::vector<engine::Ref<engine::Image>> _progressBoostAdsSliders;  ///< full for an hour
    engine::Ref<engine::Slider> _progressSlider;                       ///< full for five minutes
    StatListener _profitListener, _durationListener;
};

}  // namespace Runtime
