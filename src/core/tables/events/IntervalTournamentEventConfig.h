/*
 * Sets what a tournament pays in points for activities and in rewards for places. GetData gives
 * the row with both lists; the caller chooses a rank type by the stage reached and then looks for
 * the place in it.
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/EventRules.h"

namespace Runtime {

struct IntervalTournamentActivityConfigItem {
    IntervalTournamentActivityType activityType{};
    int32_t givePoint = 0;
    FIELDS(IntervalTournamentActivityConfigItem, activityType, givePoint)
};

struct IntervalTournamentEventRankConfigItem {
    int32_t rankId = 0;  ///< the place
    ResourceRows rewards;
    FIELDS(IntervalTournamentEventRankConfigItem, rankId, rewards)
};

/// The rewards for players who have reached a stage.
struct IntervalTournamentEventRankTypeConfigItem {
    int32_t typeId = 0, unlockWorldId = 0, unlockStageId = 0;
    // Places are listed inside the rank type, so the same rankId can pay differently for players
    // further on.
    std::vector<IntervalTournamentEventRankConfigItem> rankConfigs;
    FIELDS(IntervalTournamentEventRankTypeConfigItem, typeId, unlockWorldId, unlockStageId, rankConfigs)
};

struct IntervalTournamentEventConfigItem {
    int32_t dataId = 0;
    std::vector<IntervalTournamentActivityConfigItem> activityGivePoints;
    std::vector<IntervalTournamentEventRankTypeConfigItem> rankTypes;
    FIELDS(IntervalTournamentEventConfigItem, dataId, activityGivePoints, rankTypes)
};

struct IntervalTournamentEventConfig : engine::Table {
    std::vector<IntervalTournamentEventConfigItem> items;

    // The dataId is not checked, and an empty table makes at() throw std::out_of_range.
    const IntervalTournamentEventConfigItem& GetData() const { return items.at(0); }
    FIELDS(IntervalTournamentEventConfig, items)
};

}  // namespace Runtime
