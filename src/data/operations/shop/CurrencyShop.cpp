// What is paid with the game's currencies, with ads or with waiting.
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/shop/ShopIntervalRewardsConfig.h"
#include "core/tables/shop/ShopNormalConfig.h"
#include "data/documents/PlayerShopData.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"

namespace Runtime {

using namespace ShopRules;

namespace {

// Counts purchases, extends profit boosts and times the free rewards, with all of it kept in the
// shop data. Callers ask first whether a reset, claim or ad is due, then call the method that
// makes the change. The counting, resetting and claiming methods check no limit or timer
// themselves; they write the data and then publish a message. Some of the writes go through a map
// returned or copied by value, which relies on such a copy sharing its entries with the stored
// map.
engine::Map<int32_t, engine::DateTime> BoostEnds(const PlayerShopData& data, bool isInEvent) {
    return isInEvent ? data.BoostProfitEndTimeWorldEvent : data.BoostProfitEndTime;
}

const ShopIntervalRewardsConfigItem& FreeReward(ShopDailyRewardType id) {
    return Table<ShopIntervalRewardsConfig>().GetData(id);
}

}  // namespace

// ---- Items with counts

void PlayerShopOperation::AddNormalBought(NormalProductId productId, bool isFree, bool isFromAds) {
    // The free flag wins over the ads flag, so a purchase raises exactly one of the three counts.
    const auto& counts = isFree ? _data->NormalFreeBought : isFromAds ? _data->NormalAdsBought : _data->NormalBought;
    ++counts[int32_t(productId)];
    WorldMessenger::Publish(ShopScope{}, BoughtNormalMessage{productId});
}

int PlayerShopOperation::GetBoughtCount(NormalProductId id) const { return ValueOf(_data->NormalBought, id); }
int PlayerShopOperation::GetFreeBoughtCount(NormalProductId id) const { return ValueOf(_data->NormalFreeBought, id); }
int PlayerShopOperation::GetAdsBoughtCount(NormalProductId id) const { return ValueOf(_data->NormalAdsBought, id); }

engine::DateTime PlayerShopOperation::GetLastTimeResetNormalShop(NormalProductId productId) const {
    return ValueOf(_data->LastTimeNormalReset, productId);
}

bool PlayerShopOperation::ShouldResetNormalShop(const ShopNormalConfigItem& row) const {
    const TimeManager& clock = Get<TimeManager>();
    // Compares intervals, not elapsed time: a reset late in one interval is due again as soon as
    // the next begins. With the clock set back, the last reset lies ahead and nothing is due.
    return clock.GetTimeInInterval(GetLastTimeResetNormalShop(row.productId), row.resetInterval) <
           clock.NowInInterval(row.resetInterval);
}

double PlayerShopOperation::GetRemainTimeToResetNormalShop(const ShopNormalConfigItem& row) const {
    return double(Get<TimeManager>().RemainTimeToNextInterval(row.resetInterval));
}

void PlayerShopOperation::ResetNormalShop(NormalProductId productId) {
    for (const auto& counts : {_data->NormalBought, _data->NormalFreeBought, _data->NormalAdsBought})
        counts.remove(int32_t(productId));
    // Puts the last reset into the current interval, so ShouldResetNormalShop answers false until
    // the next one.
    _data->LastTimeNormalReset[int32_t(productId)] = Now();
    WorldMessenger::Publish(ShopScope{}, ResetShopNormalMessage{productId});
}

// ---- Boosts of profit

void PlayerShopOperation::StartBoostProfitBuyTime(NormalProductId productId, float duration, bool isInEvent,
                                                  bool ifNotIgnore) {
    const bool isRunning = IsActiveNormalBoostProfit(productId, isInEvent);
    // With ifNotIgnore set, the call can lengthen a running boost but not start one.
    if (!isRunning && ifNotIgnore) return;
    engine::DateTime& end = BoostEnds(*_data, isInEvent)[int32_t(productId)];
    // A running boost is extended from its end, so no paid time is lost: 100 seconds left plus 600
    // makes 700. A boost that has run out starts from now, or the idle time would be deducted.
    end = After(isRunning ? end : Now(), duration);
    WorldMessenger::Publish(ShopScope{}, UpdatedShopBoostProfitMessage{productId});
}

bool PlayerShopOperation::IsActiveNormalBoostProfit(NormalProductId productId, bool isInEvent) const {
    return GetRemainBoostProfitTotalSeconds(productId, isInEvent) > 0;
}

double PlayerShopOperation::GetRemainBoostProfitTotalSeconds(NormalProductId productId, bool isInEvent) const {
    return SecondsUntil(BoostEnds(*_data, isInEvent), productId);
}

// ---- Free rewards

bool PlayerShopOperation::IsUnlocked(ShopDailyRewardType id) const {
    // Shovels also open before their stage while the arena item is on offer.
    return HasReached(FreeReward(id).unlockWorldId, FreeReward(id).unlockStageId) ||
           (id == ShopDailyRewardType::Shovels && ShouldShowIAPArenaItem());
}

double PlayerShopOperation::GetRemainTimeToTheNextDailyRewards(ShopDailyRewardType id) const {
    return SecondsUntil(_data->NextTimeClaimShopDailyRewards, id);
}

bool PlayerShopOperation::CanClaimDailyRewards(ShopDailyRewardType id) const {
    return GetRemainTimeToTheNextDailyRewards(id) <= 0 && IsUnlocked(id);
}

bool PlayerShopOperation::CanWatchAdsDailyRewards(ShopDailyRewardType id) const {
    // Ads fill the wait between two claims. With watchAds at 2, counts 0 and 1 pass and 2 doesn't,
    // until the next claim sets the count back to 0.
    return IsUnlocked(id) && !CanClaimDailyRewards(id) &&
           ValueOf(_data->CurrentWatchAdsDailyRewards, id) < FreeReward(id).watchAds;
}

void PlayerShopOperation::ClaimDailyRewards(ShopDailyRewardType id) {
    // The wait runs from the moment of claiming, so a late claim moves the following ones back
    // too.
    _data->NextTimeClaimShopDailyRewards[int32_t(id)] = After(Now(), FreeReward(id).intervalTime);
    _data->CurrentWatchAdsDailyRewards[int32_t(id)] = 0;
    WorldMessenger::Publish(DataScope{}, UpdatedShopDailyRewardMessage{id});
}

void PlayerShopOperation::WatchAdsDailyReward(ShopDailyRewardType id) {
    ++_data->CurrentWatchAdsDailyRewards[int32_t(id)];
    WorldMessenger::Publish(DataScope{}, UpdatedShopDailyRewardMessage{id});
}

}  // namespace Runtime
