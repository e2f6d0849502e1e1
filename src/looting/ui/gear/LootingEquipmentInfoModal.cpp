/*
 * Shows one worn piece with its stats and, when it is the player's own, the skins that can be put
 * on it. _gear is the piece and _selectedEquipmentId the skin being looked at; they start out
 * equal, and a tap on a skin cell moves only the second until the equip button hands it to
 * UseSkins. The cells ask the window through callbacks whether they are selected, so Redraw can
 * refresh the details and the cells from that one id. Messages about gear, power and skins lead
 * back to Redraw or ListSkins.
 */
#include "core/messages/WindowMessages.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "core/types/LootingGearExtensions.h"
#include "core/util/CostumeIds.h"
#include "looting/ui/LootingEquipmentInfoItemControl.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/StatList.h"
#include "looting/ui/skins/LootingSkinCells.h"
#include "ui/lists/UnlimitedScroller.h"
#include "ui/settings/SwitchToggle.h"

namespace Runtime {
namespace {

struct LootingEquipmentSkinControlData : CellData {
    explicit LootingEquipmentSkinControlData(const LootingEquipmentConfigItem& skin)
        : CellData(skin.id), configItem(skin) {}
    // Refers to the row without copying it, so it must be given a row that stays in the loaded
    // table, not a temporary.
    const LootingEquipmentConfigItem& configItem;
    // Called without a check by UpdateUI, so it must be set before the cell is filled; ListSkins
    // does so before Generate.
    std::function<bool()> isSelected;
    std::function<void()> selectAction;
};

/// A skin that the player owns, to be picked.
struct LootingEquipmentSkinControl : BaseCell<LootingEquipmentSkinControlData> {
    Ref<LootingSkinControl> _skinControl;
    Ref<Button> _selectButton;
    Ref<Object> _selectedObject;
    Ref<LootingEquipmentSkinControlData> _data;

    Task<> Fill(Ref<LootingEquipmentSkinControlData> data) override {
        _data = data;
        UIExtensions::SetClickListener(_selectButton, data->selectAction);
        _skinControl->Show(data->configItem, true);
        UpdateUI();
        co_return;
    }

    // Redraw reaches only the scroller's current cells; one that scrolls in later catches up with
    // the selection here.
    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }

    void UpdateUI() {
        if (!IsAlive()) return;
        _selectedObject->setActive(_data->isSelected());
        _skinControl->UpdateUI();
    }

    FIELDS(LootingEquipmentSkinControl, _skinControl, _selectButton, _selectedObject)
};
COMPONENT(LootingEquipmentSkinControl);

/// A piece that is worn. The player's own can be dressed in any skin that he has for its slot.
struct LootingEquipmentInfoModal : BaseModal<LootingEquipmentInfoModalData> {
    Ref<LootingEquipmentInfoItemControl> _itemControl;
    Ref<ControlContainer> _statsContainer, _skinStatsContainer;
    Ref<Text> _powerBonusText, _equipmentTypeText, _ownedSkinText;
    Ref<SwitchToggle> _toggleEquipment;
    Ref<BaseUnlimitedScroller> _unlimitedScroller;
    Ref<Button> _closeButton, _setButton, _galleryButton;
    Ref<CommonButton> _equipButton;
    Ref<Object> _noRelicStatsGameObject, _toggleGameObject;
    std::vector<Ref<Object>> _ownedGameObjects;

    Ref<PlayerLootingEquipmentData> _gear;
    int32_t _selectedEquipmentId = 0;
    // The number of skins at the last ListSkins, by which a message about some other slot's skins
    // is told apart and ignored.
    size_t _listedSkins = 0;

    // Derived from the piece, so _gear must be set before the first call.
    LootingEquipmentCostumeType Slot() const { return CostumeConfigExtensions::GetLootingCostumeType(_gear->Id); }

    Task<> BaseInitialize(Ref<LootingEquipmentInfoModalData> data) override {
        _gear = data->equipmentData;
        _selectedEquipmentId = _gear->Id;
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_setButton, [this] { OnClickSet(); });
        UIExtensions::SetClickListener(_galleryButton, [this] {
            GoToWindow(ModalIds::LOOTING_SKIN_GLOSSARY, make<LootingSkinTypeInfoModalData>(Slot()));
        });
        _equipButton->SetClickListener([this] { OnClickEquipSkin(); });
        _equipmentTypeText->setText(Words(LocalizeKeys::GetLootingEquipmentTypeName(Slot())));
        SetAllActive(_ownedGameObjects, data->isPlayerEquipment);
        co_await StatList::Show(_statsContainer, StatList::OfGear(*_gear));
        co_await UpdateCurrentEquipmentConfig();
        // For a piece that is not the player's own, no listeners, switch or list of skins are set
        // up.
        if (data->isPlayerEquipment) co_await ShowOwnedSkins();
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        WorldMessenger::Publish(UIScope{}, OpenedLootingEquipmentInfoModalMessage{});
    }

    Task<> ShowOwnedSkins() {
        // The window of a set, opened from here, can dress the piece too.
        Listen<ChangeLootingSkinMessage>(LootingScope{}, [this] { Redraw(); });
        Listen<ShowPowerChangeMessage>(UIScope{}, [this] { Redraw(); });
        // Auto-loot goes on beneath this window, may replace the piece and finds skins.
        Listen<UpdatedLootingEquipmentMessage>(LootingScope{}, [this] {
            // Slot() still reads the old piece here, which is how the new one in the same slot is
            // found. The selected skin is left as it was.
            _gear = Loot().GetLootingEquipmentData(uint8_t(Slot()));
            run(StatList::Show(_statsContainer, StatList::OfGear(*_gear)));
            SetUpLookSwitch();
            Redraw();
        });
        Listen<ChangeLootingSkinsNumberMessage>(LootingScope{}, [this] {
            if (Loot().GetSkins(Slot()).size() != _listedSkins) run(ListSkins());
        });
        SetUpLookSwitch();
        // This is no coroutine: the listeners and the switch are set up at once, and the task of
        // ListSkins is passed on for the caller to await.
        return ListSkins();
    }

