#pragma once
#include "core/types/LootingStats.h"
#include "core/types/Stats.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// What something adds to a stat of the stall world.
struct StatBuffItem {
    Gameplay::StatType statType{};
    StatModifyType statModifyType{};
    float statBuffValue = 0;
    FIELDS(StatBuffItem, statType, statModifyType, statBuffValue)
};

/// What something adds to a battle stat.
struct LootingSimpleStatBuffItem {
    Looting::StatType statType{};
    float statBuffValue = 0;
    FIELDS(LootingSimpleStatBuffItem, statType, statBuffValue)
};

/// A value that grows by the same step with each level; level 0 gives nothing.
inline float BuffByStep(float base, float step, int level) { return level == 0 ? 0 : base + step * float(level - 1); }

struct BuffBattleStatByStepConfigItem {
    Looting::StatType battleBuffStatType{};
    float battleBaseBuffValue = 0, battleBuffValueStep = 0;

    float GetBuffValue(int level) const { return BuffByStep(battleBaseBuffValue, battleBuffValueStep, level); }
    FIELDS(BuffBattleStatByStepConfigItem, battleBuffStatType, battleBaseBuffValue, battleBuffValueStep)
};

struct BuffTycoonStatByStepConfigItem {
    Gameplay::StatType tycoonBuffStatType{};
    StatModifyType tycoonBuffBonusType{};
    float tycoonBaseBuffValue = 0, tycoonBuffValueStep = 0;

    float GetBuffValue(int level) const { return BuffByStep(tycoonBaseBuffValue, tycoonBuffValueStep, level); }
    FIELDS(BuffTycoonStatByStepConfigItem, tycoonBuffStatType, tycoonBuffBonusType, tycoonBaseBuffValue,
           tycoonBuffValueStep)
};

}  // namespace Runtime
