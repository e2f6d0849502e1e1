// What the event gives for waiting and for watching ads.
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigKeys.h"
#include "core/config/GameConfig.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/ShopMessages.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"

namespace Runtime {

/// Empty until the event's tables are loaded.
static const EventsOfferShopConfigItem& FreeEventReward(int dataId) {
    // `GetData` doesn't wait, so the table may be null here. The zeros of the empty row then mean
    // no ads to watch. The returned reference outlives the local `table`, because loaded tables
    // stay for the whole run.
    const auto table =
        Get<DataConfigManager>().GetData<EventsOfferShopConfig>(DataConfigKeys::GetEventOfferShopConfig(dataId));
    return table ? table->GetData() : EmptyRow<EventsOfferShopConfigItem>();
}

void PlayerEventOfferOperation::SetWatchedAds(bool isRewarded) {
    if (isRewarded) ++_data->WatchedRewardedAdsTime;
}

bool PlayerEventOfferOperation::IsBoostingAds() const { return GetRemainBoostAdsTotalSeconds() >= 0; }

double PlayerEventOfferOperation::GetRemainBoostAdsTotalSeconds() const {
    return ShopRules::SecondsUntil(_data->EndBoostAdsTime);
}

// Time is added to the end of a running boost; otherwise it counts from now. With 40 seconds left,
// 60 more make 100, while an expired boost gets just the 60. With `ifNotIgnore` false, the call
// does nothing unless a boost is running.
void PlayerEventOfferOperation::SetBoostAdsTime(float seconds, bool ifNotIgnore) {
    const bool isRunning = GetRemainBoostAdsTotalSeconds() > 0;
    if (!isRunning && ifNotIgnore) return;
    _data->EndBoostAdsTime = ShopRules::After(isRunning ? _data->EndBoostAdsTime : ShopRules::Now(), seconds);
    WorldMessenger::Publish(BoostAdsScope{}, UpdateBoostAdsMessage{});
}

double PlayerEventOfferOperation::GetRemainTimeToTheNextDailyRewards() const {
    return ShopRules::SecondsUntil(_data->NextTimeClaimShopDailyReward);
}

// Ads are offered only while the free reward itself can't be claimed. With a limit of 3 they are
// allowed at counts 0, 1 and 2, and `ClaimDailyRewards` starts the count again.
bool PlayerEventOfferOperation::CanWatchAdsDailyRewards() const {
    return !CanClaimDailyRewards() && _data->CurrentWatchAdsDailyRewards < FreeEventReward(DataId()).gachaFreeWatchAds;
}

// Starts the next wait from the moment of the claim, not from when the reward became ready, so a
// late claim moves all later ones back. Handing out the reward is left to the caller.
void PlayerEventOfferOperation::ClaimDailyRewards() {
    const float interval = float(FreeEventReward(DataId()).gachaFreeIntervalTime) * GameConfig::OneSecondInGame;
    _data->NextTimeClaimShopDailyReward = ShopRules::After(ShopRules::Now(), interval);
    _data->CurrentWatchAdsDailyRewards = 0;
    WorldMessenger::Publish(DataScope{}, EventOfferUpdatedShopDailyRewardMessage{});
}

// Counts the ad without checking the limit; `CanWatchAdsDailyRewards` is the question to ask
// beforehand.
void PlayerEventOfferOperation::WatchAdsDailyRewards() {
    ++_data->CurrentWatchAdsDailyRewards;
    WorldMessenger::Publish(DataScope{}, EventOfferUpdatedShopDailyRewardMessage{});
}

double PlayerEventOfferOperation::GetRemainTimeToWatchAdsCurrency() const {
    return ShopRules::SecondsUntil(_data->WatchedAdsCurrencyEndTime);
}

int PlayerEventOfferOperation::WatchedAdsCurrencyLevel() const { return _data->CurrentAdsCurrencyLevel; }
int PlayerEventOfferOperation::WatchedAdsCurrencyTime() const { return _data->CurrentWatchedAdsCurrency; }

// Takes the last row whose id isn't above the level, so the table must list its ids in ascending
// order. With ids 1, 2 and 3, level 2 gives the second row and level 5 the third. If none fits,
// the empty row is returned.
const EventsOfferGeneralMilestoneConfigItem& PlayerEventOfferOperation::CurrencyMilestone() const {
    const EventsOfferGeneralMilestoneConfigItem* reached = &EmptyRow<EventsOfferGeneralMilestoneConfigItem>();
    for (const EventsOfferGeneralMilestoneConfigItem& row : _tables->general.milestones)
        if (row.receiveCurrencyMilestoneId <= WatchedAdsCurrencyLevel()) reached = &row;
    return *reached;
}

void PlayerEventOfferOperation::WatchAdsCurrency() {
    const EventsOfferGeneralConfigItem& general = _tables->general;
    const EventsOfferGeneralMilestoneConfigItem& milestone = CurrencyMilestone();
    // Compares addresses, which works only because `CurrencyMilestone` returns a reference into
    // this same list; a copy would never be equal. The test for an empty list comes first, since
    // `back` needs an element.
    const bool isLast = general.milestones.empty() || &milestone == &general.milestones.back();
    // On the last milestone the count isn't raised at all, because `&&` stops before the
    // increment. With 3 ads required, the first two leave the count at 1 and 2; the third
    // completes the milestone, resets the count, raises the level and brings the big delay.
    const bool isCompleted = !isLast && ++_data->CurrentWatchedAdsCurrency >= milestone.receiveCurrencyRequired;
    if (isCompleted) {
        _data->CurrentWatchedAdsCurrency = 0;
        ++_data->CurrentAdsCurrencyLevel;
    }
    _data->WatchedAdsCurrencyEndTime = ShopRules::After(
        ShopRules::Now(), isCompleted ? general.receiveCurrencyBigDelay : general.receiveCurrencyDelay);
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdateWatchedAdsCurrencyMessage{});
}

// Raises the level alone: the ads counted so far and the running delay stay as they are.
void PlayerEventOfferOperation::IncreaseCurrentWatchedAdsCurrencyLevel() {
    ++_data->CurrentAdsCurrencyLevel;
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdateWatchedAdsCurrencyMessage{});
}

}  // namespace Runtime
