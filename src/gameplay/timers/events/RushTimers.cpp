/*
 * Runs the clock of a rush and that of the rush shop. A rush compares season, visibility and
 * waiting with what ShowState last stored; on a change FollowSeason redraws, loads, replaces the
 * quests, saves and publishes, and ShowTime then sends the time that applies. The shop clock
 * resets the shop when it is due and otherwise sends the time left.
 */
#include "gameplay/timers/events/RushTimers.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/EventMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/QuestManager.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/events/PlayerEventRushShopOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

PlayerEventRushShopOperation& RushShop() { return *Get<SaveLoadManager>().PlayerEventRushShopOperation; }

// Answers whether it has reset the shop, and saves at once if so.
bool ResetRushShopWhenDue() {
    if (!RushShop().ShouldResetShop()) return false;
    RushShop().ResetShop();
    Get<SaveLoadManager>().Save();
    return true;
}

}  // namespace

engine::Ref<PlayerEventRushOperation> EventRushTimer::Rush() const {
    return Get<SaveLoadManager>().GetRushOperation(_type);
}

void EventRushTimer::CheckAndInitialize() {
    // Skipped at the first check: the fields still hold 0 and false then, so a season that already
    // runs would pass for a change and have its quests cleared.
    if (IsInitialized()) FollowSeason();
    Start();
    ShowState();
    ShowTime();
    // A season may have begun since the launch registered the quests.
    engine::run(Rush()->InitQuests(false));
}

void EventRushTimer::Welcome(IEventRushUI& ui) {
    // Until the clock has started, the rush is given as not showing.
    ui.SetupEventRushVisual(IsInitialized() && Rush()->IsCanShow(), Rush()->IsWaitingNextEvent(), _type);
    ui.UpdateEventRushVisual(Rush()->GetRemainTime(), _type);
    ui.UpdateEventRushVisualWaitingNextEvent(Rush()->GetRemainTimeToStart(), _type);
}

void EventRushTimer::Tick() {
    const engine::Ref<PlayerEventRushOperation> rush = Rush();
    FollowSeason();
    ShowTime();
    if (rush->IsCanShow())
        _upload.SendWhenDue(rush->Board(), rush->CurrentDocumentId(), rush->GetCurrentRankResourceValue());
}

void EventRushTimer::ShowState() {
    // These three are what FollowSeason compares with, so they are stored together and before the
    // windows are told.
    _season = Rush()->CurrentSeasonId();
    _isShow = Rush()->IsCanShow();
    _isWaiting = Rush()->IsWaitingNextEvent();
    PushToAll([this](IEventRushUI& ui) { ui.SetupEventRushVisual(_isShow, _isWaiting, _type); });
}

void EventRushTimer::ShowTime() {
    PushToAll([this](IEventRushUI& ui) {
        if (_isShow) ui.UpdateEventRushVisual(Rush()->GetRemainTime(), _type);
        if (_isWaiting) ui.UpdateEventRushVisualWaitingNextEvent(Rush()->GetRemainTimeToStart(), _type);
    });
}

// What the next season makes of it is seen at the next look.
void EventRushTimer::FollowSeason() {
    const PlayerEventRushOperation& rush = *Rush();
    if (rush.CurrentSeasonId() == _season && rush.IsCanShow() == _isShow && rush.IsWaitingNextEvent() == _isWaiting)
        return;
    ShowState();
    SaveLoadManager& player = Get<SaveLoadManager>();
    player.LoadEventRush(Rush());
    // The old season's quests leave the group before InitQuests sets up the new ones.
    Get<QuestManager>().ClearQuestsInGroup(Rush()->Quests().Group());
    engine::run(Rush()->InitQuests(true));
    player.Save();
    // The two flags are always opposites: an end sends true and false, a beginning false and true.
    // It goes out after the save.
    WorldMessenger::Publish(EventRushScope{}, UpdateEventRushSeasonMessage{_type, !_isShow, _isShow});
}

void EventRushShopTimer::CheckAndInitialize() {
    Start();
    // Ahead of the push, so that the windows are told the time after the reset.
    ResetRushShopWhenDue();
    PushToAll([this](IEventRushShopUI& ui) { Welcome(ui); });
}

void EventRushShopTimer::Welcome(IEventRushShopUI& ui) {
    ui.SetupUpdateEventRushShopTimer();
    ui.UpdateEventRushShopTimer(RushShop().GetRemainTimeToResetShop());
}

void EventRushShopTimer::Tick() {
    // The look that resets the shop sends no time itself.
    if (ResetRushShopWhenDue()) return;
    PushToAll([](IEventRushShopUI& ui) { ui.UpdateEventRushShopTimer(RushShop().GetRemainTimeToResetShop()); });
}

}  // namespace Runtime
