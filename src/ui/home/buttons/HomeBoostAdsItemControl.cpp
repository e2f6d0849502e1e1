/*
 * Runs the button that trades an ad for more profit over a limited time. Initialize wires the tap
 * and fills the texts; ListenChangeCharacterMain ties two of them to the stats of the main
 * character, and DeInitialize drops those listeners. A tap leads to GrantBoost, directly the first
 * time and after an ad later on. GrantBoost only hands the time to the save data; the countdown
 * comes in through UpdateTimeBoostAds and EndTimeBoostAds, which the owner calls.
 */
#include "ui/home/buttons/HomeBoostAdsItemControl.h"

#include "app/ui/CommonButton.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/SoundIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/StringExtensions.h"
#include "core/util/TransformExtensions.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Slider.h"
#include "engine/input/EventSystem.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "engine/windows/View.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/ads/IAAManager.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

using engine::Ref;
using Gameplay::StatType;

COMPONENT(HomeBoostAdsItemControl);

namespace {

constexpr int LEVEL_THAT_SHOWS_IT = 20;  // of the very first stall

float BoostMinutes() {
    const GameplayManager& game = Get<GameplayManager>();
    // Example: 10 default minutes and a multiplier of 1.5 give 15, which GrantBoost passes on as
    // 900 seconds.
    return game.DefaultConfig().defaultBoostAdsMinutes *
           float(game.GetMainStatValue(StatType::BoostAdsDurationMultiplier));
}

void GrantBoost() {
    SaveLoadManager& save = Get<SaveLoadManager>();
    // Only an event offer has a boost time of its own; an event world has its own ad placement but
    // uses the general time. The length is computed here, so a stat raised during the ad counts.
    if (Get<GameplayManager>().IsInEventOffer())
        save.PlayerEventOfferOperation->SetBoostAdsTime(BoostMinutes() * 60, false);
    else
        save.PlayerGeneralOperation->SetBoostAdsTime(BoostMinutes() * 60, false);
    save.Save(false, false);
}

/// True when it wasn't complete before.
bool Complete(TutorialSoftId hint) {
    // Saves only on the first completion, so UpdateUI can call this on each refresh without
    // writing the save every time.
    if (!Get<SaveLoadManager>().PlayerTrackingOperation->CheckAndCompleteSoftTutorial(hint)) return false;
    Get<SaveLoadManager>().Save(false, false);
    return true;
}

RewardAdsType Placement() {
    const GameplayManager& game = Get<GameplayManager>();
    // The event world is asked first, so it wins if both answers are true.
    if (game.IsInEventWorld()) return RewardAdsType::BoostAdsInWorldEvent;
    return game.IsInEventOffer() ? RewardAdsType::BoostAdsEventOffer : RewardAdsType::BoostAds;
}

}  // namespace

void HomeBoostAdsItemControl::describe(engine::Fields<HomeBoostAdsItemControl>& f) {
    // Parts in the first list are used without a check; those in the second may be missing, and
    // each use tests for them.
    FIELD_LIST(HomeBoostAdsItemControl, _boostProfitAdsBtn, _boostValueText, _boostDurationText, _currentBoostTimeText,
               _followGamObjects, _progressBoostAdsSliders, _adSign)
    OPTIONAL_LIST(HomeBoostAdsItemControl, _buffEffect, _remainBoostAdsContainer, _notiBoostAdsObject, _progressSlider)
}

void HomeBoostAdsItemControl::Initialize() {
    _boostProfitAdsBtn->SetClickListener([this] { OnClickBoostProfitAds(); });
    // The lesson points at the home screen's button, not at its twin in a window.
    if (!object().findAbove<engine::Modal>())
        Get<TutorialManager>().DefineButton(std::string(engine::enumName(TutorialKey::HOME_BOOST_ADS_BUTTON)),
                                            _boostProfitAdsBtn->get<engine::Rect>());
    if (_buffEffect) _buffEffect->setActive(false);
    UpdateUI();
    UpdateBoostAdsProfitMultiplierText();
    UpdateDurationValueText();
}

void HomeBoostAdsItemControl::DeInitialize() {
    _profitListener.Drop();
    _durationListener.Drop();
}

void HomeBoostAdsItemControl::ListenChangeCharacterMain() {
    // Without a main character the old listeners stay, but the texts are still refreshed. It has
    // to be called again when the character changes, as the stats belong to that one.
    if (const Ref<CharacterMain>& main = Get<GameplayManager>().CharacterMain()) {
        _profitListener = {main->TryGetStat(StatType::BoostAdsProfitMultiplier),
                           [this] { UpdateBoostAdsProfitMultiplierText(); }};
        _durationListener = {main->TryGetStat(StatType::BoostAdsDurationMultiplier),
                             [this] { UpdateDurationValueText(); }};
    }
    UpdateBoostAdsProfitMultiplierText();
    UpdateDurationValueText();
}

