/*
 * Draws pets and eggs as a sorted scrolling page, as single cells, and as holders for the pet
 * equipped at one position. All of them draw faces through one helper fed by `PetControlData`,
 * which copies id and rarity when it is made but reads the level from the shared player data. A
 * message about updated pets redraws cells and holders in place, while a changed number of pets
 * makes the page build its rows again.
 */
#include "characters/ui/pets/PetControls.h"

#include "app/ui/Window.h"
#include "characters/ui/pets/PetInfoModalData.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/GameplayMessages.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "engine/reflect/FieldLists.h"
#include "ui/common/Showing.h"

namespace Runtime {
namespace {

PlayerPetOperation& StallPets() { return *Get<SaveLoadManager>().PlayerPetOperation; }

void ShowPetFace(ItemFace& face, const PetControlData& pet) {
    const int level = pet.playerData->Level;
    // The level is written only for a hatched pet above level 0: id 7 at level 3 gives "3", while
    // id 0 gives an empty label at whatever level.
    face.Show(UISpriteKeys::GetPetIcon(pet.petId, pet.rarityType), pet.rarityType, 0,
              pet.petId != 0 && level > 0 ? std::to_string(level) : "");
}

void OpenPetInfo(const PlayerPetData& pet) {
    OpenModal(ModalIds::PET_INFO, make<PetInfoModalData>(pet.PetId, pet.PetUid, false, 0, pet.PetRarity));
}

/// The page with all pets and eggs.
struct PetSheet : BaseSheet<EmptySheetData> {
    Ref<CommonButton> _mergeButton;
    Ref<BaseUnlimitedScroller> _scroller;

    std::vector<Ref<PetControlData>> _rows;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        _mergeButton->SetClickListener([] { OpenModal(ModalIds::PET_MERGE); });
        Listen<ChangePetsNumberMessage>(PetScope{}, [this] { run(LoadItems()); });
        Listen<UpdatedPetMessage>(PetScope{}, [this] { Redraw(); });
        WorldMessenger::Publish(UIScope{}, OpenedPetSheetMessage{});
        co_await LoadItems();
    }

    Task<> LoadItems() {
        _rows.clear();
        for (const Ref<PlayerPetData>& pet : StallPets().GetPets()) _rows.push_back(make<PetControlData>(pet));
        // Higher rarity comes first, then higher id, then more experience, so within a rarity an
        // egg with id 0 follows the pets with positive ids. Being stable, the sort keeps the order
        // of `GetPets` among equals.
        std::ranges::stable_sort(_rows, std::greater(), [](const Ref<PetControlData>& row) {
            return std::tuple(row->rarityType, row->petId, row->playerData->CurrentExp);
        });
        return ShowRows(*_scroller, ControlIds::PET, _rows);
    }

    /// A pet that has hatched or risen keeps its place.
    void Redraw() {
        // Id and rarity are copies in the row, so they are refreshed before the cells draw from
        // them. Rows out of view are refreshed too, since their cells draw from the row once they
        // become visible.
        for (const Ref<PetControlData>& row : _rows) {
            row->petId = row->playerData->PetId;
            row->rarityType = row->playerData->PetRarity;
        }
        for (const Ref<PetControl>& cell : CellsInView<PetControl>(*_scroller)) cell->UpdateDescription();
    }

    FIELDS_AND_BASE(PetSheet, BaseSheet, _mergeButton, _scroller)
};
COMPONENT(PetSheet);

}  // namespace

COMPONENT(PetControl);
COMPONENT(PetSimpleContainerControl);
COMPONENT(PetHolderControl);

PetControlData::PetControlData(Ref<PlayerPetData> pet, bool controlByOther, std::string controlDescription)
    : CellData(-1),
      petId(pet->PetId),
      rarityType(pet->PetRarity),
      playerData(pet),
      controlByOther(controlByOther),
      controlDescription(std::move(controlDescription)) {}

void PetControl::describe(engine::Fields<PetControl>& f){
    FIELD_LIST(PetControl, _face, _descriptionText, _descriptionContainer, _newMark, _clickButton)}

Task<> PetControl::Fill(Ref<Data> data) {
    _data = data;
    _clickButton->object().setActive(!data->controlByOther);
    UIExtensions::SetClickListener(_clickButton, [this] { OpenPetInfo(*_data->playerData); });
    UpdateDescription();
    co_return;
}

void PetControl::UpdateDescription() {
    // `OnBecomeVisible` leads here as well, so nothing is drawn until `Fill` has set the data.
    if (!_data) return;
    ShowPetFace(*_face, *_data);
    std::string description = _data->controlByOther ? _data->controlDescription : "";
    // Being equipped wins over a description that the caller gave.
    if (_data->playerData->IsEquipped) description = Words(LocalizeKeys::KEY_EQUIPPED);
    _descriptionContainer->setActive(!description.empty());
    _descriptionText->setText(description);
    const auto& pet = _data->playerData;
    _newMark->setActive(!_data->controlByOther && (pet->IsNew || pet == StallPets().BetterPet()));
}

Task<> PetSimpleContainerControl::BaseInitialize(Ref<PetControlData> pet) { co_await _petControl->GenerateAsync(pet); }

void PetHolderControl::Initialize(std::function<void()> openSheetAction) {
    // The action may be empty, and calling an empty function throws. The wrapper gives the base
    // something it can call without a test.
    Begin([openSheetAction] {
        if (openSheetAction) openSheetAction();
    });
    Listen<UpdatedPetMessage>(PetScope{}, [this] { UpdateUI(); });
    UpdateUI();
}

void PetHolderControl::UpdateUI() {
    const Ref<PlayerPetData> pet = StallPets().TryGetEquippedData(_positionType);
    ShowFilled(bool(pet));
    if (pet) ShowPetFace(*_face, *make<PetControlData>(pet));
}

void PetHolderControl::OpenInfo() {
    // The pet is looked up at the tap instead of being kept, so an empty position opens nothing.
    if (const Ref<PlayerPetData> pet = StallPets().TryGetEquippedData(_positionType)) OpenPetInfo(*pet);
}

}  // namespace Runtime
