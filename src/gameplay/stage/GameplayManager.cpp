/*
 * Sets up and ends one session of gameplay: Initialize makes the timers, subscribes to messages,
 * fills the CurrentStage callbacks, loads the default configs and builds either the event's map or
 * a world stage. The tokens of _lifeTime stop work that would outlast the session, and Dispose
 * cancels them. In between, messages drive the object, as handlers start coroutines with run or
 * have timers check themselves again. The timers must be made before anything subscribes, because
 * handlers call them without a null test.
 */
#include "gameplay/stage/GameplayManager.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/ClockMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/LootingMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/Constants.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/CurrentStage.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/actors/staff/CharacterHelper.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/actors/staff/ExtraWorker.h"
#include "gameplay/event_offer/EventOfferStageContainer.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/ReceiveFoodPoint.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/points/WaitingPoints.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stage/Worlds.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"
#include "gameplay/timers/events/EventTimers.h"
#include "gameplay/timers/events/RushTimers.h"
#include "gameplay/timers/events/WorldEventTimer.h"
#include "gameplay/timers/features/DailyRewardTimers.h"
#include "gameplay/timers/world/StageTimers.h"

namespace Runtime {

static bool AreStallsAtTop(const GameplayManager& game) {
    const std::vector<StallConfigItem>& stalls = game.CurrentStallsConfig();
    // An empty list needs its own test, as all_of would be true for it. A stall without data
    // counts as not at the top.
    return !stalls.empty() && std::ranges::all_of(stalls, [&](const StallConfigItem& row) {
        const auto stall = game.TryGetStallData(row.stallId);
        return stall && stall->Level >= game.CurrentStallMaxLevel();
    });
}

COMPONENT(GameplayManager);

engine::Task<bool> GameplayManager::Initialize() {
    // Dispose cancels the former lifetime for good, so each session needs a fresh one before its
    // token is taken.
    _lifeTime = {};
    const engine::Token session = _lifeTime.token();
    _currentWorldOperation = Get<SaveLoadManager>().PlayerWorldOperation;
    CreateTimers();
    Subscribe();
    AnswerForStage();
    AnswerForEventOffer();
    co_await Get<OrderProcessManager>().Initialize(*this);
    _defaultConfig = (co_await Get<DataConfigManager>().Load<Runtime::DefaultConfig>())->Data();
    _templateWorldConfig = (co_await Get<DataConfigManager>().Load<Runtime::TemplateInfoWorldConfig>())->Data();
    // A session that ended while the configs loaded must neither write a new player's start to the
    // save nor build a map.
    session.throwIfCancelled();

    const SaveLoadManager& save = Get<SaveLoadManager>();
    const bool isNewPlayer = save.PlayerWorldOperation->IsNew();
    if (isNewPlayer) {
        // A new player is put on world 1, stage 1 and saved before the stage is built, so
        // PrepareStage finds a valid position.
        save.PlayerWorldOperation->SetStageId(1, 1, true);
        save.PlayerGeneralOperation->SetUserTrackingVersionId();
        Get<SaveLoadManager>().Save();
    }
    // A player who was in the event resumes there only while it can still be shown. Otherwise the
    // stage of the world is built.
    const bool isOnEventMap = IsInEventOffer() && save.PlayerEventOfferOperation->IsCanShow();
    bool isNewStage = false;
    if (isOnEventMap)
        co_await PrepareEventOfferStage();  // nobody greets there, so that it starts like a known one
    else
        isNewStage = co_await PrepareStage(isNewPlayer, {});
    for (const engine::Ref<FeatureTimer>& timer : Timers()) timer->CheckAndInitialize();
    // Reached only if nothing above threw or was cancelled, so the flag stands for a completed
    // setup.
    _inited = true;
    co_return isNewStage;
}

void GameplayManager::Dispose() {
    // Running tasks and message handlers are stopped first, so that none of them works on timers
    // or a map already being taken down.
    _lifeTime.cancel();
    _subscriptions.dispose();
    for (const engine::Ref<FeatureTimer>& timer : Timers())
        if (timer) timer->DeInitialize();
    Get<OrderProcessManager>().DeInitialize();
    DeInitializeCurrentMap(false, false);
    HoldWorldEvent(nullptr);
    _inited = false;
}

// Only cancels the tokens, which ends the waiting tasks; the orderly teardown is in Dispose.
void GameplayManager::onDestroy() {
    _lifeTime.cancel();
    _lifeTimeStage.cancel();
}

void GameplayManager::CreateTimers() {
    _boostAdsTimer = engine::make<Runtime::BoostAdsTimer>();
    _selectFavoriteFoodTimer = engine::make<Runtime::SelectFavoriteFoodTimer>();
    _inviteHelperTimer = engine::make<Runtime::InviteHelperTimer>();
    _extraWorkerTimer = engine::make<ExtraWorkerTimer>();
    _eventOfferTimer = engine::make<Runtime::EventOfferTimer>();
    _eventOfferGiveCurrencyTimer = engine::make<Runtime::EventOfferGiveCurrencyTimer>();
    _eventOfferDiscountMiniGameTimer = engine::make<Runtime::EventOfferDiscountMiniGameTimer>();
    _eventOfferRankMiniGameTimer = engine::make<Runtime::EventOfferRankMiniGameTimer>();
    _shopEventOfferDailyRewardTimer = engine::make<Runtime::ShopEventOfferDailyRewardTimer>();
    _tacticalTimer = engine::make<Runtime::TacticalTimer>();
    // The table is made anew, so timers of an earlier session don't stay in it. A type left out of
    // the loop has no timer, and TryGetRushEventTimer may answer null for it.
    _eventRushTimers = decltype(_eventRushTimers)::make();
    using enum RushEventType;
    for (const RushEventType type : {Looting, Tactical, WinArena, FeedPet, Star, EventCurrency})
        _eventRushTimers[type] = engine::make<EventRushTimer>(type);
}

// Those that start with the manager. The clock of the event's shop starts with the event's map.
std::vector<engine::Ref<FeatureTimer>> GameplayManager::Timers() const {
    std::vector<engine::Ref<FeatureTimer>> timers{_boostAdsTimer,
                                                  _selectFavoriteFoodTimer,
                                                  _eventOfferTimer,
                                                  _eventOfferGiveCurrencyTimer,
                                                  _eventOfferDiscountMiniGameTimer,
                                                  _eventOfferRankMiniGameTimer,
                                                  _inviteHelperTimer,
                                                  _extraWorkerTimer,
                                                  _tacticalTimer};
    for (const auto& [type, timer] : _eventRushTimers) timers.push_back(timer);
    return timers;
}

engine::Ref<EventRushTimer> GameplayManager::TryGetRushEventTimer(RushEventType type) const {
    // find gives a pointer to the entry or null, so a type without an entry is answered with null.
    const engine::Ref<EventRushTimer>* timer = _eventRushTimers.find(type);
    return timer ? *timer : nullptr;
}

void GameplayManager::Subscribe() {
    // run lets the handler return at once while the stage change goes on by itself, so the
    // publisher doesn't wait for it.
    _subscriptions += WorldMessenger::Subscribe<ChangeStageMessage>(
        GameplayScope{}, [this](const ChangeStageMessage& message) { run(ChangeStage(message)); });
    _subscriptions += WorldMessenger::Subscribe<StartStageMessage>(GameplayScope{}, [this] { run(StartGameplay()); });
    // Until a reload brings the next player's stage, the guests of the one before stand still and pay nobody.
    _subscriptions += WorldMessenger::Subscribe<FinishedInitPlayerDataMessage>(
        GameplayScope{}, [this] { QuickDeintializeCurrentMap(); });
    _subscriptions += WorldMessenger::Subscribe<UpdateSelectFavoriteFoodMessage>(
        GameplayScope{}, [this] { _selectFavoriteFoodTimer->CheckAndInitialize(); });
    _subscriptions += WorldMessenger::Subscribe<UpdatedUpgradeMessage>(
        DataScope{}, [this](const UpdatedUpgradeMessage& message) { OnUpgradeBought(message.Upgrade); });
    _subscriptions += WorldMessenger::Subscribe<UpdatedTacticalWatchAdsMessage>(
        LootingScope{}, [this] { _tacticalTimer->CheckAndInitialize(); });
    _subscriptions += WorldMessenger::Subscribe<ClockJumpedMessage>(DataScope{}, [this] {
        // Running timers have counted by the old clock, so each has to compare itself with the new
        // time.
        for (const engine::Ref<FeatureTimer>& timer : Timers()) timer->CheckAndInitialize();
        // The timers of the packs aren't part of Timers() and are walked separately. The copy
        // keeps the loop valid if a check changes the table.
        for (const auto& [product, timer] : std::map(_eventOfferPackTimers)) timer->CheckAndInitialize();
    });
    SubscribeEventOffer();
    SubscribeHelpers();
}

void GameplayManager::AnswerForStage() {
    // The callbacks belong to CurrentStage and can outlive this manager, so each tests the
    // reference and falls back to false, zero or an empty list.
    const engine::Ref<GameplayManager> self = this;
    CurrentStage::IsEventWorld = [self] { return self && self->IsInEventWorld(); };
    CurrentStage::Quests = [self] { return self ? self->_currentStageQuestConfig : std::vector<QuestConfigItem>(); };
    CurrentStage::UpgradeIds = [self] {
        std::vector<int> ids;
        if (self)
            for (const StageUpgradeConfigItem& upgrade : self->_currentUpgradeConfigs) ids.push_back(upgrade.upgradeId);
        return ids;
    };
    CurrentStage::IsLastOfAll = [self] {
        // Neither in an event's world, nor while the stage of the player before still stands.
        return self && self->_currentWorldOperation == Get<SaveLoadManager>().PlayerWorldOperation &&
               self->CurrentStageIsFinal() && !HasWorldAfter(self->CurrentWorldId());
    };
    // Worked out at each call from the current configs and stall data, so the answer follows a
    // level-up or a change of stage without being told.
    CurrentStage::AreStallsAtTop = [self] { return self && AreStallsAtTop(*self); };
    CurrentStage::UnitToGivingGold = [self] { return self ? self->CalculateUnitToGivingGold() : engine::BigInt(); };
    CurrentStage::UnitToGivingGoldEventMiniGame = [self] {
        return self ? self->CalculateUnitToGivingGoldEventMiniGame() : engine::BigInt();
    };
    CurrentStage::HighestProfitPerSecondStallId = [self] {
        // 0 stands for no stall here, so callers must not take it for an id.
        return self ? self->GetHighestProfitPerSecondStallId() : 0;
    };
}

}  // namespace Runtime
