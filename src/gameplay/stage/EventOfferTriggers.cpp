// What the event's stages, levels and cards set off: packs, the mini-game's extras, lessons and celebrations.
#include <set>

#include "app/ui/UIManager.h"
#include "app/world/InputManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/SceneMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/ShopMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/tracking/FirebaseEvents.h"
#include "core/util/Constants.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/QuestManager.h"
#include "events/event_offer/ui/EventOfferWindowData.h"
#include "gameplay/event_offer/EventOfferFigures.h"
#include "gameplay/event_offer/EventOfferStageContainer.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/MayInterrupt.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

namespace {

// Product 7 has lesson 1007. This lets the record of completed tutorials also tell which packs
// were introduced.
TutorialId LessonOfPack(IAPProductId productId) { return TutorialId(int(productId) + 1000); }

bool WasTaught(TutorialId lesson) {
    return Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedTutorialId(lesson);
}

/// False when it is known already, or can't be taught now.
bool TeachOnce(TutorialId lesson) {
    TutorialManager& tutorials = Get<TutorialManager>();
    if (WasTaught(lesson) || tutorials.IsShowing()) return false;
    // This only starts the lesson and doesn't mark it as completed, so true means that it is on
    // the screen, not that it is known.
    tutorials.SetupTutorialSteps({int(lesson)});
    tutorials.TurnOnTutorial();
    return true;
}

/// Only the newest: a finger that stays on a stall's button passes the level of an offer and that of its reminder.
Task<> OpenOnceFree(IAPProductId pack) {
    // One object serves all packs, so a request for a second pack also takes the place of a first
    // one that is still waiting.
    static engine::Runs offers;
    const engine::Token stage = Get<GameplayManager>().StageToken();
    co_await offers.begin(stage);
    co_await engine::waitUntil([] { return IsPlayerFree(); }, stage);
    // Asked again after the wait, in which the pack may have been bought or have stopped being on
    // offer.
    if (RunningEvent().CanShowOfferBasedOnBuyTimeAndUnlockCondition(pack)) EventOfferPackWindow::Of(pack).Open();
}

/// Answers whether the pack has had its say about this level.
bool PresentPackAtLevel(const EventOfferPack& pack, int stallId, int level) {
    const TutorialId lesson = LessonOfPack(pack.iapProductId);
    const bool isItsLevel = pack.unlockStallId == stallId && pack.unlockStallLevel == level;
    // A segment pack without an unlock stall is due at every level of every stall, which is why
    // its popup needs a limit of its own further down.
    const bool isDue = isItsLevel || (pack.isSegment && pack.unlockStallId == 0);
    // The lesson goes before the popup. If it is known already or another tutorial is showing, the
    // code falls through and the pack may still open as a window.
    if (isDue && pack.shouldForceTuts && TeachOnce(lesson)) return true;
    const bool popsUp = isDue && pack.shouldPopup;
    // Take a pack without a forced lesson that pops up at stall 2, level 10, with a reminder at
    // level 25. Level 10 opens it, level 11 returns false here, and level 25 opens it again.
    if (!popsUp && (pack.remindStallId != stallId || pack.remindStallLevel != level)) return false;
    if (popsUp && pack.isSegment) {  // only once
        // For these packs the lesson's record doubles as the mark that the popup was shown. It is
        // set before the window is requested, so the next level-up finds it.
        if (WasTaught(lesson)) return true;
        Get<SaveLoadManager>().PlayerTrackingOperation->CompleteTutorialId(lesson, false);
    }
    run(OpenOnceFree(pack.iapProductId));
    return true;
}

// The lower end is left out and the upper one included: from 3 to 5 logs stages 4 and 5. All tiers
// are walked, because a jump may cross from one into the next.
void LogStagesBetween(int from, int to) {
    const PlayerEventOfferOperation& event = RunningEvent();
    for (const auto& tier : event.Tables().stageRewards.GetSuitableAdaptiveTierItem(event.AdaptiveDataId()).tiers)
        for (const EventOfferProgress::Stage& stage : tier.rewards)
            if (stage.rewardId > from && stage.rewardId <= to)
                event.Log(FirebaseEvents::EVENT_STAGE, {{"tier", tier.tierId}, {"stage", stage.rewardId}});
}

Task<> ClearTheView() {
    return WorldMessenger::PublishAsync(UIScope{}, GameSceneChangedMessage{GameSceneType::EventOfferDefault, true});
}

}  // namespace

