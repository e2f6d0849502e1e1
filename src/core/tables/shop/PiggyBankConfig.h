/*
 * Holds the bank's timing and its milestones, each tied to a product; Data() gives the first row,
 * and GetMilestone() picks from it.
 */
#pragma once
#include "core/tables/Rows.h"
#include "core/types/Products.h"

namespace Runtime {

struct PiggyBankMilestoneConfigItem {
    int32_t id = 0;
    // With 5 gems for each upgrade and a gemMilestone of 100, 20 upgrades fill the bank.
    int32_t bonusEachUpgrade = 0, gemMilestone = 0;  ///< gems saved by each upgrade, and at most
    IAPProductId iapProductId{};
    FIELDS(PiggyBankMilestoneConfigItem, id, bonusEachUpgrade, gemMilestone, iapProductId)
};

struct PiggyBankConfigItem {
    float bonusValue = 0;
    float timeToCollect = 0, timeToWaitingHours = 0;  ///< hours
    std::vector<PiggyBankMilestoneConfigItem> milestones;

    const PiggyBankMilestoneConfigItem& GetMilestone(int typeId) const { return RowAt(milestones, typeId); }
    FIELDS(PiggyBankConfigItem, bonusValue, timeToCollect, timeToWaitingHours, milestones)
};

struct PiggyBankConfig : engine::Table {
    std::vector<PiggyBankConfigItem> items;

    // Throws std::out_of_range when the table has no rows.
    const PiggyBankConfigItem& Data() const { return items.at(0); }
    FIELDS(PiggyBankConfig, items)
};

}  // namespace Runtime
