#include "looting/ui/LootingEquipmentInfoItemControl.h"

#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/util/FieldLists.h"
#include "engine/graphics/Effects.h"
#include "engine/graphics/Text.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {

COMPONENT(LootingEquipmentInfoItemControl);

void LootingEquipmentInfoItemControl::describe(engine::Fields<LootingEquipmentInfoItemControl>& f) {
    FIELD_LIST(LootingEquipmentInfoItemControl, _equipmentIcon, _tierImage, _stars, _rarityGradientEffects,
               _rarityShadowFilters);
    OPTIONAL_LIST(LootingEquipmentInfoItemControl, _levelText, _rarityText);
}

engine::Task<> LootingEquipmentInfoItemControl::UpdateUI(int equipmentId, RarityType rarityType, int star, int level,
                                                         SkinTierType tierType) {
    if (_levelText) _levelText->setText(level < 1 ? "?" : std::to_string(level));
    if (_rarityText) _rarityText->setText(LocalizationManager::GetLocalize(LocalizeKeys::GetRarity(rarityType)));
    RarityTypeExtensions::SetUpRarityFrames(_rarityGradientEffects, _rarityShadowFilters, rarityType);
    for (int i = 0; i < std::ssize(_stars); ++i) _stars[i]->setActive(i < star);
    _icon.Replace({_equipmentIcon}, UISpriteKeys::GetLootingEquipmentIcon(equipmentId), destroyToken());
    _tier.Replace({_tierImage}, UISpriteKeys::GetLootingSkinTierIcon(int(tierType)), destroyToken());
    return {};
}

}  // namespace Runtime
