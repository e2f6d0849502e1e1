/*
 * Lets the player merge pets or eggs into one of the next rarity, from the choice to the closing
 * animation. A tapped cell publishes a message and the merge window decides what the tap means:
 * the main pet, a material or nothing. From that selection it derives the recipe slots and whether
 * merging is possible. On merging it closes and passes the main pet and the materials to a second
 * window. The player's pets are changed only there, between drawing the main pet before and after.
 */
#include "engine/reflect/AtLeast.h"
#include "engine/tween/ObjectTweens.h"
#include "features/pets/PetWindow.h"
#include "ui/common/Showing.h"

namespace Runtime {

// One row of the list. The window changes isSelected in it and the cell draws from it, so both
// must hold the same object.
class PetMergeControlData : public CellData {
public:
    PetMergeControlData(Ref<PlayerPetData> pet, bool isSelected, bool isMainSelected)
        : CellData(0), pet(std::move(pet)), isSelected(isSelected), isMainSelected(isMainSelected) {}

    Ref<PlayerPetData> pet;
    bool isSelected;      ///< as the main one or as material
    bool isMainSelected;  ///< a main one had been chosen when the list was built
};

class PetMergeControl : public BaseCell<PetMergeControlData> {
public:
    // Also called without a row, before the first Fill, and then shows the cell as not selected.
    void UpdateUI() { _selectedObject->setActive(_data && _data->isSelected); }
    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }

    FIELDS(PetMergeControl, _control, _clickButton, _selectedObject, _disableObject)

private:
    Task<> Fill(Ref<PetMergeControlData> data) override {
        _data = data;
        // An equipped pet may rise but may not be used up. It is therefore barred only once a main
        // one is chosen, and not if it is that one itself.
        const bool isBarred = data->pet->IsEquipped && data->isMainSelected && !data->isSelected;
        _disableObject->setActive(isBarred);
        _clickButton->interactable = !isBarred;
        // _data is read at the click, so a cell that has been filled anew sends its present row.
        // It sends itself along to be redrawn after the decision.
        UIExtensions::SetClickListener(
            _clickButton, [this] { WorldMessenger::Publish(PetScope{}, OnToggleSelectPetMergeMessage{_data, this}); });
        UpdateUI();
        co_await ShowPet(_control, data->pet);
    }

    Ref<PetControl> _control;
    Ref<Button> _clickButton;
    Ref<Object> _selectedObject, _disableObject;
    Ref<PetMergeControlData> _data;
};
COMPONENT(PetMergeControl);

namespace {

// Takes the next enum value without a check, so the pet must have a rarity above its own. ListPets
// sees to that by offering nothing above Legendary as the main one.
RarityType NextPetRarity(const PlayerPetData& pet) { return RarityType(int(pet.PetRarity) + 1); }

/// A place for a pet in the recipe.
struct PetMergeRequiredControl : engine::Component {
    Ref<Object> _emptyObject;
    Ref<PetControl> _control;

    /// None empties it.
    void Select(const Ref<PlayerPetData>& pet, bool asMerged = false) {
        _emptyObject->setActive(!pet);
        _control->object().setActive(bool(pet));
        if (!pet) return;
        const auto shown = make<PetControlData>(pet, true);
        // Changes only the rarity that is drawn, as a preview of the result; the pet itself keeps
        // its own.
        if (asMerged) shown->rarityType = NextPetRarity(*pet);
        run(_control->GenerateAsync(shown));
    }

    FIELDS(PetMergeRequiredControl, _emptyObject, _control)
};
COMPONENT(PetMergeRequiredControl);

/// The player picks a pet or egg that is to rise, then those of its kind and rarity that are used up for it.
struct PetMergeModal : BaseModal<EmptyModalData> {
    Ref<PetMergeRequiredControl> _petMergedControl, _petResultMergeControl;
    engine::AtLeast<2, Ref<PetMergeRequiredControl>> _petMergedRequiredControls;
    Ref<Object> _mainChosenGroup, _noMainGroup;
    Ref<Text> _requiredText;
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<AbstractCommonButton> _mergeButton;
    Ref<Button> _closeButton;

