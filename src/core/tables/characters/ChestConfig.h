#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

/// What a gacha box may hold; each row is drawn by itself.
struct ChestRateConfigItem {
    float rate = 0;  ///< chance, 0 to 1
    RarityType boxRarity{};
    int32_t itemNumber = 0;
    bool isBlueprint = false;  ///< blueprints instead of costumes
    bool showProfitEstimate = false;
    int32_t forceEquipmentId = 0;  ///< this costume instead of any of the rarity
    FIELDS(ChestRateConfigItem, rate, boxRarity, itemNumber, isBlueprint, showProfitEstimate, forceEquipmentId)
};

struct ChestConfigItem {
    int32_t id = 0;
    int32_t bonusZombieHunt = 0, bonusTournamentPoint = 0;
    std::vector<ChestRateConfigItem> rates;
    ResourceRows bonusRewards;  ///< with every box
    FIELDS(ChestConfigItem, id, bonusZombieHunt, bonusTournamentPoint, rates, bonusRewards)
};

struct ChestConfig : engine::Table {
    std::vector<ChestConfigItem> items;

    const ChestConfigItem& GetData(int chestId) const { return FirstRow(items, &ChestConfigItem::id, chestId); }
    FIELDS(ChestConfig, items)
};

struct ChestConfigItemExtentions {
    /// The boxes handed out for fights against bosses.
    static bool IsBossFightReward(const ChestConfigItem& chest);
};

}  // namespace Runtime
