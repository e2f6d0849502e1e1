#pragma once
#include <cstdint>

#include "core/types/Actors.h"
#include "engine/base/Ref.h"

namespace Runtime {

class EquipmentUpgradeControlData;
class PlayerCostumeData;

// On CharacterScope.

/// A new survivor character was added.
struct AddNewCharacterMessage {
    int32_t Id = 0;
};

/// A survivor character changed (LevelUp when levelled).
struct UpdatedCharacterMessage {
    int32_t Id = 0;
    bool LevelUp = false;
};

/// The main character's skin changed.
struct ChangedSkinMessage {
    int32_t Id = 0;
    bool IsFemale = false;
};

/// The player goes by another name.
struct ChangedPlayerNameMessage {};

/// A costume item was equipped, unequipped or upgraded (with its slot and the previous item of the slot).
struct UpdatedEquipmentMessage {
    int64_t Uid = 0;
    int32_t Id = 0;
    bool Equipped = false;
    bool UnEquipped = false;
    CostumePositionType PositionType{};
    int64_t PreviousPositionUid = 0;
};

/// Equipment was forged (the result as PlayerData).
struct ForgeEquipmentMessage {
    engine::Ref<PlayerCostumeData> PlayerData;
};

/// An item was selected or deselected as upgrade material.
struct OnToggleSelectUpgradeMessage {
    engine::Ref<EquipmentUpgradeControlData> Data;
};

/// The number of costume items changed.
struct ChangeEquipmentsNumberMessage {};

}  // namespace Runtime