void HomeBoostAdsItemControl::UpdateUI() {
    const GameplayManager& game = Get<GameplayManager>();
    const Ref<PlayerStallData> stall = game.TryGetStallData(1);
    // Example: on the first stage level 19 hides the button and 20 shows it; missing stall data
    // hides it too. On other stages the level isn't asked.
    const bool isShown = !game.IsFirstStage() || (stall && stall->Level >= LEVEL_THAT_SHOWS_IT);
    // Who has come so far needs the first hints no more.
    if (isShown) Complete(TutorialSoftId::INTRODUCE_UPGRADE_MAP1_AGAIN);
    if (isShown && game.IsFirstStage()) Complete(TutorialSoftId::OPEN_NEW_BOX_CHARACTER);
    _boostProfitAdsBtn->object().setActive(isShown);
    // The first boost is free, so the sign appears only once that hint is complete.
    _adSign->setActive(
        Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedSoftTutorialId(TutorialSoftId::INTRODUCE_BOOST_ADS));
    TransformExtensions::SetActive(_followGamObjects, isShown);
}

void HomeBoostAdsItemControl::UpdateBoostAdsProfitMultiplierText() {
    // Rounded to two places: 1.256 becomes 125.6, then 126, and shows as x1.26.
    const double factor = Get<GameplayManager>().GetMainStatValue(StatType::BoostAdsProfitMultiplier);
    _boostValueText->setText(engine::formatText(LocalizationManager::GetLocalize(LocalizeKeys::KEY_BOOST_ADS),
                                                engine::formatText("x{0}", std::nearbyint(factor * 100) / 100)));
}

void HomeBoostAdsItemControl::UpdateDurationValueText() {
    _boostDurationText->setText("+" + engine::formatText(LocalizationManager::GetLocalize("time_minutes"),
                                                         engine::formatText("{0:0.##}", BoostMinutes())));
}

// ---- The timer

void HomeBoostAdsItemControl::ShowRunning(bool isRunning) {
    if (_remainBoostAdsContainer) _remainBoostAdsContainer->setActive(isRunning);
    if (_notiBoostAdsObject) _notiBoostAdsObject->setActive(!isRunning);
    if (_progressSlider) _progressSlider->object().setActive(isRunning);
}

void HomeBoostAdsItemControl::UpdateTimeBoostAds(double remainTotalSeconds) {
    _currentBoostTimeText->setText(StringExtensions::GetFormatedTime(remainTotalSeconds));
    // At 900 seconds the bars stand at 0.25. The slider gets 3 then, and less than 1 only in the
    // last five minutes.
    for (const Ref<engine::Image>& bar : _progressBoostAdsSliders) bar->setFill(float(remainTotalSeconds / 3600));
    if (_progressSlider) _progressSlider->setValue(float(remainTotalSeconds / 300));
}

void HomeBoostAdsItemControl::EndTimeBoostAds() {
    // Zero goes in first, so the text and bars don't keep the last value they were given.
    UpdateTimeBoostAds(0);
    ShowRunning(false);
}

// ---- The ad

void HomeBoostAdsItemControl::OnClickBoostProfitAds() {
    // Complete answers true just once, which makes this the free boost. UpdateUI must come after
    // it, because the ad sign reads the same hint.
    if (Complete(TutorialSoftId::INTRODUCE_BOOST_ADS)) {
        ShowBuffEffect();
        GrantBoost();
        UpdateUI();
        engine::the<engine::EventSystem>().renew(_boostProfitAdsBtn->object());  // it shows an ad now
    } else {
        // The ad pays also when the widget has gone meanwhile.
        Get<IAAManager>().WatchFor(Placement(), [self = Ref<HomeBoostAdsItemControl>(this)](const IAACallbackData& ad) {
            if (self) self->ShowBuffEffect();
            GrantBoost();
            engine::run(DataUtils::ShowOfferAds(ad.useTicket));
        });
    }
}

void HomeBoostAdsItemControl::ShowBuffEffect() {
    if (!_buffEffect) return;
    run(Get<AudioManager>().PlaySfx(SoundIds::LEVEL_UP));
    // Off and on again, so that an effect still active from the last boost starts anew.
    _buffEffect->setActive(false);
    _buffEffect->setActive(true);
}

}  // namespace Runtime
