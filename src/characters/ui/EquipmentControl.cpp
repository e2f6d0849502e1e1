/*
 * Shows one costume copy or one blueprint as a cell, and builds and sorts the rows for lists of
 * them. Copies turns stacks into one row per copy, and SortBestFirst orders them. Fill keeps the
 * row, sets up the button and the listeners, and leaves the drawing to UpdateUI, which also runs
 * on equipment messages and when the cell scrolls into view. Whether playerData is set separates a
 * costume from a blueprint in the drawing.
 */
#include "characters/ui/EquipmentControl.h"

#include "characters/ui/CostumeWindow.h"
#include "engine/reflect/FieldLists.h"
#include "engine/ui/Rect.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

COMPONENT(EquipmentControl);

// The id, rarity and experience are copied when the row is made, while playerData stays shared
// with the stack, so UpdateUI sees later changes but the sort keys don't.
EquipmentControlData::EquipmentControlData(Ref<PlayerCostumeData> stack, bool controlByOther)
    : CellData(-1),
      costumeId(stack->CostumeId),
      rarityType(stack->RarityType),
      currentExp(stack->CurrentExp),
      playerData(stack),
      controlByOther(controlByOther) {}

EquipmentControlData::EquipmentControlData(const PlayerCostumeBluePrintData& blueprint, bool controlByOther)
    : CellData(-1),
      costumeId(blueprint.CostumeId),
      rarityType(blueprint.RarityType),
      isBluePrint(true),
      controlByOther(controlByOther) {}

void EquipmentControl::describe(engine::Fields<EquipmentControl>& f){
    FIELD_LIST(EquipmentControl, _face, _inUseMark, _newMark, _fragmentMark, _equipmentButton)}

EquipmentControl::Rows EquipmentControl::Copies(const std::vector<Ref<PlayerCostumeData>>& stacks, bool controlByOther,
                                                const Ref<PlayerCostumeData>& kept) {
    Rows rows;
    // The comparison gives 1 for the kept stack and 0 for others, so one copy is skipped: a kept
    // stack of 3 yields 2 rows, and one of 1 yields none. With no `kept`, each copy gets a row.
    for (const Ref<PlayerCostumeData>& stack : stacks)
        for (int copy = stack == kept; copy < stack->Number; ++copy) rows.push_back(make<Data>(stack, controlByOther));
    return rows;
}

void EquipmentControl::SortBestFirst(Rows& rows) {
    // The tuple is compared from left to right, larger first: rarity, then costume id, then
    // blueprints ahead of costumes of that id, then experience. Being stable, the sort leaves
    // equal rows in the order they came in.
    std::ranges::stable_sort(rows, std::greater(), [](const Ref<Data>& row) {
        return std::tuple(row->rarityType, row->costumeId, row->isBluePrint, row->currentExp);
    });
}

void EquipmentControl::Display(Ref<PlayerCostumeData> costume) { run(GenerateAsync(make<Data>(costume, true))); }

Task<> EquipmentControl::Fill(Ref<Data> data) {
    _data = data;
    _equipmentButton->object().setActive(!data->controlByOther);
    UIExtensions::SetClickListener(_equipmentButton, [this] { OnClick(); });
    // Only a costume that can be tapped gets a tutorial key, which carries its uid to tell the
    // buttons of different stacks apart.
    if (data->playerData && !data->controlByOther) {
        const int64_t uid = data->playerData->CostumeUid;
        Get<TutorialManager>().DefineButton(formatText("EQUIPMENT_BUTTON_{0}", uid),
                                            _equipmentButton->get<engine::Rect>());
        Listen<UpdatedEquipmentMessage>(EquipmentScope{}, [this, uid](const UpdatedEquipmentMessage& message) {
            if (message.Uid == uid) UpdateUI();
        });
    }
    // Not filtered by uid, since a change in the number of other pieces can alter this cell's
    // marks as well.
    Listen<ChangeEquipmentsNumberMessage>(EquipmentScope{}, [this] { UpdateUI(); });
    UpdateUI();
    co_return;
}

void EquipmentControl::UpdateUI() {
    // The cell can be told that it became visible before Fill has given it a row.
    if (!_data) return;
    const Ref<PlayerCostumeData>& item = _data->playerData;
    if (item)
        ShowCostume(*_face, *item);
    else
        _face->Show(UISpriteKeys::GetSpriteResource({ResourceType::Blueprint, uint16_t(_data->costumeId)}),
                    _data->rarityType);
    _inUseMark->setActive(item && item->IsEquipped);
    // News means that the piece can tier up or is the very object that BetterCostume names for its
    // type. The test of `item` comes first because blueprints have none to dereference.
    _newMark->setActive(item && !_data->controlByOther &&
                        (Wardrobe().CanTierUp(*item) || item == Wardrobe().BetterCostume(item->CostumeType)));
    _fragmentMark->setActive(item && Wardrobe().IsFragmentOfABlueprint(item->CostumeId));
}

void EquipmentControl::OnClick() {
    // Blueprints have to branch off here, as their playerData is null.
    if (_data->isBluePrint)
        OpenModal(ModalIds::EQUIPMENT_FORGE, make<EquipmentForgeModalData>(_data->costumeId, false));
    else
        OpenCostumeInfo(*_data->playerData);
}

}  // namespace Runtime
