/*
 * Registers the inventory for saving and keeps resource amounts in a map from a ResourceId's raw
 * value to a record. Adding and removing change an existing record in place; a missing one goes
 * through SetResource, which creates it. Reading leaves the map as it is. The gear, pet and skin
 * fields are saved here but not touched by the resource methods.
 */
#include "data/documents/PlayerResourceInventoryData.h"

namespace Runtime {

void PlayerResourceInventoryData::describe(engine::Fields<PlayerResourceInventoryData>& f) {
    f.base<BasePlayerComponent>();
    f.saved<&PlayerResourceInventoryData::Resource>("Resource", "0", "resource", engine::CloudForm::StringMap);
    f.saved<&PlayerResourceInventoryData::TotalGemEarned>("TotalGemEarned", "1", "total_gem",
                                                          engine::CloudForm::BigLenient);
    f.saved<&PlayerResourceInventoryData::EquipmentCurrentUid>("EquipmentCurrentUid", "10", "current_equipment_uid");
    f.saved<&PlayerResourceInventoryData::Equipments>("Equipments", "11", "equipments", engine::CloudForm::StringMap);
    // The values are uids, the key type of Equipments, so a slot points at a piece instead of
    // holding a copy.
    f.saved<&PlayerResourceInventoryData::EquippedEquipments>("EquippedEquipments", "12", "equipped_equipments",
                                                              engine::CloudForm::StringMap);
    f.saved<&PlayerResourceInventoryData::BluePrints>("BluePrints", "13", "blueprints", engine::CloudForm::StringMap);
    f.saved<&PlayerResourceInventoryData::PetCurrentUid>("PetCurrentUid", "30", "current_pet_uid");
    f.saved<&PlayerResourceInventoryData::EquippedPets>("EquippedPets", "31", "equipped_pets",
                                                        engine::CloudForm::StringMap);
    f.saved<&PlayerResourceInventoryData::Pets>("Pets", "32", "pets", engine::CloudForm::StringMap);
    f.saved<&PlayerResourceInventoryData::NumberOfGacha>("NumberOfGacha", "33", "number_gacha",
                                                         engine::CloudForm::StringMap);
    f.saved<&PlayerResourceInventoryData::CurrentSkinId>("CurrentSkinId", "34", "current_skin_id");
    f.saved<&PlayerResourceInventoryData::OwnedSkinIds>("OwnedSkinIds", "35", "owned_skin_ids");
    f.saved<&PlayerResourceInventoryData::OwnedCharacters>("OwnedCharacters", "36", "owned_characters",
                                                           engine::CloudForm::JsonText);
    f.saved<&PlayerResourceInventoryData::ClaimedFamilyRewards>("ClaimedFamilyRewards", "37", "claimed_family_rewards",
                                                                engine::CloudForm::JsonText);
}

void PlayerResourceInventoryData::AddResource(ResourceId resourceId, const engine::BigInt& number) {
    if (const auto* held = Resource.find(resourceId.raw)) {
        (*held)->Number += number;
        return;
    }
    SetResource(resourceId, number);
    if (resourceId == ResourceId(MoneyType::Gem)) TotalGemEarned += number;
}

// A held amount may drop below zero: 3 minus 5 leaves -2. A resource without a record gets one
// holding 0 instead, whatever number was asked.
void PlayerResourceInventoryData::RemoveResource(ResourceId resourceId, const engine::BigInt& number) {
    if (const auto* held = Resource.find(resourceId.raw))
        (*held)->Number -= number;
    else
        SetResource(resourceId, 0);
}

// A resource with no record reads as 0, the same as one spent down to zero.
engine::BigInt PlayerResourceInventoryData::GetResource(ResourceId resourceId) const {
    const auto* held = Resource.find(resourceId.raw);
    return held ? (*held)->Number : 0;
}

void PlayerResourceInventoryData::SetResource(ResourceId resourceId, const engine::BigInt& number) {
    // Tested before the map is indexed, so a refused number neither changes a record nor leaves an
    // empty slot behind.
    if (number < 0) return;
    engine::Ref<PlayerResourceData>& held = Resource[resourceId.raw];
    // A new key yields an empty Ref. It is filled at once because the other methods follow the Ref
    // without testing it.
    if (!held) held = engine::make<PlayerResourceData>();
    held->Number = number;
}

}  // namespace Runtime
