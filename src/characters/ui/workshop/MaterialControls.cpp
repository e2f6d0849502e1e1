/*
 * Shows one entry in a scrolling list and lets the player pick it. `Fill` binds the entry to the
 * cell; the picked state lives in the entry, not in the cell, so it survives when the cell is
 * filled with another one. A tap goes to the entry's own action, or else flips the state and
 * publishes a message.
 */
#include "characters/ui/workshop/MaterialControls.h"

#include "characters/ui/CostumeWindow.h"
#include "engine/reflect/FieldLists.h"

namespace Runtime {

COMPONENT(EquipmentUpgradeControl);

bool EquipmentUpgradeControlData::IsSelectable() const { return !data->playerData || !data->playerData->IsEquipped; }

void EquipmentUpgradeControl::describe(engine::Fields<EquipmentUpgradeControl>& f){
    FIELD_LIST(EquipmentUpgradeControl, _equipmentControl, _disableObject, _selectedObject, _clickButton)}

// `_data` is set first because `UpdateUI` and the click read it. The drawing is awaited last, so
// the cell already reacts while that is under way.
Task<> EquipmentUpgradeControl::Fill(Ref<Data> data) {
    _data = data;
    _disableObject->setActive(!data->IsSelectable());
    _clickButton->interactable = data->IsSelectable();
    UIExtensions::SetClickListener(_clickButton, [this] { OnClick(); });
    UpdateUI();
    co_await _equipmentControl->GenerateAsync(data->data);
}

void EquipmentUpgradeControl::UpdateUI() { _selectedObject->setActive(_data && _data->isSelected); }

void EquipmentUpgradeControl::OnClick() {
    // Holds on to the tapped entry, even if a handler fills this cell with another one meanwhile.
    const Ref<Data> tapped = _data;
    if (tapped->selectedAction) return tapped->selectedAction(*tapped);
    tapped->isSelected = !tapped->isSelected;
    UpdateUI();
    WorldMessenger::Publish(EquipmentScope{}, OnToggleSelectUpgradeMessage{tapped});
}

}  // namespace Runtime
