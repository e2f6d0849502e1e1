// Into the event's map and out of it.
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/world/VaultConfig.h"
#include "core/util/CurrentStage.h"
#include "data/operations/OfflineEarnings.h"
#include "data/operations/QuestManager.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/base/Log.h"
#include "engine/text/Format.h"
#include "gameplay/actors/staff/Staff.h"
#include "gameplay/event_offer/EventOfferFigures.h"
#include "gameplay/event_offer/EventOfferStageContainer.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/objects/CharacterGoOnPathMap.h"
#include "gameplay/objects/ThrowToEnemyPoint.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/MapManager.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"
#include "ui/common/MayInterrupt.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

// ---- Coming and going

Task<> GameplayManager::ChangeRelateToEventOffer(bool isEntering) {
    // Leaving has nothing to await: ReturnToWorld publishes a ChangeStageMessage, and the handler
    // set up in Subscribe runs the change as a task of its own.
    if (!isEntering) co_return ReturnToWorld();
    // Taken before the first await, so it stands for the session that asked. Initialize puts a new
    // _lifeTime in place, and a token fetched later could belong to that one.
    const engine::Token session = _lifeTime.token();
    const std::string cover = ActivityIds::GetEventOfferTransitionActivity(RunningEvent().VisualId());
    IsTransitioningFromWorld = true;
    QuickDeintializeCurrentMap();
    Get<AudioManager>().PlayMusic(MusicIds::TRANSITION);
    bool hasFailed = false;
    // Stays unset until the event's stage stands. EnterEventOffer cancels and replaces the stage's
    // lifetime on its way, so a token fetched earlier would already be cancelled at the check
    // below.
    engine::Token map;
    try {
        co_await WorldMessenger::PublishAsync(UIScope{}, ShowActivityMessage(cover, false));
        co_await EnterEventOffer(session);
        map = StageToken();
        co_await engine::delay(4, session);
    } catch (const engine::Cancelled&) {
        // Only the end of this manager passes the cancellation on. Any other one, such as that of
        // the stage being built, counts as a failed entry and is handled after the cover is gone.
        if (destroyToken().isCancelled()) throw;
        hasFailed = true;
    } catch (const std::exception& failure) {
        engine::log::error(std::string("the event's map can't be entered: ") + failure.what());
        hasFailed = true;
    }
    // Hidden after success and failure alike, and ahead of the session check: if that check threw
    // first, the cover would stay on the screen.
    co_await WorldMessenger::PublishAsync(UIScope{}, HideActivityMessage(cover, false));
    session.throwIfCancelled();  // a reload builds a stage of its own
    if (hasFailed) {
        RunningEvent().ExitEvent();
        co_return ReturnToWorld();
    }
    // The stage can be replaced during the delay or while the cover closes. Without this check
    // StartStageMessage would start gameplay on a stage that this call did not build.
    map.throwIfCancelled();
    Get<AudioManager>().StopMusic();
    run(Get<AudioManager>().PlaySfx(SoundIds::END_TRANSITION));
    WorldMessenger::Publish(GameplayScope{}, StartStageMessage{});
}

Task<> GameplayManager::EnterEventOffer(engine::Token session) {
    session.throwIfCancelled();
    // The old map and both quest groups are cleared before PrepareEventOfferStage, because
    // LoadEventOfferStageData calls InitQuests for the event in there.
    DeInitializeCurrentMap(true, true);
    Get<QuestManager>().ClearQuestsInGroup(QuestGroupType::StageQuests);
    Get<QuestManager>().ClearQuestsInGroup(QuestGroupType::EventOffer);
    co_await PrepareEventOfferStage();
    co_await UIManager::Idle(session);  // or the windows of home would stay
    co_await Get<UIManager>().LoadHomeEventOffer();
    // The flags drop only when all the steps above have succeeded. An exception skips this line,
    // and the caller then goes through ReturnToWorld.
    IsTransitioningFromEventOffer = IsTransitioningFromWorld = false;
}

void GameplayManager::ReturnToWorld() {
    IsTransitioningFromEventOffer = true;
    QuickDeintializeCurrentMap();
    // The destination is read from the player's own world record in the save, not from
    // _currentWorldOperation, so the player lands on the stage saved there.
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{CurrentWorldId(), world.CurrentWorldId(),
                                                                world.CurrentStageId(), false, false});
}

