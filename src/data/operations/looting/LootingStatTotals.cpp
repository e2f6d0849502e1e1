#include "data/operations/looting/LootingStatTotals.h"

#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CharacterFamilyConfig.h"
#include "core/tables/characters/CharacterLevelUpConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingFlagConfig.h"
#include "core/tables/looting/LootingRarityFlagConfig.h"
#include "core/tables/looting/LootingRarityPetConfig.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/looting/LootingZombieRarityConfig.h"
#include "core/types/LootingStatExtensions.h"
#include "data/operations/looting/LootingRules.h"

namespace Runtime {
using namespace LootingRules;

namespace {

/// That of its lowest member; 0 while one is missing.
int FamilyLevel(const CharacterFamilyDetailConfigItem& family, const LootingStatTotals::SurvivorLevels& levels) {
    std::optional<int> lowest;
    for (const FamilyCharacterId& member : family.familyCharacterIds) {
        const auto owned = levels.find(member.familyCharacterId);
        if (owned == levels.end()) return 0;
        lowest = std::min(lowest.value_or(owned->second), owned->second);
    }
    return lowest.value_or(0);
}

}  // namespace

LootingStatTotals::LootingStatTotals() {
    AddBase(CharacterLootingConstant::PLAYER_HEALTH_CONSTANT, CharacterLootingConstant::PLAYER_ATTACK_CONSTANT);
}

void LootingStatTotals::AddBase(float health, float attack) {
    _stats[Looting::StatType::Health] += health;
    _stats[Looting::StatType::Attack] += attack;
}

void LootingStatTotals::AddBuff(Looting::StatType type, float value) {
    if (type == Looting::StatType::Health)
        _healthBonus += value;
    else if (type == Looting::StatType::Attack)
        _attackBonus += value;
    else
        _stats[type] += value;
}

void LootingStatTotals::AddBuffs(const std::vector<LootingSimpleStatBuffItem>& buffs) {
    for (const LootingSimpleStatBuffItem& buff : buffs) AddBuff(buff.statType, buff.statBuffValue);
}

void LootingStatTotals::AddGear(float hp, float atk, const engine::List<PlayerEffectStatData>& effects) {
    AddBase(hp, atk);
    if (!effects) return;
    for (const PlayerEffectStatData& effect : effects) _stats[effect.EffectStatType] += effect.EffectStatValue;
}

void LootingStatTotals::AddSkin(int skinId) {
    if (const auto* skin = Table<LootingEquipmentConfig>().map.find(skinId)) AddBuffs(skin->buffs);
}

void LootingStatTotals::AddTactical(int id, int level, bool isInUse) {
    const auto* item = Table<LootingTacticalEquipmentConfig>().map.find(id);
    if (!item || level < 1) return;
    AddBase(item->GetOwnedHpEffect(level), item->GetOwnedAtkEffect(level));
    if (isInUse) _stats[item->inUsedStatType] += item->GetInUsedStatEffect(level);
}

void LootingStatTotals::AddZombie(int zombieId, int level) {
    const auto* zombie = Table<LootingZombieConfig>().map.find(zombieId);
    if (!zombie) return;
    const LootingZombieRarityConfigItem& rarity = Table<LootingZombieRarityConfig>().GetData(zombie->rarity);
    AddBase(rarity.GetHealth(level), rarity.GetAttack(level));
}

void LootingStatTotals::AddPet(RarityType rarity, int stars, int level,
                               const engine::List<engine::Ref<PlayerLootingPetStatData>>& unlockedStats) {
    const auto& steps = Table<LootingRarityPetConfig>();
    const LootingRarityPetConfigItem& step = steps.GetData(rarity, stars);
    if (step.id == 0) return;
    AddBase(step.GetHpStatValue(level, steps.levelBuffSteps), step.GetAtkStatValue(level, steps.levelBuffSteps));
    if (!unlockedStats) return;
    for (const auto& stat : unlockedStats) {
        if (!stat) continue;
        const bool isAttribute = CharacterLootingStatTypeExtensions::IsBattleAttribute(stat->StatType);
        _stats[stat->StatType] += step.GetBattleStatValue(isAttribute, stat->NumberOfLevelUpdatedTimes);
    }
}

void LootingStatTotals::AddFlag(int flagId, RarityType rarity, int stars, int level) {
    const auto* flag = Table<LootingFlagConfig>().map.find(flagId);
    const LootingRarityFlagConfigItem& step = Table<LootingRarityFlagConfig>().GetData(rarity, stars);
    if (!flag || step.id == 0) return;
    const LootingRarityFlagLevelConfigItem& row = step.GetLevelConfigData(std::max(level, 0));
    AddBase(row.hp, row.atk);
    for (const Looting::StatType type : CharacterLootingStatTypeExtensions::GetLootingFlagStatTypes())
        _stats[type] += type == flag->OwnedBattleStatType() ? step.highlightStatValue : step.normalStatValue;
}

void LootingStatTotals::AddSurvivors(const SurvivorLevels& levels) {
    if (levels.empty()) return;
    for (const auto& [type, value] : GetSurvivorBuffs(levels)) _stats[type] += value;
    for (const CharacterFamilyDetailConfigItem& family : Table<CharacterFamilyConfig>().GetData().families)
        if (const int level = FamilyLevel(family, levels); level > 0)
            for (const BuffBattleStatByStepConfigItem& buff : family.battleBuffs)
                AddBuff(buff.battleBuffStatType, buff.GetBuffValue(level));
}

void LootingStatTotals::AddSet(int setId, int setType) {
    AddBuffs(Table<LootingSkinSetConfig>().GetSet(setId).GetBuffs(setType));
}

void LootingStatTotals::AddWornSets(const std::vector<int32_t>& wornIds) {
    for (const WornSkinSet& set : GetWornSets(wornIds))
        AddSet(set.SetId, CharacterLootingConstant::GetLootingSkinSetType(int(set.EquipmentIds.size())));
}

LootingStats LootingStatTotals::Result() const {
    const auto result = LootingStats::make();
    for (const auto& [type, value] : _stats) result[type] = value;
    result[Looting::StatType::Health] *= 1 + _healthBonus;
    result[Looting::StatType::Attack] *= 1 + _attackBonus;
    return result;
}

std::vector<WornSkinSet> LootingStatTotals::GetWornSets(const std::vector<int32_t>& wornIds) {
    std::vector<WornSkinSet> sets;
    for (const int id : wornIds) {
        const int setId = Table<LootingSkinSetConfig>().GetSetIncludeEquipmentId(id).id;
        if (setId == 0) continue;
        auto set = std::ranges::find(sets, setId, &WornSkinSet::SetId);
        if (set == sets.end()) set = sets.insert(set, {setId, {}});
        set->EquipmentIds.push_back(id);
    }
    std::erase_if(sets, [](const WornSkinSet& set) { return set.EquipmentIds.size() < 2; });
    std::ranges::stable_sort(sets, std::greater(), [](const WornSkinSet& set) { return set.EquipmentIds.size(); });
    return sets;
}

CharacterPetInfo LootingStatTotals::GetPetInfo(int petId, RarityType rarity, int stars, int level) {
    const auto& steps = Table<LootingRarityPetConfig>();
    const LootingRarityPetConfigItem& step = steps.GetData(rarity, stars);
    return {petId, step.chanceToAttack, step.GetAtkStatValue(level, steps.levelBuffSteps)};
}

LootingStats LootingStatTotals::GetSurvivorBuffs(const SurvivorLevels& levels) {
    const auto buffs = LootingStats::make();
    for (const auto& [id, level] : levels) {
        if (level < 1) continue;
        const RarityType rarity = Table<CharacterConfig>().GetItem(id).rarityType;
        for (const BuffBattleStatByStepConfigItem& buff : Table<CharacterLevelUpConfig>().GetItem(rarity).battleBuffs)
            buffs[buff.battleBuffStatType] += buff.GetBuffValue(level);
    }
    return buffs;
}

}  // namespace Runtime
