#include "core/tables/looting/LootingRarityPetConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingRarityPetConfig);

namespace {

using Step = LootingLevelBuffStepPetConfigItem;

int Gain(const std::vector<Step>& steps, int level, int32_t Step::* gain, int32_t Step::* total) {
    Step current, finished;
    for (const Step& step : steps) {
        if (step.levelApply <= level) current = step;
        if (step.maxLevelApply < level) finished = step;
    }
    return finished.*total + (level - current.levelApply + 1) * current.*gain;
}

}  // namespace

float LootingRarityPetConfigItem::GetHpStatValue(int level, const Steps& buffSteps) const {
    return hp + float(Gain(buffSteps, level, &Step::hpStep, &Step::maxHpInLevel));
}

float LootingRarityPetConfigItem::GetAtkStatValue(int level, const Steps& buffSteps) const {
    return atk + float(Gain(buffSteps, level, &Step::atkStep, &Step::maxAtkInLevel));
}

float LootingRarityPetConfigItem::GetBattleStatValue(bool isBattleAttribute, int statLevelUpdatedTimes) const {
    const float times = float(statLevelUpdatedTimes);
    return isBattleAttribute ? battleEffectValue + battleEffectValueStep * times
                             : resistanceEffectValue + resistanceEffectValueStep * times;
}

const LootingRarityPetConfigItem& LootingRarityPetConfig::GetNextData(RarityType rarityType, int star) const {
    const LootingRarityPetConfigItem& current = GetData(rarityType, star);
    const LootingRarityPetConfigItem& next = FirstRow(items, &LootingRarityPetConfigItem::id, current.id + 1);
    return next.star == 0 ? current : next;
}

}  // namespace Runtime
