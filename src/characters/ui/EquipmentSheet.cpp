/*
 * Fills a page of the character window with two lists for one costume type: the copies the player
 * has, and the costumes that can be forged. Opening the page loads one list after the other, and a
 * change in the number of pieces reloads both. Loading the first list also clears the marks of new
 * pieces. Blueprint rows carry only an id, and each cell looks up its own numbers and marks when
 * it is filled.
 */
#include "characters/ui/CostumeWindow.h"
#include "characters/ui/EquipmentControl.h"
#include "characters/ui/EquipmentSheetData.h"
#include "ui/common/Showing.h"

namespace Runtime {
namespace {

struct BlueprintControlData : CellData {
    explicit BlueprintControlData(int32_t costumeId) : CellData(-1), costumeId(costumeId) {}
    int32_t costumeId;
};

/// A costume that can be forged, with the blueprints held for it.
struct BlueprintControl : BaseCell<BlueprintControlData> {
    Ref<ItemFace> _face;
    Ref<Text> _numberText;
    Ref<Object> _countBox, _noBlueprint, _notOwnedLabel, _canForgeMark;
    Ref<Button> _clickButton;

    Task<> Fill(Ref<BlueprintControlData> data) override {
        const int id = data->costumeId;
        const Ref<PlayerCostumeBluePrintData> blueprints = Wardrobe().TryGetBlueprintData(id);
        // No blueprint record counts as zero, which the lines below treat like a record with none
        // left.
        const int number = blueprints ? blueprints->Number : 0;
        _face->Show(UISpriteKeys::GetEquipmentIcon(id), CostumeRow(id).rarityType);
        _numberText->setText(formatText("x{0}", number));
        // This box and the next object exclude each other: with 0 blueprints only the notice
        // shows, with 1 only the box with "x1".
        _countBox->setActive(number > 0);
        _noBlueprint->setActive(number < 1);
        // Asked of the wardrobe and not derived from the number, since holding a blueprint alone
        // need not be enough to forge.
        _canForgeMark->setActive(Wardrobe().HasAllToForge(id));
        _notOwnedLabel->setActive(!Wardrobe().HasCostume(id));
        // The number is captured as it was at the fill, so a tap acts on what the cell shows. With
        // none held, the tap opens a preview instead of the forge.
        UIExtensions::SetClickListener(_clickButton, [id, number] {
            if (number < 1) return OpenCostumePreview(id);
            OpenModal(ModalIds::EQUIPMENT_FORGE, make<EquipmentForgeModalData>(id, false));
        });
        co_return;
    }

    FIELDS(BlueprintControl, _face, _numberText, _countBox, _noBlueprint, _notOwnedLabel, _canForgeMark, _clickButton)
};
COMPONENT(BlueprintControl);

/// A page of the character window: the costumes of one type, and below them those that can be forged.
struct EquipmentSheet : BaseSheet<EquipmentSheetData> {
    Ref<BaseUnlimitedScroller> _scroller, _blueprintScroller;
    Ref<Object> _emptyNotice;

    CostumeType _costumeType{};

    Task<> BaseInitialize(Ref<EquipmentSheetData> data) override {
        _costumeType = data->costumeType;
        // Set before the first load, so that a change that arrives while the lists are loading
        // still brings a reload.
        Listen<ChangeEquipmentsNumberMessage>(EquipmentScope{}, [this] {
            run(LoadItems());
            run(LoadBlueprintItems());
        });
        co_await LoadItems();
        co_await LoadBlueprintItems();
    }

    Task<> LoadItems() {
        const PlayerCostumeOperation::Costumes items = Wardrobe().GetEquipments(_costumeType);
        // Seeing the page clears the marks of the whole type. One save and one message follow the
        // loop instead of one for each piece, and reloads with nothing new skip both.
        if (Wardrobe().HaveNewCostume(_costumeType)) {
            for (const Ref<PlayerCostumeData>& item : items) Wardrobe().TurnOffNewEquipment(item, false);
            Get<SaveLoadManager>().Save(false, false);
            WorldMessenger::Publish(EquipmentScope{}, UpdatedEquipmentMessage{});
        }
        // Nothing is kept back here, so a stack of 3 fills three cells.
        EquipmentControl::Rows rows = EquipmentControl::Copies(items, false);
        EquipmentControl::SortBestFirst(rows);
        // Refers to the costumes alone; the list of blueprints may still have rows when the notice
        // is shown.
        _emptyNotice->setActive(rows.empty());
        return ShowRows(*_scroller, ControlIds::EQUIPMENT, rows);
    }

    Task<> LoadBlueprintItems() {
        std::vector<Ref<BlueprintControlData>> rows;
        // The ids are asked for by type and not taken from the blueprints held, so a costume with
        // none can be listed too.
        for (const int32_t id : PlayerCostumeOperation::GetForgeableIds(_costumeType))
            rows.push_back(make<BlueprintControlData>(id));
        return ShowRows(*_blueprintScroller, ControlIds::BLUEPRINT, rows);
    }

    FIELDS_AND_BASE(EquipmentSheet, BaseSheet, _scroller, _blueprintScroller, _emptyNotice)
};
COMPONENT(EquipmentSheet);

}  // namespace
}  // namespace Runtime
