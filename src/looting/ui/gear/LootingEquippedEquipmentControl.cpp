/*
 * Shows one gear slot, either as an empty holder or as the worn piece with its card, set symbol
 * and badge for new skins. Initialize must run first, because the two Update methods work from the
 * piece and the flag that it stores.
 */
#include "looting/ui/gear/LootingEquippedEquipmentControl.h"

#include "engine/reflect/FieldLists.h"
#include "engine/ui/Rect.h"
#include "looting/ui/LootingEquipmentInfoItemControl.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/skins/LootingSkinCells.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

COMPONENT(LootingEquippedEquipmentControl);

void LootingEquippedEquipmentControl::describe(engine::Fields<LootingEquippedEquipmentControl>& f) {
    FIELD_LIST(LootingEquippedEquipmentControl, _costumeType, _emptyHolderGameOject, _contentHolderGameObject,
               _notiNewSkinGameObject, _card, _clickButton, _newSkinText, _symbol)
}

void LootingEquippedEquipmentControl::Initialize(Ref<PlayerLootingEquipmentData> gear, bool isLootingUI) {
    _playerData = gear;
    _isLootingUI = isLootingUI;
    // The key joins two enum names, so each slot type gets its own. Only the player's own slots
    // are registered, and a rival's can't take their place.
    if (isLootingUI)
        Get<TutorialManager>().DefineButton(
            formatText("{0}_{1}", std::string(engine::enumName(TutorialKey::LOOTING_EQUIPMENT_ITEM)),
                       std::string(engine::enumName(_costumeType))),
            _clickButton->get<engine::Rect>());
    _emptyHolderGameOject->setActive(!gear);
    _contentHolderGameObject->setActive(bool(gear));
    if (!gear) return;
    _card->Show(*gear);
    // No set is known yet; the symbol stays hidden until UpdateVisualSet is given the worn sets.
    _symbol->SetUp(0, 0);
    UpdateNotiSkin();
    UIExtensions::SetClickListener(_clickButton, [this] {
        OpenModal(ModalIds::LOOTING_EQUIPMENT_INFO, make<LootingEquipmentInfoModalData>(_playerData, _isLootingUI));
    });
}

void LootingEquippedEquipmentControl::UpdateVisualSet(const std::vector<WornSkinSet>& sets) {
    // The first set that contains the piece wins. The size of its id list is the number of pieces
    // worn, which picks the plate.
    for (const WornSkinSet& set : sets)
        if (_playerData && std::ranges::count(set.EquipmentIds, _playerData->Id) > 0)
            return _symbol->SetUp(set.SetId, int(set.EquipmentIds.size()));
    _symbol->SetUp(0, 0);
}

void LootingEquippedEquipmentControl::UpdateNotiSkin() {
    const int number = _isLootingUI ? Loot().NumberOfNewSkins(_costumeType) : 0;
    _notiNewSkinGameObject->setActive(number > 0);
    _newSkinText->setText(std::to_string(number));
}

}  // namespace Runtime
