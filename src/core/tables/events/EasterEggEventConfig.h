/*
 * Describes a season of a board game with dice: kinds of rolls, slots of the board, rewards for
 * complete sets and hidden rewards, next to the coins, battle pass, quests and ranking. GetData
 * picks the season, then GetRoll and GetSlot fetch rows for a move and GetMileStone the milestones
 * of a type. Convert has to run before the converted values of quests and thresholds are needed.
 */
#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/DataSetRows.h"
#include "core/tables/Rows.h"
#include "core/tables/event_offer/EventsOfferRankThreshold.h"
#include "core/tables/events/MiniEventRows.h"
#include "core/tables/events/RushEventRankReward.h"
#include "core/types/EventRules.h"
#include "core/types/Products.h"

namespace Runtime {

/// A kind of dice roll.
struct EasterEggRollConfigItem {
    // Range and price belong to the same row, so one kind of roll can be changed without touching
    // the others.
    int32_t rollTypeId = 0, minRoll = 0, maxRoll = 0, costCoin = 0;
    FIELDS(EasterEggRollConfigItem, rollTypeId, minRoll, maxRoll, costCoin)
};

struct EasterEggSetConfigItem {
    int32_t setRequired = 0;  ///< complete sets
    ResourceData reward;
    FIELDS(EasterEggSetConfigItem, setRequired, reward)
};

struct EasterEggHiddenConfigItem {
    int32_t hiddenRewardId = 0;
    // A weight counts against the sum of all rows, so the rates need not add up to 1: with 1, 1
    // and 2 the last has a chance of 2 / 4, one half.
    float hiddenRewardRate = 0;  ///< weight
    ResourceData reward;
    FIELDS(EasterEggHiddenConfigItem, hiddenRewardId, hiddenRewardRate, reward)
};

struct EasterEggSlotConfigItem {
    int32_t slotId = 0;
    EasterEggSlotType slotType{};
    int32_t slotValue = 0;  ///< the set that it belongs to
    FIELDS(EasterEggSlotConfigItem, slotId, slotType, slotValue)
};

// FIELDS names each member, as none is derived; a new column has to be added in both places.
struct EasterEggEventConfigItem {
    int32_t dataId = 0;
    int32_t timeResetDaily = 0;  ///< seconds
    int32_t startCoinNumber = 0, dailyFreeCoin = 0, dailyLimitAds = 0, dailyBuyGem = 0;
    int32_t adsCoin = 0, gemPrice = 0, coinInGemPack = 0;
    MoneyType playMoneyType{}, milestoneMoneyType{};
    int32_t numberRequireMakeSet = 0;
    int32_t miniEventLuckyWheelDataId = 0;
    MoneyType battlePassMoneyType{};
    IAPProductId battlePassProductId{};
    std::vector<MiniEventBattlePassMilestoneConfigItem> battlePassMilestones;
    std::vector<EasterEggRollConfigItem> rolls;
    std::vector<MiniEventGameMilestoneTypeConfigItem> milestoneTypes;
    std::vector<EasterEggSetConfigItem> setRewards;
    std::vector<EasterEggHiddenConfigItem> hiddenRewards;
    std::vector<EasterEggSlotConfigItem> slots;
    std::vector<QuestConfigItem> quests;
    std::vector<RushEventRankRewardConfigItem> rankRewardItems;
    std::vector<EventsOfferRankThresholdConfigItem> thresholdItems;
    std::vector<BoughtIAPProductIdEventLimit> iapBuyLimits;

    // Reads by position, which works only while milestoneType equals the place in the list. With
    // two types 0 and 1 are valid, while 2 or a negative number throws std::out_of_range.
    const std::vector<MiniEventGameMilestoneConfigItem>& GetMileStone(int mileStoneType) const {
        return milestoneTypes.at(size_t(mileStoneType)).milestones;
    }
    // RowAt is given no key member, unlike FirstRow, and serves rows whose ids have different
    // names. Keep slots and rolls in the order of their ids.
    const EasterEggSlotConfigItem& GetSlot(int slotId) const { return RowAt(slots, slotId); }
    const EasterEggRollConfigItem& GetRoll(int rollId) const { return RowAt(rolls, rollId); }
    FIELDS(EasterEggEventConfigItem, dataId, timeResetDaily, startCoinNumber, dailyFreeCoin, dailyLimitAds, dailyBuyGem,
           adsCoin, gemPrice, coinInGemPack, playMoneyType, milestoneMoneyType, numberRequireMakeSet,
           miniEventLuckyWheelDataId, battlePassMoneyType, battlePassProductId, battlePassMilestones, rolls,
           milestoneTypes, setRewards, hiddenRewards, slots, quests, rankRewardItems, thresholdItems, iapBuyLimits)
};

/// The seasons of the egg hunt, a board game.
struct EasterEggEventConfig : engine::Table, IShouldConvertConfig {
    std::vector<EasterEggEventConfigItem> items;

    const EasterEggEventConfigItem& GetData(int dataId) const { return RowOrFirst(items, dataId); }
    void Convert() override;
    FIELDS(EasterEggEventConfig, items)
};

}  // namespace Runtime
