/*
 * Describes the seasons of the slot machine event: coins and daily limits, payouts for lines and
 * sets, quests, milestones, rank rewards and the battle pass. GetData picks a season by its id,
 * and the season then answers for its milestones and line payouts. Convert changes quests and
 * thresholds in place, so whatever is read or copied before it is still in the form it was loaded
 * in.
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

// Rewards for the whole collection are kept apart from these rows, in completeAllSetRewards.
struct SlotMachineSetConfigItem {
    int32_t setRequired = 0;  ///< complete sets
    ResourceData reward;
    FIELDS(SlotMachineSetConfigItem, setRequired, reward)
};

/// What a line of two or three equal dishes pays at a level of the dish.
struct SlotMachineMatchTypeConfigItem {
    // The lookup goes by number and level together, so the pair should be unique: of two rows with
    // 3 and 2 only the first is found. matchingTypeId plays no part in it.
    int32_t matchingTypeId = 0, matchTypeRequireNumber = 0, matchTypeRequireLevel = 0;
    ResourceData reward;
    FIELDS(SlotMachineMatchTypeConfigItem, matchingTypeId, matchTypeRequireNumber, matchTypeRequireLevel, reward)
};

/// What so many lines in one spin pay besides.
struct SlotMachineGemPayoutConfigItem {
    // Lines of two and lines of three have a requirement each.
    int32_t gemPayoutId = 0, gemPayoutMatchTwoRequire = 0, gemPayoutMatchThreeRequire = 0;
    ResourceData reward;
    FIELDS(SlotMachineGemPayoutConfigItem, gemPayoutId, gemPayoutMatchTwoRequire, gemPayoutMatchThreeRequire, reward)
};

struct SlotMachineEventConfigItem {
    int32_t dataId = 0;
    int32_t timeResetDaily = 0;  ///< seconds
    int32_t startCoinNumber = 0, dailyFreeCoin = 0, dailyLimitAds = 0, dailyBuyGem = 0;
    int32_t gemPrice = 0, coinInGemPack = 0, adsCoin = 0;
    MoneyType playMoneyType{}, milestoneMoneyType{};
    int32_t numberRequireMakeSet = 0;  ///< level at which a dish is complete
    MoneyType battlePassMoneyType{};
    IAPProductId battlePassProductId{};
    int32_t miniEventLuckyWheelDataId = 0;
    std::vector<MiniEventBattlePassMilestoneConfigItem> battlePassMilestones;
    ResourceRows completeAllSetRewards;
    std::vector<SlotMachineSetConfigItem> setRewards;
    std::vector<QuestConfigItem> quests;
    std::vector<MiniEventGameMilestoneTypeConfigItem> milestoneTypes;
    std::vector<BoughtIAPProductIdEventLimit> iapBuyLimits;
    std::vector<SlotMachineMatchTypeConfigItem> matchTypeItems;
    std::vector<SlotMachineGemPayoutConfigItem> gemPayoutItems;
    std::vector<RushEventRankRewardConfigItem> rankRewardItems;
    std::vector<EventsOfferRankThresholdConfigItem> thresholdItems;

    // The type is a position in milestoneTypes, so reordering the rows changes what a type means.
    // A position past the end makes at() throw std::out_of_range, and so does a negative one,
    // which the cast turns into a huge number.
    const std::vector<MiniEventGameMilestoneConfigItem>& GetMileStone(int mileStoneType) const {
        return milestoneTypes.at(size_t(mileStoneType)).milestones;
    }
    const SlotMachineMatchTypeConfigItem& GetMatchTypeConfig(int requireNumber, int level) const;
    FIELDS(SlotMachineEventConfigItem, dataId, timeResetDaily, startCoinNumber, dailyFreeCoin, dailyLimitAds,
           dailyBuyGem, gemPrice, coinInGemPack, adsCoin, playMoneyType, milestoneMoneyType, numberRequireMakeSet,
           battlePassMoneyType, battlePassProductId, miniEventLuckyWheelDataId, battlePassMilestones,
           completeAllSetRewards, setRewards, quests, milestoneTypes, iapBuyLimits, matchTypeItems, gemPayoutItems,
           rankRewardItems, thresholdItems)
};

/// The seasons of the slot machine.
struct SlotMachineEventConfig : engine::Table, IShouldConvertConfig {
    std::vector<SlotMachineEventConfigItem> items;

    // An unknown id gives the first season; compare dataId in the result where that matters.
    const SlotMachineEventConfigItem& GetData(int dataId) const { return RowOrFirst(items, dataId); }
    void Convert() override;
    FIELDS(SlotMachineEventConfig, items)
};

}  // namespace Runtime
