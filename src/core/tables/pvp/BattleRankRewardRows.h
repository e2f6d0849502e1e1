#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

/// What a band of places in an arena rank receives.
struct RewardsBattleRankConfigItem {
    int32_t id = 0;
    int32_t highestRankApply = 0;  ///< the best place, which is the smaller number
    int32_t lowestRankApply = 0;   ///< 0: every place below
    ResourceRows rewards;

    bool Holds(int place) const {
        return place >= highestRankApply && (lowestRankApply == 0 || place <= lowestRankApply);
    }
    /// A band without an end is shown, but earns nothing.
    bool Pays(int place) const { return lowestRankApply != 0 && Holds(place); }
    FIELDS(RewardsBattleRankConfigItem, id, highestRankApply, lowestRankApply, rewards)
};

struct RewadsBattleRankTierConfigItem {
    int32_t rankId = 0;  ///< 1 to 6
    std::vector<RewardsBattleRankConfigItem> items;
    FIELDS(RewadsBattleRankTierConfigItem, rankId, items)
};

/// The tier of a rank; the first one for ranks without their own.
inline const RewadsBattleRankTierConfigItem& RankTier(const std::vector<RewadsBattleRankTierConfigItem>& tiers,
                                                      int rankId) {
    const auto& tier = FirstRow(tiers, &RewadsBattleRankTierConfigItem::rankId, rankId);
    return tier.rankId == rankId ? tier : tiers.at(0);
}

}  // namespace Runtime
