#pragma once
#include "engine/controls/Button.h"
#include "engine/scene/Object.h"
#include "gameplay/timers/StageTimers.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

/// More profit for a while in exchange for an ad. The first time is free.
class HomeBoostAdsItemControl : public engine::Component, public IBoostAdsUI {
public:
    void Initialize();
    void DeInitialize();
    void UpdateUI();

    void SetupBoostAds() override { ShowRunning(true); }
    void UpdateTimeBoostAds(double remainTotalSeconds) override;
    void EndTimeBoostAds() override { ShowRunning(false); }

    static void describe(engine::Fields<HomeBoostAdsItemControl>& f);

private:
    void ShowRunning(bool isRunning);
    void OnClickBoostProfitAds();

    engine::Ref<engine::Object> _visual;
    engine::Ref<engine::Button> _boostProfitAdsBtn;
    engine::Ref<engine::Text> _boostValueText, _currentBoostTimeText;
    engine::Ref<engine::Object> _remainBoostAdsContainer, _notiBoostAdsObject;
    engine::Ref<engine::Slider> _progressSlider;
    double _lastClick = -1;  // one tap, one ad
};

}  // namespace Runtime