    Task<> ListSkins() {
        const auto& table = *Get<DataConfigManager>().GetData<LootingEquipmentConfig>();
        std::vector<int32_t> skins = Loot().GetSkins(Slot());
        _listedSkins = skins.size();
        // Listing the skins counts as having seen them; the save is made only if there were new
        // ones to clear.
        if (Loot().ClearNewSkins(Slot())) Get<SaveLoadManager>().Save(false, false);
        // Counts the table's rows for this slot, so 5 owned skins out of 12 read "5/12".
        const auto total = int(std::ranges::count(table._items, Slot(), &LootingEquipmentConfigItem::slotType));
        _ownedSkinText->setText(formatText(Words("owned_skins"), formatText("{0}/{1}", int(skins.size()), total)));

        // Pairs compare by their first part, and true is greater than false, so the worn skin
        // leads and the rest follow from high tier to low. A worn skin of tier 2 with others of
        // tiers 3 and 5 gives 2, 5, 3. Equal tiers keep the order of GetSkins.
        std::ranges::stable_sort(skins, std::greater(),
                                 [&](int id) { return std::pair(id == _gear->Id, table.GetData(id).tierType); });
        std::vector<Ref<CellData>> cells;
        for (const int id : skins) {
            const auto cell = make<LootingEquipmentSkinControlData>(table.GetData(id));
            cell->isSelected = [this, id] { return id == _selectedEquipmentId; };
            cell->selectAction = [this, id] {
                // A tap on the skin already selected gets the same id back and redraws nothing.
                if (std::exchange(_selectedEquipmentId, id) != id) Redraw();
            };
            cells.push_back(cell);
        }
        return _unlimitedScroller->Generate(ControlIds::LOOTING_EQUIPMENT_SKIN, cells);
    }

    void SetUpLookSwitch() {
        _toggleGameObject->setActive(LootingEquipmentCostumeTypeExtensions::IsCanToggleVisual(Slot()));
        _toggleEquipment->Initialize(!_gear->TurnOffVisual, [this](bool isOn) {
            // isOn and TurnOffVisual are opposites, so when they differ the piece is already as
            // asked. With TurnOffVisual false, isOn true returns here, while isOn false goes on
            // and turns the look off.
            if (isOn != _gear->TurnOffVisual) return;
            Loot().SetVisualSkin(_gear, !isOn);
            Get<SaveLoadManager>().Save(false, false);
        });
    }

    void Redraw() {
        // Not awaited, so the cells below are updated without waiting for the stat rows.
        run(UpdateCurrentEquipmentConfig());
        for (const BaseUnlimitedScroller::Cell& cell : _unlimitedScroller->CurrentCells())
            cell.go->get<LootingEquipmentSkinControl>()->UpdateUI();
    }

    Task<> UpdateCurrentEquipmentConfig() {
        const LootingEquipmentConfigItem& skin = LootingEquipmentInfoItemControl::RowOf(_selectedEquipmentId);
        _itemControl->Show(*_gear, _selectedEquipmentId);
        // The piece's share is the power with it minus the power without its slot: 1200 against
        // 950 gives 250. Skin sets are left out of both sides, so that a set bonus does not count
        // towards the piece.
        const float share = Loot().GetCombatPower({.withoutSkinSet = true}) -
                            Loot().GetCombatPower({.withoutSkinSet = true, .withoutEquipmentType = Slot()});
        _powerBonusText->setText(StatList::WholeText(share));
        _setButton->object().setActive(skin.haveSet);
        // The skin that the piece already wears cannot be equipped again.
        _equipButton->SetInteractable(_selectedEquipmentId != _gear->Id);
        _noRelicStatsGameObject->setActive(skin.buffs.empty());
        return StatList::Show(_skinStatsContainer, StatList::OfBonuses(skin.buffs));
    }

    void OnClickEquipSkin() {
        Loot().UseSkins({_selectedEquipmentId});
        Get<SaveLoadManager>().Save(false, false);
        PlaySfx(SoundIds::WEAPON_EQUIP);
    }

    // Relies on UpdateCurrentEquipmentConfig, which shows this button only for a skin with
    // haveSet, so that there is a set to look up.
    void OnClickSet() const {
        const auto& set =
            Get<DataConfigManager>().GetData<LootingSkinSetConfig>()->GetSetIncludeEquipmentId(_selectedEquipmentId);
        GoToWindow(ModalIds::LOOTING_SKIN_SET_INFO, make<LootingSkinSetModalData>(set.id, 0, true));
    }

    FIELDS_AND_BASE(LootingEquipmentInfoModal, BaseModal, _itemControl, _statsContainer, _skinStatsContainer,
                    _powerBonusText, _equipmentTypeText, _ownedSkinText, _toggleEquipment, _unlimitedScroller,
                    _closeButton, _setButton, _galleryButton, _equipButton, _noRelicStatsGameObject, _toggleGameObject,
                    _ownedGameObjects)
};
COMPONENT(LootingEquipmentInfoModal);

}  // namespace
}  // namespace Runtime
