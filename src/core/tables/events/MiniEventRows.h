#pragma once
#include <vector>

#include "core/resources/ResourceData.h"
#include "core/types/Products.h"

namespace Runtime {

struct MiniEventGameMilestoneConfigItem {
    int32_t milestoneId = 0, milestoneRequired = 0;
    ResourceData reward;
    FIELDS(MiniEventGameMilestoneConfigItem, milestoneId, milestoneRequired, reward)
};

/// The milestones for players who have reached a world.
struct MiniEventGameMilestoneTypeConfigItem {
    int32_t milestoneUnlockWorldId = 0;
    int32_t milestoneType = 0;  ///< its place in the list, from 0
    std::vector<MiniEventGameMilestoneConfigItem> milestones;
    FIELDS(MiniEventGameMilestoneTypeConfigItem, milestoneUnlockWorldId, milestoneType, milestones)
};

struct MiniEventBattlePassMilestoneConfigItem {
    int32_t battlePassMilestoneId = 0, battlePassRequired = 0;
    ResourceRows rewards;  ///< first the bought one, then the free one
    FIELDS(MiniEventBattlePassMilestoneConfigItem, battlePassMilestoneId, battlePassRequired, rewards)
};

struct BoughtIAPProductIdEventLimit {
    IAPProductId iapProductId{};
    int32_t limitBuyProductId = 0;  ///< in a season
    FIELDS(BoughtIAPProductIdEventLimit, iapProductId, limitBuyProductId)
};

}  // namespace Runtime
