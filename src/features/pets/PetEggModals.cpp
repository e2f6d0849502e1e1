/*
 * Provides three pet windows: one hatches an egg and reveals the pet, one lists what an egg of a
 * given rarity can hold, and one leads on to the chest storage. The hatching window changes the
 * player's data while it initializes, then waits for its animation clip to call back before it
 * reveals the result and lets the player leave. The other two only read data or navigate.
 */
#include "features/pets/PetWindow.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

/// Hatches at once; its clip then shakes and cracks the egg and says when to go on.
struct PetHatchPresentingModal : BaseModal<PetHatchPresentingModalData> {
    Ref<Button> _closeButton;
    Ref<Object> _eggContainer, _finalResultContainer;
    Ref<Image> _petIcon;
    Ref<PetControl> _control;
    Ref<Text> _petNameText;

    LoadedIcon _icon;

    Task<> BaseInitialize(Ref<PetHatchPresentingModalData> data) override {
        const Ref<PlayerPetData> pet = data->hatchPetData;
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        // Must come before the name and the pet are shown: it works on the same shared data, whose
        // PetId is 0 for an egg and that of the new pet afterwards.
        OwnedPets().HatchEgg(pet);
        // Stays hidden until the clip calls DisplayCloseButton, so the button cannot cut the
        // hatching short.
        _closeButton->object().setActive(false);
        _finalResultContainer->setActive(false);
        _eggContainer->setActive(true);
        _petNameText->setText(Words(LocalizeKeys::GetPetName(pet->PetId)));
        // The id 0 asks for the egg's picture. By now pet->PetId would already give away the
        // hatched pet.
        _icon.Replace({_petIcon}, UISpriteKeys::GetPetIcon(0, pet->PetRarity), Life());
        return ShowPet(_control, pet);
    }

    // Called by the clip through the CALLS list below, as is DisplayCloseButton; a new name has to
    // be carried over there and into the clip.
    void StopHatch() {
        _eggContainer->setActive(false);
        _finalResultContainer->setActive(true);
        PlaySfx(SoundIds::LEVEL_UP_BIG);
    }

    void DisplayCloseButton() { _closeButton->object().setActive(true); }

    FIELDS_AND_BASE(PetHatchPresentingModal, BaseModal, _closeButton, _eggContainer, _finalResultContainer, _petIcon,
                    _control, _petNameText)
    CALLS(PetHatchPresentingModal, StopHatch, DisplayCloseButton)
};
COMPONENT(PetHatchPresentingModal);

/// What an egg of a rarity can become.
struct PetEggShowCaseModal : BaseModal<PetEggShowCaseModalData> {
    Ref<Button> _closeButton;
    Ref<ControlContainer> _container;

    Task<> BaseInitialize(Ref<PetEggShowCaseModalData> data) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        const auto table = co_await Get<DataConfigManager>().Load<PetConfig>();
        ResourceRows pets;
        // The id is narrowed to 16 bits, so pet ids have to stay at or below 65535 to be shown
        // correctly.
        for (const PetConfigItem& pet : table->GetPets(data->rarityType))
            pets.push_back({ResourceId(ResourceType::Pet, uint16_t(pet.petId)), 1});
        co_await ResourceItemControl::ShowAll(_container, pets);
    }

    FIELDS_AND_BASE(PetEggShowCaseModal, BaseModal, _closeButton, _container)
};
COMPONENT(PetEggShowCaseModal);

/// Announces pets and leads to the boxes. Nothing opens it.
struct NewFeaturePetModal : BaseModal<EmptyModalData> {
    Ref<Button> _openShopButton;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_openShopButton, [this] { run(OnClickShop()); });
        co_return;
    }

    Task<> OnClickShop() {
        // Nothing after this wait touches a member, so it does not matter if the window is gone by
        // then.
        co_await CloseOnceOpenAsync(false);
        co_await DataUtils::OpenHomeAndOpenPopup(ModalIds::CHEST_STORAGE, make<EmptyModalData>());
    }

    FIELDS_AND_BASE(NewFeaturePetModal, BaseModal, _openShopButton)
};
COMPONENT(NewFeaturePetModal);

}  // namespace
}  // namespace Runtime
