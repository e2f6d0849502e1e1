/*
 * Pays out what was earned during the player's absence. Opening the window fixes the currency,
 * works out the gold and wires three buttons: closing pays it once, a watched ad twice and gems
 * three times. Each way ends in ReceiveGold, where one flag lets the first caller through and
 * turns the others back. A handler for the window's closing calls it as well, so leaving without a
 * choice still pays the plain amount.
 */
#include "ui/home/OfflineRewardModal.h"

#include <cmath>
#include <utility>

#include "app/ui/CommonButton.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/StringExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/OfflineEarnings.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/ads/IAAManager.h"
#include "ui/common/Words.h"
#include "ui/common/money/PriceButton.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(OfflineRewardModal);

namespace {

/// Halves go to the even neighbour.
double Round(double value, double steps) { return std::nearbyint(value * steps) / steps; }

std::string HoursText(double seconds) {
    return engine::formatText(Words("time_hours"), engine::formatText("{0:0.#}", Round(seconds / 3600, 10)));
}

std::string AbsenceText(double seconds) {
    if (seconds >= 3600) return HoursText(seconds);
    return engine::formatText(Words("time_minutes"), int(Round(seconds / 60, 1)));
}

// A multiplier of 1 or less changes nothing worth telling, so its container is hidden. Hundredths
// are kept: 1.125 gives 1.12.
void ShowMultiplier(engine::Object& container, engine::Text& text, float multiplier) {
    container.setActive(multiplier > 1);
    text.setText(engine::formatText("x{0:0.##}", Round(multiplier, 100)));
}

}  // namespace

void OfflineRewardModal::RestartAbsence() {
    Get<SaveLoadManager>().PlayerGeneralOperation->RestartOfflineTime(Get<GameplayManager>().IsInEventWorld());
}

void OfflineRewardModal::describe(engine::Fields<OfflineRewardModal>& f) {
    f.base<BaseModal>();
    FIELD_LIST(OfflineRewardModal, _closeButton, _confirmButton, _gemPriceButton, _progressSlider, _goldValue,
               _maxTimeText, _scaleGoldText, _scaleMaxTimeText, _goldImage, _goldBuffContainer,
               _maxOfflineTimeContainer)
}

Task<> OfflineRewardModal::BaseInitialize(Ref<EmptyModalData>) {
    const GameplayManager& game = Get<GameplayManager>();
    _isWatchedAds = _isClaimed = false;
    // Settled once at opening. The ad type and the payout both go by this field and don't ask
    // again which world is being played.
    _moneyType = game.IsInEventWorld() ? MoneyType::GoldWorldEvent : MoneyType::Gold;
    _closeButton->SetClickListener([this] { ReceiveGold(1); });
    _confirmButton->SetClickListener([this] { OnConfirm(); });
    _confirmButton->SetInteractable(true);
    _gemPriceButton->SetPrice({MoneyType::Gem, game.DefaultConfig().offlinePriceGem});
    _gemPriceButton->SetAvailable(true);
    _gemPriceButton->OnBuy(ResourceSpendSourceType::ClaimOfflineRewards, "", [this] { ReceiveGold(3); });
    // Comes before the icon is awaited, so the amount that the buttons pay out is known while the
    // picture is still loading.
    ShowEarnings();
    const std::string icon = UISpriteKeys::GetSpriteMoney(_moneyType);
    _goldImage->setSprite(co_await Get<AssetLoader>().LoadSprite(icon, Life()));
    // The save in use at opening is remembered and compared at closing, so the gold can't go to
    // another player data object loaded in between. After a payout this call ends at the claimed
    // flag.
    WhenClosed([this, owner = Get<SaveLoadManager>().PlayerData] {
        if (Get<SaveLoadManager>().PlayerData == owner) ReceiveGold(1);  // a reload still owes them
    });
}

// Can be called again while the window is open: it replaces both the texts and the amount that
// ReceiveGold will multiply. The amount shown is the one before any factor.
void OfflineRewardModal::ShowEarnings() {
    const GameplayManager& game = Get<GameplayManager>();
    const auto profitMultiplier = float(game.GetMainStatValue(Gameplay::StatType::OfflineProfitMultiplier));
    const auto durationMultiplier = float(game.GetMainStatValue(Gameplay::StatType::OfflineDurationMultiplier));
    ShowMultiplier(*_goldBuffContainer, *_scaleGoldText, profitMultiplier);
    ShowMultiplier(*_maxOfflineTimeContainer, *_scaleMaxTimeText, durationMultiplier);

    const auto earned = StageOfflineEarnings::Now(game.IsInEventWorld(), game.CalculateGoldGainInSecond(),
                                                  profitMultiplier, durationMultiplier);
    // With 5400 seconds counted out of 7200 the slider stands at 0.75. A longest time of zero
    // would mean a division by zero, so it gives an empty slider.
    _progressSlider->setValue(earned.Longest > 0 ? float(earned.Counted / earned.Longest) : 0);
    _maxTimeText->setText(AbsenceText(earned.Counted) + "/" + HoursText(earned.Longest));
    _goldCanReceive = earned.Gold;
    _goldValue->setText(NumberExtensions::GetFormatNumber(_goldCanReceive));
}

// ---- Ways to take it

void OfflineRewardModal::OnConfirm() {
    if (_isWatchedAds || _isClaimed) return;
    // Set before the ad is requested, so a second tap can't ask for another while the first is on.
    // It is taken back below if no ad could be shown, which lets the player try again.
    _isWatchedAds = true;
    // An ad that didn't succeed still pays the plain amount and closes the window.
    const auto onEnd = IfStillOpen([this](const IAACallbackData& ad) { ReceiveGold(ad.isSucceed ? 2 : 1); });
    const RewardAdsType ad = _moneyType == MoneyType::Gold ? RewardAdsType::MultiplyOfflineRewards
                                                           : RewardAdsType::MultiplyOfflineRewardsInWorldEvent;
    if (Get<IAAManager>().ShowAdsRewards(ad, onEnd, 0, 0)) {
        if (!_isClaimed) _confirmButton->SetInteractable(false);  // who closes the ad early gets no other
        return;
    }
    _isWatchedAds = false;
    UIManager::ShowNoAdsToast();
}

// The flag is raised before anything else happens, so the closing that this method starts can't
// pay again. With 500 earned and an ad watched, 1000 are paid, and the closing handler's call with
// factor 1 returns at once.
void OfflineRewardModal::ReceiveGold(int factor) {
    if (std::exchange(_isClaimed, true)) return;
    _gemPriceButton->SetAvailable(false);
    const engine::BigInt gold = _goldCanReceive * factor;
    WorldMessenger::Publish(
        UIScope{}, DisplayCurrencyParticleMessage{false, gold, _goldImage->object().position(), _moneyType, 0});
    StageOfflineEarnings::Pay(_moneyType == MoneyType::GoldWorldEvent, gold);
    run(Get<AudioManager>().PlaySfx(SoundIds::REWARD_CLAIM));
    CloseOnceOpen();
}

}  // namespace Runtime
