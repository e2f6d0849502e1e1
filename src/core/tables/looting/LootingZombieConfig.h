#pragma once
#include "core/tables/Rows.h"
#include "core/types/LootingStats.h"
#include "core/types/Resources.h"

namespace Runtime {

// Skills are off when their number of turns is below 1.

/// The opponent's stat counts as 0.
struct SkillReduceStatToZero {
    Looting::StatType statType{};
    int32_t turnNumber = 0;
    FIELDS(SkillReduceStatToZero, statType, turnNumber)
};

/// Lowers the opponent's attack.
struct SkillReduceAttack {
    float percent = 0;
    int32_t turnNumber = 0;
    FIELDS(SkillReduceAttack, percent, turnNumber)
};

/// Raises the owner's attack.
struct SkillIncreaseAttack {
    float percent = 0;
    int32_t turnNumber = 0;
    FIELDS(SkillIncreaseAttack, percent, turnNumber)
};

/// A zombie that can be kept as a pet and helps in fights.
struct LootingZombieConfigItem {
    int32_t id = 0;
    RarityType rarity{};
    int32_t unlockSkillLevel = 0;
    int32_t zoneId = 0;
    bool skillHelpSurvive = false;  ///< the owner survives its next deadly blow with 1 health, once
    bool skillCausePoisonAtAttack = false;
    SkillReduceStatToZero skillReduceStatToZero;
    SkillReduceAttack skillReduceAttack;
    SkillIncreaseAttack skillIncreaseAttack;
    float skillCauseDamagePercent = 0;  ///< damage dealt at once, as a share of the owner's attack; off when 0
    std::string skillIconName;

    bool IsOneShot() const { return skillCausePoisonAtAttack || skillCauseDamagePercent > 0; }
    FIELDS(LootingZombieConfigItem, id, rarity, unlockSkillLevel, zoneId, skillHelpSurvive, skillCausePoisonAtAttack,
           skillReduceStatToZero, skillReduceAttack, skillIncreaseAttack, skillCauseDamagePercent, skillIconName)
};

struct LootingZombieConfig : engine::Table {
    std::vector<LootingZombieConfigItem> _items;
    engine::Map<int32_t, LootingZombieConfigItem> map;

    /// A row of zeros for 0.
    const LootingZombieConfigItem& GetData(int petId) const;
    std::vector<LootingZombieConfigItem> GetZombies(RarityType rarityType) const;
    std::vector<LootingZombieConfigItem> GetAllZombieConfigItems() const;
    const LootingZombieConfigItem& GetRandomData() const;
    void buildIndex() override;
    FIELDS(LootingZombieConfig, _items)
};

}  // namespace Runtime
