#include "core/tables/looting/LootingRarityEquipmentConfig.h"

#include <algorithm>

#include "core/config/TableTypes.h"
#include "core/types/LootingStatExtensions.h"

namespace Runtime {
namespace {

float Effect(float base, float step, int level, bool isRandom) {
    return base + step * float(level - 1) + (isRandom ? engine::Random::range(-4.f, 4.f) : 0);
}

}  // namespace

TABLE(LootingRarityEquipmentConfig);

float LootingRarityEquipmentConfigItem::GetHpEffect(int equipmentLevel, bool isRandom) const {
    return Effect(minValueHp, hpStep, equipmentLevel, isRandom);
}

float LootingRarityEquipmentConfigItem::GetAtkEffect(int equipmentLevel, bool isRandom) const {
    return Effect(minValueAttack, atkStep, equipmentLevel, isRandom);
}

std::vector<LootingSimpleStatBuffItem> LootingRarityEquipmentConfigItem::GetEffectStatsData(int equipmentLevel) const {
    std::vector<LootingSimpleStatBuffItem> effects;
    for (int drawn = 0; drawn < numberOfEffect; ++drawn) {
        const Looting::StatType type = CharacterLootingStatTypeExtensions::GetLootingEquipmentEffectStatType();
        auto effect = std::find_if(effects.begin(), effects.end(), [&](const auto& e) { return e.statType == type; });
        if (effect == effects.end()) effect = effects.insert(effects.end(), {type, 0});
        effect->statBuffValue += effectStep * float(equipmentLevel);
    }
    return effects;
}

}  // namespace Runtime
