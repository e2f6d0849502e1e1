/*
 * Builds the routes that lead to single features and runs them for the DataUtils openers. A Route
 * is put together from a scene, windows, steps and conditions, and is then handed to
 * Route::Follow. Questions such as whether the hunt is open or a pet is owned are answered while
 * the route is built, so it describes that moment; what must be judged on arrival sits in a Then
 * step. The rest finds stalls on the current map, moves the camera to them with world input held
 * back, and tells why a feature is locked.
 */
#include "app/ui/UIManager.h"
#include "app/world/IClickable.h"
#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/CurrentStage.h"
#include "core/util/StringExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/text/Format.h"
#include "events/event_offer/ui/EventOfferWindowData.h"
#include "events/mini_events/ui/MiniEventWindowData.h"
#include "events/mini_events/ui/ZombieHuntLock.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallPanel.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "looting/ui/box/LootingBoxLevelInfoModalData.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/Words.h"
#include "ui/routes/Route.h"

namespace Runtime {

using engine::make;
using engine::Ref;
using engine::Task;
using Feature = UnlockFeatureType;

namespace {

Route InLooting() { return Route::Scene(GameSceneType::LootingGame); }

bool HasBattlePet() { return !Get<SaveLoadManager>().PlayerLootingOperation->GetLootingPetsData().empty(); }

/// Crates are being opened, or a fight is on.
bool IsHeroBusy() { return Get<LootingPVPArenaEntitiesManager>().LootingStateType != LootingStateType::None; }

Task<> OfferBossFight() {
    // Asked inside the step and not in KillBoss(), because the hero may have become busy between
    // building the route and reaching this point. A busy hero gets no window.
    if (!IsHeroBusy()) co_await Route::Follow(Route::Window(ModalIds::LOOTING_FIGHT_BOSS_INFO));
}

Task<> TeachLooting() {
    co_await UIManager::Idle();
    // Clears whatever lies above the looting window, so the lesson has a free view of it. The
    // waits on both sides let window changes settle before the next step.
    WorldMessenger::Publish(UIScope{},
                            HideModalsAboveMessage(false, Get<UIManager>().FindModal(ModalIds::LOOTING_GAME)));
    co_await UIManager::Idle();
    if (IsHeroBusy())
        ConfirmActionModal::Tell(Words(LocalizeKeys::KEY_EXP_CHARACTER_DESCRIPTION));
    else if (!Get<TutorialManager>().IsShowing())
        Get<TutorialManager>().StartQuickTutorial(TutorialId::INTRODUCE_LOOTING_AFTER_LOSE);
}

Task<> SayEventIsComing() {
    Route::Warn(Words(LocalizeKeys::KEY_EVENT_IS_COMING_SOON));
    co_return;
}

Task<> SayHuntIsLocked() {
    ExplainZombieHuntLock();
    co_return;
}

Task<> SayWhenHuntBegins() {
    // Not a coroutine, unlike its neighbours: the warning is given during the call itself, and the
    // plain returns hand on a task. A co_await added here would require turning them into
    // co_return.
    const PlayerZombieHuntEventOperation& hunt = *Get<SaveLoadManager>().PlayerZombieHuntEventOperation;
    const double left = hunt.GetRemainTimeToStart();
    // With 0 or less there is no time to count down, so the general notice replaces the one that
    // names a waiting time.
    if (left <= 0) return SayEventIsComing();
    const std::string name = Words(
        LocalizeKeys::GetUnlockFeatureName(UnlockFeatureType::MiniGameEvent, hunt.VisualId(), EventId::ZombieHunt));
    Route::Warn(engine::formatText(Words(LocalizeKeys::KEY_EVENT_OFFER_WAITING_DESCRIPTION), name,
                                   StringExtensions::GetFormatedTime(left)));
    return {};
}

/// What the player must know or do before he may join the hunt. Empty when it is open to him.
Route BeforeTheHunt() {
    // The order decides which obstacle the player meets first: the unlock condition, then
    // unclaimed rewards of the previous season, then the start time. Someone who still lacks the
    // unlock hears about that even if the hunt has not begun either.
    const PlayerZombieHuntEventOperation& hunt = *Get<SaveLoadManager>().PlayerZombieHuntEventOperation;
    if (!hunt.IsReachedTheEarliestUnlockCondition()) return Route().Then(SayHuntIsLocked);
    if (!hunt.PreviousSeasonClaimedRewards())
        return Route::Window(ModalIds::MINI_EVENT_RECEIVE_REWARDS,
                             make<MiniGameLeaderboardReceiveRewardsModalData>(EventId::ZombieHunt));
    // Callers take an empty route as leave to go on. A route that holds just a Then step must
    // therefore not count as empty, or the notice would be skipped and the hunt opened.
    return hunt.IsCanShow() ? Route() : Route().Then(SayWhenHuntBegins);
}

/// None when the map that the player is on has no such stall.
Ref<engine::Object> FindStall(int stallId) {
    // The event's map has its own stalls, so the same id can mean a different stall there.
    if (CurrentPlayer::IsInEventOffer()) return CurrentStage::EventOfferStall(stallId);
    for (const Ref<Stall>& stall : Get<GameplayManager>().CurrentStalls())
        if (stall->StallId() == stallId) return &stall->object();
    return nullptr;
}

/// No drags and taps while the camera is on its way, however that ends.
class WorldInputPause {
public:
    explicit WorldInputPause(InputManager& input) : _input(&input) { _input->SetRestricted(true); }
    ~WorldInputPause() {
        // The manager may be gone by the time the camera's way ends, which is why it is held by
        // Ref and tested here.
        if (_input) _input->SetRestricted(false);
    }
    // A copy would lift the restriction at its own end while the first pause still needs it.
    WorldInputPause(const WorldInputPause&) = delete;
    WorldInputPause& operator=(const WorldInputPause&) = delete;

private:
    Ref<InputManager> _input;
};

}  // namespace

// ---- Where the features are

Route Route::Arena() { return Scene(GameSceneType::PVPArenaGame).Needs(Feature::Arena); }

Route Route::Looting() { return InLooting().Needs(Feature::Looting); }

Route Route::Vaults() { return Window(ModalIds::VAULT).Needs(Feature::Vaults); }

Route Route::Flag() { return InLooting().Open(ModalIds::LOOTING_FLAG).Needs(Feature::Flag); }

Route Route::LootingBox(int sheetIndex) {
    // Extends Looting() and not InLooting(), so the condition on the looting feature comes along.
    return Looting().Open(ModalIds::LOOTING_BOX_LEVEL_INFO, make<LootingBoxLevelInfoModalData>(sheetIndex));
}

Route Route::Tactical() {
    // The order of the Open calls matters: the equipment window comes first and the chest follows
    // it.
    return InLooting()
        .Open(ModalIds::LOOTING_TACTICAL_EQUIPMENT)
        .Open(ModalIds::LOOTING_TACTICAL_CHEST)
        .Needs(Feature::Tactical);
}

Route Route::Pet() {
    // Without a pet the pet window has nothing to show, so the chest takes its place. Pet() and
    // PetChest() call each other, and the shared HasBattlePet() test is what stops them: with a
    // pet PetChest() comes here, without one it builds its own way. Change the test in both or in
    // neither.
    return HasBattlePet() ? InLooting().Open(ModalIds::LOOTING_PET).Needs(Feature::BattlePet) : PetChest();
}

Route Route::PetChest() {
    Route way = HasBattlePet() ? Pet() : InLooting().WithoutLootingVisual().Needs(Feature::BattlePet);
    return std::move(way).Open(ModalIds::LOOTING_PET_CHEST);
}

Route Route::ZombieCollection() {
    return InLooting().Open(ModalIds::LOOTING_ZOMBIE_COLLECTION).Needs(Feature::ZombieCollection);
}

Route Route::KillBoss() { return Looting().Then(OfferBossFight); }

Route Route::ZombieHuntEventGate() {
    Route first = BeforeTheHunt();
    if (!first.IsEmpty()) return first;
    // Reached when nothing stands before the hunt. An obstacle is returned above as it is, without
    // the scene change or the event map condition.
    return InLooting().Open(ModalIds::ZOMBIE_HUNT_EVENT, make<MiniEventSheetContainerModalData>(0)).NotFromEventMap();
}

Route Route::ZombieHuntWindow(std::string modalId) {
    Route first = BeforeTheHunt();
    // Opens the window where the player stands, with no change of scene, but behind the same
    // obstacles as the gate.
    return first.IsEmpty() ? Window(std::move(modalId)) : first;
}

Route Route::RushEventGate() { return HomePopup(ModalIds::RUSH_EVENT_GATE).Needs(Feature::EventRush); }

Route Route::EventOfferGate() {
    const PlayerEventOfferOperation& event = *Get<SaveLoadManager>().PlayerEventOfferOperation;
    // A season that is entered while the last one's rewards wait would never be settled.
    if (!event.ClaimedPreviousRewards()) return HomePopup(ModalIds::EVENT_OFFER_RECEIVE_REWARDS);
    // The feature condition added below applies to the window and to the notice alike. The reward
    // window above goes without it.
    Route way = event.IsCanShow() ? HomePopup(ModalIds::EVENT_OFFER_GATE) : Route().Then(SayEventIsComing);
    return std::move(way).Needs(Feature::EventOffer);
}

Route Route::EventManager(int managerId) {
    return Scene(GameSceneType::EventOfferManager, false)
        .Open(ModalIds::EVENT_OFFER_CHARACTER_UPGRADE, make<EventOffersCharacterUpgradeModalData>(managerId));
}

Route Route::LootingLesson() {
    // With looting already on screen no scene is entered, and the lesson begins on the spot.
    Route way = Get<LootingPVPArenaEntitiesManager>().IsHaveVisual ? Route() : InLooting();
    return std::move(way).Then(TeachLooting).Needs(Feature::Looting).NotFromEventMap();
}

// The openers from here down to OpenAndTriggerLootingTut are plain functions, so the route is
// built at the moment of the call and not when the task is awaited.
Task<> DataUtils::OpenHomeAndOpenPopup(std::string modalId, Ref<IModalData> modalData) {
    return Route::Follow(Route::HomePopup(std::move(modalId), std::move(modalData)));
}
Task<> DataUtils::OpenArenaAndOpenPopup(std::string modalId, Ref<IModalData> modalData) {
    return Route::Follow(Route::ArenaPopup(std::move(modalId), std::move(modalData)));
}
Task<> DataUtils::OpenArenaAsync() { return Route::Follow(Route::Arena()); }
Task<> DataUtils::OpenLootingAsync() { return Route::Follow(Route::Looting()); }
Task<> DataUtils::OpenVaults() { return Route::Follow(Route::Vaults()); }
Task<> DataUtils::OpenFlagAsync() { return Route::Follow(Route::Flag()); }
Task<> DataUtils::OpenLootingBoxAsync(int sheetIndex) { return Route::Follow(Route::LootingBox(sheetIndex)); }
Task<> DataUtils::OpenTacticalAsync() { return Route::Follow(Route::Tactical()); }
Task<> DataUtils::OpenPetAsync() { return Route::Follow(Route::Pet()); }
Task<> DataUtils::OpenPetChestAsync() { return Route::Follow(Route::PetChest()); }
Task<> DataUtils::OpenZombieCollectionAsync() { return Route::Follow(Route::ZombieCollection()); }
Task<> DataUtils::OpenKillBossAsync() { return Route::Follow(Route::KillBoss()); }
Task<> DataUtils::OpenZombieHuntEventGateAsync() { return Route::Follow(Route::ZombieHuntEventGate()); }
Task<> DataUtils::OpenRushEventGateAsync() { return Route::Follow(Route::RushEventGate()); }
Task<> DataUtils::OpenEventOfferGateAsync() { return Route::Follow(Route::EventOfferGate()); }
Task<> DataUtils::OpenEventManager(int managerId) { return Route::Follow(Route::EventManager(managerId)); }
Task<> DataUtils::OpenAndTriggerLootingTut() { return Route::Follow(Route::LootingLesson()); }

// ---- Stalls

int Route::StallToUpgrade() {
    // Walks the ids upward from 1 and stops at the first one without a stall, so ids must have no
    // gaps. If stall 1 is at its top, the panel of 2 is inactive and 3 can still grow, the answer
    // is 3.
    for (int id = 1; const Ref<engine::Object> stall = FindStall(id); ++id) {
        const Ref<StallPanel> panel = stall->findBelow<StallPanel>(true);
        if (panel && panel->object().active() && !panel->IsAtTop()) return id;
    }
    // Also the answer when no stall qualifies, so callers that must not lead to a finished stall
    // have to check that beforehand.
    return 1;
}

Task<> DataUtils::ScrollToTarget(int targetId, bool clicked) {
    // A target below 1 names no stall, so a call with 0 ends without touching camera or input.
    const Ref<engine::Object> stall = targetId >= 1 ? FindStall(targetId) : nullptr;
    if (!stall) co_return;
    // Taken before the first wait, because the stall may be gone after it.
    const engine::vec3 position = stall->position();
    InputManager& input = Get<InputManager>();
    // Lasts until the coroutine ends, so the forced click at the bottom still happens under the
    // restriction.
    const WorldInputPause pause(input);
    engine::CancelSource way;  // whoever taps a stall meanwhile wants that one
    // Declared after the cancel source, so it is destroyed first: the handlers hold a reference to
    // that source.
    engine::Subscriptions taps;
    // Normal stalls and event stalls announce taps by different messages, and either one ends the
    // scroll.
    taps += WorldMessenger::Subscribe<StallClickMessage>(StallScope{}, [&] { way.cancel(); });
    taps += WorldMessenger::Subscribe<EventOfferStallClikcMessage>(StallScope{}, [&] { way.cancel(); });
    co_await engine::nextFrame(way.token());
    co_await input.ForceScrollToPosition(position, way.token(), -3);
    if (!clicked || !stall) co_return;  // the stage may have ended meanwhile
    // The click that follows is this function's own. The handlers that treat a stall click as the
    // player's change of mind must be gone before it.
    taps.dispose();
    // A panel that the way here has closed would stay so: it still moves.
    if (const Ref<StallPanel> panel = stall->findBelow<StallPanel>(); panel && panel->IsShowing())
        panel->ForceHidePanel();
    input.ForceClick(stall->findAbove<IClickable>());
}

Task<> DataUtils::ScrollToTargetAndOpenModal(int targetId, std::string modal, Ref<IModalData> modalData) {
    // Scrolls without clicking, so the stall's panel does not compete with the window. If the
    // stall does not exist the scroll ends at once and the window opens all the same.
    co_await ScrollToTarget(targetId, false);
    co_await Route::Follow(Route::Window(std::move(modal), std::move(modalData)));
}

// ---- What is locked

Task<> DataUtils::ShowUnlockConditionFeatureToast(UnlockFeatureType featureType, int visualId, EventId eventid) {
    constexpr const char* BLUE = "hint";
    // Kept by value, so the row does not depend on the loaded table, whose handle is a temporary
    // of this expression.
    const UnlockFeatureConfigItem row =
        (co_await Get<DataConfigManager>().Load<UnlockFeatureConfig>())->GetData(featureType);
    const std::string name = Words(LocalizeKeys::GetUnlockFeatureName(featureType, visualId, eventid));
    Route::Warn(InColor(BLUE, name) + "\n" + GetUnlockCondition(row, BLUE));
}

}  // namespace Runtime
