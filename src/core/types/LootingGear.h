#pragma once
#include "engine/reflect/Enum.h"

namespace Runtime {

/// Slots of the looting gear.
ENUM(LootingEquipmentCostumeType, int32_t, None = 0, Gun = 1, Melee = 2, Hat = 3, Shirt = 4, Shoe = 5, Glove = 6)

/// How a weapon is used.
ENUM(CharacterAnimType, int32_t, None = 0, MeleeHammer = 1, MeleeStab = 2, ShootOneHand = 3, ShootTwoHand = 4,
     Throw = 5, Swing = 6, ShootTwoHandB = 7, ShootTwoHandC = 8)

}  // namespace Runtime
