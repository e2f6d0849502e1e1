#pragma once
#include <optional>

#include "core/tables/shop/VipConfig.h"
#include "engine/time/DateTime.h"

namespace Runtime {

class PlayerResourceOperation;
class PlayerTrackingOperation;
struct PlayerSegmentData;

/// The VIP club: the coins that come with purchases buy levels, and each level has rewards that come again. These go by
/// the device's clock. The caller grants what is answered, and saves.
class PlayerVipOperation : public engine::Shared {
public:
    PlayerVipOperation(engine::Ref<PlayerSegmentData> data, engine::Ref<PlayerResourceOperation> resourceOperation,
                       engine::Ref<PlayerTrackingOperation> trackingOperation);

    bool IsOpen() const;             ///< the player has come far enough
    int GetCurrentVipLevel() const;  ///< 0 when no member
    int GetMaxVipLevel() const;
    bool IsMaxLevel() const { return GetCurrentVipLevel() >= GetMaxVipLevel(); }
    /// An empty row below the first level; none when the table has no levels.
    const VipConfigLevelItem* GetCurrentLevelConfig() const;
    const VipConfigLevelItem& GetNextLevelConfig() const;  ///< at the top, the top
    int64_t GetVipCoins() const;
    std::pair<int, int> GetLevelUpProgress() const;  ///< coins, and how many the next level costs
    bool CanLevelUp() const;
    ResourceRows LevelUp();  ///< one level; nothing when it can't be paid

    /// What can be claimed again and again on the current level.
    const std::vector<VipConfigLevelRewarditem>& GetCurrentLevelRewards() const;
    engine::DateTime GetLastClaimTime(int rewardId) const;
    float GetRewardInterval(int rewardId) const;
    float GetTimeRemainingSeconds(int rewardId) const;
    float GetTimeRemainingSeconds(int rewardId, float interval) const;
    bool CanClaimIntervalReward(int rewardId) const;
    bool CanClaimAnyIntervalReward() const;
    std::optional<ResourceData> ClaimIntervalReward(int rewardId);

    bool HasAnyNotification() const { return CanLevelUp() || CanClaimAnyIntervalReward(); }

private:
    const VipConfigLevelRewarditem& Reward(int rewardId) const;

    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerResourceOperation> _resourceOperation;
    engine::Ref<PlayerTrackingOperation> _trackingOperation;
};

}  // namespace Runtime
