/*
 * Lists the windows that tests can open, each with data to show, and visits one of them. The names
 * come from the catalogue of assets, while the Add functions fill a map from a window's name to
 * its data, built from the current player and the config tables. WindowsOf joins the two and picks
 * by the place a window is opened from, at home or on the event map. Visit then opens a window,
 * leaves it for a while and closes whatever is open. The player's save has to be loaded before a
 * list is asked for, because the data is made at that moment.
 */
#include "support/EveryWindow.h"

#include <map>
#include <set>

#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "characters/ui/CharacterWindowData.h"
#include "characters/ui/pets/PetInfoModalData.h"
#include "characters/ui/workshop/TierUpData.h"
#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/shop/LoopAdsOfferConfig.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/assets/Catalogue.h"
#include "events/event_offer/ui/EventOfferWindowData.h"
#include "events/event_offer/ui/cards/EventOfferCards.h"
#include "events/mini_events/ui/MiniEventWindowData.h"
#include "events/mini_events/zombie_hunt/ZombieHuntWindowData.h"
#include "events/rush/RushWindowData.h"
#include "events/world_event/WorldEventWindowData.h"
#include "features/activity/IntervalActivityModalData.h"
#include "features/ad_offers/LoopAdsOfferModals.h"
#include "features/helper/InviteHelperModalData.h"
#include "features/investor/InvestorModal.h"
#include "features/passes/LifeTimeBattlePassModalData.h"
#include "features/pets/PetWindowData.h"
#include "looting/reward_run/RunWindowData.h"
#include "looting/ui/LootingWindowData.h"
#include "looting/ui/box/LootingBoxLevelInfoModalData.h"
#include "looting/ui/collections/flags/LootingFlagModalData.h"
#include "looting/ui/collections/pets/LootingPetParts.h"
#include "looting/ui/collections/tactical/TacticalWindowData.h"
#include "looting/ui/collections/zombies/ZombieWindowData.h"
#include "pvp/ui/ArenaWindowData.h"
#include "shop/purchase/VIPConfirmData.h"
#include "shop/ui/OfferWindowData.h"
#include "shop/ui/ShopWindowData.h"
#include "shop/ui/ZombieOfferGemModalData.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/resources/ReceivedItemsModal.h"
#include "ui/common/resources/SimpleBattleItemModal.h"
#include "ui/home/road/CurrentWorldModalData.h"
#include "ui/home/road/NewStageModals.h"
#include "ui/rewards/RewardWindowData.h"
#include "ui/routes/MoneyGuideModalData.h"
#include "ui/settings/QualityGraphicModal.h"
#include "ui/upgrades/UpgradesModal.h"
#include "ui/upgrades/VaultItemModal.h"

