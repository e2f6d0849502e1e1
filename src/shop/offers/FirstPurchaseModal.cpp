/*
 * Offers a few survivors, remembers the one picked, and hands over the reward for a first purchase
 * together with that survivor's skin. A tap on a cell goes through the modal into the player's
 * settings, and UpdateUI then redraws cells, banner, text and button from what is stored there.
 * The window itself holds no choice, so a pick made before the purchase is found again on a later
 * opening. The claim tests both the right to it and the pick once more before it grants anything.
 */
#include "characters/ui/CharacterWindowData.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/RowMessages.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/shop/FirstPurchaseConfig.h"
#include "engine/reflect/AtLeast.h"
#include "shop/offers/OfferParts.h"
#include "ui/routes/Route.h"

namespace Runtime {
namespace {

/// One of the survivors to choose from.
struct FirstPurchaseSelectItemControl : BaseWidget {
    Ref<Button> _selectButton, _infoButton;
    Ref<Image> _iconImage;
    Ref<Text> _nameText;
    std::vector<Ref<Object>> _selectedObjects;
    LoadedIcon _icon;
    // Compared with the stored pick by the modal, which marks the matching cell.
    int AssignedCharacterId = 0;

    void Initialize(int characterId, std::function<void(int)> onSelect) {
        BeginLife();
        AssignedCharacterId = characterId;
        _nameText->setText(Words(LocalizeKeys::GetCharacterName(characterId)));
        _icon.Show(_iconImage, UISpriteKeys::GetLootingCharacterBigIcon(characterId), Life());
        // Copies the callback and the id, since both are parameters that are gone by the time of
        // the tap.
        UIExtensions::SetClickListener(_selectButton, [=] { onSelect(characterId); });
        UIExtensions::SetClickListener(_infoButton, [characterId] {
            engine::run(Route::Follow(
                Route::Window(ModalIds::SURVIVAL_INFO, make<SurvivalCharacterDetailModalData>(characterId, false))));
        });
    }

    // The chosen cell loses its select button, so it cannot be picked a second time.
    void UpdateUI(bool isSelected) {
        TransformExtensions::SetActive(_selectedObjects, isSelected);
        _selectButton->object().setActive(!isSelected);
    }

    FIELDS_AND_BASE(FirstPurchaseSelectItemControl, BaseWidget, _selectButton, _infoButton, _iconImage, _nameText,
                    _selectedObjects)
};
COMPONENT(FirstPurchaseSelectItemControl);

/// The present for the first purchase. Its survivor may be picked beforehand.
struct FirstPurchaseModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton, _openStarterPackButton;
    Ref<AbstractCommonButton> _claimButton;
    Ref<Text> _warningText;
    Ref<ControlContainer> _rewardContainer;
    std::vector<Ref<Object>> _canClaimObjects;
    Ref<Object> _starterPackBanner;
    engine::AtLeast<3, Ref<FirstPurchaseSelectItemControl>> _selectItems;
    Ref<FirstPurchaseConfig> _config;
    Ref<CharacterConfig> _characters;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_openStarterPackButton, [] { OpenModal(ModalIds::SHOP_OFFER_STARTER_PACK); });
        _claimButton->SetClickListener([this] { run(OnClaimAsync()); });
        _config = co_await Get<DataConfigManager>().Load<FirstPurchaseConfig>();
        // Both tables are needed before the first UpdateUI: Pick looks into this one, and the
        // cells take their survivors from the other.
        _characters = co_await Get<DataConfigManager>().Load<CharacterConfig>();
        Listen<BoughtIAPMessage>(ShopScope{}, [this] { UpdateUI(); });
        // The table must name a survivor for every cell in the window, as at() does not accept an
        // index past its end. All cells get their ids before UpdateUI compares them.
        for (size_t i = 0; i < _selectItems.size(); ++i)
            _selectItems[i]->Initialize(_config->GetData().selectedCharacterIds.at(i).selectedCharacterId,
                                        [this](int characterId) { OnSelectItem(characterId); });
        UpdateUI();
        co_await ResourceItemControl::ShowAll(_rewardContainer, _config->GetData().rewards);
    }

    /// 0 for none. It comes from the device's settings, which may name anything.
    int Pick() const {
        const int stored = Get<SaveLoadManager>().PlayerSettingsOperation->GetFirstPurchaseSelectedCharacterId();
        // The lookup serves as the filter: an id that the table does not know gives a row with
        // characterId 0, which everything below reads as no pick.
        return _characters->GetItem(stored).characterId;
    }

    void OnSelectItem(int characterId) {
        Get<SaveLoadManager>().PlayerSettingsOperation->SetFirstPurchaseSelectedCharacterId(characterId);
        UpdateUI();
    }

    void UpdateUI() {
        const PlayerShopOperation& shop = Offer::Shop();
        const int pick = Pick();
        for (const auto& cell : _selectItems) cell->UpdateUI(cell->AssignedCharacterId == pick);
        TransformExtensions::SetActive(_canClaimObjects, shop.CanClaimFirstPurchase());
        // The starter pack is advertised only while no present is waiting to be claimed and the
        // pack itself can still be offered.
        _starterPackBanner->setActive(
            !shop.CanClaimFirstPurchase() &&
            shop.CanShowOfferBasedOnBuyTimeAndUnlockCondition(IAPProductId::StarterPackRuby, false));
        _warningText->setText(Words(pick > 0 ? LocalizeKeys::KEY_FIRST_PURCHASE_CONFIRM
                                             : LocalizeKeys::KEY_FIRST_PURCHASE_CALL_TO_SELECT));
        // Depends on the pick alone; whether the present may be claimed is tested in OnClaimAsync.
        _claimButton->SetInteractable(pick > 0);
    }

    // Takes the steps of Offer::Hand one by one, because the window has to close between the
    // granting and the showing of the rewards.
    Task<> OnClaimAsync() {
        if (!Offer::Shop().CanClaimFirstPurchase() || Pick() < 1) co_return;
        // Taken before the await, while the button is certainly still in its place.
        const engine::vec3 place = _claimButton->object().position();
        // A copy, so the skin added next does not end up in the shared table.
        ResourceRows rewards = _config->GetData().rewards;
        rewards.emplace_back(ResourceType::Skin, uint16_t(Pick()), 1);
        // Recorded before the grant and before the await, so that a second tap during the closing
        // fails the test at the top, and the save covers claim and rewards together.
        Offer::Shop().ClaimFirstPurchase();
        SaveLoadManager& player = Get<SaveLoadManager>();
        // Replaced by what was really added, so the display shows that and not the table's rows.
        rewards = player.PlayerResourceOperation->AddResources(rewards, ResourceEarnSourceType::FirstPurchase);
        player.SaveAtEndOfFrame();
        co_await CloseOnceOpenAsync(false);
        DataUtils::DisplayRewards(rewards, place);
    }

    FIELDS_AND_BASE(FirstPurchaseModal, BaseModal, _closeButton, _openStarterPackButton, _claimButton, _warningText,
                    _rewardContainer, _canClaimObjects, _starterPackBanner, _selectItems)
};
COMPONENT(FirstPurchaseModal);

}  // namespace
}  // namespace Runtime
