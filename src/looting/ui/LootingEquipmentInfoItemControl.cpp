/*
 * Draws a gear card from either loose values or a player's gear record; Show looks up the skin's
 * tier and hands over to UpdateUI. Both rest on RowOf, whose empty row with id 0 marks a skin that
 * the table doesn't hold.
 */
#include "looting/ui/LootingEquipmentInfoItemControl.h"

#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/util/CostumeIds.h"
#include "engine/reflect/FieldLists.h"
#include "looting/ui/LootingWindow.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {

COMPONENT(LootingEquipmentInfoItemControl);

void LootingEquipmentInfoItemControl::describe(engine::Fields<LootingEquipmentInfoItemControl>& f) {
    FIELD_LIST(LootingEquipmentInfoItemControl, _face, _tierImage);
    OPTIONAL_LIST(LootingEquipmentInfoItemControl, _nameText, _rarityText);
}

Task<> LootingEquipmentInfoItemControl::UpdateUI(int equipmentId, RarityType rarityType, int star, int level,
                                                 SkinTierType tierType) {
    // Only the picture falls back for an unknown id; rarity, stars and level come from the caller
    // and are shown as they are.
    const bool isKnown = RowOf(equipmentId).id != 0;
    _face->Show(isKnown ? UISpriteKeys::GetLootingEquipmentIcon(equipmentId) : "unknown-gear", rarityType, star,
                level < 1 ? "?" : std::to_string(level));
    _tier.Replace({_tierImage}, UISpriteKeys::GetLootingSkinTierIcon(int(tierType)), destroyToken());
    if (_nameText) _nameText->setText(NameOf(equipmentId));
    if (_rarityText) {
        _rarityText->setText(Words(LocalizeKeys::GetRarity(rarityType)));
        _rarityText->setColour(RarityTypeExtensions::GetRarityLightColor(rarityType));
    }
    // No coroutine: the work is done when the call returns, and the task is empty.
    return {};
}

void LootingEquipmentInfoItemControl::Show(const PlayerLootingEquipmentData& gear, int skinId) {
    // Another skin changes picture, name and tier, while rarity, stars and level remain those of
    // the gear.
    if (skinId == 0) skinId = gear.Id;
    run(UpdateUI(skinId, gear.RarityType, gear.Stars, gear.Level, RowOf(skinId).tierType));
}

const LootingEquipmentConfigItem& LootingEquipmentInfoItemControl::RowOf(int skinId) {
    const auto* row = Get<DataConfigManager>().GetData<LootingEquipmentConfig>()->map.find(skinId);
    return row ? *row : EmptyRow<LootingEquipmentConfigItem>();
}

// The slot is worked out from the id itself, so it needs no row.
std::string LootingEquipmentInfoItemControl::NameOf(int skinId) {
    if (RowOf(skinId).id != 0) return Words(LocalizeKeys::GetLootingEquipmentName(skinId));
    return Words(LocalizeKeys::GetLootingEquipmentTypeName(CostumeConfigExtensions::GetLootingCostumeType(skinId)));
}

}  // namespace Runtime
