#pragma once
#include <cstdint>

#include "engine/base/Ref.h"

namespace Runtime {

class ZombiePetCharacterItemControlData;

// On LootingScope.

/// The hero's skin changed.
struct ChangeLootingSkinMessage {
    int32_t SkinId = 0;
};

/// The number of skins changed.
struct ChangeLootingSkinsNumberMessage {};

/// The count toward the next skin changed.
struct ChangeLootingCurrentNumberToNextSkinMessage {};

/// Gear was added to slot UpdatedSlotIndex.
struct UpdatedLootingEquipmentMessage {
    uint8_t UpdatedSlotIndex = 0;
    int32_t UpdatedLootingEquipmentId = 0;
};

/// Tactical gear was equipped, unequipped or upgraded.
struct UpdatedLootingTacticalEquipmentMessage {
    int32_t Id = 0;
    bool Equipped = false;
    bool UnEquipped = false;
    bool IsUpgraded = false;
};

/// The number of tactical items changed.
struct ChangeLootingTacticalEquipmentsNumberMessage {};

/// The tactical chest's ad state changed (also from its timer).
struct UpdatedTacticalWatchAdsMessage {};

/// A battle pet was equipped or changed.
struct UpdatedLootingPetMessage {
    int64_t Uid = 0;
    bool IsEquipped = false;
};

/// The number of battle pets changed.
struct ChangeLootingPetsNumberMessage {};

/// A flag was upgraded (IsRarity when its rarity rose).
struct LevelUpFlagMessage {
    bool IsRarity = false;
};

/// A flag was equipped.
struct EquipFlagMessage {
    int32_t FlagId = 0;
};

/// The number of flags changed.
struct ChangeLootingFlagsNumberMessage {};

/// A zombie pet was equipped, unequipped or changed.
struct UpdatedZombiePetMessage {
    int64_t Uid = 0;
    int32_t Id = 0;
    bool Equipped = false;
    bool UnEquipped = false;
    int32_t SlotId = 0;
    int64_t PreviousPositionUid = 0;
};

/// The number of zombie pets changed.
struct ChangeZombiePetsNumberMessage {};

/// A zombie was selected or deselected for selling (published by its cell, handled by the sell window).
struct OnToggleSelectSellZombieMessage {
    engine::Ref<ZombiePetCharacterItemControlData> Data;
};

/// The loot box was upgraded.
struct UpgradedLootingBoxMessage {};

/// The box charm was upgraded.
struct UpgradedLootingBoxCharmMessage {};

/// Hero experience changed.
struct UpdateCharacterExpMessage {};

/// The hero levelled up.
struct UpdateCharacterLevelUpMessage {};

/// A looting run started.
struct LootingStartedMessage {};

/// The hero reached a crate.
struct ReachedLootingCrateMessage {};

/// A crate was looted.
struct CrateLootingCompletedMessage {};

/// The loot of a run is finished.
struct FinishedLootMessage {};

/// Stop auto looting.
struct StopAutoLootingMessage {};

/// A boss fight started.
struct FightBossStartedMessage {};

/// A fight against an enemy ended.
struct EnemyFightCompletedMessage {
    bool IsPlayerWin = false;
};

/// A fight finished.
struct FinishedFightMessage {};

/// A boss was beaten.
struct WinBossMessage {};

/// The fight speed-up changed (also handled by the arena battle window).
struct UpdatedSpeedUpMessage {};

/// Rewards wait to be shown.
struct UpdatedHaveLootingRewardsToShowMessage {};

}  // namespace Runtime
