#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/looting/LootingRarityFlagConfig.h"

namespace Runtime {

/// How far the flags have come, which all of them share, and what the next rise costs.
struct FlagProgress {
    static FlagProgress OfPlayer();

    int level;
    const LootingRarityFlagConfigItem &step, &nextStep, &lastStep;  ///< `nextStep` is a row of zeros after the last

    const LootingRarityFlagLevelConfigItem& Now() const { return step.GetLevelConfigData(level); }
    const LootingRarityFlagLevelConfigItem& Next() const { return step.GetLevelConfigData(level + 1); }
    const LootingRarityFlagLevelConfigItem& Top() const { return lastStep.GetLevelConfigData(step.GetMaxLevel()); }

    bool HasNextStep() const { return step.id < lastStep.id; }
    bool RisesInLevel() const { return level < step.GetMaxLevel(); }
    bool RisesInRarity() const { return !RisesInLevel() && HasNextStep(); }
    bool IsWorldReached() const;  ///< that the next step asks for
    ResourceData LevelPrice() const { return {MoneyType::Thread, Next().requiredLevelUpItem}; }
    ResourceData RarityPrice() const { return {MoneyType::GoldThread, nextStep.requiredUnlockedItem}; }
};

}  // namespace Runtime