// The windows go first: one of them may still pay into the season. So does what had no chance to open one.
Task<> GameplayManager::LeaveEndedSeason() {
    const engine::Token session = _lifeTime.token();
    IsTransitioningFromEventOffer = true;
    // The wait can be long, so what was true when it began is asked again afterwards: whether the
    // player is still in the event and whether the season still has to be left.
    co_await engine::waitUntil(&MayInterrupt, session);
    if (!IsInEventOffer()) co_return;   // the player was quicker
    if (!RunningEvent().MustLeave()) {  // a clock that ran ahead is right again
        IsTransitioningFromEventOffer = false;
        co_return;
    }
    co_await WorldMessenger::PublishAsync(UIScope{}, HideAllModalMessage{false, 0});
    // Closing the windows takes time too, during which a reload may end the session or the player
    // may leave. Either one must stop the payment below.
    session.throwIfCancelled();
    if (!IsInEventOffer()) co_return;
    // Paid while the event is still entered, since the gain is worked out for the running season.
    // Save comes after ExitEvent, so payment and exit are written together.
    if (EventOfflineEarnings::HasAny()) EventOfflineEarnings::Pay(CalculateGoldGainInSecondEventOffer(false));
    RunningEvent().ExitEvent();
    Get<SaveLoadManager>().Save();
    ReturnToWorld();
}

// ---- Building it

Task<bool> GameplayManager::PrepareEventOfferStage() {
    // Waiting celebrations and work of the former stage are cancelled first. The fresh
    // _lifeTimeStage then keeps that cancellation from reaching the loading below.
    _nextStageCts.cancel();
    _lifeTimeStage.cancel();
    _lifeTimeStage = {};
    co_await LoadEventOfferStageData();
    const bool isFirstVisit = co_await GenerateMapEventOffer();
    // Checked only after the map's data is in place, because GenerateMapEventOffer applies the
    // season's start data before anything else.
    _shopEventOfferDailyRewardTimer->CheckAndInitialize();
    _eventOfferRankMiniGameTimer->CheckAndInitialize();
    _eventOfferDiscountMiniGameTimer->CheckAndInitialize();
    WorldMessenger::Publish(GameplayScope{}, FinishedPrepareEventOfferMessage{});
    co_return isFirstVisit;
}

Task<> GameplayManager::LoadEventOfferStageData() {
    const engine::Token token = StageToken();
    // The tables come first: InitQuests, the stats and the loop over the packs rely on them. The
    // token is checked after both loads, so an abandoned stage changes neither quests nor stats.
    co_await RunningEvent().LoadTables();
    const Ref<VaultConfig> vaults = co_await Get<DataConfigManager>().Load<VaultConfig>();
    token.throwIfCancelled();
    RunningEvent().InitQuests();
    CreateEventOfferStats(*vaults);
    // A pack's lesson kept from an earlier visit must not be taught on this one.
    _cachedShouldTutProductId = IAPProductId::None;
    _eventOfferPackTimers.clear();
    for (const EventOfferPack& pack : EventTables().packs) {
        // A pack without a duration gets no timer, so TryGetEventOfferIAPPackageTimer answers null
        // for it and its callers have to test for that.
        if (pack.duration <= 0) continue;
        // Timers are keyed by product, and emplace refuses a key that is already there. Two packs
        // with one product would have to share a timer, so loading stops with an error instead.
        if (!_eventOfferPackTimers
                 .emplace(pack.iapProductId, engine::make<EventOfferIAPPackageTimer>(pack.iapProductId))
                 .second)
            throw engine::InputError("two packs sell " + std::string(engine::enumName(pack.iapProductId)));
    }
}

Task<bool> GameplayManager::GenerateMapEventOffer() {
    const engine::Token token = StageToken();
    // The purse and the stalls' records together: a season with stalls has begun.
    const bool isFirstVisit = RunningEvent().ApplyStartData();
    CheckAndAddStallsEventOffer();
    CalculateEventOfferStalls();
    // A snapshot, not a live view: it keeps the stage last dealt with, and later scores are
    // compared with it. It must exist before the tier quests are checked, as they read it through
    // the getters and stop at an empty row.
    _eventOfferProgress = std::make_shared<EventOfferProgress>(RunningEvent().Progress());
    CheckAndUpdatePassTierEventOfferQuests();
    for (const EventOfferPack& pack : EventTables().packs)
        if (const auto timer = TryGetEventOfferIAPPackageTimer(pack.iapProductId)) timer->CheckAndInitialize();
    // Saved before the scene is searched, so the season's start data is kept even where there is
    // no place for a map.
    Get<SaveLoadManager>().Save(isFirstVisit);

    const Ref<engine::Object> place = engine::scene().findNamed(STAGE_CONTAINER);
    if (!place) co_return isFirstVisit;  // a scene without a world
    _guestId = 1;
    co_await PlaceMap(place, PrefabKeys::GetEventOfferMap(RunningEvent().VisualId()), token);
    // Once this is set, the handlers that SubscribeEventOffer wraps in onMap can run, although
    // staff and stalls are still being set up below.
    _eventOfferMap = _map.as<Runtime::EventOfferStageContainer>();
    Get<MapManager>().Initialize({});
    ShowStage(token);
    co_await SetUpPoints(token);
    co_await PlaceEventOfferStaff(token);
    co_await SetUpEventOfferStalls(token);
    // Searched after staff and stalls are done, so that parts they have added below the map are
    // initialised as well.
    for (const auto& part : _map->object().findAllBelow<IShouldInitialize>(true)) part->Initialize();
    FinishMap(MoneyType::GoldEventOffer);
    co_return isFirstVisit;
}

