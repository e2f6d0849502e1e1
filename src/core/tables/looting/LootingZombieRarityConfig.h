/*
 * Describes for each rarity how a kept zombie's health and attack grow with its level and what
 * experience the levels take. The stats are computed here as straight lines, while the experience
 * comes from shared curves fed with baseExp and expStep.
 */
#pragma once
#include "core/tables/Rows.h"
#include "core/types/Resources.h"

namespace Runtime {

/// What kept zombies of a rarity are worth.
struct LootingZombieRarityConfigItem {
    int32_t id = 0;
    RarityType rarity{};
    float health = 0, healthStep = 0, attack = 0, attackStep = 0;
    int32_t baseExp = 0;
    float expStep = 0;
    float recycleFactor = 0;  ///< share of its experience that a recycled one gives back
    int32_t maxLevel = 0;

    // The step counts from level 2 on: health 100 with healthStep 10 gives 100 at level 1 and 120
    // at level 3.
    float GetHealth(int level) const { return health + healthStep * float(level - 1); }
    float GetAttack(int level) const { return attack + attackStep * float(level - 1); }
    int GetRequiredExpUpgradeToNext(int level) const;
    int GetPreviousMileStoneUpgrade(int level) const;
    FIELDS(LootingZombieRarityConfigItem, id, rarity, health, healthStep, attack, attackStep, baseExp, expStep,
           recycleFactor, maxLevel)
};

struct LootingZombieRarityConfig : engine::Table {
    std::vector<LootingZombieRarityConfigItem> _items;
    // Filled by buildIndex and keyed by id, so it is not listed in FIELDS.
    engine::Map<int32_t, LootingZombieRarityConfigItem> map;

    const LootingZombieRarityConfigItem& GetData(RarityType rarityType) const;
    void buildIndex() override;
    FIELDS(LootingZombieRarityConfig, _items)
};

}  // namespace Runtime
