#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/tables/Rows.h"
#include "engine/number/BigInt.h"

namespace Runtime {

/// A star of an event stall, and what reaching it gives.
struct EventsOfferStallsMachineStarConfigItem {
    int32_t star = 0, starLevelRequired = 0;
    std::string starBoostProfit;  ///< factor
    bool showProfit = false;
    int32_t starCurrency = 0, starCard = 0, starShard = 0, starPlayCoin = 0, starThisCard = 0, starAutoCard = 0;
    engine::BigInt starBoostProfitBigInt;
    FIELDS(EventsOfferStallsMachineStarConfigItem, star, starLevelRequired, starBoostProfit, showProfit, starCurrency,
           starCard, starShard, starPlayCoin, starThisCard, starAutoCard)
};

/// From this level on the price of a level grows by this factor.
struct EventsOfferStallsMachineProfitMilestoneConfigItem {
    int32_t milestoneProfitLevel = 0;
    float upgradeFactor = 0;
    FIELDS(EventsOfferStallsMachineProfitMilestoneConfigItem, milestoneProfitLevel, upgradeFactor)
};

/// Profit and next price of one of the first levels.
struct EventsOfferStallsMachineManualConfigItem {
    int32_t manualProfitLevel = 0;
    std::string manualProfit, manualUpgrade;
    engine::BigInt manualProfitBigInt, manualUpgradeBigInt;
    FIELDS(EventsOfferStallsMachineManualConfigItem, manualProfitLevel, manualProfit, manualUpgrade)
};

struct EventsOfferStallsMachineConfigItem {
    int32_t stallId = 0, unlockConditionStallId = 0;
    float orderProduceTime = 0;  ///< seconds
    std::string unlockGoldRequired;
    std::string profitFactor;  ///< added by each level behind the manual ones
    std::vector<EventsOfferStallsMachineStarConfigItem> stars;
    std::vector<EventsOfferStallsMachineProfitMilestoneConfigItem> milestones;
    std::vector<EventsOfferStallsMachineManualConfigItem> manuals;
    engine::BigInt unlockGoldRequiredBigInt, profitFactorBigInt;

    void Convert();
    FIELDS(EventsOfferStallsMachineConfigItem, stallId, unlockConditionStallId, orderProduceTime, unlockGoldRequired,
           profitFactor, stars, milestones, manuals)
};

struct EventsOfferStallsConfigItem {
    int32_t dataId = 0;
    int64_t startGold = 0;
    std::vector<EventsOfferStallsMachineConfigItem> machines;
    FIELDS(EventsOfferStallsConfigItem, dataId, startGold, machines)
};

/// The stalls of the event world, one table for each data set.
struct EventsOfferStallsConfig : engine::Table, IShouldConvertConfig {
    std::vector<EventsOfferStallsConfigItem> items;

    const EventsOfferStallsConfigItem& GetData() const { return items.at(0); }
    void Convert() override;
    FIELDS(EventsOfferStallsConfig, items)
};

}  // namespace Runtime