void GameplayManager::SubscribeEventOffer() {
    // Not wrapped in onMap like the rest, since this message has to arrive while no event map is
    // loaded.
    _subscriptions += WorldMessenger::Subscribe<ChangeToEventOfferMessage>(
        GameplayScope{}, [this](const ChangeToEventOfferMessage& m) { run(ChangeRelateToEventOffer(m.Entering)); });
    // Cards and packs are granted outside the map, too, where nothing of it is loaded.
    const auto onMap = [this]<class Message>(auto scope, Message, auto handler) {
        // The Message argument serves only to name the type. The handler is copied into the
        // subscription, and the test for the map runs at each delivery, so one subscription lasts
        // over many visits.
        _subscriptions += WorldMessenger::Subscribe<Message>(scope, [this, handler](const Message& message) {
            if (IsInEventOffer() && _eventOfferMap) handler(message);
        });
    };
    const EventOfferScope event;
    onMap(event, EventOfferUpdatedManagerMessage{}, [this](const auto&) { CalculateEventOfferStalls(); });
    onMap(event, EventOfferUpdatedRenovateMessage{}, [this](const auto& m) { CalculateEventOfferStall(m.RenovateId); });
    onMap(event, UpdateTriggeredIAPPackageStateMessage{}, [this](const auto& m) { CheckPackTimers(m.ProductId); });
    onMap(event, EventOfferTriggerTutBoostProfitMessage{}, [this](const auto& m) { run(ShowBoostedStalls(m)); });
    onMap(event, EventOfferTriggerTutAutomateMessage{},
          [this](const auto& m) { run(ShowAutomatingManager(m.TargetId)); });
    // The token is fetched when the icon arrives, so the lesson waits on the same source as the
    // celebration, and reaching a further stage cancels both.
    onMap(event, EventOfferNextStageFlyIconReachedTargetMessage{},
          [this](const auto&) { run(TeachNextStage(_nextStageCts.token())); });
    onMap(event, EventOfferMiniGameDiscountUpdateMessage{},
          [this](const auto&) { _eventOfferDiscountMiniGameTimer->CheckAndInitialize(); });
    onMap(event, EventOfferMiniGameRankUpdateMessage{},
          [this](const auto&) { _eventOfferRankMiniGameTimer->CheckAndInitialize(); });
    onMap(DataScope{}, EventOfferUpdatedShopDailyRewardMessage{},
          [this](const auto&) { _shopEventOfferDailyRewardTimer->CheckAndInitialize(); });
    onMap(event, UpdatedStallLevelMessage{}, [this](const UpdatedStallLevelMessage& m) {
        // Packs come before the mini-game. The stage is passed as 0 because a level-up is to match
        // rows that name a stall.
        CheckAndInitTutIntroduceEventOfferPackage(m.StallId, m.Level);
        CheckAndTriggerMiniGame(m.StallId, m.Level, 0);
    });
    onMap(DataScope{}, UpdatedResourceMessage{}, [this](const UpdatedResourceMessage& m) {
        // Messages come for each resource, and only two matter here: play coins may call for the
        // mini-game's lesson, and the rank currency may complete a stage.
        if (m.ResourceId == MoneyType::EventsOfferPlayCoin) CheckAndInitTutEventOfferPlayCoin();
        if (m.ResourceId == MoneyType::EventRankCurrency) CheckAndInitTutIntroduceEventOfferNextStage();
    });
}

// ---- Packs

void GameplayManager::CheckPackTimers(IAPProductId ofSlotWith) const {
    // A change to one pack can matter to the others of its slot, so all of them are checked. Those
    // without a timer are passed over.
    const int slotId = EventTables().Pack(ofSlotWith).slotId;
    for (const EventOfferPack& pack : EventTables().packs)
        if (const auto timer = pack.slotId == slotId ? TryGetEventOfferIAPPackageTimer(pack.iapProductId) : nullptr)
            timer->CheckAndInitialize();
}

void GameplayManager::TriggerPacksOnOffer() const {
    PlayerEventOfferOperation& event = RunningEvent();
    // Every pack that can be shown is triggered here, and none is presented. The check at a
    // level-up, by contrast, stops at the first pack that has had its say.
    for (const EventOfferPack& pack : event.Tables().packs)
        if (event.CanShowOfferBasedOnBuyTimeAndUnlockCondition(pack)) event.CheckAndTriggerIAPPackage(pack);
}

