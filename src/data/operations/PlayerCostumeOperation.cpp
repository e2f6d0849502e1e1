/*
 * Keeps the costumes and blueprints in the player's inventory data. Each costume is an entry of
 * its own under a running uid, while blueprints are counted per costume id. What is worn is stored
 * only as a uid by position and has to be looked up among the costumes. The world data serves only
 * to choose the skin.
 */
#include "data/operations/PlayerCostumeOperation.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/CharacterMessages.h"
#include "core/util/CostumeIds.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerWorldData.h"

namespace Runtime {

PlayerCostumeOperation::PlayerCostumeOperation(engine::Ref<PlayerResourceInventoryData> data,
                                               engine::Ref<PlayerWorldData> worldData)
    : _data(std::move(data)), _worldData(std::move(worldData)) {
    // The data may come without these maps; the methods below use them unchecked.
    if (!_data->Equipments) _data->Equipments = decltype(_data->Equipments)::make();
    if (!_data->EquippedEquipments) _data->EquippedEquipments = decltype(_data->EquippedEquipments)::make();
    if (!_data->BluePrints) _data->BluePrints = decltype(_data->BluePrints)::make();
}

engine::Ref<PlayerCostumeData> PlayerCostumeOperation::AddEquipment(int costumeId, int number, int level,
                                                                    bool publishEvent) {
    auto costume = engine::make<PlayerCostumeData>();
    // Raised before use: at 7, the new costume gets 8 and the counter stays at 8. The same costume
    // id added twice therefore makes two entries.
    costume->CostumeUid = ++_data->EquipmentCurrentUid;
    costume->CostumeId = costumeId;
    costume->CostumeType = CostumeConfigExtensions::GetCostumeType(costumeId);
    costume->IsGlass = CostumeConfigExtensions::IsMainGameGlass(costumeId);
    costume->Number = number;
    costume->Level = level;
    costume->IsNew = true;
    _data->Equipments[costume->CostumeUid] = costume;
    if (publishEvent) WorldMessenger::Publish(EquipmentScope{}, ChangeEquipmentsNumberMessage{});
    return costume;
}

void PlayerCostumeOperation::AddBlueprint(int costumeId, bool publishEvent) {
    // A reference into the map, so filling it below stores the new blueprint; an id seen for the
    // first time starts as an empty entry.
    engine::Ref<PlayerCostumeBluePrintData>& blueprint = _data->BluePrints[costumeId];
    if (!blueprint) {
        blueprint = engine::make<PlayerCostumeBluePrintData>();
        blueprint->CostumeId = costumeId;
    }
    ++blueprint->Number;
    if (publishEvent) WorldMessenger::Publish(EquipmentScope{}, ChangeEquipmentsNumberMessage{});
}

int PlayerCostumeOperation::CurrentSkinId() const {
    const bool isFirstStage = _worldData->CurrentWorldId == 1 && _worldData->CurrentStageId == 1;
    // The first stage of the first world shows skin 32 whatever is stored, and the stored choice
    // is left untouched.
    return isFirstStage ? 32 : _data->CurrentSkinId;
}

engine::Map<int64_t, engine::Ref<PlayerCostumeData>> PlayerCostumeOperation::GetAllEquipments() const {
    return _data->Equipments;
}

engine::Map<uint8_t, int64_t> PlayerCostumeOperation::GetEquippedEquipments() const {
    return _data->EquippedEquipments;
}

engine::Ref<PlayerCostumeData> PlayerCostumeOperation::TryGetData(int64_t uid) const {
    const auto* found = _data->Equipments.find(uid);
    return found ? *found : nullptr;
}

engine::Ref<PlayerCostumeData> PlayerCostumeOperation::TryGetEquippedData(CostumePositionType position) const {
    const int64_t* uid = _data->EquippedEquipments.find(uint8_t(position));
    // Null both for an empty position and for a uid that is no longer among the costumes.
    return uid ? TryGetData(*uid) : nullptr;
}

}  // namespace Runtime
