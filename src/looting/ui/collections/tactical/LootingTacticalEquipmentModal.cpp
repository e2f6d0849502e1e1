/*
 * Runs the window in which the player looks through the tactical items, puts them into slots and
 * enhances them. Opening it builds one cell for each table row, sorted by id, and selects the
 * first. The cells ask the modal through callbacks whether they are selected, so
 * _selectedEquipmentId is the one place that holds the choice. Button taps change the looting data
 * and save it, and the listeners for the two looting messages redraw slots, cells and details.
 * While switching is on, a tap on a slot puts the chosen item there.
 */
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/util/Constants.h"
#include "engine/text/Culture.h"
#include "engine/ui/Rect.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/StatList.h"
#include "looting/ui/collections/CollectionParts.h"
#include "looting/ui/collections/tactical/LootingTacticalEquipmentInUsedControl.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {
namespace {

using OwnedTactical = PlayerLootingOperation::Tactical;

/// `owned` is empty for an item that the player lacks.
void ShowFragments(CountBar& bar, const OwnedTactical& owned) {
    bar.Show(owned ? owned->Fragments : 0, owned ? owned->Level : 1);
}

struct LootingTacticalEquipmentControlData : CellData {
    explicit LootingTacticalEquipmentControlData(int32_t id) : CellData(-1), id(id) {}
    int32_t id;
    // Both callbacks are set after construction. UpdateUI calls isSelected without a check, and an
    // empty std::function throws, so it must be set before the cell is filled.
    std::function<bool()> isSelected;
    std::function<void()> selectedAction;
};

struct LootingTacticalEquipmentControl : BaseCell<LootingTacticalEquipmentControlData> {
    Ref<ItemFace> _face;
    Ref<CellMarks> _marks;
    Ref<CountBar> _fragmentBar;
    Ref<Object> _canEnhanceMark;
    Ref<LootingTacticalEquipmentControlData> _data;

    Task<> Fill(Ref<LootingTacticalEquipmentControlData> data) override {
        // Stored first, because UpdateUI reads the id and the selection from it.
        _data = data;
        Get<TutorialManager>().DefineButton(TutorialConstants::GetTacticalItemDefineButton(data->id),
                                            get<engine::Rect>());
        // Drops a raise that SetSwitching may have left on this cell, since the item filled in now
        // need not be the chosen one.
        get<RaisedCell>()->Lower();
        UIExtensions::SetClickListener(get<Button>(), data->selectedAction);
        UpdateUI();
        co_return;
    }

    // The modal's UpdateUI reaches only the cells in view, so a cell that comes into view draws
    // itself anew to catch up on changes.
    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }

    void UpdateUI() {
        if (!IsAlive()) return;
        const OwnedTactical owned = Loot().TryGetLootingTacticalEquipmentData(_data->id);
        ShowTactical(*_face, _data->id, owned ? owned->Level : 0);
        ShowFragments(*_fragmentBar, owned);
        // BetterTactical can be empty, and so can owned. Two empty handles would compare equal,
        // hence the check of owned before the comparison.
        _marks->Show(_data->isSelected(), Loot().IsTacticalEquipped(_data->id), !owned,
                     owned && owned == Loot().BetterTactical());
        _canEnhanceMark->setActive(owned && owned->CanLevelUp() && !_data->isSelected());
    }

    FIELDS(LootingTacticalEquipmentControl, _face, _marks, _fragmentBar, _canEnhanceMark)
};
COMPONENT(LootingTacticalEquipmentControl);

/// All tactical items, owned or not, and the slots of those in use.
struct LootingTacticalEquipmentModal : BaseModal<EmptyModalData> {
    static constexpr int MAX_LEVEL = CharacterLootingConstant::MAX_LOOTING_TACTICAL_EQUIPMENT_LEVEL;

    std::vector<Ref<LootingTacticalEquipmentInUsedControl>> _equipmentInUsedControls;
    Ref<BaseUnlimitedScroller> _scroller;
    // The chosen item
    Ref<ItemFace> _selectedFace;
    Ref<RarityTag> _rarityTag;
    Ref<CountBar> _selectedFragmentBar;
    Ref<Text> _nameText, _statLevelText, _inUsedEffectText, _ownedEffectText;
    std::vector<Ref<Object>> _lockedObjects;
    Ref<Object> _buttonsContainer, _betterMark;
    Ref<CommonButton> _equipButton, _unequipButton, _selectedItemEnhanceButton, _enhanceAllButton;
    Ref<Button> _getMoreButton, _stopSwitchingItemSupportedButton, _closeBtn;