    Ref<PlayerPetData> _main;
    std::vector<Ref<PetMergeControlData>> _mergeControlsData;
    int _currentRequiredNumber = 0;  ///< with the main one

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _mergeButton->SetClickListener([this] { run(OnMerge()); });
        // The selection changes first and the cell is redrawn after it, or the cell would show the
        // state before the tap.
        Listen<OnToggleSelectPetMergeMessage>(PetScope{}, [this](const OnToggleSelectPetMergeMessage& message) {
            Toggle(message.Data);
            message.PetMergeControl->UpdateUI();
        });
        // Builds the list again if pets come or go while the window is open; ListPets carries the
        // choice of materials over.
        Listen<ChangePetsNumberMessage>(PetScope{}, [this] { run(ListPets()); });
        SaveLoadManager& save = Get<SaveLoadManager>();
        if (save.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::INTRODUCE_MERGE_PET))
            save.Save();
        // Needed before a main pet can be chosen, as ChooseMain looks up the recipe without
        // waiting.
        co_await Get<DataConfigManager>().Load<PetRarityConfig>();
        co_await ChooseMain(nullptr);
    }

    Task<> ChooseMain(Ref<PlayerPetData> main) {
        _main = main;
        _noMainGroup->setActive(!main);
        _mainChosenGroup->setActive(bool(main));
        _petMergedControl->Select(main);
        _petResultMergeControl->Select(main, true);
        if (main) {
            // The price of a merge stands in the row of the rarity to be reached, while the text
            // names the rarity of the pets to hand in.
            const PetRarityConfigItem& next = PetRarityRow(NextPetRarity(*main));
            const bool isEgg = main->PetId == 0;
            // The main one counts too: a requirement of 3 means two materials beside it.
            _currentRequiredNumber = isEgg ? next.eggRequired : next.petRequired;
            _requiredText->setText(
                formatText(Words(isEgg ? "need_eggs_to_merge" : LocalizeKeys::KEY_NEED_PETS_TO_MERGE),
                           _currentRequiredNumber, PetRarityName(main->PetRarity)));
        }
        // Emptied so that ListPets finds no earlier choice to carry over; materials picked for one
        // main pet are not kept for another.
        _mergeControlsData.clear();
        return ListPets();
    }

    Task<> ListPets() {
        PlayerPetOperation::Pets pets = OwnedPets().GetPets();
        // Without a main pet, everything up to Legendary is offered. With one, the rarity must
        // match and both must be eggs or both hatched; different pet ids can be mixed.
        std::erase_if(pets, [this](const Ref<PlayerPetData>& pet) {
            if (!_main) return pet->PetRarity > RarityType::Legendary;
            return pet->PetRarity != _main->PetRarity || (pet->PetId == 0) != (_main->PetId == 0);
        });
        // Highest rarity first, then the higher pet id, then the more experience.
        std::ranges::stable_sort(pets, std::greater(), [](const Ref<PlayerPetData>& pet) {
            return std::tuple(pet->PetRarity, pet->PetId, pet->CurrentExp);
        });
        // The old rows are set aside before new ones are made. Since the row objects differ,
        // PickAgain is given the pet as the key to match them by.
        const auto before = std::exchange(_mergeControlsData, {});
        for (const Ref<PlayerPetData>& pet : pets)
            _mergeControlsData.push_back(make<PetMergeControlData>(pet, pet == _main, bool(_main)));
        PickAgain(before, _mergeControlsData, [](const PetMergeControlData& row) { return row.pet.raw(); });
        UpdateSelectedPetsRequiredVisual();
        return ShowRows(*_scroller, ControlIds::PET_MERGE, _mergeControlsData);
    }

    // Follows the order of the list and not that of the taps, so a newly picked pet can push
    // others one slot further.
    PlayerPetOperation::Pets Materials() const {
        PlayerPetOperation::Pets materials;
        for (const Ref<PetMergeControlData>& row : _mergeControlsData)
            if (row->isSelected && row->pet != _main) materials.push_back(row->pet);
        return materials;
    }

    // The added 1 is the main pet: with 3 required, two materials complete the recipe. Without a
    // main pet it is never complete.
    bool IsComplete() const { return _main && std::ssize(Materials()) + 1 >= _currentRequiredNumber; }

    void Toggle(const Ref<PetMergeControlData>& row) {
        if (!std::ranges::count(_mergeControlsData, row)) return;  // a cell of the list before
        // The first tap chooses the main pet and a tap on that pet gives it up. Either way the
        // list is built anew, since what is on offer changes.
        if (!_main || row->pet == _main) return run(ChooseMain(_main ? nullptr : row->pet));
        // Taking a material back is possible at any time, but adding one only while the recipe
        // lacks some. A tap beyond that changes nothing.
        row->isSelected = !row->isSelected && !IsComplete();
        UpdateSelectedPetsRequiredVisual();
    }

    void UpdateSelectedPetsRequiredVisual() {
        const PlayerPetOperation::Pets materials = Materials();
        for (int i = 0; i < std::ssize(_petMergedRequiredControls); ++i) {
            // With 3 required, slots 0 and 1 are shown and later ones hidden, as the main pet has
            // a place of its own.
            _petMergedRequiredControls[i]->object().setActive(i < _currentRequiredNumber - 1);
            // Slots past the chosen materials are emptied explicitly, or they would go on showing
            // a pet that was taken back.
            _petMergedRequiredControls[i]->Select(i < std::ssize(materials) ? materials[i] : nullptr);
        }
        _mergeButton->SetInteractable(IsComplete());
    }

    Task<> OnMerge() {
        if (!IsComplete()) co_return;
        // Gathered while _main is still set, because Materials() tells the main pet from the
        // others by it.
        const auto merge = make<PetMergePresentingModalData>(_main, Materials());
        // Makes IsComplete false, so a second press while the window closes cannot start another
        // merge.
        _main = nullptr;
        co_await CloseOnceOpenAsync(false);
        // merge is a local of the coroutine, so it outlasts the window that was just closed.
        co_await UIManager::ShowWhenIdle(ModalIds::PET_MERGE_PRESENTING, merge);
    }

    FIELDS_AND_BASE(PetMergeModal, BaseModal, _petMergedControl, _petResultMergeControl, _petMergedRequiredControls,
                    _mainChosenGroup, _noMainGroup, _requiredText, _scroller, _mergeButton, _closeButton)
};
COMPONENT(PetMergeModal);

