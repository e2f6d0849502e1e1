/*
 * Offers the weapon pack that suits the player at the moment, as a card in the shop and in a
 * window of its own. Both look the pack up again when gear or the character's level changes, and
 * hand its row to ArenaPackCard::ShowPack. That fills the weapon's texts, picture, cell and stats,
 * and leaves price and sale to ProductCard::Fill.
 */
#include "shop/ui/ShopArenaItem.h"

#include "app/ui/Window.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/LootingMessages.h"
#include "core/tables/looting/ArenaItemPackConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "data/documents/LootingRecords.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/looting/GearPacks.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/reflect/FieldLists.h"
#include "looting/ui/StatList.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/common/resources/ResourceItemVariants.h"

namespace Runtime {

COMPONENT(ArenaPackCard);
COMPONENT(ShopArenaItemControl);

// Can be `None`, which has no row to show; the window tests for it.
static IAPProductId SuitableWeaponPack() {
    return Get<SaveLoadManager>().PlayerLootingOperation->GetCurrentSuitableIAPArenaItemOffer();
}

void ArenaPackCard::describe(engine::Fields<ArenaPackCard>& f) {
    f.base<ProductCard>();
    FIELD_LIST(ArenaPackCard, _titleText, _infoControl)
    OPTIONAL_LIST(ArenaPackCard, _descriptionText, _weaponImage, _statContainer)
}

Task<> ArenaPackCard::ShowPack(const IAPConfigItem& row, Seller seller) {
    // Begins a life only if there is none. A refresh has to stay within the current one, or it
    // would end the listeners that ask for it; that is also why Fill is called below and not Show.
    if (!IsAlive()) BeginLife();
    co_await Newest();
    // The first reward is the weapon: its resource id names the pack to look up.
    const ResourceData& reward = row.rewards.at(0);
    const auto& weapon = Get<SaveLoadManager>().PlayerResourceOperation->GetArenaItemPackConfigItem(reward.resourceId);
    _titleText->setText(Words(LocalizeKeys::GetLootingEquipmentName(weapon.equipmentId)));
    if (_descriptionText)
        _descriptionText->setText(Words(LocalizeKeys::GetLootingEquipmentDescription(weapon.equipmentId)));
    if (_weaponImage) _weapon.Show(_weaponImage, UISpriteKeys::GetLootingEquipmentIcon(weapon.equipmentId), Life());
    // Started without waiting, so that the price and the buy button don't have to wait for the
    // cell.
    run(MemoryExtensions::InitializeControl(_infoControl, make<ResourceItemControl::Data>(reward)));
    co_await Fill(row, seller);
    if (_statContainer) co_await ShowStats(_statContainer, weapon.id);
}

Task<> ArenaPackCard::ShowStats(Ref<ControlContainer> container, int packId) {
    // Creates a piece of gear just to read its stats; nothing here gives it to the player.
    const auto gear = Get<SaveLoadManager>().PlayerResourceOperation->CreateNewEquipmentByArenaItemPack(packId);
    const StatList::Rows stats = StatList::OfGear(*gear);
    // Marks all stats as a gain, without comparing them with what the player wears.
    for (const auto& stat : stats) stat->isUp = true;
    return StatList::Show(container, stats, ControlIds::SIMPLE_STAT_PANEL_ITEM);
}

// ---- The card

void ShopArenaItemControl::describe(engine::Fields<ShopArenaItemControl>& f) {
    f.base<ArenaPackCard>();
    FIELD_LIST(ShopArenaItemControl, _infoButton)
}

Task<> ShopArenaItemControl::Initialize(FirebaseSourceUI sourceUi) {
    // Before the listeners, which belong to this life. ShowPack then finds it alive and keeps it.
    BeginLife();
    UIExtensions::SetClickListener(_infoButton, [sourceUi] {
        Get<FirebaseManager>().LogVisitPackScreen(std::string(engine::enumName(sourceUi)), "arena_item_offer");
        OpenModal(ModalIds::SHOP_OFFER_ARENA_ITEM);
    });
    Listen<UpdatedLootingEquipmentMessage>(LootingScope{}, [this] { run(UpdateState()); });
    Listen<UpdateCharacterLevelUpMessage>(LootingScope{}, [this] { run(UpdateState()); });  // so does the weapon
    return UpdateState();
}

Task<> ShopArenaItemControl::UpdateState() {
    const bool isOffered = Get<SaveLoadManager>().PlayerShopOperation->ShouldShowIAPArenaItem();
    ShowIf(isOffered);
    // When nothing is offered, the card is hidden and no pack is looked up.
    return isOffered ? ShowPack(Row(SuitableWeaponPack()), {.scene = GameSceneType::LootingGame}) : Task<>();
}

// ---- The window

struct ShopArenaItemModal : BaseModal<EmptyModalData> {
    Ref<ArenaPackCard> _pack;
    Ref<Object> _noPack;
    Ref<Button> _closeButton;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        // Counted here and not in ShowOffer, so that refreshes of an open window don't add to the
        // number of displays.
        Get<SaveLoadManager>().PlayerSettingsOperation->AddSessionDisplay(SessionDisplayPopupType::ArenaOffer);
        // Auto-loot, which goes on beneath this window, finds gear and levels.
        Listen<UpdatedLootingEquipmentMessage>(LootingScope{}, [this] { run(ShowOffer()); });
        Listen<UpdateCharacterLevelUpMessage>(LootingScope{}, [this] { run(ShowOffer()); });
        return ShowOffer();
    }

    Task<> ShowOffer() {
        const IAPProductId product = SuitableWeaponPack();
        // The test for `None` comes first, so that Row isn't asked for a product that doesn't
        // exist.
        const bool isSold =
            product != IAPProductId::None && GearPacks::AreWorthWearing(ProductCard::Row(product).rewards);
        // The offer can lapse while the window is open, for example when better gear turns up;
        // then the notice takes the pack's place.
        _pack->object().setActive(isSold);
        _noPack->setActive(!isSold);
        if (!isSold) return {};
        return _pack->ShowPack(ProductCard::Row(product), {.closesWindow = true, .closesAtOnce = true});
    }

    FIELDS_AND_BASE(ShopArenaItemModal, BaseModal, _pack, _noPack, _closeButton)
};
COMPONENT(ShopArenaItemModal);

}  // namespace Runtime