    // Stays -1 until BaseInitialize takes the lowest id. UpdateDetails looks up its table row, so
    // a real id must be set before the first UpdateUI.
    int _selectedEquipmentId = -1;
    // Turns true with OnSelectItem or the unequip button. Fill uses it to tell a real choice from
    // the first item, which the window selects by itself.
    bool _isPlayersChoice = false;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        BindButtons();
        // The cover's active flag is itself the switching state, so it is brought to a known value
        // before a slot can be tapped, and again on closing.
        SetSwitching(false);
        WhenClosed([this] { SetSwitching(false); });
        Listen<ChangeLootingTacticalEquipmentsNumberMessage>(LootingScope{}, [this] { UpdateUI(); });
        Listen<UpdatedLootingTacticalEquipmentMessage>(
            LootingScope{}, [this](const UpdatedLootingTacticalEquipmentMessage& message) {
                // Redraws before ShowAgain, so that the three texts already hold the numbers of
                // the new level.
                UpdateUI();
                if (!message.IsUpgraded) return;
                for (const Ref<Text>& text : {_statLevelText, _inUsedEffectText, _ownedEffectText})
                    ShowAgain(text->object());
            });

        std::vector<Ref<LootingTacticalEquipmentControlData>> cells;
        for (const auto& item : LootTable<LootingTacticalEquipmentConfig>()._items) {
            cells.push_back(make<LootingTacticalEquipmentControlData>(item.id));
            // The id is copied into the callback, but the selection is read from the modal at each
            // call, so a cell needs no notice when the choice moves on.
            cells.back()->isSelected = [this, id = item.id] { return id == _selectedEquipmentId; };
            cells.back()->selectedAction = [this, id = item.id] { OnSelectItem(id); };
        }
        std::ranges::sort(cells, {}, [](const auto& cell) { return cell->id; });
        // The table needs at least one row, as at(0) throws on an empty list.
        _selectedEquipmentId = cells.at(0)->id;
        _isPlayersChoice = false;
        UpdateUI();
        return ShowRows(*_scroller, ControlIds::LOOTING_TACTICAL_EQUIPMENT, cells);
    }

    void BindButtons() {
        TutorialManager& lessons = Get<TutorialManager>();
        lessons.DefineButton(TutorialKey::GET_MORE_TACTICAL_BUTTON, _getMoreButton->get<engine::Rect>());
        lessons.DefineButton(TutorialKey::EQUIP_TACTICAL_BUTTON, _equipButton->get<engine::Rect>());
        CloseOnTap(_closeBtn, *this);
        UIExtensions::SetClickListener(_getMoreButton, [] { OpenModal(ModalIds::LOOTING_TACTICAL_CHEST); });
        UIExtensions::SetClickListener(_stopSwitchingItemSupportedButton, [this] { SetSwitching(false); });
        _equipButton->SetClickListener([this] { OnClickEquip(); });
        _unequipButton->SetClickListener([this] {
            // Makes the removed item count as chosen, so a tap on the emptied slot puts the same
            // item back and not the one marked as best.
            _isPlayersChoice = true;
            Loot().UnequipLootingTacticalEquipment(_selectedEquipmentId);
            Get<SaveLoadManager>().Save(false, false);
        });
        _selectedItemEnhanceButton->SetClickListener([this] {
            PlaySfx(SoundIds::LEVEL_UP, 0.75f);
            Loot().UpgradeLootingTacticalEquipment(_selectedEquipmentId, true);
            Get<SaveLoadManager>().Save(false, false);
        });
        // Only opens the window. The upgrade and its save are done there as it opens, so nothing
        // is saved here.
        _enhanceAllButton->SetClickListener([] {
            PlaySfx(SoundIds::LEVEL_UP);
            OpenModal(ModalIds::LOOTING_TACTICAL_UPGRADED);
        });
    }

    void OnSelectItem(int id) {
        _isPlayersChoice = true;
        // The exchange stores the new id and answers the old one: with 3 selected, a tap on 3
        // redraws nothing, while a tap on 5 does.
        if (std::exchange(_selectedEquipmentId, id) != id) UpdateUI();
    }

    void UpdateUI() {
        for (uint8_t slot = 0; slot < _equipmentInUsedControls.size(); ++slot) {
            const OwnedTactical item = Loot().TryGetEquippedLootingTacticalEquipmentData(slot);
            // The action captures the slot number and not the item, so a tap looks up what the
            // slot holds at that moment.
            _equipmentInUsedControls[slot]->UpdateUI(item ? item->Id : -1, item ? item->Level : -1,
                                                     [this, slot] { OnSelectedInUsedItem(slot); });
        }
        for (const auto& cell : CellsInView<LootingTacticalEquipmentControl>(*_scroller)) cell->UpdateUI();
        _enhanceAllButton->SetInteractable(Loot().CanEnhanceAllTactical());
        UpdateDetails();
    }

    void UpdateDetails() {
        const auto& item = LootTable<LootingTacticalEquipmentConfig>().GetData(_selectedEquipmentId);
        const OwnedTactical owned = Loot().TryGetLootingTacticalEquipmentData(item.id);
        const bool isInUse = Loot().IsTacticalEquipped(item.id);
        ShowTactical(*_selectedFace, item.id, owned ? owned->Level : 0);
        ShowFragments(*_selectedFragmentBar, owned);
        // An item that the player lacks is described by its level 1 effects, as a preview, while
        // its level text shows 0.
        ShowEffects(item, owned ? owned->Level : 1);
        _nameText->setText(Words(LocalizeKeys::GetTacticalName(item.id)));
        _rarityTag->Show(item.rarity, item.star);
        _statLevelText->setText(LevelText(owned ? owned->Level : 0, MAX_LEVEL));
        SetAllActive(_lockedObjects, !owned);
        _buttonsContainer->setActive(bool(owned));
        _selectedItemEnhanceButton->SetInteractable(owned && owned->CanLevelUp());
        _equipButton->object().setActive(!isInUse);
        _unequipButton->object().setActive(isInUse);
        _betterMark->setActive(owned && owned == Loot().BetterTactical());
    }

    void ShowEffects(const LootingTacticalEquipmentConfigItem& item, int level) {
        const auto effect = [](Looting::StatType stat, const std::string& value) {
            return engine::upper(StatList::Name(stat)) + ": " + InColor("marked", engine::upper(value));
        };
        // Puts the effect at the given level next to the one at MAX_LEVEL, so the player sees how
        // far it can grow.
        _inUsedEffectText->setText(formatText(
            "{0} ({1} {2})", effect(item.inUsedStatType, "+" + StatList::PercentText(item.GetInUsedStatEffect(level))),
            Words("max"), StatList::PercentText(item.GetInUsedStatEffect(MAX_LEVEL))));
        _ownedEffectText->setText(
            effect(Looting::StatType::Health, StatList::WholeText(item.GetOwnedHpEffect(level))) + "  " +
            effect(Looting::StatType::Attack, StatList::WholeText(item.GetOwnedAtkEffect(level))));
    }

    /// One whose item our tables lack counts as free: nobody could empty it.
    std::optional<uint8_t> FreeSlot() const {
        // Tries the slots from 0 up, so with 0 and 2 taken it answers 1. The number of slots is
        // that of the controls in the window.
        for (uint8_t slot = 0; slot < _equipmentInUsedControls.size(); ++slot)
            if (!Loot().TryGetEquippedLootingTacticalEquipmentData(slot)) return slot;
        return std::nullopt;
    }

    void OnClickEquip() {
        // Equips at once if a slot is free. With all of them taken it only starts the switching,
        // and OnSelectedInUsedItem completes it with the slot tapped next.
        if (const std::optional<uint8_t> slot = FreeSlot())
            EquipAt(*slot);
        else
            SetSwitching(true);
    }

    void EquipAt(uint8_t slot) const {
        // Equips whatever is selected at this moment, so a caller that wants another item has to
        // select it first, as Fill does.
        Loot().EquipLootingTacticalEquipment(_selectedEquipmentId, slot);
        Get<SaveLoadManager>().Save(false, false);
        PlaySfx(SoundIds::WEAPON_EQUIP);
    }

    void OnSelectedInUsedItem(uint8_t slot) {
        // Must be read before SetSwitching(false), which hides the cover that holds this state;
        // read afterwards it would be false at every tap.
        const bool isSwitching = _stopSwitchingItemSupportedButton->object().active();
        SetSwitching(false);
        if (isSwitching)
            EquipAt(slot);
        else if (const OwnedTactical item = Loot().TryGetEquippedLootingTacticalEquipmentData(slot))
            OnSelectItem(item->Id);
        else
            Fill(slot);
    }

    /// With the item that the player chose, or else the one that is marked as the best. Without any it leads to more.
    void Fill(uint8_t slot) {
        // The selected item is used only if the player chose it, owns it and has it in no slot. If
        // one of these fails, the best item is selected instead, because EquipAt works on the
        // selection.
        if (!_isPlayersChoice || !Loot().TryGetLootingTacticalEquipmentData(_selectedEquipmentId) ||
            Loot().IsTacticalEquipped(_selectedEquipmentId)) {
            const OwnedTactical best = Loot().BetterTactical();
            if (!best) return OpenModal(ModalIds::LOOTING_TACTICAL_CHEST);
            OnSelectItem(best->Id);
        }
        EquipAt(slot);
    }

    /// While it is on, a cover leaves only the slots to be tapped.
    void SetSwitching(bool isOn) {
        _stopSwitchingItemSupportedButton->object().setActive(isOn);
        for (const auto& slot : _equipmentInUsedControls) slot->get<RaisedCell>()->SetRaised(isOn);
        // Raises only the cell of the chosen item, and only if it is in view. IsAlive is asked
        // before _data is read. With isOn false the whole test is false, so the cells in view are
        // all lowered.
        for (const auto& cell : CellsInView<LootingTacticalEquipmentControl>(*_scroller))
            cell->get<RaisedCell>()->SetRaised(isOn && cell->IsAlive() && cell->_data->id == _selectedEquipmentId);
    }

    FIELDS_AND_BASE(LootingTacticalEquipmentModal, BaseModal, _equipmentInUsedControls, _scroller, _selectedFace,
                    _rarityTag, _selectedFragmentBar, _nameText, _statLevelText, _inUsedEffectText, _ownedEffectText,
                    _lockedObjects, _buttonsContainer, _betterMark, _equipButton, _unequipButton,
                    _selectedItemEnhanceButton, _enhanceAllButton, _getMoreButton, _stopSwitchingItemSupportedButton,
                    _closeBtn)
};
COMPONENT(LootingTacticalEquipmentModal);

}  // namespace
}  // namespace Runtime
