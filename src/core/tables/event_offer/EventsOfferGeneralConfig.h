/*
 * Sets the terms on which investors and event currency come to the player. One row carries the
 * investor types, the price and waiting times of the currency, the stall that unlocks it and its
 * milestones. GetData hands out that row as a whole, and callers read the nested lists themselves.
 */
#pragma once
#include "core/tables/Rows.h"

namespace Runtime {

struct EventsOfferInvestorConfigItem {
    int32_t investorTypeId = 0, investorStageRequired = 0, investorDelay = 0;
    // Both factors are whole numbers, so a value such as 1.5 can't be stored.
    int32_t investorFactorBasedProfit = 0, investorFactorBaseUpgrade = 0;
    FIELDS(EventsOfferInvestorConfigItem, investorTypeId, investorStageRequired, investorDelay,
           investorFactorBasedProfit, investorFactorBaseUpgrade)
};

struct EventsOfferGeneralMilestoneConfigItem {
    int32_t receiveCurrencyMilestoneId = 0;
    int32_t receiveCurrencyRequired = 0;  ///< advertisements to complete it
    int32_t receiveCurrencyReward = 0;    ///< event currency for each
    FIELDS(EventsOfferGeneralMilestoneConfigItem, receiveCurrencyMilestoneId, receiveCurrencyRequired,
           receiveCurrencyReward)
};

struct EventsOfferGeneralConfigItem {
    int32_t dataId = 0;
    std::vector<EventsOfferInvestorConfigItem> investorTypes;
    int32_t receiveCurrencyCost = 0;                                ///< gems
    int32_t receiveCurrencyDelay = 0, receiveCurrencyBigDelay = 0;  ///< seconds; the second after a milestone
    // The two belong together: the level is that of the stall named by the id.
    int32_t receiveCurrencyUnlockStallId = 0, receiveCurrencyUnlockStallLevel = 0;
    std::vector<EventsOfferGeneralMilestoneConfigItem> milestones;
    FIELDS(EventsOfferGeneralConfigItem, dataId, investorTypes, receiveCurrencyCost, receiveCurrencyDelay,
           receiveCurrencyBigDelay, receiveCurrencyUnlockStallId, receiveCurrencyUnlockStallLevel, milestones)
};

/// Who brings presents to the event world, one table for each data set.
struct EventsOfferGeneralConfig : engine::Table {
    std::vector<EventsOfferGeneralConfigItem> items;

    // A table stands for one data set, so the first row is the one to read and dataId isn't
    // compared. An empty table makes at() throw std::out_of_range.
    const EventsOfferGeneralConfigItem& GetData() const { return items.at(0); }
    FIELDS(EventsOfferGeneralConfig, items)
};

}  // namespace Runtime
