/*
 * Describes the wheel with tiers, its milestones and what is paid for leftover coins. Each tier
 * has its own slots, and a mega slot leads on to a higher tier instead of paying. The table's
 * getters pass the request on to its first row, which searches by the stored tier or milestone
 * type.
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

// A mega slot still needs a weight, as it is drawn among the others; its slotReward is not paid
// out.
struct LuckyDrawNewConfigTierRewardSlotItem {
    int32_t slotId = 0;
    float rate = 0;           ///< weight
    bool isMegaSlot = false;  ///< pays nothing and raises the tier instead
    ResourceData slotReward;
    FIELDS(LuckyDrawNewConfigTierRewardSlotItem, slotId, rate, isMegaSlot, slotReward)
};

/// The wheel in one of its tiers: normal, super and mega spin.
struct LuckyDrawNewConfigTierRewardItem {
    int32_t tierId = 0;
    // Weights compare within one tier only, so adding a slot lowers the chance of the others here
    // and leaves the other tiers as they are.
    std::vector<LuckyDrawNewConfigTierRewardSlotItem> slots;
    FIELDS(LuckyDrawNewConfigTierRewardItem, tierId, slots)
};

struct LuckyDrawNewConfigMilestoneRewardItem {
    int32_t milestoneId = 0, milestoneRequired = 0;
    ResourceData reward;
    FIELDS(LuckyDrawNewConfigMilestoneRewardItem, milestoneId, milestoneRequired, reward)
};

// Groups the milestones of one type, so the same milestoneRequired can stand in two groups with
// different rewards.
struct LuckyDrawNewConfigMilestoneTierItem {
    int32_t milestoneType = 0;
    std::vector<LuckyDrawNewConfigMilestoneRewardItem> milestones;
    FIELDS(LuckyDrawNewConfigMilestoneTierItem, milestoneType, milestones)
};

struct LuckyDrawNewConfigItem {
    int32_t intervalResetAds = 0, intervalResetRewards = 0;  ///< seconds
    int32_t limitAds = 0;
    ResourceData convertReward;  ///< for coins that are left over
    int32_t convertPointToReward = 0;
    std::vector<LuckyDrawNewConfigTierRewardItem> tierRewards;
    std::vector<LuckyDrawNewConfigMilestoneTierItem> milestoneRewards;

    // Compares tierId and not the position, so the rows may stand in any order.
    const LuckyDrawNewConfigTierRewardItem& GetTierReward(int tierId) const {
        return FirstRow(tierRewards, &LuckyDrawNewConfigTierRewardItem::tierId, tierId);
    }
    const LuckyDrawNewConfigMilestoneTierItem& GetMilestoneRewardType(int milestoneType) const {
        return FirstRow(milestoneRewards, &LuckyDrawNewConfigMilestoneTierItem::milestoneType, milestoneType);
    }
    FIELDS(LuckyDrawNewConfigItem, intervalResetAds, intervalResetRewards, limitAds, convertReward,
           convertPointToReward, tierRewards, milestoneRewards)
};

struct LuckyDrawNewConfig : engine::Table {
    std::vector<LuckyDrawNewConfigItem> items;

    const LuckyDrawNewConfigItem& GetData() const { return items.at(0); }
    // Shortcut through the first row; like GetData it throws std::out_of_range when the table is
    // empty.
    const LuckyDrawNewConfigTierRewardItem& GetTierReward(int tierId) const { return GetData().GetTierReward(tierId); }
    const LuckyDrawNewConfigMilestoneTierItem& GetMilestoneRewardType(int milestoneType) const {
        return GetData().GetMilestoneRewardType(milestoneType);
    }
    FIELDS(LuckyDrawNewConfig, items)
};

}  // namespace Runtime
