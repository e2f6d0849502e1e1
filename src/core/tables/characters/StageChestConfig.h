/*
 * Describes chests whose rows pair guaranteed rewards with a list of rewards that depend on a
 * rate. An entry of that list carries its own chance and its own range of amounts. GetData goes
 * from a chest id to its row.
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct StageChestRateConfigItem {
    bool isShow = false;
    float rate = 0;  ///< chance, 0 to 1
    ResourceType resourceType{};
    int32_t resourceId = 0;
    // The upper bound comes first, here and in FIELDS, so mind the order when filling entries by
    // position.
    int32_t maxResourceNumber = 0, minResourceNumber = 0;
    FIELDS(StageChestRateConfigItem, isShow, rate, resourceType, resourceId, maxResourceNumber, minResourceNumber)
};

struct StageChestConfigItem {
    int32_t id = 0;
    int32_t bonusZombieHunt = 0, bonusTournamentPoint = 0;
    ResourceRows guaranteedRewards;
    std::vector<StageChestRateConfigItem> rates;
    FIELDS(StageChestConfigItem, id, bonusZombieHunt, bonusTournamentPoint, guaranteedRewards, rates)
};

struct StageChestConfig : engine::Table {
    std::vector<StageChestConfigItem> items;

    const StageChestConfigItem& GetData(int chestId) const { return RowAt(items, chestId); }
    FIELDS(StageChestConfig, items)
};

}  // namespace Runtime