void GameplayManager::TriggerPacksOfStage(int stage) {
    std::set<std::pair<int, int>> chains;  // one new pack in each
    for (const EventOfferPack& pack : EventTables().packs) {
        // With two packs of slot 1 and user type 0, the second isn't even asked once the first was
        // triggered. A pack of slot 1 and user type 2 has a chain of its own.
        const std::pair chain(pack.slotId, pack.userType);
        if (chains.contains(chain) || !RunningEvent().CheckAndTriggerIAPPackageByStageUnlock(stage, pack)) continue;
        chains.insert(chain);
        // Kept for TeachNextStage, which teaches the general lesson first; until that one is known
        // no pack is remembered. If several packs qualify, the last one stays.
        if (pack.shouldForceTuts && WasTaught(TutorialId::INTRODUCE_NEXT_STAGE_EVENT_OFFER_REWARD))
            _cachedShouldTutProductId = pack.iapProductId;
    }
}

void GameplayManager::CheckAndInitTutIntroduceEventOfferPackage(int stallId, int level) const {
    // While a tutorial is showing, packs are not even triggered from here.
    if (Get<TutorialManager>().IsShowing()) return;
    PlayerEventOfferOperation& event = RunningEvent();
    for (const EventOfferPack& pack : event.Tables().packs) {
        if (!event.CanShowOfferBasedOnBuyTimeAndUnlockCondition(pack)) continue;
        event.CheckAndTriggerIAPPackage(pack);
        // The first pack that answers true ends the search, so one level brings at most one lesson
        // or window.
        if (PresentPackAtLevel(pack, stallId, level)) return;
    }
}

// ---- The mini-game

void GameplayManager::CheckAndTriggerMiniGame(int stallId, int level, int stage) {
    const EventsOfferMiniGameItem& game = EventTables().miniGame;
    const auto matches = [&](const EventsOfferMiniGameTriggerRankConfig& row) {
        // A row without a stall is compared by stage, any other by stall and level. The call (0,
        // 0, 3) meets a row for stage 3, while (2, 25, 0) meets one for stall 2 at level 25.
        return row.triggeredRankStallId == 0
                   ? row.triggeredRankStageRequired == stage
                   : row.triggeredRankStallId == stallId && row.triggeredRankStallLevel == level;
    };
    if (!game.isOpen || std::ranges::none_of(game.triggerRanks, matches)) return;
    RunningEvent().TriggerDiscountMiniGame();
    // A ranking that is already running is left alone; only the discount is triggered at each
    // match.
    if (!RunningEvent().IsRankingMiniGame()) run(RunningEvent().TriggerPlayCoinRank());
}

void GameplayManager::CheckAndInitTutEventOfferPlayCoin() const {
    constexpr TutorialId lesson = TutorialId::INTRODUCE_EVENT_OFFER_PLAY_MINI_GAME;
    // Called at every change of play coins, so a known lesson, a game that can't be played yet or
    // another tutorial must each end it quietly.
    if (!WasTaught(lesson) && RunningEvent().CanPlayMiniGame() && !Get<TutorialManager>().IsShowing())
        Get<TutorialManager>().StartQuickTutorial(lesson);
}

// ---- Stages

void GameplayManager::CheckAndUpdatePassTierEventOfferQuests() const {
    const EventOfferProgress::Tier& tier = CurrentEventOfferStageTierConfigItem();
    // Also covers missing progress, whose empty row has no rewards, and keeps back() below from
    // being called on an empty list.
    if (tier.rewards.empty()) return;
    const bool isThrough = CurrentEventOfferStageConfigItem().rewardId >= tier.rewards.back().rewardId;
    const auto pass = [](QuestType quest) {
        Get<QuestManager>().UpdateQuests(quest, EventOfferConstant::CurrentVisual(), 1,
                                         {.setValue = true, .force = true});
    };
    // If tier 1 ends with reward 5, reaching 5 passes tier one. Being in tier 2 proves the same,
    // so the quest is still credited when a single jump skipped that moment.
    if (tier.tierId == 2 || (tier.tierId == 1 && isThrough)) pass(QuestType::PassTierOneEventOffer);
    if (tier.tierId == 2 && isThrough) pass(QuestType::PassTierTwoEventOffer);
}

