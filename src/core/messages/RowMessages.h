#pragma once
#include <cstdint>

#include "core/tables/characters/CharacterFamilyConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/world/VaultConfig.h"
#include "core/tables/world/WorldUpgradeConfig.h"
#include "core/types/Products.h"
#include "engine/base/Math.h"

namespace Runtime {

/// Fly a looting skin icon for the skin row configItem.
struct SkinFlyToIconMessage {
    engine::vec3 SpawnPosition{};
    LootingEquipmentConfigItem configItem;
};

// On DataScope.

/// A stage upgrade (the row Upgrade) was bought.
struct UpdatedUpgradeMessage {
    StageUpgradeConfigItem Upgrade;
};

// On StallScope.

/// A vault item was unlocked (IsUnlock) or levelled.
struct UpdatedVaultItemMessage {
    VaultConfigItem Item;
    bool IsUnlock = false;
};

// On ShopScope.

/// A store product was granted, with its product row.
struct BoughtIAPMessage {
    IAPProductId ProductId{};
    IAPConfigItem ConfigItem;
};

// On CharacterScope.

/// A survivor family levelled up or its reward was claimed, with its level and family row.
struct UpdatedCharacterFamilyMessage {
    int32_t Id = 0;
    bool LevelUp = false;
    int32_t CurrentLevel = 0;
    CharacterFamilyDetailConfigItem configItem;
};

// On PVPArenaScope.

/// A zombie skill fired before an arena fight, at Position, on the player's side or not.
struct PVPArenaZombieSkillActivatedMessage {
    LootingZombieConfigItem ZombieConfigItem;
    engine::vec3 Position{};
    bool IsPlayer = false;
};

}  // namespace Runtime
