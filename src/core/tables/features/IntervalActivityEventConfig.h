/*
 * Describes the event in which coins appear on the stage and count towards milestones. One table
 * serves the main game and the other events: GetData chooses the row, and GetMilestoneType then
 * chooses a list of milestones within it. Each milestone has a normal and a premium list of
 * rewards.
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/Products.h"

namespace Runtime {

struct IntervalActivityMilestoneEventConfigItem {
    int32_t milestoneId = 0, milestoneRequired = 0;
    ResourceRows rewards, premiumRewards;
    FIELDS(IntervalActivityMilestoneEventConfigItem, milestoneId, milestoneRequired, rewards, premiumRewards)
};

// The required world and stage are only data here; GetMilestoneType does not check them, so that
// is up to the caller.
struct IntervalActivityMilestoneTypeEventConfigItem {
    int32_t milestoneTypeId = 0, milestoneRequiredWorldId = 0, milestoneRequiredStageId = 0;
    std::vector<IntervalActivityMilestoneEventConfigItem> milestones;
    FIELDS(IntervalActivityMilestoneTypeEventConfigItem, milestoneTypeId, milestoneRequiredWorldId,
           milestoneRequiredStageId, milestones)
};

/// Coins that appear on the stage for a while and are collected by touch; all times in seconds.
struct IntervalActivityEventConfigItem {
    int32_t dataId = 0;
    bool isTycoon = false;  ///< for the stages of the main game
    int32_t duration = 0, cooldown = 0;
    int32_t multiplyReward = 0, estimateGem = 0;  ///< of the premium track
    MoneyType milestoneMoneyType{};
    IAPProductId iapProductId{};
    int32_t maxSlotDisplay = 0;
    bool followStallLevel = false;
    int32_t maxLevel = 0;
    // The ranges for coins and for cooldown are separate, and the maximum is declared before the
    // minimum in both.
    int32_t maxGenCoin = 0, minGenCoin = 0, maxGenCooldown = 0, minGenCooldown = 0;
    std::vector<IntervalActivityMilestoneTypeEventConfigItem> milestoneTypes;

    // Matches the id stored in the row, so the order of the milestone types is free as long as the
    // ids differ.
    const IntervalActivityMilestoneTypeEventConfigItem& GetMilestoneType(int id) const {
        return FirstRow(milestoneTypes, &IntervalActivityMilestoneTypeEventConfigItem::milestoneTypeId, id);
    }
    FIELDS(IntervalActivityEventConfigItem, dataId, isTycoon, duration, cooldown, multiplyReward, estimateGem,
           milestoneMoneyType, iapProductId, maxSlotDisplay, followStallLevel, maxLevel, maxGenCoin, minGenCoin,
           maxGenCooldown, minGenCooldown, milestoneTypes)
};

struct IntervalActivityEventConfig : engine::Table {
    std::vector<IntervalActivityEventConfigItem> items;

    /// The main game has one row, whatever the id.
    const IntervalActivityEventConfigItem& GetData(int dataId, bool isTycoon) const {
        // With isTycoon set, an id of 7 is ignored and the first row marked for the main game is
        // taken. Otherwise only dataId is compared.
        return isTycoon ? FirstRow(items, &IntervalActivityEventConfigItem::isTycoon, true)
                        : FirstRow(items, &IntervalActivityEventConfigItem::dataId, dataId);
    }
    FIELDS(IntervalActivityEventConfig, items)
};

}  // namespace Runtime