Task<> GameplayManager::PlaceEventOfferStaff(engine::Token token) {
    // The loop runs over a copy, because each await gives other code a chance to change or drop
    // the map's own list.
    for (const Ref<EventOfferStaffSpawnPoint>& point : std::vector(_eventOfferMap->StaffSpawnPoints())) {
        const Ref<Staff> staff = co_await point->Initialize();
        token.throwIfCancelled();
        // A spawn point may yield no staff, and a null must not get among the characters.
        if (staff) _characters.push_back(staff);
    }
}

Task<> GameplayManager::SetUpEventOfferStalls(engine::Token token) {
    // The order manager is emptied first and receives the stalls only after each one is
    // initialised. If the stage is cancelled halfway, it stays empty.
    Get<OrderProcessManager>().ResetStageData();
    const std::vector<Ref<EventOfferStall>> stalls = _eventOfferMap->Stalls();
    for (const Ref<EventOfferStall>& stall : stalls) {
        IndexPathsTo(stall->StallId());
        co_await stall->Initialize();
        token.throwIfCancelled();
    }
    Get<OrderProcessManager>().SetStageData(stalls);
}

Task<> GameplayManager::SendFirstRunners(engine::Token token) const {
    // Without a map, or with automatic runners switched off, nothing is sent. Otherwise lanes are
    // served one after another, each spawn being awaited before the next, and both lists are
    // copied because of those awaits.
    if (!_eventOfferMap || !_eventOfferMap->AutoGenerateCharacterEnemies()) co_return;
    for (const Ref<ThrowToEnemyPoint>& point : std::vector(_eventOfferMap->ThrowToEnemyPoints()))
        for (const Ref<CharacterGoOnPathMap>& lane : std::vector(point->GoPaths())) {
            if (lane->AutoSpawn()) co_await lane->SpawnCharacterAsync(false, 1);
            token.throwIfCancelled();
        }
}

// ---- What others ask

void GameplayManager::AnswerForEventOffer() {
    // The callbacks can be called after this manager is gone. Each tests the reference first and
    // then answers null or empty, so callers must expect both.
    const Ref<GameplayManager> self = this;
    CurrentStage::EventOfferStall = [self](int stallId) -> Ref<engine::Object> {
        const Ref<EventOfferStall> stall = self ? self->TryGetEventOfferStall(stallId) : nullptr;
        return stall ? &stall->object() : nullptr;
    };
    CurrentStage::EventOfferStage = [self] {
        if (!self || !self->_eventOfferMap) return std::string();
        // Tier 2 with reward 7 gives "2.7". Without a loaded map the answer is an empty string,
        // not zeros.
        return engine::formatText("{0}.{1}", self->CurrentEventOfferStageTierConfigItem().tierId,
                                  self->CurrentEventOfferStageConfigItem().rewardId);
    };
    CurrentStage::EventOfferManagerCards = [self] {
        // The other arm is a temporary, so the result is a copy of the cards and stays valid when
        // the tables change.
        return self ? EventTables().managers.cards : std::vector<EventsOfferManagersCardConfigItem>();
    };
    CurrentStage::EventOfferChests = [self] {
        return self ? EventTables().chests.chests : std::vector<EventsOfferChestsChestConfigItem>();
    };
}

Ref<EventOfferStall> GameplayManager::TryGetEventOfferStall(int stallId) const {
    // Null means either that no event map is loaded or that it has no stall with this id.
    if (_eventOfferMap)
        for (const Ref<EventOfferStall>& stall : _eventOfferMap->Stalls())
            if (stall->StallId() == stallId) return stall;
    return nullptr;
}

Ref<EventOfferIAPPackageTimer> GameplayManager::TryGetEventOfferIAPPackageTimer(IAPProductId productId) const {
    const auto found = _eventOfferPackTimers.find(productId);
    return found == _eventOfferPackTimers.end() ? nullptr : found->second;
}

const EventsOfferGeneralConfigItem& GameplayManager::EventOfferGeneralConfig() const { return EventTables().general; }
const EventsOfferMiniGameItem& GameplayManager::EventOfferMiniGameItem() const { return EventTables().miniGame; }

const EventOfferProgress::Stage& GameplayManager::CurrentEventOfferStageConfigItem() const {
    // Callers get a reference even without progress, then to an empty row. Don't keep it for long:
    // CheckAndInitTutIntroduceEventOfferNextStage replaces the snapshot it points into.
    return _eventOfferProgress ? _eventOfferProgress->reached : EmptyRow<EventOfferProgress::Stage>();
}

const EventOfferProgress::Tier& GameplayManager::CurrentEventOfferStageTierConfigItem() const {
    return _eventOfferProgress ? _eventOfferProgress->reachedTier : EmptyRow<EventOfferProgress::Tier>();
}

}  // namespace Runtime
