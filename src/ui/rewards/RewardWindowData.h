/*
 * Holds the arguments that windows about boxes and their odds are opened with. Each struct is
 * plain data filled by its constructor, and carries ids and rarities instead of config rows, so
 * the window looks up the rest itself.
 */
#pragma once
#include "app/ui/WindowData.h"
#include "core/resources/ResourceId.h"

namespace Runtime {

/// Opens one box; without a type, whatever boxes the player has.
struct GachaPresentingModalData : IModalData {
    // Has to be asked for, since the other constructors suppress it. It leaves the type at None,
    // which stands for whatever boxes the player has.
    GachaPresentingModalData() = default;
    GachaPresentingModalData(ResourceType type, int32_t id, bool lackResource)
        : boxResourceType(type), boxResourceId(id), lackResource(lackResource) {}
    // Splits the id into type and number and leaves the work to the constructor above.
    GachaPresentingModalData(ResourceId box, bool lackResource)
        : GachaPresentingModalData(box.ResourceType(), box.Id(), lackResource) {}

    ResourceType boxResourceType = ResourceType::None;
    int32_t boxResourceId = 0;
    bool lackResource = false;  ///< the player can't pay for another one
};

/// Opens all boxes of one id.
struct ChestOpenResultModalData : IModalData {
    explicit ChestOpenResultModalData(ResourceId resourceId) : resourceId(resourceId) {}
    ResourceId resourceId;
};

struct GachaRateModalData : IModalData {
    explicit GachaRateModalData(int32_t gachaBoxId) : gachaBoxId(gachaBoxId) {}
    int32_t gachaBoxId;
};

struct CostumeShowCaseModalData : IModalData {
    CostumeShowCaseModalData(RarityType rarityType, bool isBlueprint)
        : rarityType(rarityType), isBlueprint(isBlueprint) {}
    RarityType rarityType;
    bool isBlueprint;
};

struct CharacterListByRarityModalData : IModalData {
    // The box comes first here although rarityType is declared first; members are initialised in
    // the order of their declaration.
    CharacterListByRarityModalData(int32_t boxId, RarityType rarityType) : rarityType(rarityType), boxId(boxId) {}
    RarityType rarityType;
    int32_t boxId;
};

struct StageChestRateModalData : IModalData {
    explicit StageChestRateModalData(int32_t chestId) : chestId(chestId) {}
    int32_t chestId;
};

}  // namespace Runtime
