#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/EventRules.h"

namespace Runtime {

struct EventsOfferMiniGameRankRewardConfig {
    int32_t rankId = 0, highestRank = 0, lowestRank = 0;
    ResourceRows rankRewards;
    FIELDS(EventsOfferMiniGameRankRewardConfig, rankId, highestRank, lowestRank, rankRewards)
};

struct EventsOfferMiniGameBotVariantConfig {
    int32_t variantId = 0;
    float coinInMinutes = 0, baseCoin = 0;
    FIELDS(EventsOfferMiniGameBotVariantConfig, variantId, coinInMinutes, baseCoin)
};

struct EventsOfferMiniGameBotConfig {
    int32_t botId = 0;
    std::vector<EventsOfferMiniGameBotVariantConfig> variants;
    FIELDS(EventsOfferMiniGameBotConfig, botId, variants)
};

struct EventsOfferMiniGameCost {
    int32_t typeId = 0, cost = 0;
    FIELDS(EventsOfferMiniGameCost, typeId, cost)
};

/// What starts a discount and a ranking of the game.
struct EventsOfferMiniGameTriggerRankConfig {
    int32_t triggeredRankId = 0, triggeredRankStageRequired = 0;
    int32_t triggeredRankStallId = 0, triggeredRankStallLevel = 0;
    FIELDS(EventsOfferMiniGameTriggerRankConfig, triggeredRankId, triggeredRankStageRequired, triggeredRankStallId,
           triggeredRankStallLevel)
};

struct EventsOfferMiniGameItemReward {
    int32_t slotId = 0;
    int32_t required = 0;  ///< equal symbols, on the slot machine
    float rate = 0;        ///< weight
    ResourceData reward;
    FIELDS(EventsOfferMiniGameItemReward, slotId, required, rate, reward)
};

/// The slots that one of the first spins lands on, by the number of spins bought at once.
struct EventsOfferMiniGameItemRewardCustom {
    int32_t rollTime = 0, multiOne = 0, multiThree = 0, multiTen = 0;

    int GetSlotIdByMultiCount(int multiCount) const {
        return multiCount == 10 ? multiTen : multiCount == 3 ? multiThree : multiOne;
    }
    FIELDS(EventsOfferMiniGameItemRewardCustom, rollTime, multiOne, multiThree, multiTen)
};

struct EventsOfferMiniGameItem {
    int32_t dataId = 0;
    int32_t activityPassId = 0;  ///< row of IntervalActivityEventConfig that starts with the season
    bool isOpen = false, optimizeManager = false;
    int32_t discountDuration = 0, rankDuration = 0;  ///< seconds
    std::vector<EventsOfferMiniGameRankRewardConfig> rankRewards;
    std::vector<EventsOfferMiniGameBotConfig> bots;
    std::vector<EventsOfferMiniGameCost> costs;
    EventsOfferMiniGameType eventId{};
    std::vector<EventsOfferMiniGameTriggerRankConfig> triggerRanks;
    std::vector<EventsOfferMiniGameItemReward> rewardsData;
    std::vector<EventsOfferMiniGameItemRewardCustom> rewardsCustom;

    const EventsOfferMiniGameRankRewardConfig& GetRankRewards(int rank) const;
    FIELDS(EventsOfferMiniGameItem, dataId, activityPassId, isOpen, optimizeManager, discountDuration, rankDuration,
           rankRewards, bots, costs, eventId, triggerRanks, rewardsData, rewardsCustom)
};

/// The game inside the event world, one table for each data set.
struct EventsOfferMiniGameConfig : engine::Table {
    std::vector<EventsOfferMiniGameItem> items;

    const EventsOfferMiniGameItem& GetData() const { return items.at(0); }
    FIELDS(EventsOfferMiniGameConfig, items)
};

}  // namespace Runtime
