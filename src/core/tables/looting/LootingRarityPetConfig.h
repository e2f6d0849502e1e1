#pragma once
#include "core/tables/Rows.h"
#include "core/types/Resources.h"

namespace Runtime {

/// What a battle pet gains for each level within a range of levels.
struct LootingLevelBuffStepPetConfigItem {
    int32_t levelApply = 0;  ///< first level of the range
    int32_t hpStep = 0, atkStep = 0;
    int32_t maxLevelApply = 0;                    ///< last level of the range
    int32_t maxHpInLevel = 0, maxAtkInLevel = 0;  ///< gained up to the end of the range
    FIELDS(LootingLevelBuffStepPetConfigItem, levelApply, hpStep, atkStep, maxLevelApply, maxHpInLevel, maxAtkInLevel)
};

/// A step of the battle pets' quality.
struct LootingRarityPetConfigItem {
    int32_t id = 0;
    RarityType rarityType{};
    int32_t star = 0;
    float chanceToAttack = 0;  ///< in its owner's turn
    int32_t mergeRequiredNumber = 0;
    bool mergedRequiredSameType = false;
    float hp = 0, atk = 0;
    int32_t numberOfEffect = 0, maxLevel = 0;
    float battleEffectValue = 0, battleEffectValueStep = 0;
    float resistanceEffectValue = 0, resistanceEffectValueStep = 0;

    using Steps = std::vector<LootingLevelBuffStepPetConfigItem>;
    float GetHpStatValue(int level, const Steps& buffSteps) const;
    float GetAtkStatValue(int level, const Steps& buffSteps) const;
    float GetBattleStatValue(bool isBattleAttribute, int statLevelUpdatedTimes) const;
    FIELDS(LootingRarityPetConfigItem, id, rarityType, star, chanceToAttack, mergeRequiredNumber,
           mergedRequiredSameType, hp, atk, numberOfEffect, maxLevel, battleEffectValue, battleEffectValueStep,
           resistanceEffectValue, resistanceEffectValueStep)
};

struct LootingRarityPetConfig : engine::Table {
    std::vector<LootingRarityPetConfigItem> items;
    std::vector<LootingLevelBuffStepPetConfigItem> levelBuffSteps;  ///< the same for all

    const LootingRarityPetConfigItem& GetData(RarityType rarityType, int star) const {
        return FirstRarityRow(items, &LootingRarityPetConfigItem::rarityType, rarityType, star);
    }
    /// The last step itself when there is no next.
    const LootingRarityPetConfigItem& GetNextData(RarityType rarityType, int star) const;
    const LootingRarityPetConfigItem& GetMaxItemConfigData() const { return items.back(); }
    FIELDS(LootingRarityPetConfig, items, levelBuffSteps)
};

}  // namespace Runtime
