/*
 * Collects the materials for a tier-up without spending them. The next rarity's requirements
 * become slots, and the wardrobe's matching costumes become candidates; a tap on a candidate fills
 * or empties a slot, and a tap on a filled slot gives its copy back. Each pick lives in two
 * places, the candidate's `isSelected` and the slot's held costume, which have to change together.
 * After every change the list is narrowed to what still fits. Once all slots are full, the button
 * passes the picks to the presenting window, which does the tier-up.
 */
#include "characters/ui/CostumeWindow.h"
#include "characters/ui/workshop/MaterialControls.h"
#include "characters/ui/workshop/TierUpData.h"
#include "ui/common/Showing.h"

namespace Runtime {
namespace {

/// A place for one copy of a certain rarity and number of stars.
struct EquipmentTierUpInUsedControl : engine::Component {
    Ref<EquipmentControl> _selectedEquipmentControl;
    Ref<ItemFace> _emptyFace;
    Ref<Button> _clickButton;

    // Null means that the slot is open. The checks for open and full slots rest on this alone.
    Ref<PlayerCostumeData> SelectedInUsedCostume;
    Runtime::RarityType RarityType{};
    int Star = 0;

    void Initialize(Runtime::RarityType rarityType, int star, CostumeType costumeType, std::function<void()> onTap) {
        RarityType = rarityType;
        Star = star;
        _emptyFace->Show(UISpriteKeys::GetEquipmentTypeIcon(costumeType), rarityType, star);
        UIExtensions::SetClickListener(_clickButton, std::move(onTap));
        // Empties the slot as well as drawing it, so that a copy held from an earlier use does not
        // count as picked.
        UpdateUI(nullptr);
    }

    // Rarity and stars must both match exactly; a better copy does not fit either.
    bool IsOpenFor(const PlayerCostumeData& copy) const {
        return !SelectedInUsedCostume && copy.RarityType == RarityType && copy.Stars == Star;
    }

    // Sets the held costume and the look together, so a pick or its return goes through here. Null
    // brings the empty face back.
    void UpdateUI(Ref<PlayerCostumeData> ownedData) {
        SelectedInUsedCostume = ownedData;
        _emptyFace->object().setActive(!ownedData);
        _selectedEquipmentControl->object().setActive(bool(ownedData));
        if (ownedData) _selectedEquipmentControl->Display(ownedData);
    }

    void PlayAnimation() {
        if (SelectedInUsedCostume) ShowAgain(_selectedEquipmentControl->object());
    }

    FIELDS(EquipmentTierUpInUsedControl, _selectedEquipmentControl, _emptyFace, _clickButton)
};
COMPONENT(EquipmentTierUpInUsedControl);

/// Lets the player pick the copies for a costume's next tier. The window that follows spends them.
struct EquipmentTierUpModal : BaseModal<EquipmentTierUpModalData> {
    using Slot = EquipmentTierUpInUsedControl;
    using Candidate = EquipmentUpgradeControlData;

    Ref<EquipmentControl> _mainControl;
    Ref<ItemFace> _nextFace;
    std::vector<Ref<Slot>> _inUsedControls;
    Ref<Text> _tierUpRarityText, _currentProfitText, _tierUpProfitText;
    Ref<CommonButton> _tierUpButton;
    Ref<Button> _closeButton;
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<Object> _emptyNotice, _readyNotice;

    Ref<PlayerCostumeData> _main;
    // The slots in use, in the order of the requirements. They are the leading part of
    // `_inUsedControls`; the rest stay hidden.
    std::vector<Ref<Slot>> _shownSlots;
    std::vector<Ref<Candidate>> _itemsData;
    bool _isConfirmed = false;

