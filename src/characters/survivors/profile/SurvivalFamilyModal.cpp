/*
 * Shows the player's name and hero above a single sheet that holds the collection. The hero is
 * drawn again when a skin is changed, and the name when the window that edits it closes. The hat
 * switch works on two things at once: the stored setting and the figure on screen.
 */
#include "app/ui/SheetContainerModal.h"
#include "characters/preview/FigurePreviews.h"
#include "characters/survivors/SurvivorWindow.h"
#include "data/operations/PlayerAuthOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "ui/common/ShopTabToggle.h"
#include "ui/settings/SwitchToggle.h"

namespace Runtime {
namespace {

/// The player's window: name and hero above, the collection below.
struct SurvivalFamilyModal : SheetContainerModal<EmptyModalData> {
    static constexpr int SURVIVAL_SHEET_INDEX = 0;

    Ref<ShopTabToggle> _tabToggle;
    Ref<Text> _playerNameText;
    Ref<SwitchToggle> _switchSkinToggle;
    Ref<Button> _closeButton, _editNameButton;
    Ref<HeroPreview> _preview;

    Pages SheetDictionary() const override { return {{SURVIVAL_SHEET_INDEX, {SheetIds::SURVIVAL}}}; }

    Task<> BaseInitialize(Ref<EmptyModalData> data) override {
        // The container is set up before this window loads a sheet into it.
        co_await SheetContainerModal::BaseInitialize(data);
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_editNameButton, [this] {
            // The callback is kept by another window and could be called after this one has
            // closed, hence the guard.
            const auto refresh = IfStillOpen([this] { UpdatePlayerNameText(); });
            OpenModal(ModalIds::EDIT_USER_NAME, make<EditUserNameModalData>(refresh));
        });
        Listen<ChangedSkinMessage>(EquipmentScope{}, [this] { Load3DVisual(); });
        OfferHatSwitch(*_switchSkinToggle, [this](bool isOn) { OnToggleVisual(isOn); });
        UpdatePlayerNameText();
        Load3DVisual();
        _tabToggle->Init(true, [this](bool isOn) { run(LoadSheetByIndex(SURVIVAL_SHEET_INDEX, isOn)); });
        co_await LoadSheetByIndex(SURVIVAL_SHEET_INDEX, true);
    }

    void UpdatePlayerNameText() { _playerNameText->setText(Get<SaveLoadManager>().PlayerAuthOperation->PlayerName()); }

    // Builds the look anew on each call, so a change of skin is picked up. It isn't awaited, and
    // the rest of the window opens meanwhile.
    void Load3DVisual() { run(_preview->ShowHero(HeroLook::OfPlayer(), Life())); }

    void OnToggleVisual(bool isOn) {
        // The setting takes the opposite of the switch: on passes false here, but true to the
        // preview. Both calls are needed, as the first stores the choice and the second changes
        // the figure already shown.
        Get<SaveLoadManager>().PlayerLootingOperation->ToggleSkinHatVisual(!isOn);
        _preview->ShowHat(isOn);
    }

    FIELDS_AND_BASE(SurvivalFamilyModal, SheetContainerModal, _tabToggle, _playerNameText, _switchSkinToggle,
                    _closeButton, _editNameButton, _preview)
};
COMPONENT(SurvivalFamilyModal);

}  // namespace
}  // namespace Runtime
