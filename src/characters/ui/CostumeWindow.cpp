/*
 * Gives the costume windows and cells their common lookups, texts and ways to open the info modal.
 * The lookups go through the save and config managers on each call and keep nothing here. The two
 * open functions differ in what they put into EquipmentInfoModalData, and that decides whether the
 * modal offers actions or only a view.
 */
#include "characters/ui/CostumeWindow.h"

#include "core/types/StatExtensions.h"
#include "core/util/CostumeIds.h"
#include "ui/common/RarityTypeExtensions.h"

namespace Runtime {

COMPONENT(EquipmentTitle);

PlayerCostumeOperation& Wardrobe() { return *Get<SaveLoadManager>().PlayerCostumeOperation; }

const CostumeConfigItem& CostumeRow(int costumeId) {
    return Get<DataConfigManager>().GetData<CostumeConfig>()->GetData(costumeId);
}

// The row depends on rarity and stars together, so the level cap and profit read from it can
// differ between two pieces of one rarity.
const CostumeRarityConfigItem& RarityRowOf(const PlayerCostumeData& costume) {
    return Get<DataConfigManager>().GetData<CostumeRarityConfig>()->GetData(costume.RarityType, costume.Stars);
}

// The result isn't added to the wardrobe. Fields that aren't set here, such as Stars, keep the
// defaults of PlayerCostumeData.
Ref<PlayerCostumeData> SampleCostume(int costumeId, int level) {
    auto costume = make<PlayerCostumeData>();
    costume->CostumeId = costumeId;
    costume->CostumeType = CostumeConfigExtensions::GetCostumeType(costumeId);
    costume->RarityType = CostumeRow(costumeId).rarityType;
    costume->Level = level;
    return costume;
}

// Borrows the format of the profit stat for whatever fraction it is given; the lines of other
// stats use it too.
std::string BonusText(float fraction) {
    return StatTypeExtensions::GetStatValueText(Gameplay::StatType::AllProfitMultiplier, StatModifyType::BaseBonus,
                                                fraction);
}

void ShowCostume(ItemFace& face, const PlayerCostumeData& costume) {
    face.Show(UISpriteKeys::GetEquipmentIcon(costume.CostumeId), costume.RarityType, costume.Stars,
              std::to_string(costume.Level));
}

void ShowRarityName(Text& text, RarityType rarity) {
    text.setText(InColor(RarityTypeExtensions::GetRarityGradientInsetColorString(rarity),
                         Words(LocalizeKeys::GetRarity(rarity))));
}

void OpenCostumeInfo(const PlayerCostumeData& owned) {
    // The level of 0 is a filler: the modal reads it only when noplayerData is set.
    OpenModal(ModalIds::EQUIPMENT_INFO, make<EquipmentInfoModalData>(owned.CostumeId, owned.CostumeUid, false, 0));
}

void OpenCostumePreview(int costumeId) {
    // There is no piece to name, so the uid is 0, and the modal makes a sample at level 1 if it
    // finds nothing under that uid.
    OpenModal(ModalIds::EQUIPMENT_INFO, make<EquipmentInfoModalData>(costumeId, 0, true, 1));
}

void EquipmentTitle::Show(const PlayerCostumeData& costume) {
    _equipmentNameText->setText(Words(LocalizeKeys::GetEquipmentName(costume.CostumeId)));
    ShowRarityName(*_equipmentRarityText, costume.RarityType);
}

}  // namespace Runtime
