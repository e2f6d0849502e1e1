#include "data/operations/PlayerResourceOperation.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/PlayerCostumeOperation.h"
#include "data/operations/PlayerLootingOperation.h"
#include "data/operations/PlayerPetOperation.h"
#include "data/operations/PlayerShopOperation.h"

namespace Runtime {

PlayerResourceOperation::PlayerResourceOperation(engine::Ref<PlayerResourceInventoryData> data,
                                                 engine::Ref<PlayerCostumeOperation> costumeOperation,
                                                 engine::Ref<PlayerPetOperation> petOperation,
                                                 engine::Ref<PlayerShopOperation> shopOperation,
                                                 engine::Ref<PlayerLootingOperation> lootingOperation)
    : _data(std::move(data)),
      _costumeOperation(std::move(costumeOperation)),
      _petOperation(std::move(petOperation)),
      _shopOperation(std::move(shopOperation)),
      _lootingOperation(std::move(lootingOperation)) {
    if (!_data->NumberOfGacha) _data->NumberOfGacha = decltype(_data->NumberOfGacha)::make();
}

engine::BigInt PlayerResourceOperation::GetResource(ResourceId resourceId) const {
    return _data->GetResource(resourceId);
}
bool PlayerResourceOperation::IsEnoughResource(ResourceId resourceId, const engine::BigInt& amount) const {
    return GetResource(resourceId) >= amount;
}
bool PlayerResourceOperation::IsEnoughResource(const ResourceData& resource) const {
    return IsEnoughResource(resource.ResourceId(), resource.resourceNumber);
}

ResourceRows PlayerResourceOperation::AddResource(ResourceId resourceId, const engine::BigInt& amount,
                                                  ResourceEarnSourceType, const std::string&, bool, bool, int) {
    _data->AddResource(resourceId, amount);
    WorldMessenger::Publish(DataScope{}, UpdatedResourceMessage{resourceId, GetResource(resourceId), true, false});
    return {ResourceData(resourceId, amount)};
}
ResourceRows PlayerResourceOperation::AddResource(const ResourceData& resource, ResourceEarnSourceType source,
                                                  const std::string& sourceId, bool ignoreTracking, bool isIAP) {
    return AddResource(resource.ResourceId(), resource.resourceNumber, source, sourceId, ignoreTracking, isIAP);
}
ResourceRows PlayerResourceOperation::AddResources(const ResourceRows& resources, ResourceEarnSourceType source,
                                                   const std::string& sourceId, bool ignoreTracking, bool isIAP,
                                                   int customEventVisualId) {
    ResourceRows granted;
    for (const ResourceData& resource : resources) {
        if (IsEmptyReward(resource)) continue;
        const ResourceRows rows = AddResource(resource.ResourceId(), resource.resourceNumber, source, sourceId,
                                              ignoreTracking, isIAP, customEventVisualId);
        granted.insert(granted.end(), rows.begin(), rows.end());
    }
    return granted;
}

void PlayerResourceOperation::RemoveResource(ResourceId resourceId, const engine::BigInt& amount,
                                             ResourceSpendSourceType, const std::string&, bool) {
    _data->RemoveResource(resourceId, amount);
    WorldMessenger::Publish(DataScope{}, UpdatedResourceMessage{resourceId, GetResource(resourceId), false, true});
}
void PlayerResourceOperation::RemoveResource(const ResourceData& resource, ResourceSpendSourceType source,
                                             const std::string& sourceId, bool ignoreTracking) {
    RemoveResource(resource.ResourceId(), resource.resourceNumber, source, sourceId, ignoreTracking);
}
void PlayerResourceOperation::SetResource(ResourceId resourceId, const engine::BigInt& value, bool fireEvent) {
    _data->SetResource(resourceId, value);
    if (fireEvent)
        WorldMessenger::Publish(DataScope{}, UpdatedResourceMessage{resourceId, GetResource(resourceId), false, false});
}

engine::BigInt PlayerResourceOperation::GetTotalGemEarned() const { return _data->TotalGemEarned; }
void PlayerResourceOperation::Gacha(int gachaBoxId, int number) { _data->NumberOfGacha[gachaBoxId] += number; }
int PlayerResourceOperation::GetCurrentGacha(int gachaBoxId) const {
    const int32_t* opened = _data->NumberOfGacha.find(gachaBoxId);
    return opened ? *opened : 0;
}
engine::Ref<PlayerLootingEquipmentData> PlayerResourceOperation::CreateNewEquipmentByArenaItemPack(int) const {
    return {};
}

}  // namespace Runtime
