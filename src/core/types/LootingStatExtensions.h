#pragma once
#include <vector>

#include "core/types/LootingStats.h"

namespace Runtime {

/// Questions about battle stats. Each attribute has a resistance right behind it.
struct CharacterLootingStatTypeExtensions {
    /// Fractions, shown as percent.
    static bool IsPercentValue(Looting::StatType type);
    static bool IsBattleAttribute(Looting::StatType type);
    static bool IsBattleResistance(Looting::StatType type);
    /// The resistance to an attribute; `Stun` for everything else.
    static Looting::StatType GetAntiStatType(Looting::StatType type);
    /// The resistances that flags raise.
    static std::vector<Looting::StatType> GetLootingFlagStatTypes();

    // Drawn, each as likely as the others.
    static Looting::StatType GetLootingPetStatType(const std::vector<Looting::StatType>& ignoredStatTypes);
    static Looting::StatType GetLootingPetAntiStatType(const std::vector<Looting::StatType>& ignoredAntiStatTypes);
    static Looting::StatType GetLootingEquipmentEffectStatType();
};

}  // namespace Runtime
