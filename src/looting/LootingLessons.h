#pragma once
#include "core/types/LootingGear.h"
#include "ui/common/Lessons.h"

namespace Runtime {

/// Points a player who is stuck back to the crates, unless another lesson is on the screen.
void TeachLootingAgain();
/// Points at the slot that the first skin is for.
void TeachSkin(LootingEquipmentCostumeType slot);

}  // namespace Runtime
