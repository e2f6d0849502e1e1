#pragma once
#include "engine/reflect/Enum.h"

namespace Runtime::Looting {

/// Stats of the looting and arena fights.
ENUM(StatType, int32_t, None = 0, Health = 1, Attack = 2, Speed = 3, Stun = 4, AntiStun = 5, Combo = 6, AntiCombo = 7,
     Steal = 8, AntiSteal = 9, Poison = 10, AntiPoison = 11, Dodge = 12, AntiDodge = 13, Regen = 14, AntiRegen = 15,
     Crit = 16, AntiCrit = 17)

}  // namespace Runtime::Looting
