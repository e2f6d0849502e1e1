#pragma once
#include "core/resources/ResourceData.h"

namespace Runtime {

class PlayerCostumeOperation;
class PlayerLootingOperation;
class PlayerPetOperation;
class PlayerShopOperation;
struct PlayerResourceInventoryData;

/// Leads each grant to the part of the player's data that keeps its kind. The gate in front of it, which also reports
/// and tracks, is PlayerResourceOperation.
///
/// Whoever hears of a change may grant again, so that every route changes its state before it tells.
class ResourceRoutes {
public:
    ResourceRoutes(engine::Ref<PlayerResourceInventoryData> data, engine::Ref<PlayerCostumeOperation> costumeOperation,
                   engine::Ref<PlayerPetOperation> petOperation, engine::Ref<PlayerShopOperation> shopOperation,
                   engine::Ref<PlayerLootingOperation> lootingOperation);

    /// Answers what was really granted; nothing when there was nothing to draw from. A draw among costumes leaves the
    /// last one drawn in `resourceId`.
    ResourceRows Grant(ResourceId& resourceId, const engine::BigInt& amount);

private:
    void GiveCounted(ResourceId resourceId, const engine::BigInt& amount);
    ResourceRows GiveGold(const engine::BigInt& value);
    ResourceRows DrawCostumes(ResourceId& resourceId, ResourceType drawnType, int count);
    ResourceRows GiveFlag(int flagId);
    ResourceRows GiveLootingGear(ResourceId pack);
    ResourceRows GiveLootingSkins(ResourceId skin, int64_t number);
    ResourceRows DrawZombies(RarityType rarity, int count);

    engine::Ref<PlayerResourceInventoryData> _data;
    engine::Ref<PlayerCostumeOperation> _costumeOperation;
    engine::Ref<PlayerPetOperation> _petOperation;
    engine::Ref<PlayerShopOperation> _shopOperation;
    engine::Ref<PlayerLootingOperation> _lootingOperation;
};

}  // namespace Runtime
