#pragma once
#include "core/resources/ResourceData.h"
#include "core/types/Events.h"
#include "core/types/Products.h"
#include "data/operations/MilestonePair.h"
#include "engine/base/List.h"
#include "engine/base/Ref.h"

namespace Runtime {

class PlayerLootingOperation;
class PlayerShopOperation;
struct BattlePassConfigItem;
struct BattlePassMilestoneConfigItem;
struct PlayerLifeTimeBattlePassData;
struct PlayerLootingData;
struct PlayerResourceInventoryData;
struct PlayerSegmentData;
struct PlayerWorldData;

/// Passes that never end. They keep only their claims: the progress is read where the game keeps it, and the shop knows
/// which tracks were bought. Rewards are granted by the caller.
class PlayerLifeTimeBattlePassOperation : public engine::Shared {
public:
    struct ClaimProgress {
        int claimedCount = 0, totalCount = 0;  ///< on the tracks that the player has
    };

    PlayerLifeTimeBattlePassOperation(engine::Ref<PlayerSegmentData> data, engine::Ref<PlayerWorldData> worldData,
                                      engine::Ref<PlayerLootingData> lootingData,
                                      engine::Ref<PlayerResourceInventoryData> resourceData,
                                      engine::Ref<PlayerShopOperation> shopOperation,
                                      engine::Ref<PlayerLootingOperation> lootingOperation);

    engine::Ref<PlayerLifeTimeBattlePassData> GetBattlePassData(BattlePassType type) const;  ///< none for `None`
    const BattlePassConfigItem& GetConfig(BattlePassType type) const;
    const std::vector<BattlePassMilestoneConfigItem>& GetMilestones(BattlePassType type) const;
    int64_t GetCurrentProgress(BattlePassType type) const;  ///< stage 3-5 is 305
    MilestonePair<BattlePassMilestoneConfigItem> GetCurrentMilestone(BattlePassType type) const;

    bool IsPremiumUnlocked(BattlePassType type) const;  ///< also by the elite product
    bool IsEliteUnlocked(BattlePassType type) const;
    bool HasTrack(BattlePassType type, BattlePassRewardType rewardType) const;

    bool IsMilestoneClaimed(BattlePassType type, int milestoneId, BattlePassRewardType rewardType) const;
    bool CanClaimMilestone(BattlePassType type, int milestoneId, BattlePassRewardType rewardType) const;
    /// Records the claim and answers what to grant: a reward without a type when it is refused.
    ResourceData ClaimMilestone(BattlePassType type, int milestoneId, BattlePassRewardType rewardType);
    bool CanClaimAnyReward(BattlePassType type) const;
    ClaimProgress GetClaimProgress(BattlePassType type) const;

private:
    engine::List<int32_t> Claimed(BattlePassType type, BattlePassRewardType rewardType) const;  ///< may be absent

    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerWorldData> _worldData;
    engine::Ref<PlayerLootingData> _lootingData;
    engine::Ref<PlayerResourceInventoryData> _resourceData;
    engine::Ref<PlayerShopOperation> _shopOperation;
    engine::Ref<PlayerLootingOperation> _lootingOperation;
};

}  // namespace Runtime
