/*
 * Tells at which world, stage and stall level a feature opens, and where it is introduced. The
 * table keeps one flat list of rows, and callers ask it by feature type.
 */
#pragma once
#include "core/tables/Rows.h"
#include "core/types/Features.h"

namespace Runtime {

/// When a feature opens. A feature without a row is open from the start.
struct UnlockFeatureConfigItem {
    UnlockFeatureType featureType{};
    int32_t unlockWorldId = 0, unlockStageId = 0, unlockStallId = 0, unlockStallLevel = 0;
    int32_t introduceWorldId = 0, introduceStageId = 0;
    bool requireStall = false, isShowNextMap = false, notNeedTurnOffPopup = false;
    int32_t shouldWaitTutId = 0;
    FIELDS(UnlockFeatureConfigItem, featureType, unlockWorldId, unlockStageId, unlockStallId, unlockStallLevel,
           introduceWorldId, introduceStageId, requireStall, isShowNextMap, notNeedTurnOffPopup, shouldWaitTutId)
};

struct UnlockFeatureConfig : engine::Table {
    std::vector<UnlockFeatureConfigItem> items;

    // Answers a reference in every case. A type without a row gets a row of zeros, so read a zero
    // unlockWorldId as no condition, not as a world.
    const UnlockFeatureConfigItem& GetData(UnlockFeatureType type) const {
        return FirstRow(items, &UnlockFeatureConfigItem::featureType, type);
    }
    FIELDS(UnlockFeatureConfig, items)
};

}  // namespace Runtime