void GameplayManager::CheckAndInitTutIntroduceEventOfferNextStage() {
    const EventOfferProgress& before = *_eventOfferProgress;
    // Most changes of the currency end here: there is no next stage, or the score is still below
    // its milestone.
    if (!before.HasNext() || RunningEvent().Score() < before.next.requireCurrencyMilestoneBigInt) return;
    const auto now = std::make_shared<EventOfferProgress>(RunningEvent().Progress());
    // Copied as numbers now, because the reference to the old snapshot must not be used once
    // _eventOfferProgress is replaced.
    const int left = before.reached.rewardId, stage = now->reached.rewardId;
    LogStagesBetween(left, stage);
    _eventOfferProgress = now;
    CheckAndUpdatePassTierEventOfferQuests();
    // Published after the swap, so listeners that ask for the current stage or tier get the new
    // one.
    WorldMessenger::Publish(EventOfferScope{}, ChangeStageEventOfferMessage{});
    // One dear order may pass several stages.
    for (int passed = left + 1; passed <= stage; ++passed) CheckAndTriggerMiniGame(0, 0, passed);
    // Packs are triggered for the stage finally reached, whereas the mini-game above was checked
    // for each stage passed.
    TriggerPacksOfStage(stage);
    if (now->reached.reward.resourceType != ResourceType::None) RunningEvent().SetHaveNewStageRewards(true);
    // A jump from stage 3 to 5 counts as 2 finished stages.
    Get<QuestManager>().UpdateQuests(QuestType::FinishStageEvent, 0, stage - left, {.force = true});
    Get<SaveLoadManager>().Save();

    // Ends a celebration or lesson still waiting for an earlier stage, so only the newest is
    // shown. A cancelled source stays cancelled, hence the new one.
    _nextStageCts.cancel();
    _nextStageCts = {};
    run(CelebrateEventOfferStage(_nextStageCts.token()));
}

Task<> GameplayManager::CelebrateEventOfferStage(engine::Token wait) {
    co_await engine::waitUntil(&MayInterrupt, wait);
    co_await ClearTheView();
    // The view is cleared first, and the celebration opens only after the windows have come to
    // rest. The token is checked once more, as a further stage may have been reached meanwhile.
    co_await UIManager::Idle(wait);
    wait.throwIfCancelled();
    WorldMessenger::Publish(UIScope{}, ShowActivityMessage(ActivityIds::NEXT_STAGE_EVENT_OFFER, false));
}

Task<> GameplayManager::TeachNextStage(engine::Token wait) {
    co_await engine::waitUntil(&MayInterrupt, wait);
    constexpr TutorialId lesson = TutorialId::INTRODUCE_NEXT_STAGE_EVENT_OFFER_REWARD;
    // The general lesson comes first, and a pack's lesson can follow at a later stage. exchange
    // empties the cache before teaching, so the pack's lesson is tried once even if TeachOnce
    // refuses it.
    if (!WasTaught(lesson))
        TeachOnce(lesson);
    else if (_cachedShouldTutProductId != IAPProductId::None)
        TeachOnce(LessonOfPack(std::exchange(_cachedShouldTutProductId, IAPProductId::None)));
}

// ---- Level-ups, shown where they work

Task<> GameplayManager::ShowBoostedStalls(EventOfferTriggerTutBoostProfitMessage message) {
    const engine::Token token = StageToken();
    co_await ClearTheView();
    // The stage may have gone while the view was clearing. Every await here is followed by this
    // check, because the map is used right after it.
    token.throwIfCancelled();
    InputManager& input = Get<InputManager>();
    // Exactly one target scrolls to that stall and marks it alone. No list, an empty one or
    // several targets show the middle of the map and mark all stalls.
    if (message.TargetIds && message.TargetIds.size() == 1) {
        const Ref<EventOfferStall> stall = TryGetEventOfferStall(message.TargetIds[0]);
        if (!stall) co_return;
        co_await input.ForceScrollToPosition(stall->ParticlePosition(), token, -2, 0.15f);
        token.throwIfCancelled();
        co_return stall->EnableLevelUp(message.MultiplyValue, false);
    }
    co_await input.ForceScrollToPosition(_eventOfferMap->CenterToView5Stall().position(), token, 0, 0.15f);
    token.throwIfCancelled();
    for (const Ref<EventOfferStall>& stall : _eventOfferMap->Stalls())
        stall->EnableLevelUp(message.MultiplyValue, true);
}

Task<> GameplayManager::ShowAutomatingManager(int managerId) {
    const engine::Token token = StageToken();
    co_await ClearTheView();
    token.throwIfCancelled();
    const auto& managers = _eventOfferMap->Characters();
    const auto found = std::ranges::find_if(managers, [&](const auto& one) { return one->ManagerId() == managerId; });
    // The manager may not be on this map, and then only the view has been cleared.
    if (found == managers.end()) co_return;
    // Held by a reference of its own, since the iterator into the map's list may not survive the
    // scroll.
    const Ref<EventOfferCharacter> manager = *found;
    co_await Get<InputManager>().ForceScrollToPosition(manager->object().position(), token, 0, 0.15f);
    token.throwIfCancelled();
    manager->EnableLevelUp();
}

}  // namespace Runtime