    Task<> BaseInitialize(Ref<EquipmentTierUpModalData> data) override {
        _main = data->playerCostumeData;
        _isConfirmed = false;
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        _tierUpButton->SetClickListener([this] { OnClickTierUpButton(); });

        // The listener below keeps this reference after the method has ended, so the config row
        // has to stay alive as long as the window listens.
        const CostumeRarityConfigItem& next =
            Get<DataConfigManager>().GetData<CostumeRarityConfig>()->GetNextRarityForTierUp(_main->RarityType,
                                                                                            _main->Stars);
        _mainControl->Display(_main);
        _nextFace->Show(UISpriteKeys::GetEquipmentIcon(_main->CostumeId), next.rarityType, next.star);
        ShowRarityName(*_tierUpRarityText, next.rarityType);
        _currentProfitText->setText(BonusText(RarityRowOf(*_main).GetBuffProfit(_main->Level)));
        // The next tier's profit is taken at the present level, so the two numbers differ by the
        // tier alone.
        _tierUpProfitText->setText(BonusText(next.GetBuffProfit(_main->Level)));

        _shownSlots.clear();
        _itemsData.clear();
        // All slots are hidden first, and `AddSlots` then turns on just those that the
        // requirements need.
        for (const Ref<Slot>& slot : _inUsedControls) slot->object().setActive(false);
        for (const CostumeRarityTierUpRequired& required : next.tierUpRequired) AddSlots(required);
        Listen<ChangeEquipmentsNumberMessage>(EquipmentScope{}, [this, &next] { run(FindCandidates(next)); });
        co_await FindCandidates(next);
    }

    void AddSlots(const CostumeRarityTierUpRequired& required) {
        const RarityType rarity = required.requiredLevelUpRarityType;
        const int star = required.requiredLevelUpStar;
        for (int copy = 0; copy < required.requiredLevelUpNumber; ++copy) {
            // The count of shown slots is the index of the next free one: after a first
            // requirement for 2 copies, the second starts at index 2. `at` throws if the
            // requirements ask for more slots than the window has.
            Slot* slot = _inUsedControls.at(_shownSlots.size()).get();
            slot->object().setActive(true);
            slot->Initialize(rarity, star, _main->CostumeType, [this, slot] { OnSelectedInUsedItem(*slot); });
            _shownSlots.push_back(slot);
        }
    }

    Task<> FindCandidates(const CostumeRarityConfigItem& next) {
        // The old candidates are set aside instead of dropped, because their picks are needed for
        // `PickAgain` once the new list is complete.
        const auto before = std::exchange(_itemsData, {});
        for (const CostumeRarityTierUpRequired& required : next.tierUpRequired) {
            const auto stacks = Wardrobe().GetEquipmentsButIncludeEquipped(
                _main->CostumeType, required.requiredLevelUpRarityType, required.requiredLevelUpStar);
            for (const Ref<EquipmentControlData>& copy : EquipmentControl::Copies(stacks, true, _main)) {
                _itemsData.push_back(make<Candidate>(copy));
                _itemsData.back()->selectedAction = [this](Candidate& candidate) { OnSelectItem(candidate); };
            }
        }
        // Old and new entries are compared by the address of the player's costume, as the
        // candidate objects themselves are new on each search.
        PickAgain(before, _itemsData, [](const Candidate& copy) { return copy.data->playerData.raw(); });
        return LoadItems();
    }

    Ref<Slot> FirstSlot(const std::function<bool(const Slot&)>& condition) const {
        for (const Ref<Slot>& slot : _shownSlots)
            if (condition(*slot)) return slot;
        return nullptr;
    }
    Ref<Slot> OpenSlotFor(const PlayerCostumeData& copy) const {
        return FirstSlot([&](const Slot& slot) { return slot.IsOpenFor(copy); });
    }
    // Full means that no shown slot is empty, which also holds if there are no slots at all.
    bool IsFullSelected() const {
        return !FirstSlot([](const Slot& slot) { return !slot.SelectedInUsedCostume; });
    }