/// Merges at once, then lets the materials fly into the one that has risen.
struct PetMergePresentingModal : BaseModal<PetMergePresentingModalData> {
    Ref<Button> _closeButton;
    Ref<Object> _materialObjects, _resultObjects;
    Ref<PetControl> _mergedPetControl, _resultPetControl;
    engine::AtLeast<2, Ref<PetControl>> _selectedPetControls;

    Task<> BaseInitialize(Ref<PetMergePresentingModalData> data) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        ShowResult(false);
        // The order of these three steps matters: MergePets changes this same record, so the look
        // before must be drawn first and the result after.
        co_await ShowPet(_mergedPetControl, data->mergedData);
        OwnedPets().MergePets(data->mergedData, data->selectedPetData);
        co_await ShowPet(_resultPetControl, data->mergedData);
        for (size_t i = 0; i < _selectedPetControls.size(); ++i) {
            const Ref<PetControl> view = _selectedPetControls[i];
            // A flight ends on the merged pet, so the view is put back to its own place before it
            // is used.
            view->object().setLocalPosition({0, 0, 0});
            view->object().setActive(i < data->selectedPetData.size());
            if (i < data->selectedPetData.size()) co_await ShowPet(view, data->selectedPetData[i]);
        }
    }

    // The flight starts here and not in BaseInitialize, where the views are still being filled.
    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        run(PresentAsync());
    }

    Task<> PresentAsync() {
        co_await StopOnClose();
        std::vector<Task<>> flights;
        // The flights run side by side: each waits 0.75 seconds and flies for 0.75, so they arrive
        // together after 1.5 seconds. The loop covers hidden views as well.
        for (const Ref<PetControl>& view : _selectedPetControls)
            flights.push_back(engine::tweenPosition(&view->object(), _mergedPetControl->object().position(), 0.75f)
                                  .delay(0.75f)
                                  .easing(engine::Easing::InBack)
                                  .token(Life())
                                  .onComplete([] { PlaySfx(SoundIds::UNBOX_FAST); }));
        // The result replaces the materials only when the last flight has ended.
        co_await engine::whenAll(std::move(flights));
        PlaySfx(SoundIds::LEVEL_UP_BIG);
        ShowResult(true);
    }

    // The close button goes with the result, so it cannot be pressed during the flight.
    void ShowResult(bool isShown) {
        _materialObjects->setActive(!isShown);
        _resultObjects->setActive(isShown);
        _closeButton->object().setActive(isShown);
    }

    FIELDS_AND_BASE(PetMergePresentingModal, BaseModal, _closeButton, _materialObjects, _resultObjects,
                    _mergedPetControl, _resultPetControl, _selectedPetControls)
};
COMPONENT(PetMergePresentingModal);

}  // namespace
}  // namespace Runtime
