/*
 * Turns VIP coins into levels and hands out the rewards of the current level at intervals. LevelUp
 * pays with coins, stores the level, tells listeners and returns the rewards of that level.
 * ClaimIntervalReward looks a reward up on the current level's row, stores the time of the claim
 * and returns the reward. Claim times are stored by reward id alone, so a reward that keeps its id
 * on the next level also keeps its wait.
 */
#include "data/operations/shop/PlayerVipOperation.h"

#include <limits>

#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/shop/ShopRuleHelpers.h"

namespace Runtime {

using namespace ShopRules;

static const std::vector<VipConfigLevelItem>& VipLevels() { return Table<VipConfig>().GetData().levels; }

PlayerVipOperation::PlayerVipOperation(engine::Ref<PlayerSegmentData> data,
                                       engine::Ref<PlayerResourceOperation> resourceOperation,
                                       engine::Ref<PlayerTrackingOperation> trackingOperation)
    : _data(std::move(data)),
      _resourceOperation(std::move(resourceOperation)),
      _trackingOperation(std::move(trackingOperation)) {
    Made(_data->VipRewardLastClaimTimes);
}

// ---- Levels

bool PlayerVipOperation::IsOpen() const {
    return _trackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::LifetimeAchievement);
}

int PlayerVipOperation::GetCurrentVipLevel() const { return _data->CurrentVipLevel; }

int PlayerVipOperation::GetMaxVipLevel() const {
    // An empty table gives 0, so IsMaxLevel is then true for a player at level 0.
    int highest = 0;
    for (const VipConfigLevelItem& row : VipLevels()) highest = std::max(highest, row.level);
    return highest;
}

const VipConfigLevelItem* PlayerVipOperation::GetCurrentLevelConfig() const {
    const VipConfigLevelItem* current = VipLevels().empty() ? nullptr : &EmptyRow<VipConfigLevelItem>();
    for (const VipConfigLevelItem& row : VipLevels())
        if (row.level <= GetCurrentVipLevel()) current = &row;
    return current;
}

const VipConfigLevelItem& PlayerVipOperation::GetNextLevelConfig() const {
    const VipConfigLevelItem& next = FirstRow(VipLevels(), &VipConfigLevelItem::level, GetCurrentVipLevel() + 1);
    // Level 0 marks that no row was found. At level 3 of 3 the search for 4 fails and the last row
    // is returned, so callers must compare its level with the current one, as CanLevelUp does.
    return next.level != 0 || VipLevels().empty() ? next : VipLevels().back();
}

int64_t PlayerVipOperation::GetVipCoins() const {
    return _resourceOperation->GetResource(MoneyType::VipCoin).toInt64();
}

std::pair<int, int> PlayerVipOperation::GetLevelUpProgress() const {
    // Coins have 64 bits, so they are capped before the cast: 3000000000 becomes 2147483647.
    return {int(std::min<int64_t>(GetVipCoins(), std::numeric_limits<int>::max())), GetNextLevelConfig().required};
}

bool PlayerVipOperation::CanLevelUp() const {
    const VipConfigLevelItem& next = GetNextLevelConfig();
    return IsOpen() && next.level > GetCurrentVipLevel() && GetVipCoins() >= next.required;
}

ResourceRows PlayerVipOperation::LevelUp() {
    if (!CanLevelUp()) return {};
    // Fetched before the level changes, since afterwards the same call would give the level after
    // it. Coins beyond the price stay: 250 coins at a price of 200 leave 50.
    const VipConfigLevelItem& next = GetNextLevelConfig();
    _resourceOperation->RemoveResource(MoneyType::VipCoin, next.required, ResourceSpendSourceType::VipLevelUp,
                                       "vip_level_up");
    _data->CurrentVipLevel = next.level;
    WorldMessenger::Publish(DataScope{}, VipLevelUpMessage{next.level});
    return next.claimedRewards;
}

// ---- Rewards that come again

const std::vector<VipConfigLevelRewarditem>& PlayerVipOperation::GetCurrentLevelRewards() const {
    const VipConfigLevelItem* level = GetCurrentLevelConfig();
    return (level ? *level : EmptyRow<VipConfigLevelItem>()).rewards;
}

const VipConfigLevelRewarditem& PlayerVipOperation::Reward(int rewardId) const {
    return FirstRow(GetCurrentLevelRewards(), &VipConfigLevelRewarditem::rewardId, rewardId);
}

engine::DateTime PlayerVipOperation::GetLastClaimTime(int rewardId) const {
    return ValueOf(_data->VipRewardLastClaimTimes, rewardId);
}

float PlayerVipOperation::GetRewardInterval(int rewardId) const { return Reward(rewardId).interval; }

float PlayerVipOperation::GetTimeRemainingSeconds(int rewardId) const {
    const float interval = GetRewardInterval(rewardId);
    // A reward without an interval has no wait. An unknown id can end up here too, so 0 doesn't
    // prove that there is something to claim.
    return interval > 0 ? GetTimeRemainingSeconds(rewardId, interval) : 0;
}

float PlayerVipOperation::GetTimeRemainingSeconds(int rewardId, float interval) const {
    const double elapsed = (Now() - GetLastClaimTime(rewardId)).totalSeconds();
    // With an interval of 3600 seconds, a claim 600 seconds ago leaves 3000, and one 5000 seconds
    // ago leaves 0 instead of -1400.
    return float(std::max(interval - elapsed, 0.));
}

bool PlayerVipOperation::CanClaimIntervalReward(int rewardId) const {
    // The amount is checked because an id that the current level doesn't have may show no wait at
    // all.
    return IsOpen() && GetCurrentVipLevel() > 0 && rewardId != 0 && Reward(rewardId).reward.resourceNumber >= 1 &&
           GetTimeRemainingSeconds(rewardId) <= 0;
}

bool PlayerVipOperation::CanClaimAnyIntervalReward() const {
    return std::ranges::any_of(GetCurrentLevelRewards(), [this](const VipConfigLevelRewarditem& row) {
        return CanClaimIntervalReward(row.rewardId);
    });
}

std::optional<ResourceData> PlayerVipOperation::ClaimIntervalReward(int rewardId) {
    if (!CanClaimIntervalReward(rewardId)) return {};
    // Stored before the message, so that listeners who ask for the remaining time see the new
    // wait. The claim is used up from here on, so the caller must grant the result.
    _data->VipRewardLastClaimTimes[rewardId] = Now();
    WorldMessenger::Publish(DataScope{}, VipIntervalRewardUpdatedMessage{rewardId});
    return Reward(rewardId).reward;
}

}  // namespace Runtime