    /// Lists what fits a slot that is still open.
    Task<> LoadItems() {
        std::vector<Ref<Candidate>> fitting;
        // A candidate is listed while some slot of its kind is open, even if it is itself picked,
        // so a second tap can return it. With two slots of a kind, the first pick leaves the list
        // as it was and the second removes that kind from it.
        for (const Ref<Candidate>& candidate : _itemsData)
            if (OpenSlotFor(*candidate->data->playerData)) fitting.push_back(candidate);
        _tierUpButton->SetInteractable(IsFullSelected());
        _readyNotice->setActive(IsFullSelected());
        // With every slot full nothing fits any more, so an empty list counts as a lack of copies
        // only while a slot is open.
        _emptyNotice->setActive(fitting.empty() && !IsFullSelected());
        return ShowRows(*_scroller, ControlIds::EQUIPMENT_TIER_UP, fitting);
    }

    void OnSelectItem(Candidate& candidate) {
        const Ref<PlayerCostumeData> stack = candidate.data->playerData;
        // A full set is not swapped by tapping a candidate; the slots just play their animation.
        // To change a pick, a slot has to be emptied first.
        if (IsFullSelected()) {
            for (const Ref<Slot>& slot : _shownSlots) slot->PlayAnimation();
            return;
        }
        // A picked candidate looks for the slot that holds it, and an unpicked one for an open
        // slot of its kind. Without such a slot nothing changes, so the flag and the slot stay in
        // step.
        const Ref<Slot> slot = candidate.isSelected
                                   ? FirstSlot([&](const Slot& held) { return held.SelectedInUsedCostume == stack; })
                                   : OpenSlotFor(*stack);
        if (!slot) return;
        candidate.isSelected = !candidate.isSelected;
        // The flag has already been flipped here, so true means a new pick to be put in and false
        // one to be taken out.
        slot->UpdateUI(candidate.isSelected ? stack : nullptr);
        run(LoadItems());
    }

    void OnSelectedInUsedItem(Slot& slot) {
        const auto picked = std::ranges::find_if(_itemsData, [&](const Ref<Candidate>& candidate) {
            return candidate->isSelected && candidate->data->playerData == slot.SelectedInUsedCostume;
        });
        // A tap on an empty slot ends here, as no picked candidate belongs to it.
        if (picked == _itemsData.end()) return;
        (*picked)->isSelected = false;
        slot.UpdateUI(nullptr);
        run(LoadItems());
    }

    void OnClickTierUpButton() {
        // Fullness is tested first, so an early tap does not set the flag and block the real one.
        // After that only the first tap goes through.
        if (!IsFullSelected() || std::exchange(_isConfirmed, true)) return;
        const auto show = make<EquipmentTierUpPresentingModalData>();
        show->main = _main;
        // The picks are copied into the data for the next window, so `Present` needs nothing from
        // this one.
        for (const Ref<Slot>& slot : _shownSlots) show->materials.push_back(slot->SelectedInUsedCostume);
        run(Present(show));
    }

    /// Outlives this window.
    static Task<> Present(Ref<EquipmentTierUpPresentingModalData> show) {
        // Being static, this holds only the data for the next window. It waits for the manager to
        // be idle, closes what lies above the character window, this window included, and then
        // opens the presentation.
        co_await UIManager::Idle();
        WorldMessenger::Publish(UIScope{},
                                HideModalsAboveMessage(false, Get<UIManager>().FindModal(ModalIds::CHARACTER)));
        co_await UIManager::ShowWhenIdle(ModalIds::EQUIPMENT_TIER_UP_PRESENTING, show);
    }

    FIELDS_AND_BASE(EquipmentTierUpModal, BaseModal, _mainControl, _nextFace, _inUsedControls, _tierUpRarityText,
                    _currentProfitText, _tierUpProfitText, _tierUpButton, _closeButton, _scroller, _emptyNotice,
                    _readyNotice)
};
COMPONENT(EquipmentTierUpModal);

}  // namespace
}  // namespace Runtime
