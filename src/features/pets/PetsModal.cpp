#include "app/ui/SheetContainerModal.h"
#include "features/pets/PetWindow.h"

namespace Runtime {
namespace {

constexpr const char* PETS_MODAL = "ui-modal-pets";

/// The two pets beside the chef, above the page with all of them.
struct PetsModal : SheetContainerModal<EmptyModalData> {
    std::vector<Ref<PetHolderControl>> _holders;
    Ref<Button> _closeButton;

    Pages SheetDictionary() const override { return {{0, {"ui-sheet-pet", make<EmptySheetData>()}}}; }

    Task<> BaseInitialize(Ref<EmptyModalData> data) override {
        co_await SheetContainerModal::BaseInitialize(data);
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        for (const Ref<PetHolderControl>& holder : _holders) holder->Initialize(nullptr);
        co_await LoadSheetByIndex(0, true);
    }

    FIELDS_AND_BASE(PetsModal, SheetContainerModal, _holders, _closeButton)
};
COMPONENT(PetsModal);

/// `<pets-entry/>`: the way to that window, from the first pet or egg on.
struct PetsEntry : engine::Component {
    Ref<Button> _petsButton;

    engine::Subscriptions _subscriptions;

    void onEnable() override {
        UIExtensions::SetClickListener(_petsButton, [] { OpenModal(PETS_MODAL); });
        _subscriptions += WorldMessenger::Subscribe<ChangePetsNumberMessage>(PetScope{}, [this] { UpdateUI(); });
        UpdateUI();
    }

    void onDisable() override { _subscriptions.dispose(); }

    void UpdateUI() { _petsButton->object().setActive(!OwnedPets().GetPets().empty()); }

    FIELDS(PetsEntry, _petsButton)
};
COMPONENT(PetsEntry);

}  // namespace
}  // namespace Runtime
