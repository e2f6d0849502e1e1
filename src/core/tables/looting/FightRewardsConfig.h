#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

/// The chests of won fights from a stage on: a free one, and a better one for an ad.
struct FightRewardsConfigItem {
    int32_t id = 0;
    int32_t unlockWorldId = 0, unlockStageId = 0;
    int32_t bossFightFreeChestId = 0, bossFightAdsChestId = 0;
    int32_t arenaFreeChestId = 0, arenaAdsChestId = 0;
    int32_t arenaBonusFamePoint = 0;
    FIELDS(FightRewardsConfigItem, id, unlockWorldId, unlockStageId, bossFightFreeChestId, bossFightAdsChestId,
           arenaFreeChestId, arenaAdsChestId, arenaBonusFamePoint)
};

struct FightRewardsConfig : engine::Table {
    std::vector<FightRewardsConfigItem> items;

    /// The last row that is reached, else the first.
    const FightRewardsConfigItem& GetData(int worldId, int stageId) const;
    FIELDS(FightRewardsConfig, items)
};

}  // namespace Runtime
