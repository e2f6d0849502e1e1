/*
 * Stateless questions about weapon animations, gear slots and skin tiers, answered mostly from the
 * order of the enum values.
 */
#pragma once
#include "core/types/LootingGear.h"
#include "core/types/Resources.h"

namespace Runtime {

struct CharacterAnimTypeExtensions {
    static bool IsMeleeAnimation(CharacterAnimType type) {
        return type == CharacterAnimType::MeleeHammer || type == CharacterAnimType::MeleeStab;
    }
    // None and the melee values lie below ShootOneHand (3), so each value added at the end counts
    // as ranged.
    static bool IsRangedAnimation(CharacterAnimType type) { return type >= CharacterAnimType::ShootOneHand; }
};

struct LootingEquipmentCostumeTypeExtensions {
    /// Whether the player may hide the slot's model.
    static bool IsCanToggleVisual(LootingEquipmentCostumeType slot) {
        // Gun, Melee and Hat are 1 to 3; None and the later slots fail.
        return slot >= LootingEquipmentCostumeType::Gun && slot <= LootingEquipmentCostumeType::Hat;
    }
};

struct SkinTierTypeExtensions {
    static RarityType GetRarityType(SkinTierType tier);  ///< that colours its skins
    static const char* GetNameTier(SkinTierType tier);
};

}  // namespace Runtime
