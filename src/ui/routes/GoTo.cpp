/*
 * Works out where to take the player for a currency, a quest or a purchase he cannot pay, and
 * takes him there. The tables turn an enum value, together with the current map and stage, into a
 * Route, and the DataUtils functions at the end pass it to Go. An empty route means there is
 * nowhere to go at present, which is what CanGoTo reports. Since CanGoTo builds a route just to
 * look at it, building must have no visible effect: whatever acts belongs in a Then step.
 */
#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/types/TypeExtensions.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/CurrentStage.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/events/IPlayerMiniGameEventOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/task/Scheduler.h"
#include "events/event_offer/ui/EventOfferWindowData.h"
#include "events/mini_events/ui/MiniEventWindowData.h"
#include "features/passes/LifeTimeBattlePassModalData.h"
#include "gameplay/points/StaffSpawnPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/NewBox.h"
#include "looting/ui/box/LootingBoxLevelInfoModalData.h"
#include "pvp/ui/ArenaWindowData.h"
#include "shop/ui/OfferWindowData.h"
#include "ui/home/road/CurrentWorldModalData.h"
#include "ui/routes/MoneyGuideModalData.h"
#include "ui/routes/Route.h"
#include "ui/upgrades/UpgradesModal.h"

namespace Runtime {
namespace {

using engine::make;
using engine::Task;
using Feature = UnlockFeatureType;
using enum GameSceneType;

bool IsOnEventMap() { return CurrentPlayer::IsInEventOffer(); }

// ---- Places that several tables name

Route Scene(GameSceneType scene) { return Route::Scene(scene); }
// Empty on the main map, so CanGoTo answers false there for a way built from this.
Route OnlyOnEventMap(GameSceneType scene) { return IsOnEventMap() ? Scene(scene) : Route(); }
/// A window of the main map's home screen.
Route AtHome(Feature feature, const char* modalId) {
    return Route::HomePopup(modalId).Needs(feature).NotFromEventMap();
}
Route InScene(Feature feature, GameSceneType scene) { return Scene(scene).Needs(feature).NotFromEventMap(); }
Route ArenaRewards(PVPArenaRewardSheetType sheet) {
    return Route::ArenaPopup(ModalIds::PVP_ARENA_REWARDS, make<PVPArenaRewardsModalData>(sheet))
        .Needs(Feature::Arena)
        .NotFromEventMap();
}
/// The first visit of a day brings new tasks, and a window that shows the old ones is closed for them.
Task<> OpenArenaTasks() {
    // A function and not a stored value, because the player may leave the arena during the wait.
    const auto isInArena = [] { return Get<UIManager>().CurrentGameSceneType == PVPArenaGame; };
    // Having left the arena also counts as settled. Otherwise the wait would go on for a player
    // who no longer wants the tasks.
    const auto isSettled = [isInArena] {
        return !isInArena() || !Get<SaveLoadManager>().PlayerPVPArenaOperation->ShouldUpdateDaily();
    };
    co_await engine::waitUntil(isSettled, Get<UIManager>().destroyToken());
    // The wait can end for either reason, so the place is checked again: the window belongs to the
    // arena alone.
    if (isInArena()) co_await Route::Follow(Route::Window(ModalIds::PVP_ARENA_MASTER_REWARDS_INFO));
}
/// The player leaves stages there, which must not happen behind the event's map.
Route WorldMap() {
    return Route::HomePopup(ModalIds::CURRENT_WORLD, make<CurrentWorldModalData>(false)).NotFromEventMap();
}

/// Windows that are open must first make way.
Route ToStalls() {
    // With no window open the route stays empty, and the steps added by the callers run on the
    // stage as it is.
    return Get<UIManager>().IsOpenedAModal() ? Scene(IsOnEventMap() ? EventOfferDefault : DefaultGame) : Route();
}
Route ToStall(int stallId) {
    // Keeps the id and not the stall. ScrollToTarget looks the stall up when the step runs, after
    // a possible change of scene.
    return ToStalls().Then([stallId] { return DataUtils::ScrollToTarget(stallId, true); });
}

/// One whose upgrade is bought already waits in a crate.
Route ToHire(int characterId) {
    // Without a stage there are no crates to search, and the upgrades window below is the answer.
    if (const engine::Ref<StageContainer>& stage = Get<GameplayManager>().StageContainer())
        for (const engine::Ref<StaffSpawnPoint>& point : stage->StaffSpawnPoints())
            if (const engine::Ref<NewBox> crate = point->Crate(); crate && point->CharacterId() == characterId)
                return ToStalls().Then([crate] {
                    // Runs when the step is reached, so merely building the route does not call
                    // the player.
                    crate->CallPlayer();
                    // The empty token means that a tap on a stall does not stop this scroll,
                    // unlike the one in ScrollToTarget.
                    return Get<InputManager>().ForceScrollToPosition(crate->object().position(), {}, -3);
                });
    // The quest type goes along with the number, since the same window data also carries upgrade
    // ids, as in ToUpgrade.
    return Route::HomePopup(ModalIds::UPGRADES, make<UpgradesModalData>(characterId, QuestType::HireStaff));
}

Route StarGuide() {
    // These must be ways that lead to a real place. ByLevelUpStar or ByOpenBox would end at this
    // guide again, since ToEarn sends both here.
    const std::vector<CurrencyGuideGoToConfigItem> ways{{GoToType::LevelUpStall},
                                                        {GoToType::JoiningEventLevelUpStallsInEvent}};
    return Route::Window(ModalIds::SIMPLE_GUIDE, make<SimpleGuideModalData>(ways));
}

// ---- Where a currency is earned

Route ToShop(MoneyType moneyType) {
    // The event's map has its own shop scenes for gems and ad tickets. Event currencies have a
    // place just there, so on the main map their route is empty.
    switch (moneyType) {
        case MoneyType::Gem:
            return IsOnEventMap() ? Scene(EventOfferShopFocusGem) : InScene(Feature::Shop, ShopPanelBuyGem);
        case MoneyType::SkipAds:
            return IsOnEventMap() ? Scene(EventOfferShopFocusSkipAds) : InScene(Feature::Shop, ShopPanelBuySkipAds);
        case MoneyType::EventCurrency:
        case MoneyType::EventsOfferPlayCoin:  // they stand next to each other
            return OnlyOnEventMap(EventOfferShopFocusEventCurrency);
        default:
            return InScene(Feature::Shop, ShopPanelBuyNormal).NotFromEventMap();
    }
}

Route ToEarn(MoneyType moneyType, GoToType type) {
    using enum GoToType;
    // The currency matters for AcquireCurrencyShop alone; the other cases go by the type. That is
    // why ToQuest can pass MoneyType::None for a stage event.
    switch (type) {
        case ClaimHours:
            return AtHome(Feature::ClaimHours, ModalIds::CLAIM_HOURS);
        case PurchasingSpecialOffer:
            return AtHome(Feature::HiddenStash, ModalIds::HIDDEN_STASH);
        case LuckyWheel:
            return AtHome(Feature::LuckyWheel, ModalIds::LUCKY_WHEEL);
        case LoggingDaily:
            return AtHome(Feature::OnlineStreak, ModalIds::ONLINE_STREAK);
        case AcquireChests:
            return AtHome(Feature::Looting, ModalIds::CHEST_STORAGE);
        case CompleteBattlePass:
            return AtHome(Feature::BattlePass, ModalIds::BATTLE_PASS);
        case DailyTasks:
            return AtHome(Feature::DailyTasks, ModalIds::DAILY_TASKS);
        case BunkerClub:
            // Built without AtHome, because this window is not barred from the event's map as the
            // others above are.
            return Route::HomePopup(ModalIds::SHOP_OFFER_BUNKER_CLUB).Needs(Feature::BunkerClub);
        case ByCompleteAchievementQuest:
            return Route::HomePopup(ModalIds::LIFETIME_BATTLE_PASS, make<LifeTimeBattlePassModalData>(0));

        case PassingLocations:
            // After the very last stage no location is left to pass, so the way is empty.
            return CurrentStage::IsLastOfAll() ? Route() : WorldMap();
        case CompleteQuests:
            return OnlyOnEventMap(EventOfferDefault);
        case LevelUpStall:
            // StallToUpgrade falls back to 1 when nothing can grow, which would lead to a finished
            // stall. On the main map the test for stalls at their top prevents that by giving an
            // empty route; on the event's map it is not asked.
            return IsOnEventMap() || !CurrentStage::AreStallsAtTop() ? ToStall(Route::StallToUpgrade()) : Route();
        case ByLevelUpStar:
        case ByOpenBox:
            return StarGuide();

        case AcquireCurrencyShop:
            return ToShop(moneyType);
        case AcquireRepeatOffer:
            return InScene(Feature::Looting, ShopPanelLoopOffer);
        case AcquireArenaOffer:
            return InScene(Feature::Arena, ShopPanelArenaOffer);
        case ByPurchase:
            return Scene(ShopPanelSpecialOffer);

        case DefeatingZombies:
            return Route::Looting().NotFromEventMap();
        case ByBurningSkins:
        case ByLootingGear:
            return Route::LootingLesson();
        case ByLevelUpTactical:
            return Route::Tactical();
        case ByLevelUpPet:
            return Route::Pet();
        case SellZombie:
            return Route::ZombieCollection();

        case DefeatingOtherPlayers:
            return Route::Arena().NotFromEventMap();
        case CollectFamePoints:
            // The tasks are a step and not a window of the route, because they may have to wait
            // for the day's update after arrival.
            return Route::Arena().NotFromEventMap().Then(OpenArenaTasks);
        case TopRankDaily:
            return ArenaRewards(PVPArenaRewardSheetType::Daily);
        case TopRankSeasonly:
            return ArenaRewards(PVPArenaRewardSheetType::Seaonly);

        case TopRankEvents:
        case CompleteStageEvents:
        case JoiningEventLevelUpStallsInEvent:
            // On the event's map the player is led straight to a stall he can raise. From
            // elsewhere he first has to pass the gate, with its checks for old rewards and for a
            // running event.
            return IsOnEventMap() ? ToStall(Route::StallToUpgrade()) : Route::EventOfferGate();
        case TopRushEvent:
        case ByCompleteRushStarEvent:
        case ByCompleteRushEventCurrencyEvent:
            return Route::RushEventGate().NotFromEventMap();
        case BuyInZombieHuntShop:
            // The hunt's shop and quests share the obstacles of its gate, so before the hunt opens
            // this gives the notice or the reward window instead.
            return Route::ZombieHuntWindow(ModalIds::ZOMBIE_HUNT_EVENT_SHOP);
        case FinishZombieHuntTasks:
            return Route::ZombieHuntWindow(ModalIds::ZOMBIE_HUNT_QUESTS);
        default:
            // A type without a case ends up here, and CanGoTo then answers false for it.
            return {};
    }
}

// ---- Where it is spent

/// Its window may be open below this one.
Task<> BackToTheHunt() {
    // Lets window changes finish first, so the search below sees a settled set of windows.
    co_await UIManager::Idle();
    const engine::Ref<engine::Modal> hunt = Get<UIManager>().FindModal(ModalIds::ZOMBIE_HUNT_EVENT);
    // With no hunt window to return to, the gate is taken instead, along with its checks.
    if (!hunt) co_return co_await DataUtils::OpenZombieHuntEventGateAsync();
    // The hunt's window is kept and the ones above it are closed, so the player finds it as he
    // left it.
    WorldMessenger::Publish(UIScope{}, HideModalsAboveMessage(false, hunt));
}

/// Of several events that run at once, the last one's: its window would replace the others.
Route ToMiniEventWheel() {
    constexpr int WHEEL_TAB = 1;
    // Stays empty when none of the events can be shown.
    Route route;
    for (const EventId eventId : EventIdExtenstions::GetYearlyEventIds()) {
        const auto event = Get<SaveLoadManager>().GetMiniGameEventOperation(eventId);
        if (event->IsCanShow())
            route = Route::HomePopup(ModalIds::GetMiniEventModal(eventId, event->VisualId()),
                                     make<MiniEventSheetContainerModalData>(WHEEL_TAB));
    }
    return route;
}

Route ToSpend(MoneyType moneyType) {
    using enum MoneyType;
    switch (moneyType) {
        case Gem:
            // The counterpart of ToShop, which leads to where gems are bought. Here the player
            // already has them and is taken to another section of the shop.
            return Scene(IsOnEventMap() ? EventOfferShopFocusEventCurrency : ShopPanelBuyNormal);
        case VipCoin:
            return Scene(ShopPanelSpecialOffer);
        case SkinTicket:
            return Route::HomePopup(ModalIds::PLAYER_INFO);
        case LuckyWheelSpin:
            return Route::HomePopup(ModalIds::LUCKY_WHEEL).Needs(Feature::LuckyWheel);
        case TacticalTicket:
            return Route::Tactical();
        case LootingTicket:
            return Route::Looting();
        // Tickets are spent at the chest, whereas PetBone below leads to the pet itself. For a
        // player without a pet both end at the chest, because Pet() falls back to it.
        case PetTicket:
            return Route::PetChest();
        case PetBone:
            return Route::Pet();
        case Thread:
        case GoldThread:
            return Route::Flag();
        case CharmCoin:
            return Route::LootingBox(LootingBoxLevelInfoModalData::CHARM_SHEET);
        case ZombieFood:
            return Route::ZombieCollection();
        case PVPTicker:
            return Route::Arena();
        case RushEventCoin:
            return Route::RushEventGate();
        case ZombieSerum:
            return Route::ZombieHuntWindow(ModalIds::ZOMBIE_HUNT_EVENT_SHOP);
        case ZombieHuntTicket:
        case ZombieHuntSlowTicket:
            // Whether the hunt's window is open is found out when the step runs. The route itself
            // is not empty, so Go has something to follow in either case.
            return Route().Then(BackToTheHunt);
        case MiniEventLuckyWheelSpin:
            return ToMiniEventWheel();
        case EventCurrency:
            return Scene(EventOfferManager);
        case EventsOfferPlayCoin:
            return Scene(EventOfferPlayMiniGame);
        default:
            return {};
    }
}

/// Where a purchase that lacks this currency can be made good at once.
Route ToBuyAtOnce(MoneyType moneyType) {
    // Other currencies than these two give an empty route, which makes TriggerGoToLackResource
    // fall back to the guide.
    if (moneyType == MoneyType::LootingTicket)
        return Route::Window(ModalIds::QUICK_IAP, make<QuickIAPModalData>(IAPProductId::BuyShovels));
    return moneyType == MoneyType::Gem ? ToShop(moneyType) : Route();
}

// ---- Where a quest is advanced

Route ToSpendForQuest(MoneyType moneyType) {
    // Not interchangeable with ToSpend: Gem leads to the main shop even from the event's map,
    // LootingTicket enters the scene without the feature condition of Route::Looting(), and
    // PetFood has a case just here.
    switch (moneyType) {
        case MoneyType::Gem:
            return Scene(ShopPanelBuyNormal);
        case MoneyType::PetFood:
            return Route::Pet();
        case MoneyType::TacticalTicket:
            return Route::Tactical();
        case MoneyType::LootingTicket:
            return Scene(LootingGame);
        case MoneyType::PetTicket:
            return Route::PetChest();
        default:
            return {};
    }
}

Route ToUpgrade(int upgradeId) {
    constexpr int HOTEL_UPGRADE = 22;
    // In stage 4 of world 1 a quest without an upgrade id means the hotel's: 0 becomes 22 there,
    // while 5 stays 5. On other stages 0 is passed on unchanged.
    if (upgradeId == 0 && CurrentPlayer::WorldId() == 1 && CurrentPlayer::StageId() == 4) upgradeId = HOTEL_UPGRADE;
    return Route::Window(ModalIds::UPGRADES, make<UpgradesModalData>(upgradeId, QuestType::UnlockUpgrade));
}

Task<> AskForHelper() {
    WorldMessenger::Publish(UIScope{}, OpenInviteHelperModalMessage{});
    co_return;
}

int ManagerOf(int stallId) {
    // Finds the card whose profit bonus is aimed at this stall. The first match wins, and 0 means
    // that no card serves it.
    for (const EventsOfferManagersCardConfigItem& card : CurrentStage::EventOfferManagerCards())
        if (card.type == EventOfferCardBuffType::BonusProfitStation && card.buffProfitTargetId == stallId)
            return card.id;
    return 0;
}

Route ToAutomate(int stallId) {
    // Stalls are automated on the event's map, so from elsewhere the player is led to the gate and
    // no further.
    if (!IsOnEventMap()) return Route::EventOfferGate();
    // The manager is looked up when the step runs, not while the route is built. The stall id is
    // captured by value, since this function has returned by then.
    const auto open = [stallId] {
        return DataUtils::ScrollToTargetAndOpenModal(stallId, ModalIds::EVENT_OFFER_AUTOMATE,
                                                     make<EventOffersAutomateModalData>(ManagerOf(stallId)));
    };
    return Route().Then(open);
}

bool IsAnyStallOpen() {
    // Stall 1 stands for the whole main map: missing data or level 0 means that nothing is open
    // yet. On the event's map the answer is true regardless of it.
    const auto first = Get<SaveLoadManager>().PlayerWorldOperation->TryGetStallData(1);
    return IsOnEventMap() || (first && first->Level > 0);
}

/// None for quests that have no place of their own: playing on advances them.
std::optional<Route> ToQuest(QuestType type, int targetId) {
    using enum QuestType;
    // What targetId means depends on the type: a stall for UnlockStall, a character for HireStaff,
    // an upgrade for UnlockUpgrade, a currency for SpendMoney, a manager for
    // UpgradeEventCardToLevel. Many cases ignore it.
    switch (type) {
        case UnlockStall:
        case UpgradeStallToLevel:
            return ToStall(targetId);
        case UpgradeStall:
            return ToStall(Route::StallToUpgrade());
        case SellFood:
        case ServeCustomer:
            // With a stall open, food is sold by playing on, so there is no route. Without one,
            // the player is taken to stall 1, as nothing can be served before it opens.
            return IsAnyStallOpen() ? std::nullopt : std::optional(ToStall(1));
        case HireStaff:
            return ToHire(targetId);
        case UnlockUpgrade:
            return ToUpgrade(targetId);
        case FinishMap:
        case UnlockNewWorld:
        case PassWorld:
            return WorldMap();
        case GetStar:
            return StarGuide();
        case InviteHelper:
        case ExtendInviteHelper:
            return Route().Then(AskForHelper).NotFromEventMap();
        case UpgradeVault:
        case UnlockVault:
            return Route::Vaults();
        case SpinWheel:
            return Route::HomePopup(ModalIds::LUCKY_WHEEL).Needs(Feature::LuckyWheel);
        case Purchase:
            return Scene(ShopPanelSpecialOffer);
        case SpendMoney:
            // The target carries the number of a MoneyType. One that has no case in
            // ToSpendForQuest gives an empty route.
            return ToSpendForQuest(MoneyType(targetId));

        case OpenGacha:
        case OpenCostume:
            return Route::HomePopup(ModalIds::CHEST_STORAGE);
        case SalvageItem:
        case UpgradeItemToLevel:
            return Scene(CharacterPanel).Needs(Feature::Equipments);
        case UpgradeCharacterLevel:
        case UpgradeCharacterFamilyLevel:
        case CollectCharacter:
        case CollectCharacterFamily:
            return Route::Window(ModalIds::PLAYER_INFO);

        case Looting:
        case UnlockFullSetLootingSkin:
            return Route::Looting();
        case KillBoss:
            return Route::KillBoss();
        case LevelUpLootingBoxToLevel:
            return Route::LootingBox(LootingBoxLevelInfoModalData::BOX_SHEET);
        case LevelUpCharmBoxLevel:
            return Route::LootingBox(LootingBoxLevelInfoModalData::CHARM_SHEET);
        case FeedPet:
        case UpgradePetToLevel:
            return Route::Pet();
        case DrawTactical:
        case LevelUpTacticalBoxLevel:
            return Route::Tactical();
        case FeedZombie:
        case SellZombie:
            return Route::ZombieCollection();
        case FightArena:
        case WinArena:
        case WinArenaStreak:
        case ReachedArena:
            return Route::Arena();

        case FinishStageEvent:
        case PassTierOneEventOffer:
        case PassTierTwoEventOffer:
            // Uses the way of the currency table, so stage quests and stage rewards lead to the
            // same place: a stall on the event's map, the gate elsewhere.
            return ToEarn(MoneyType::None, GoToType::CompleteStageEvents);
        case AutomateStall:
            return ToAutomate(targetId);
        case GetEventCurrency:
            return Scene(EventOfferShop);
        case UpgradeEventCard:
        case SpendEventCurrency:
            return Scene(EventOfferManager);
        case UpgradeEventCardToLevel:
            // This quest names its manager, so his upgrade window opens at once. The two above
            // stop at the managers' scene.
            return Route::EventManager(targetId);
        case Renovate:
            return Scene(EventOfferRenovate);
        case PlayMiniEventOfferGame:
            return Scene(EventOfferPlayMiniGame);
        default:
            return std::nullopt;
    }
}

// Starts the route and returns without waiting for its end, so callers must not count on the
// player having arrived. The route is taken by value and moved, because it has to outlive the
// caller.
void Go(Route route) { run(Route::Follow(std::move(route))); }

}  // namespace

void DataUtils::TriggerGoTo(MoneyType moneyType, GoToType gotoType) { Go(ToEarn(moneyType, gotoType)); }

// Asks the same table that TriggerGoTo uses, so the two agree as long as the state is unchanged.
// PassingLocations on the last stage, for example, gives false.
bool DataUtils::CanGoTo(MoneyType moneyType, GoToType gotoType) { return !ToEarn(moneyType, gotoType).IsEmpty(); }

void DataUtils::TriggerGoToUse(MoneyType moneyType) { Go(ToSpend(moneyType)); }

void DataUtils::TriggerGoToLackResource(MoneyType moneyType, bool direct) {
    SaveLoadManager& player = Get<SaveLoadManager>();
    // The sale is asked for first because it outranks the other offers: then comes an immediate
    // purchase if direct is set, and finally the guide to ways of earning.
    const TriggerAnswer sale = player.PlayerShopOperation->CheckAndTriggerFlashSale(moneyType, false, false);
    if (sale.IsJustTriggered) player.Save();

    Route offer;
    // A sale that was already running is enough here, whereas CheckTriggerAndDisplayFlashSale
    // shows such a one on request only.
    if (sale.IsTriggered)
        offer = Route::Window(ModalIds::FLASH_SALE, make<FlashSaleModalData>(moneyType, false, false));
    // The test for an empty offer keeps a sale from being replaced. Without a sale and with direct
    // set, LootingTicket gives the quick purchase, while Thread stays empty and ends at the guide.
    if (direct && offer.IsEmpty()) offer = ToBuyAtOnce(moneyType);
    Go(offer.IsEmpty() ? Route::Window(ModalIds::MONEY_GUIDE, make<MoneyGuideModalData>(moneyType)) : offer);
}

void DataUtils::TriggerGoToQuest(QuestType type, int targetId, const engine::BigInt& requiredNumber,
                                 bool shouldShowToast) {
    // No value means that the quest has no place, and the toast then carries its description if
    // the caller wants one. SellFood with an open stall warns without moving the player;
    // UpgradeEventCardToLevel does both.
    const std::optional<Route> route = ToQuest(type, targetId);
    if (route) Go(*route);
    // The manager's window doesn't say which level is asked for.
    if (shouldShowToast && (!route || type == QuestType::UpgradeEventCardToLevel))
        Route::Warn(GetQuestDescription(type, targetId, requiredNumber));
}

}  // namespace Runtime
