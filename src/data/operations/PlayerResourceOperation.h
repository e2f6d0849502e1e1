#pragma once
#include "core/resources/ResourceData.h"
#include "core/types/Tracking.h"
#include "data/operations/ResourceRoutes.h"

namespace Runtime {

class PlayerCostumeOperation;
class PlayerLootingOperation;
class PlayerPetOperation;
class PlayerShopOperation;
struct ArenaItemPackConfigItem;
struct PlayerLootingEquipmentData;
struct PlayerResourceInventoryData;

/// The one gate through which the game grants, spends and reads currencies and items.
class PlayerResourceOperation : public engine::Shared {
public:
    PlayerResourceOperation(engine::Ref<PlayerResourceInventoryData> data,
                            engine::Ref<PlayerCostumeOperation> costumeOperation,
                            engine::Ref<PlayerPetOperation> petOperation,
                            engine::Ref<PlayerShopOperation> shopOperation,
                            engine::Ref<PlayerLootingOperation> lootingOperation);

    engine::BigInt GetResource(ResourceId resourceId) const;
    bool IsEnoughResource(ResourceId resourceId, const engine::BigInt& amount) const;
    bool IsEnoughResource(const ResourceData& resource) const;  ///< by its 64-bit amount

    /// Grants and answers what was really granted: draws and duplicates give other rows than asked for.
    ResourceRows AddResource(ResourceId resourceId, const engine::BigInt& amount, ResourceEarnSourceType source,
                             const std::string& sourceId = "", bool ignoreTracking = false, bool isIAP = false,
                             int customEventVisualId = 0);
    ResourceRows AddResource(const ResourceData& resource, ResourceEarnSourceType source,
                             const std::string& sourceId = "", bool ignoreTracking = false, bool isIAP = false);
    ResourceRows AddResources(const ResourceRows& resources, ResourceEarnSourceType source,
                              const std::string& sourceId = "", bool ignoreTracking = false, bool isIAP = false,
                              int customEventVisualId = 0);

    /// Spends. It doesn't check: ask IsEnoughResource first.
    void RemoveResource(ResourceId resourceId, const engine::BigInt& amount, ResourceSpendSourceType source,
                        const std::string& sourceId = "", bool ignoreTracking = false);
    void RemoveResource(const ResourceData& resource, ResourceSpendSourceType source, const std::string& sourceId = "",
                        bool ignoreTracking = false);
    void SetResource(ResourceId resourceId, const engine::BigInt& value, bool fireEvent);

    engine::BigInt GetTotalGemEarned() const;
    bool IsEmptyReward(const ResourceData& resource) const { return resource.ResourceNumberBigInt() == 0; }
    bool CanAddMoreResourceId(ResourceId) const { return true; }

    void Gacha(int gachaBoxId, int number);  ///< counts boxes opened
    int GetCurrentGacha(int gachaBoxId) const;
    const ArenaItemPackConfigItem& GetArenaItemPackConfigItem(int packId) const;
    /// The gear of an arena item pack; the player doesn't get it yet.
    engine::Ref<PlayerLootingEquipmentData> CreateNewEquipmentByArenaItemPack(int packId) const;

private:
    engine::Ref<PlayerResourceInventoryData> _data;
    engine::Ref<PlayerLootingOperation> _lootingOperation;
    ResourceRoutes _routes;
};

}  // namespace Runtime
