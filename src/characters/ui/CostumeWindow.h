// What the sources of the costumes' windows and cells share.
#pragma once
#include "app/ui/Window.h"
#include "characters/ui/CharacterWindowData.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/CharacterMessages.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "ui/common/ItemFace.h"

namespace Runtime {

PlayerCostumeOperation& Wardrobe();
const CostumeConfigItem& CostumeRow(int costumeId);
const CostumeRarityConfigItem& RarityRowOf(const PlayerCostumeData& costume);
/// A costume as it is designed, which belongs to nobody.
Ref<PlayerCostumeData> SampleCostume(int costumeId, int level = 1);

std::string BonusText(float fraction);  ///< "+8%"

void ShowCostume(ItemFace& face, const PlayerCostumeData& costume);
void ShowRarityName(Text& text, RarityType rarity);  ///< in its colour
void OpenCostumeInfo(const PlayerCostumeData& owned);
void OpenCostumePreview(int costumeId);

/// The behaviour of `<equipment-title/>`: a costume's name and rarity, on top of its windows.
struct EquipmentTitle : engine::Component {
    Ref<Text> _equipmentNameText, _equipmentRarityText;

    void Show(const PlayerCostumeData& costume);

    FIELDS(EquipmentTitle, _equipmentNameText, _equipmentRarityText)
};

}  // namespace Runtime
