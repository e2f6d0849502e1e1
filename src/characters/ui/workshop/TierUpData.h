/*
 * Plain data handed to two modal windows, without logic: one takes a single costume entry, the
 * other a main entry together with a list of further ones.
 */
#pragma once
#include <vector>

#include "app/ui/WindowData.h"
#include "data/documents/PlayerResourceInventoryData.h"

namespace Runtime {

struct EquipmentTierUpModalData : IModalData {
    // Explicit, so that a costume reference doesn't turn into window data unnoticed.
    explicit EquipmentTierUpModalData(engine::Ref<PlayerCostumeData> playerCostumeData)
        : playerCostumeData(std::move(playerCostumeData)) {}
    engine::Ref<PlayerCostumeData> playerCostumeData;
};

struct EquipmentTierUpPresentingModalData : IModalData {
    engine::Ref<PlayerCostumeData> main;
    std::vector<engine::Ref<PlayerCostumeData>> materials;  ///< once for each copy
};

}  // namespace Runtime
