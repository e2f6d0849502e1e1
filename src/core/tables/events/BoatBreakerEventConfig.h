/*
 * Describes a season of the boat event in a single row: coins, boats, milestones, battle pass,
 * quests, ranking and purchase limits. GetData picks the season, and the caller reads its members
 * directly or asks GetMileStone for the milestones of a type. Convert handles quests and
 * thresholds, so it has to run before their converted values are needed.
 */
#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/DataSetRows.h"
#include "core/tables/Rows.h"
#include "core/tables/event_offer/EventsOfferRankThreshold.h"
#include "core/tables/events/MiniEventRows.h"
#include "core/tables/events/RushEventRankReward.h"
#include "core/types/Products.h"

namespace Runtime {

/// A rectangle that lies hidden on the board.
struct BoatBreakerBoatType {
    int32_t boatIndex = 0, boatWidth = 0, boatHeight = 0;
    FIELDS(BoatBreakerBoatType, boatIndex, boatWidth, boatHeight)
};

// No member is derived here, so FIELDS names them all; a new column has to be added in both
// places.
struct BoatBreakerEventConfigItem {
    int32_t dataId = 0;
    int32_t startCoinNumber = 0, dailyFreeCoin = 0, dailyLimitAds = 0, dailyBuyGem = 0;
    int32_t adsCoin = 0, gemPrice = 0, coinNumberInPack = 0;
    int32_t timeResetDaily = 0;  ///< seconds
    int32_t findingCorrectTileGemReward = 0, findingBoatCoinReward = 0;
    int32_t tutBoatIndex = 0;
    // Refers to a wheel by its dataId, the key that MiniEventLuckyWheelConfig::GetConfigById
    // searches for.
    int32_t miniEventLuckyWheelDataId = 0;
    MoneyType playMoneyType{}, milestoneMoneyType{}, battlePassMoneyType{};
    IAPProductId battlePassProductId{};
    std::vector<MiniEventBattlePassMilestoneConfigItem> battlePassMilestones;
    ResourceRows completeBoardRewards;
    std::vector<MiniEventGameMilestoneTypeConfigItem> milestoneTypes;
    std::vector<QuestConfigItem> quests;
    std::vector<BoatBreakerBoatType> boats;
    std::vector<BoughtIAPProductIdEventLimit> iapBuyLimits;
    std::vector<RushEventRankRewardConfigItem> rankRewardItems;
    std::vector<EventsOfferRankThresholdConfigItem> thresholdItems;

    // The type is used as a position, so the list must stay in the order of milestoneType, without
    // gaps. With three types 0 to 2 are valid; 3 throws std::out_of_range, and so does -1, which
    // turns into a huge size_t.
    const std::vector<MiniEventGameMilestoneConfigItem>& GetMileStone(int mileStoneType) const {
        return milestoneTypes.at(size_t(mileStoneType)).milestones;
    }
    FIELDS(BoatBreakerEventConfigItem, dataId, startCoinNumber, dailyFreeCoin, dailyLimitAds, dailyBuyGem, adsCoin,
           gemPrice, coinNumberInPack, timeResetDaily, findingCorrectTileGemReward, findingBoatCoinReward, tutBoatIndex,
           miniEventLuckyWheelDataId, playMoneyType, milestoneMoneyType, battlePassMoneyType, battlePassProductId,
           battlePassMilestones, completeBoardRewards, milestoneTypes, quests, boats, iapBuyLimits, rankRewardItems,
           thresholdItems)
};

/// The seasons of the boat event.
struct BoatBreakerEventConfig : engine::Table, IShouldConvertConfig {
    std::vector<BoatBreakerEventConfigItem> items;

    const BoatBreakerEventConfigItem& GetData(int dataId) const { return RowOrFirst(items, dataId); }
    void Convert() override;
    FIELDS(BoatBreakerEventConfig, items)
};

}  // namespace Runtime