namespace Runtime {
namespace {

using engine::make;
using engine::Ref;
using Known = std::map<std::string, Ref<IModalData>>;

// Uses the first costume and the first pet that the player owns, so he must have at least one of
// each. The keys here and in the other Add functions are the windows' addresses without
// "ui-modal-"; a key that matches no window is passed over in silence.
void AddCharacters(Known& known) {
    const auto& things = *Get<SaveLoadManager>().PlayerData->Resource();
    const Ref<PlayerCostumeData> costume = things.Equipments.begin()->second;
    const Ref<PlayerPetData> pet = things.Pets.begin()->second;
    known["character"] = make<CharacterModalData>(0);
    known["equipment-info"] = make<EquipmentInfoModalData>(costume->CostumeId, costume->CostumeUid, false, 1);
    known["equipment-forge"] = make<EquipmentForgeModalData>(costume->CostumeId, false);
    known["equipment-upgrade"] = make<EquipmentUpgradeModalData>(costume->CostumeUid, costume->CostumeId);
    known["equipment-tier-up"] = make<EquipmentTierUpModalData>(costume);
    known["edit-user-name"] = make<EditUserNameModalData>();
    known["skin-info"] = make<SkinInfoModalData>(28);
    known["survival-info"] = make<SurvivalCharacterDetailModalData>(28);
    known["survival-family-info"] = make<SurvivalFamilyDetailModalData>(1);
    known["tutorial-select-character"] = make<TutorialSelectCharacterModalData>();
    known["pet-info"] = make<PetInfoModalData>(pet->PetId, pet->PetUid, false, 1, RarityType::Common);
    // A copy of the pet, so that changing its id leaves the player's own pet as it is.
    const auto merged = make<PlayerPetData>(*pet);
    merged->PetUid = -1;  // nobody's, so that each opening merges the same
    known["pet-merge-presenting"] = make<PetMergePresentingModalData>(merged, std::vector{merged});
    known["pet-egg-showcase"] = make<PetEggShowCaseModalData>(RarityType::Rare);
}

// Expects a player who is well into looting: he needs a piece of gear, a zombie pet and an
// equipped pet, since their data goes straight into the windows.
void AddLooting(Known& known) {
    const PlayerLootingOperation& looting = *Get<SaveLoadManager>().PlayerLootingOperation;
    const Ref<PlayerLootingEquipmentData> gear = looting.GetLootingEquipmentsDictionaryData().begin()->second;
    known["looting-box-level-info"] = make<LootingBoxLevelInfoModalData>(0);
    known["looting-equipment-info"] = make<LootingEquipmentInfoModalData>(gear, true);
    known["looting-auto-loot-skins"] = make<LootingAutoLootSkinsResultModalData>(3, 45, 1, std::vector<int32_t>());
    known["simple-battle-item"] = make<SimpleBattleItemModalData>(*gear);
    known["looting-skin-glossary"] = make<LootingSkinTypeInfoModalData>(LootingEquipmentCostumeType::Hat);
    known["looting-skin-info"] = make<LootingSkinInfoModalData>(3011);
    known["looting-skin-review"] = make<LootingSkinReviewModalData>(12, true, 3011);
    known["looting-skin-tier-info"] = make<LootingSkinTierInfoModalData>(SkinTierType::SSS);
    known["looting-skin-set-info"] = make<LootingSkinSetModalData>(1, 1, false);
    // Both windows get the same data object, not one each. The same holds for the other chained
    // assignments, so a window that changed its data would change it for its siblings.
    known["looting-flag-info"] = known["looting-flag-tier-buff-info"] = make<LootingFlagModalData>(1);
    known["looting-pet-chest-info"] = make<LootingPetChestInfoModalData>(1);
    known["looting-zombie-info"] = make<ZombieDetailModalData>(0, 1, 7, true);
    // at(0) throws if the player has no zombie pet, which stops the whole list rather than this
    // one window.
    known["looting-zombie-sell-confirm"] =
        make<SellZombiePetConfirmData>(looting.ListLootingZombiePets().at(0)->ZombieUid);
    known["looting-pet-fuse"] = make<LootingPetFuseModalData>(looting.GetLootingPetData(looting.EquippedPetUid()));
    known["looting-player-stats-info"] =
        make<LootingPlayerStatsInfoModalData>(LootingStats{{Looting::StatType::Attack, 10}});
    // Sets the worn piece against a newly created one, and the empty callback means that nothing
    // follows from the player's choice.
    known["looting-equipment-reward"] = make<LootingEquipmentRewardModalData>(
        LootingEquipmentCostumeType::Hat, gear, looting.CreateNewLootingEquipmentData(), [] {});
    known["looting-tactical-chest-rewards"] = make<LootingTacticalChestRewardsModalData>(std::vector{1, 2, 3}, [] {});
    known["fight-select-reward"] = make<FightSelectRewardModalData>(false);
}

void AddShop(Known& known) {
    known["shop"] = make<ShopModalData>(ShopOpenType());
    known["flash-sales"] = make<FlashSaleModalData>(MoneyType::Gem, false, false);
    known["quick-iap"] = make<QuickIAPModalData>(IAPProductId::BuyShovels);
    known["shop-offer-ads"] = make<ShopAdsOffersModalData>(IAPProductId::BuySkipAds1);
    known["zombie-offer-gem"] = make<ZombieOfferGemModalData>(ResourceData(MoneyType::Gem, 10));
    // Both callbacks are empty, so whatever the visitor presses in this window, no purchase is set
    // off by them.
    known["claim-vip-coin-confirm"] = make<ShopVIPConfirmPurchaseModalData>(IAPProductId::BuyShovels, [] {}, [] {});
    known["shop-looting-box-level-up"] = make<ShopLootingBoxLevelUpModalData>("");
    known["gacha-rate-info"] = make<GachaRateModalData>(1);
    known["character-gacha-rate-info"] = make<CharacterGachaRateModalData>(5);
    known["character-list-by-rarity"] = make<CharacterListByRarityModalData>(5, RarityType::Rare);
    known["costume-show-case"] = make<CostumeShowCaseModalData>(RarityType::Rare, false);
    known["stage-chest-info"] = make<StageChestRateModalData>(2);
    known["chest-open-result"] = make<ChestOpenResultModalData>(ResourceId(ResourceType::GachaBox, 1));
    known["gacha-presenting"] = make<GachaPresentingModalData>();
}

void AddFeatures(Known& known) {
    const auto nothing = [] {};
    // Three looks of the same question share one data object, and either answer does nothing.
    known["confirm-action"] = known["confirm-action-custom"] = known["confirm-action-custom-2"] =
        make<ConfirmActionData>("Title", "Text", nothing, nothing);
    known["money-guide"] = make<MoneyGuideModalData>(MoneyType::LootingTicket);
    const ResourceRows rewards{{MoneyType::Gem, 10}, {MoneyType::PetFood, 20}};
    known["received-items"] = make<ReceivedItemsModalData>(rewards);
    known["new-stage-receive-rewards"] = make<NewStageReceiveRewardsModalData>(rewards);
    known["new-stage"] = make<NewStageModalData>(1, 2);
    // Each row of the table writes the same five keys, so the last row is the one that the windows
    // show. With an empty table there would be no entry, and the windows would be opened with
    // empty data.
    for (const LoopAdsOfferDataConfigItem& offer : Get<DataConfigManager>().GetData<LoopAdsOfferConfig>()->Data().data)
        for (const char* kind : {"arena", "extra-worker", "gem", "looting", "productive"})
            known[std::string("loop-ads-offer-") + kind] = make<LoopAdsOfferModalData>(offer, nothing, false);
    known["simple-guide"] = make<SimpleGuideModalData>(std::vector<CurrencyGuideGoToConfigItem>());
    known["vault-item"] = make<VaultItemModalData>(2);
    known["upgrades"] = make<UpgradesModalData>();
    known["current-world"] = make<CurrentWorldModalData>(false);
    known["graphic-quality"] = make<QualityGraphicModalData>(nothing);
    known["investor"] = make<InvestorModalData>(100, 1, nothing);
    known["invite-helper"] = make<InviteHelperModalData>(1, false);
    known["lifetime-battle-pass"] = make<LifeTimeBattlePassModalData>(0);
    known["interval-activity-event"] = known["interval-activity-event-info"] = known["interval-activity-sale-event"] =
        make<IntervalActivityModalData>(true);
    // The player's own record stands on both sides, so no opponent has to be found for the window.
    const Ref<PVPPlayer> fighter = Get<SaveLoadManager>().PlayerPVPArenaOperation->GetMyCurrentPlayer();
    known["pvp-arena-fight-player-info"] = make<PVPArenaPlayerInfoModalData>(fighter, fighter, true, false, false);
    known["pvp-arena-rewards"] = make<PVPArenaRewardsModalData>(PVPArenaRewardSheetType());
}

void AddEvents(Known& known) {
    // Puts each of the three games together with both looks, which gives six names from
    // "boat-breaker-1" to "slot-machine-2".
    for (const char* look : {"1", "2"})
        for (const char* game : {"boat-breaker-", "easter-egg-", "slot-machine-"})
            known[std::string(game) + look] = make<MiniEventSheetContainerModalData>(0);
    known["mini-game-leaderboard"] = make<MiniEventData>(EventId::BoatBreaker);
    known["mini-event-lucky-wheel-rate-info"] = make<MiniEventData>(EventId::BoatBreaker);
    known["zombie-hunt-event-main"] = make<MiniEventSheetContainerModalData>(0);
    // The result has one window for several catches and another for a single one, so the lists
    // hold three entries and one.
    known["zombie-hunt-result"] = make<ZombieHuntCatchResultModalData>(std::vector{1, 2, 3});
    known["zombie-hunt-result-single"] = make<ZombieHuntCatchResultModalData>(std::vector{1});
    known["zombie-hunt-event-zone"] = known["zombie-hunt-event-zone-detail"] = make<ZombieHuntZoneData>(1);
    known["rush-event-item-gate"] = make<RushEventItemGateModalData>(RushEventType::Looting);
}

void AddEventMap(Known& known) {
    // EventOfferCardModalData takes either kind of card. The windows about managers get the
    // character's card, those about renovation and profit the machine's shard; mixing them up
    // would give a window a card of the wrong type.
    const ResourceId manager(ResourceType::EventCharacterCard, 1), renovation(ResourceType::EventMachineShard, 1);
    known["event-offer-automate"] = make<EventOffersAutomateModalData>(1);
    known["event-offer-character-upgrade"] = make<EventOffersCharacterUpgradeModalData>(1);
    known["event-offer-buy-missing"] = known["event-offer-manager-level-multiplier"] =
        make<EventOfferCardModalData>(manager);
    known["event-offer-renovate-confirm"] = known["event-offer-profit-detail"] =
        known["event-offer-renovate-level-multiplier"] = make<EventOfferCardModalData>(renovation);
    known["event-offers-shop"] = make<ShopModalData>(ShopOpenType());
    known["event-offers-gacha-detail"] = make<EventOffersGachaDetailModalData>(1);
    // These packs say themselves which window shows them. The prefix is cut from its id to get the
    // key: "ui-modal-" has 9 characters, so the key begins at the tenth.
    for (const IAPProductId pack : {IAPProductId::EventOfferStarterPack, IAPProductId::EventOfferLastDayPack1}) {
        const EventOfferPackWindow window = EventOfferPackWindow::Of(pack);
        known[std::string(window.id).substr(std::string("ui-modal-").size())] = window.data;
    }
}

// The window of rank rewards has to be named first, because "event-offers-rank-rewards" also
// begins with "event-offer" and would pass the test of prefixes. It is in the other function's
// list as well, so neither list of windows contains it.
bool IsOpenedFromEventMap(const std::string& name) {
    return name != "event-offers-rank-rewards" &&
           (name.starts_with("event-offer") || name.starts_with("event-minigame"));
}

/// The rest is opened in the course of something, or elsewhere than at home.
bool IsOpenedFromHome(const std::string& name) {
    // Full names without the prefix, compared exactly. A new window that cannot be opened on its
    // own from home must be added here, or it turns up in EveryWindow by itself.
    static const std::set<std::string> others{"equipment-tier-up-presenting", "event-offers-rank-rewards",
                                              "looting-pet-fuse-present",     "looting-tactical-chest-info",
                                              "mini-game-receive-rewards",    "open-machine-ads",
                                              "pet-hatch-presenting",         "pvp-arena-battle",
                                              "pvp-arena-battle-result",      "receive-stage-rewards-mode-start",
                                              "received-fused-pet-items",     "save-load-difference-device-warning",
                                              "zombie-hunt-gameplay-main"};
    return !others.contains(name) && !IsOpenedFromEventMap(name) && !name.starts_with("world-event") &&
           !name.starts_with("live-ops");
}

// The catalogue decides what is listed, so a new window is included without any change here. If it
// has no entry in known it gets EmptyModalData; one that reads its data therefore needs an entry
// in an Add function.
std::vector<OpenableWindow> WindowsOf(bool (*isOpenedThere)(const std::string& name), const Known& known) {
    std::vector<OpenableWindow> windows;
    const std::string start = "ui-modal-";
    for (const std::string& address : engine::the<engine::Catalogue>().addresses(".xml")) {
        if (!address.starts_with(start)) continue;
        // "ui-modal-shop" becomes "shop", the form that the filters and the map use. The full
        // address is kept as the window's id.
        const std::string name = address.substr(start.size());
        if (!isOpenedThere(name)) continue;
        const auto found = known.find(name);
        windows.push_back({address, found == known.end() ? make<EmptyModalData>() : found->second});
    }
    return windows;
}

}  // namespace

// Makes new data on each call. The windows hold references to it, so it outlives the map, which is
// gone when the function returns.
std::vector<OpenableWindow> EveryWindow() {
    Known known;
    AddCharacters(known);
    AddLooting(known);
    AddShop(known);
    AddFeatures(known);
    AddEvents(known);
    return WindowsOf(IsOpenedFromHome, known);
}

// Fills the map with the event map's data alone; other windows could not pass its filter anyway.
std::vector<OpenableWindow> EveryWindowOfEventMap() {
    Known known;
    AddEventMap(known);
    return WindowsOf(IsOpenedFromEventMap, known);
}

// Takes the window by value, because the coroutine is suspended several times and a reference
// could outlive the caller's object. With an empty id it opens nothing, but still waits and closes
// what is there. The answer tells whether the window was open right after it was shown.
engine::Task<bool> Visit(OpenableWindow window, float seconds) {
    UIManager& windows = Get<UIManager>();
    if (!window.id.empty()) co_await UIManager::ShowWhenIdle(window.id, window.data);
    // Asked before the delay, since a window may close by itself during that time and would then
    // count as never opened.
    const bool isOpen = bool(windows.FindModal(window.id));
    co_await engine::delay(seconds);
    // Ends after a run of frames without a window. One that appears sets the count back to 0,
    // which the loop raises to 1, so nine more calm passes must follow before the visit is over.
    for (int calmFrames = 0; calmFrames < 10; ++calmFrames) {  // one window may follow another
        // Lets a window that is just opening or closing finish first, so that the question after
        // it is asked of a settled state.
        co_await UIManager::Idle();
        if (windows.IsOpenedAModal()) calmFrames = 0;
        if (windows.IsOpenedAModal()) co_await BaseModal<>::CloseAsync(false);
        co_await engine::nextFrame();
    }
    co_return isOpen;
}

}  // namespace Runtime
