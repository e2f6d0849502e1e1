/*
 * Adds pets and eggs to the player's inventory document and finds the pets that are equipped. Both
 * kinds share one map keyed by uid, and the equipped map holds just uids, so reading an equipped
 * pet takes two lookups.
 */
#include "data/operations/PlayerPetOperation.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/GameplayMessages.h"
#include "data/documents/PlayerResourceInventoryData.h"

namespace Runtime {

PlayerPetOperation::PlayerPetOperation(engine::Ref<PlayerResourceInventoryData> data, engine::Ref<PlayerWorldData>)
    : _data(std::move(data)) {
    if (!_data->Pets) _data->Pets = decltype(_data->Pets)::make();
    if (!_data->EquippedPets) _data->EquippedPets = decltype(_data->EquippedPets)::make();
}

engine::Ref<PlayerPetData> PlayerPetOperation::AddPet(int petId, bool publishEvent) {
    auto pet = engine::make<PlayerPetData>();
    pet->PetId = petId;
    pet->Level = 1;
    return Add(pet, publishEvent);
}

// An egg gets a rarity but no pet id or level; those keep their defaults.
engine::Ref<PlayerPetData> PlayerPetOperation::AddEgg(RarityType rarityType, bool publishEvent) {
    auto egg = engine::make<PlayerPetData>();
    egg->PetRarity = rarityType;
    return Add(egg, publishEvent);
}

engine::Ref<PlayerPetData> PlayerPetOperation::Add(engine::Ref<PlayerPetData> pet, bool publishEvent) {
    // The counter rises before it is used, so after uid 7 the next pet gets 8. Since it is kept in
    // the document, uids go on from there next time.
    pet->PetUid = ++_data->PetCurrentUid;
    pet->IsNew = true;
    _data->Pets[pet->PetUid] = pet;
    if (publishEvent) WorldMessenger::Publish(PetScope{}, ChangePetsNumberMessage{});
    return pet;
}

engine::Map<uint8_t, int64_t> PlayerPetOperation::GetEquippedPets() const { return _data->EquippedPets; }

// Returns null both when the position is empty and when its uid is no longer among the pets.
engine::Ref<PlayerPetData> PlayerPetOperation::TryGetEquippedData(PetPositionType position) const {
    const int64_t* uid = _data->EquippedPets.find(uint8_t(position));
    const auto* pet = uid ? _data->Pets.find(*uid) : nullptr;
    return pet ? *pet : nullptr;
}

}  // namespace Runtime
