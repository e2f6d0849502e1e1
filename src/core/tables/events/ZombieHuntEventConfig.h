/*
 * Describes the seasons of the zombie hunt: starting and daily coins, chests by level, catches for
 * each visit, a shop, quests, milestones and rank rewards. A caller takes a season from GetData
 * and reads its lists directly, except that GetMileStone picks the milestones of one type. Convert
 * rewrites quests and thresholds inside the table, so copies made earlier do not follow.
 */
#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/DataSetRows.h"
#include "core/tables/Rows.h"
#include "core/tables/event_offer/EventsOfferRankThreshold.h"
#include "core/tables/events/MiniEventRows.h"
#include "core/tables/events/RushEventRankReward.h"

namespace Runtime {

// One rarity and its rate within a chest level.
struct ZombieHuntRarityChestLevelRarityRateConfigItem {
    RarityType rarityChestRarityType{};
    float rarityChestRarityRate = 0;
    FIELDS(ZombieHuntRarityChestLevelRarityRateConfigItem, rarityChestRarityType, rarityChestRarityRate)
};

// The price and the rates belong to the level as a whole, so a better chest is another row with
// its own full list of rates.
struct ZombieHuntRarityChestLevelConfigItem {
    int32_t rarityChestLevel = 0;
    ResourceData cost;
    std::vector<ZombieHuntRarityChestLevelRarityRateConfigItem> rarityRates;
    FIELDS(ZombieHuntRarityChestLevelConfigItem, rarityChestLevel, cost, rarityRates)
};

struct ZombieHuntIncreaseSpotConfigItem {
    int32_t increaseSpotItemLevel = 0;
    int32_t numberOfSpot = 0;  ///< catches on each visit to a zone
    ResourceData cost;
    FIELDS(ZombieHuntIncreaseSpotConfigItem, increaseSpotItemLevel, numberOfSpot, cost)
};

// Reward and cost have the same type, so swapping them still compiles.
struct ZombieHuntShopConfigItem {
    int32_t shopItemId = 0;
    ResourceData reward, cost;
    FIELDS(ZombieHuntShopConfigItem, shopItemId, reward, cost)
};

struct ZombieHuntEventConfigItem {
    int32_t dataId = 0;
    int32_t timeResetDaily = 0;  ///< seconds
    int32_t startCoinNumber = 0, dailyFreeCoin = 0;
    std::vector<BoughtIAPProductIdEventLimit> iapBuyLimits;
    std::vector<QuestConfigItem> quests;
    // The same row type serves the slot machine, so a change to it reaches both events.
    std::vector<RushEventRankRewardConfigItem> rankRewardItems;
    std::vector<EventsOfferRankThresholdConfigItem> thresholdItems;
    std::vector<ZombieHuntRarityChestLevelConfigItem> rarityChests;
    std::vector<ZombieHuntIncreaseSpotConfigItem> increaseSpots;
    std::vector<ZombieHuntShopConfigItem> shopItems;
    std::vector<MiniEventGameMilestoneTypeConfigItem> milestoneTypes;

    // Takes a position in milestoneTypes, not an id: 0 is the first row. A negative or too large
    // value throws std::out_of_range.
    const std::vector<MiniEventGameMilestoneConfigItem>& GetMileStone(int mileStoneType) const {
        return milestoneTypes.at(size_t(mileStoneType)).milestones;
    }
    FIELDS(ZombieHuntEventConfigItem, dataId, timeResetDaily, startCoinNumber, dailyFreeCoin, iapBuyLimits, quests,
           rankRewardItems, thresholdItems, rarityChests, increaseSpots, shopItems, milestoneTypes)
};

/// The seasons of the zombie hunt.
struct ZombieHuntEventConfig : engine::Table, IShouldConvertConfig {
    std::vector<ZombieHuntEventConfigItem> items;

    // Falls back to the first season for an unknown id, so a wrong id does not show as an error
    // here.
    const ZombieHuntEventConfigItem& GetData(int dataId) const { return RowOrFirst(items, dataId); }
    void Convert() override;
    FIELDS(ZombieHuntEventConfig, items)
};

}  // namespace Runtime
