// What the sources of the stall pets' windows share.
#pragma once
#include "app/ui/Window.h"
#include "characters/ui/pets/PetControls.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/GameplayMessages.h"
#include "core/tables/characters/PetConfig.h"
#include "core/tables/characters/PetRarityConfig.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "features/pets/PetWindowData.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {

// Looks the operation up on each call and hands out a reference to it, so changes made through it
// reach the same object the save manager points to.
inline PlayerPetOperation& OwnedPets() { return *Get<SaveLoadManager>().PlayerPetOperation; }

// The rarity is the key of the row, so there is no separate id to keep in step.
inline const PetRarityConfigItem& PetRarityRow(RarityType rarity) {
    return Get<DataConfigManager>().GetData<PetRarityConfig>()->GetData(rarity);
}

// Colour and localized word come back joined in one string, ready to be put inside a longer text.
inline std::string PetRarityName(RarityType rarity) {
    return InColor(RarityTypeExtensions::GetRarityLightColorString(rarity), Words(LocalizeKeys::GetRarity(rarity)));
}

/// Only to be looked at.
inline Task<> ShowPet(const Ref<PetControl>& view, const Ref<PlayerPetData>& pet) {
    // Passes the control's own task on; a caller that must know when the pet is drawn has to await
    // it.
    return view->GenerateAsync(make<PetControlData>(pet, true));
}

}  // namespace Runtime
