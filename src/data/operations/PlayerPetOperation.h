/*
 * Declares the operation that adds pets and eggs to the inventory and looks up the equipped ones.
 */
#pragma once
#include "core/types/Actors.h"
#include "core/types/Resources.h"
#include "engine/base/Map.h"

namespace Runtime {

struct PlayerPetData;
struct PlayerResourceInventoryData;
struct PlayerWorldData;

/// Pets and eggs of the stalls.
class PlayerPetOperation : public engine::Shared {
public:
    PlayerPetOperation(engine::Ref<PlayerResourceInventoryData> data, engine::Ref<PlayerWorldData> worldData);

    engine::Ref<PlayerPetData> AddPet(int petId, bool publishEvent);
    engine::Ref<PlayerPetData> AddEgg(RarityType rarityType, bool publishEvent);

    engine::Map<uint8_t, int64_t> GetEquippedPets() const;  ///< uids by PetPositionType
    engine::Ref<PlayerPetData> TryGetEquippedData(PetPositionType position) const;

private:
    // The shared last step of AddPet and AddEgg: it assigns the uid, marks the entry as new and
    // stores it. A uid set by the caller is overwritten.
    engine::Ref<PlayerPetData> Add(engine::Ref<PlayerPetData> pet, bool publishEvent);

    engine::Ref<PlayerResourceInventoryData> _data;
};

}  // namespace Runtime
