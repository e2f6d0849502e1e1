/*
 * Carries what a pet window needs to open: the egg to hatch, the rarity of an egg to show, or a
 * merged pet with the pets chosen for it.
 */
#pragma once
#include <vector>

#include "app/ui/WindowData.h"
#include "data/documents/PlayerResourceInventoryData.h"

namespace Runtime {

struct PetHatchPresentingModalData : IModalData {
    // Taken by value and then moved, so a caller's temporary is handed on without another
    // reference.
    explicit PetHatchPresentingModalData(engine::Ref<PlayerPetData> egg) : hatchPetData(std::move(egg)) {}

    engine::Ref<PlayerPetData> hatchPetData;
};

struct PetEggShowCaseModalData : IModalData {
    explicit PetEggShowCaseModalData(RarityType rarityType) : rarityType(rarityType) {}

    RarityType rarityType;
};

struct PetMergePresentingModalData : IModalData {
    PetMergePresentingModalData(engine::Ref<PlayerPetData> main, std::vector<engine::Ref<PlayerPetData>> materials)
        : mergedData(std::move(main)), selectedPetData(std::move(materials)) {}

    engine::Ref<PlayerPetData> mergedData;
    // References and not copies, so the window sees the same pet objects as the caller.
    std::vector<engine::Ref<PlayerPetData>> selectedPetData;
};

}  // namespace Runtime
