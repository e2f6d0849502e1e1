#pragma once
#include <map>
#include <vector>

#include "core/types/CharacterPetInfo.h"
#include "core/types/Resources.h"
#include "core/util/CharacterLootingConstant.h"
#include "engine/base/List.h"

namespace Runtime {

struct LootingSimpleStatBuffItem;
struct PlayerEffectStatData;
struct PlayerLootingPetStatData;

/// A set of which more than one piece is worn.
struct WornSkinSet {
    int32_t SetId = 0;
    std::vector<int32_t> EquipmentIds;
};

/// Sums a fighter's battle stats from plain values, so that the player's own and an arena profile's come out alike.
/// What the tables don't know adds nothing: a save or a profile may come from a newer game.
class LootingStatTotals {
public:
    using SurvivorLevels = std::map<int32_t, int32_t>;  ///< by the survivor's id

    LootingStatTotals();  ///< those of a hero who has nothing

    void AddGear(float hp, float atk, const engine::List<PlayerEffectStatData>& effects);
    void AddSkin(int skinId);
    void AddTactical(int id, int level, bool isInUse);
    void AddZombie(int zombieId, int level);
    void AddPet(RarityType rarity, int stars, int level,
                const engine::List<engine::Ref<PlayerLootingPetStatData>>& unlockedStats);
    void AddFlag(int flagId, RarityType rarity, int stars, int level);
    void AddSurvivors(const SurvivorLevels& levels);  ///< and the families that they complete
    void AddSet(int setId, int setType);
    void AddWornSets(const std::vector<int32_t>& wornIds);
    /// For Health and Attack a share of the total, which applies after all else.
    void AddBuff(Looting::StatType type, float value);

    LootingStats Result() const;

    /// The sets with the most pieces come first.
    static std::vector<WornSkinSet> GetWornSets(const std::vector<int32_t>& wornIds);
    static CharacterPetInfo GetPetInfo(int petId, RarityType rarity, int stars, int level);
    static LootingStats GetSurvivorBuffs(const SurvivorLevels& levels);  ///< all flat; without families

private:
    void AddBase(float health, float attack);
    void AddBuffs(const std::vector<LootingSimpleStatBuffItem>& buffs);

    LootingStats _stats = LootingStats::make();
    float _healthBonus = 0, _attackBonus = 0;
};

}  // namespace Runtime
