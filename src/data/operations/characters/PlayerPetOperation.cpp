/*
 * Keeps pets and eggs in one map by uid, where an egg is an entry with PetId 0, and up to two worn
 * uids by position. The constructor restores the worn flags and brings experience back into the
 * range that the tables allow. An egg hatches in place and keeps its uid, while merging removes
 * the pets used up and raises the one that stays. Levelling takes two calls: AddExp fills up to
 * what is required, then Upgrade raises the level. Changes are told to the pet scope.
 */
#include "data/operations/characters/PlayerPetOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/GameplayMessages.h"
#include "core/tables/characters/PetConfig.h"
#include "core/tables/characters/PetRarityConfig.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/BetterThanInUse.h"

namespace Runtime {
namespace {

engine::Ref<PetRarityConfig> petRarities() { return Get<DataConfigManager>().GetData<PetRarityConfig>(); }
const PetRarityConfigItem& design(const PlayerPetData& pet) { return petRarities()->GetData(pet.PetRarity); }
engine::Ref<PetConfig> petTable() { return Get<DataConfigManager>().GetData<PetConfig>(); }

/// What a newer game gave stays in the save, unseen.
bool isKnown(const PlayerPetData& pet) {
    // An egg needs no row in the pet table, only a rarity that the rarity table reaches. With 6
    // rows a rarity of 6 passes and 7 doesn't.
    return (pet.PetId == 0 || petTable()->map.contains(pet.PetId)) &&
           size_t(pet.PetRarity) <= petRarities()->items.size();
}

// Eggs bring nothing, so they rank lowest when places beside the chef are compared.
float profit(const PlayerPetData& pet) { return pet.PetId == 0 ? 0 : design(pet).GetBuffProfit(pet.Level); }

// Milestones are totals. If level 2 starts at 100 and level 3 at 250, then 180 gives level 2 and
// 250 gives level 3. The search stops at the highest level, however much experience is left over.
int levelOfExp(const PetRarityConfigItem& design, int exp) {
    int level = 1;
    while (level < design.maxLevel && design.GetPreviousMileStoneUpgrade(level + 1) <= exp) ++level;
    return level;
}

UpdatedPetMessage changed(const PlayerPetData& pet) {
    UpdatedPetMessage message;
    message.Uid = pet.PetUid;
    message.Id = pet.PetId;
    message.RarityType = pet.PetRarity;
    return message;
}

void tell(const UpdatedPetMessage& message) { WorldMessenger::Publish(PetScope{}, message); }

}  // namespace

PlayerPetOperation::PlayerPetOperation(engine::Ref<PlayerResourceInventoryData> data, engine::Ref<PlayerWorldData>)
    : _data(std::move(data)) {
    // TryGetData and GetPets use these without a check, and both are called below.
    if (!_data->Pets) _data->Pets = decltype(_data->Pets)::make();
    if (!_data->EquippedPets) _data->EquippedPets = decltype(_data->EquippedPets)::make();
    for (const auto& [position, uid] : _data->EquippedPets)
        if (const engine::Ref<PlayerPetData> pet = TryGetData(uid)) pet->IsEquipped = true;
    // The tables may have changed since the player was saved.
    for (const engine::Ref<PlayerPetData>& pet : GetPets()) {
        const int levelStart = design(*pet).GetPreviousMileStoneUpgrade(pet->Level);
        const int required = design(*pet).GetRequiredExpUpgradeToNext(pet->Level);
        // The full amount is allowed here, not one less as with costumes, because a pet stays at
        // its level until Upgrade is called. With a level that starts at 100 and requires 50, 150
        // is kept and 170 falls to 150.
        int most = levelStart + required;
        if (pet->Level >= design(*pet).maxLevel) most = std::max(most, pet->CurrentExp);  // the next merge counts it
        pet->CurrentExp = std::clamp(pet->CurrentExp, levelStart, most);
    }
}

bool PlayerPetOperation::HasPet() const { return !GetPets().empty(); }

bool PlayerPetOperation::HaveNewPet() const { return std::ranges::any_of(GetPets(), &PlayerPetData::IsNew); }

// Either place may be empty and then gives a null in the list.
engine::Ref<PlayerPetData> PlayerPetOperation::BetterPet() const {
    const std::vector inUse{TryGetEquippedData(PetPositionType::Left), TryGetEquippedData(PetPositionType::Right)};
    return BetterThanInUse(inUse, GetPets(), profit);
}

// The list is separate from the map, but its pets are the stored ones.
PlayerPetOperation::Pets PlayerPetOperation::GetPets() const {
    Pets pets;
    for (const auto& [uid, pet] : _data->Pets)
        if (isKnown(*pet)) pets.push_back(pet);
    return pets;
}

engine::Ref<PlayerPetData> PlayerPetOperation::TryGetData(int64_t uid) const {
    const auto* pet = _data->Pets.find(uid);
    return pet && isKnown(**pet) ? *pet : nullptr;
}

engine::Map<uint8_t, int64_t> PlayerPetOperation::GetEquippedPets() const { return _data->EquippedPets; }

engine::Ref<PlayerPetData> PlayerPetOperation::TryGetEquippedData(PetPositionType position) const {
    const int64_t* uid = _data->EquippedPets.find(uint8_t(position));
    return uid ? TryGetData(*uid) : nullptr;
}

engine::Ref<PlayerPetData> PlayerPetOperation::AddPet(int petId, bool publishEvent) {
    auto pet = engine::make<PlayerPetData>();
    pet->PetId = petId;
    pet->PetRarity = petTable()->GetData(petId).startRarity;
    pet->Level = 1;
    pet->IsNew = true;
    return Add(pet, publishEvent);
}

// Unlike a pet, which is marked new each time, an egg is new only when there is no other egg of
// its rarity. That is asked before Add, or the egg would find itself.
engine::Ref<PlayerPetData> PlayerPetOperation::AddEgg(RarityType rarityType, bool publishEvent) {
    auto egg = engine::make<PlayerPetData>();
    egg->PetRarity = rarityType;
    egg->IsNew = std::none_of(_data->Pets.begin(), _data->Pets.end(), [=](const auto& entry) {
        return entry.second->PetId == 0 && entry.second->PetRarity == rarityType;
    });
    return Add(egg, publishEvent);
}

// Stores the very object that it answers, so later changes by the caller reach the save.
engine::Ref<PlayerPetData> PlayerPetOperation::Add(engine::Ref<PlayerPetData> pet, bool publishEvent) {
    pet->PetUid = ++_data->PetCurrentUid;
    _data->Pets[pet->PetUid] = pet;
    if (publishEvent) WorldMessenger::Publish(PetScope{}, ChangePetsNumberMessage{});
    return pet;
}

void PlayerPetOperation::TurnOffNewPet(engine::Ref<PlayerPetData> pet) {
    pet->IsNew = false;
    tell(changed(*pet));
}

// Null means that this was no egg. An egg that comes back may still be one, either because it
// needs more experience or because no pet has its rarity, so the caller has to look at PetId.
engine::Ref<PlayerPetData> PlayerPetOperation::HatchEgg(engine::Ref<PlayerPetData> egg) {
    if (egg->PetId != 0) return {};
    const std::vector<PetConfigItem> pets = petTable()->GetPets(egg->PetRarity);
    if (egg->CurrentExp < design(*egg).expRequiredUnlock || pets.empty()) return egg;
    egg->PetId = pets[size_t(engine::Random::range(0, int(pets.size())))].petId;
    egg->Level = 1;
    // What the egg was fed is used up, surplus included: the pet starts at level 1 with nothing.
    egg->CurrentExp = 0;
    UpdatedPetMessage message = changed(*egg);
    message.Hatched = true;
    tell(message);
    return egg;
}

engine::Ref<PlayerPetData> PlayerPetOperation::MergePets(engine::Ref<PlayerPetData> main, const Pets& pets) {
    // A window may still show those of the player before.
    const auto isOwned = [this](const engine::Ref<PlayerPetData>& pet) { return TryGetData(pet->PetUid) == pet; };
    // All conditions are checked before anything changes, so a refusal leaves every pet as it was.
    // Ownership compares the stored object itself, so another player's pet with the same uid
    // doesn't pass.
    if (main->PetRarity >= RarityType::Ultimate || !isOwned(main) || !std::ranges::all_of(pets, isOwned)) return {};
    for (const engine::Ref<PlayerPetData>& pet : pets) {
        // Experience isn't lost: 120 merged with 80 and 60 makes 260.
        main->CurrentExp += pet->CurrentExp;
        _data->Pets.remove(pet->PetUid);
    }
    main->PetRarity = RarityType(int(main->PetRarity) + 1);
    // The rarity is raised first, because the level is counted anew from the total with the
    // milestones of the new rarity. An egg keeps its level, and its total goes on counting towards
    // hatching.
    if (main->PetId > 0) main->Level = levelOfExp(design(*main), main->CurrentExp);
    WorldMessenger::Publish(PetScope{}, ChangePetsNumberMessage{});
    UpdatedPetMessage message = changed(*main);
    message.Merged = true;
    tell(message);
    return main;
}

// Stops at the required amount and drops the rest: a pet with 90 of 100 that gets 30 ends at 100.
// Nothing is announced here.
bool PlayerPetOperation::AddExp(engine::Ref<PlayerPetData> pet, int requiredExp, int exp) {
    if (pet->CurrentExp < requiredExp) pet->CurrentExp = std::min(requiredExp, pet->CurrentExp + exp);
    return pet->CurrentExp == requiredExp;
}

// Nothing is subtracted, since CurrentExp is a total across levels. For the same reason
// `requiredExp` has to be the total at which the next level starts, not the step towards it.
Refusal PlayerPetOperation::Upgrade(engine::Ref<PlayerPetData> pet, int requiredExp) {
    if (pet->CurrentExp < requiredExp) return Refusal::CantPay;
    ++pet->Level;
    tell(changed(*pet));
    return Refusal::None;
}

void PlayerPetOperation::Equip(int64_t petUid) {
    const engine::Ref<PlayerPetData> pet = TryGetData(petUid);
    // A pet that is already beside the chef is left alone, else one uid could take both places.
    if (!pet || pet->IsEquipped) return;
    const engine::Ref<PlayerPetData> left = TryGetEquippedData(PetPositionType::Left);
    const engine::Ref<PlayerPetData> right = TryGetEquippedData(PetPositionType::Right);
    // A free left place goes first, then a free right one. When both are taken, the pet with less
    // profit gives way: 3 on the left and 5 on the right replaces the left, and equal profits
    // replace the right.
    const bool goesLeft = !left || (right && profit(*left) < profit(*right));
    const PetPositionType position = goesLeft ? PetPositionType::Left : PetPositionType::Right;
    // Must come before the place is overwritten: Unequip looks for the old uid in the map and
    // would otherwise find nothing to announce.
    if (const engine::Ref<PlayerPetData> previous = TryGetEquippedData(position)) Unequip(previous->PetUid);
    _data->EquippedPets[uint8_t(position)] = petUid;
    pet->IsEquipped = true;
    UpdatedPetMessage message = changed(*pet);
    message.Equipped = true;
    message.PositionType = position;
    tell(message);
}

// A pet that isn't in a place only has its flag cleared, without a message.
void PlayerPetOperation::Unequip(int64_t petUid) {
    const engine::Ref<PlayerPetData> pet = TryGetData(petUid);
    if (!pet) return;
    pet->IsEquipped = false;
    for (const auto& [position, uid] : _data->EquippedPets) {
        if (uid != petUid) continue;
        UpdatedPetMessage message = changed(*pet);
        message.Unequipped = true;
        message.PositionType = PetPositionType(position);
        // The message is complete by now, because `position` belongs to the entry that goes. The
        // return below ends the loop, which mustn't go on over the changed map.
        _data->EquippedPets.remove(position);
        tell(message);
        return;
    }
}

}  // namespace Runtime
