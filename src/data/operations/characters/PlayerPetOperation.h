#pragma once
#include <vector>

#include "core/types/Actors.h"
#include "core/types/Resources.h"
#include "data/operations/Refusal.h"
#include "engine/base/Map.h"

namespace Runtime {

struct PlayerPetData;
struct PlayerResourceInventoryData;
struct PlayerWorldData;

/// Pets and eggs of the stalls. Callers save.
class PlayerPetOperation : public engine::Shared {
public:
    using Pets = std::vector<engine::Ref<PlayerPetData>>;

    PlayerPetOperation(engine::Ref<PlayerResourceInventoryData> data, engine::Ref<PlayerWorldData> worldData);

    bool IsOpenedPet() const { return true; }
    bool HasPet() const;
    bool HaveNewPet() const;
    engine::Ref<PlayerPetData> BetterPet() const;  ///< the best that isn't beside the chef, if it would bring more
    Pets GetPets() const;                          ///< and eggs
    engine::Ref<PlayerPetData> TryGetData(int64_t uid) const;
    engine::Map<uint8_t, int64_t> GetEquippedPets() const;  ///< uids by PetPositionType
    engine::Ref<PlayerPetData> TryGetEquippedData(PetPositionType position) const;

    engine::Ref<PlayerPetData> AddPet(int petId, bool publishEvent);
    engine::Ref<PlayerPetData> AddEgg(RarityType rarityType, bool publishEvent);
    void TurnOffNewPet(engine::Ref<PlayerPetData> pet);

    /// The egg, which is a pet now if it was fed enough; none for what is no egg.
    engine::Ref<PlayerPetData> HatchEgg(engine::Ref<PlayerPetData> egg);
    /// Uses up `pets` and raises the rarity of `main`; none when it can't rise further or one isn't his.
    engine::Ref<PlayerPetData> MergePets(engine::Ref<PlayerPetData> main, const Pets& pets);
    /// True when the pet has what it needs.
    bool AddExp(engine::Ref<PlayerPetData> pet, int requiredExp, int exp);
    Refusal Upgrade(engine::Ref<PlayerPetData> pet, int requiredExp);

    /// In a free place, else in place of the pet that brings less.
    void Equip(int64_t petUid);
    void Unequip(int64_t petUid);

private:
    engine::Ref<PlayerPetData> Add(engine::Ref<PlayerPetData> pet, bool publishEvent);

    engine::Ref<PlayerResourceInventoryData> _data;
};

}  // namespace Runtime
