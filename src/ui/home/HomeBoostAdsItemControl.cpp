/*
 * Offers a temporary profit boost in exchange for a rewarded ad and shows the time that remains. A
 * tap goes through OnClickBoostProfitAds to Boost, which stores the boost time and saves but draws
 * nothing. The display is driven by the IBoostAdsUI methods, for which Initialize registers the
 * control with BoostAdsTimer. DeInitialize must take it off the timer again.
 */
#include "ui/home/HomeBoostAdsItemControl.h"

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/ids/SoundIds.h"
#include "core/util/FieldLists.h"
#include "core/util/StringExtensions.h"
#include "core/util/UIExtensions.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Slider.h"
#include "engine/frame/FrameLoop.h"
#include "engine/graphics/Text.h"
#include "engine/text/Format.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/ads/IAAManager.h"

namespace Runtime {

COMPONENT(HomeBoostAdsItemControl);

namespace {

constexpr int LEVEL_THAT_SHOWS_IT = 20;  // of the very first stall

/// Also when the home screen has gone while the ad ran: it was watched.
void Boost() {
    run(Get<AudioManager>().PlaySfx(SoundIds::LEVEL_UP));
    const GameplayManager& game = Get<GameplayManager>();
    const double factor = game.GetMainStatValue(Gameplay::StatType::BoostAdsDurationMultiplier);
    // With 10 default minutes and a factor of 1.5 this gives 10 * 60 * 1.5 = 900 seconds.
    const float seconds = game.DefaultConfig().defaultBoostAdsMinutes * 60 * float(factor);
    Get<SaveLoadManager>().PlayerGeneralOperation->SetBoostAdsTime(seconds, false);
    Get<SaveLoadManager>().Save(false, false);
}

}  // namespace

void HomeBoostAdsItemControl::describe(engine::Fields<HomeBoostAdsItemControl>& f) {
    FIELD_LIST(HomeBoostAdsItemControl, _visual, _boostProfitAdsBtn, _boostValueText, _currentBoostTimeText,
               _remainBoostAdsContainer, _notiBoostAdsObject, _progressSlider)
}

void HomeBoostAdsItemControl::Initialize() {
    UIExtensions::SetClickListener(_boostProfitAdsBtn, [this] { OnClickBoostProfitAds(); });
    Get<GameplayManager>().BoostAdsTimer()->RegisterUI(this);
    UpdateUI();
}

void HomeBoostAdsItemControl::DeInitialize() { Get<GameplayManager>().BoostAdsTimer()->UnregisterUI(this); }

void HomeBoostAdsItemControl::UpdateUI() {
    const GameplayManager& game = Get<GameplayManager>();
    const engine::Ref<PlayerStallData> stall = game.TryGetStallData(1);
    // In the first stage the button appears once stall 1 has reached level 20, and without data
    // for that stall it stays hidden. Later stages show it whatever the stall's level.
    _visual->setActive(!game.IsFirstStage() || (stall && stall->Level >= LEVEL_THAT_SHOWS_IT));
    _boostValueText->setText(
        engine::formatText("x{0:0.##}", game.GetMainStatValue(Gameplay::StatType::BoostAdsProfitMultiplier)));
}

void HomeBoostAdsItemControl::ShowRunning(bool isRunning) {
    _remainBoostAdsContainer->setActive(isRunning);
    _notiBoostAdsObject->setActive(!isRunning);
}

void HomeBoostAdsItemControl::UpdateTimeBoostAds(double remainTotalSeconds) {
    _currentBoostTimeText->setText(StringExtensions::GetFormatedTime(remainTotalSeconds));
    _progressSlider->setValue(float(remainTotalSeconds / 300));
}

void HomeBoostAdsItemControl::OnClickBoostProfitAds() {
    const double now = engine::frameTime().unscaledTime;
    // The negative start value lets the first tap through. After a tap at 10.0 s one at 10.3 is
    // dropped without renewing the wait, so one at 10.6 counts.
    if (_lastClick >= 0 && now - _lastClick < 0.5f) return;
    _lastClick = now;
    if (Get<SaveLoadManager>().PlayerTrackingOperation->CheckAndCompleteSoftTutorial(
            TutorialSoftId::INTRODUCE_BOOST_ADS))
        return Boost();
    // Captures nothing of the control, so the ad may end after the control has gone.
    const auto onEnd = [](const IAACallbackData& ad) {
        if (ad.isSucceed) Boost();
    };
    if (!Get<IAAManager>().ShowAdsRewards(RewardAdsType::BoostAds, onEnd, 0, 0)) UIManager::ShowNoAdsToast();
}

}  // namespace Runtime
