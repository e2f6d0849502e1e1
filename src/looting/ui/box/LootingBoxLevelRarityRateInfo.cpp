/*
 * Draws one row of the chances of a loot box or charm. The public ShowKind overloads reduce gear
 * or a skin to a rarity, a name and a number of stars; UpdateInfo then chooses between chances, a
 * lock and the level that unlocks the find.
 */
#include "looting/ui/box/LootingBoxLevelRarityRateInfo.h"

#include "app/ui/Window.h"
#include "core/tables/looting/LootingBoxCharmLevelConfig.h"
#include "core/tables/looting/LootingBoxLevelConfig.h"
#include "core/types/LootingGearExtensions.h"
#include "engine/reflect/FieldLists.h"
#include "looting/ui/StatList.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {

COMPONENT(LootingBoxLevelRarityRateInfo);

void LootingBoxLevelRarityRateInfo::describe(engine::Fields<LootingBoxLevelRarityRateInfo>& f) {
    FIELD_LIST(LootingBoxLevelRarityRateInfo, _currentRatityPanelImage, _nextRarityPanelImage, _nameText,
               _currentRarityRateValueText, _nextRarityRateValueText, _levelUnlockText, _stars, _lockGameObject)
}

void LootingBoxLevelRarityRateInfo::ShowKind(RarityType rarity, const std::string& name, int stars) {
    _currentRatityPanelImage->setColour(RarityTypeExtensions::GetRarityLightColor(rarity));
    _nextRarityPanelImage->setColour(RarityTypeExtensions::GetRarityColor(rarity));
    _nameText->setText(name);
    // Stars past the count are hidden; skins pass 0 and so show none.
    for (int i = 0; i < std::ssize(_stars); ++i) _stars[i]->setActive(i < stars);
}

void LootingBoxLevelRarityRateInfo::ShowKind(const LootingBoxLevelRarityConfigItem& gear) {
    ShowKind(gear.rarity, Words(LocalizeKeys::GetRarity(gear.rarity)), gear.star);
}

void LootingBoxLevelRarityRateInfo::ShowKind(const LootingBoxCharmLevelRarityConfigItem& skin) {
    ShowKind(SkinTierTypeExtensions::GetRarityType(skin.tier),
             formatText(Words("looting_tier"), std::string(engine::enumName(skin.tier))), 0);
}

void LootingBoxLevelRarityRateInfo::UpdateInfo(float current, float next, bool isMaxLevel, int levelUnlock) {
    // With current 0, next 0 and unlock level 5, the row shows the lock, no current chance and the
    // unlock text. If the next level already brings the find, the lock stays but the second column
    // shows its chance. An unlock level of 0 means no lock, and a chance of 0 is then written out.
    const bool isLocked = current == 0 && levelUnlock > 0;  // else the crate has outgrown it
    _lockGameObject->setActive(isLocked);
    _currentRarityRateValueText->setText(isLocked ? "" : StatList::PercentText(current));
    const bool comesLater = next == 0 && levelUnlock > 0;
    _levelUnlockText->setText(comesLater ? formatText(Words("unlock_at_level"), levelUnlock) : "");
    _nextRarityRateValueText->setText(comesLater ? "" : isMaxLevel ? Words("max") : StatList::PercentText(next));
}

}  // namespace Runtime
