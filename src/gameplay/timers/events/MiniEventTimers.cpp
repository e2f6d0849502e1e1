/*
 * Drives the clocks of the board events, the special offer and the hunt. Each keeps what it saw at
 * the last look, and Tick swaps in the current state with std::exchange, so that a difference
 * redraws the windows once while the times go out at every look in a season. The board events and
 * the hunt also load seasons and set up quests on the way; the special offer only tells its
 * windows.
 */
#include "gameplay/timers/events/MiniEventTimers.h"

#include "core/Get.h"
#include "data/operations/events/MiniEventClaims.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

void SetUpMiniEventUI(IMiniGameEventUI& ui) { ui.SetupMiniGameEventVisual(); }

PlayerSpecialOfferEventOperation& TimedOffer() { return *Get<SaveLoadManager>().PlayerSpecialOfferEventOperation; }
PlayerZombieHuntEventOperation& TimedHunt() { return *Get<SaveLoadManager>().PlayerZombieHuntEventOperation; }

// Listeners are registered under the common interface, so the cast picks out those that can take
// the waiting time; the others are skipped.
void TellHuntWaitingTime(IMiniGameEventUI& ui) {
    if (auto* hunt = dynamic_cast<IZombieHuntEventUI*>(&ui))
        hunt->UpdateZombieHuntVisualWaitingNextEvent(TimedHunt().GetRemainTimeToStart());
}

void AdoptHuntSeason() {
    // The load comes first, because the quests are set up for the season it brings.
    Get<SaveLoadManager>().LoadZombieHuntEvent();
    engine::run(TimedHunt().InitQuests());
    Get<SaveLoadManager>().Save(false, false);
}

}  // namespace

// ---- The board events

static int64_t ShownSeason(const PlayerMiniGameEventOperationBase& event) {
    // Folds visibility and season into one number, so a single comparison finds every change: 7 to
    // 0 is an end, 0 to 8 a beginning, and 7 to 8 a season that follows at once.
    return event.IsCanShow() ? event.CurrentSeasonId() : 0;
}

void BoardEventTimer::CheckAndInitialize() {
    Start();
    PlayerMiniGameEventOperationBase& event = MiniEventClaims::Board(_eventId);
    _season = ShownSeason(event);
    if (_season) {
        engine::run(event.InitQuests());
        // Done before the windows are told, so that Welcome reads the reset time after a reset
        // that was due.
        event.CheckAndResetDailyQuests();
    }
    PushToAll([this](IMiniGameEventUI& ui) { Welcome(ui); });
}

void BoardEventTimer::Tick() {
    PlayerMiniGameEventOperationBase& event = MiniEventClaims::Board(_eventId);
    const int64_t before = std::exchange(_season, ShownSeason(event));
    // Also entered when a season ends and _season becomes 0, so that the windows can take it off.
    if (_season != before) {
        engine::run(event.InitQuests());
        PushToAll(SetUpMiniEventUI);
    }
    if (!_season) return AwaitSeason();
    PushToAll([time = event.GetRemainTime()](IMiniGameEventUI& ui) { ui.UpdateMiniGameEventTime(time); });
    // Read before the check below, so the look that resets the quests still sends the time from
    // before the reset; the look after it sends the new one.
    const double timeToReset = event.GetRemainTimeToResetQuests();
    const bool isReset = event.CheckAndResetDailyQuests();
    PushToAll([=](IMiniGameEventUI& ui) {
        // Redrawn only after a reset, and ahead of the time, in the same order as in Welcome.
        if (isReset) ui.SetupMiniGameEventVisual();
        ui.UpdateCurrentMiniGameEventToResetQuests(timeToReset);
    });
    event.CheckFireMessageClaimDailyMessage();
}

/// The next one may follow at once, or begin while the game runs.
void BoardEventTimer::AwaitSeason() {
    constexpr int TICKS = 30;
    // The first call finds 0, loads and sets 30. The next 30 calls count down from 30 to 0 and
    // return, and the one after them loads again, so a load comes with every 31st look without a
    // season. A season in between leaves the count where it was.
    if (_untilNews-- > 0) return;
    _untilNews = TICKS;
    engine::run(Get<SaveLoadManager>().LoadEvents());
}

void BoardEventTimer::Welcome(IMiniGameEventUI& ui) {
    const PlayerMiniGameEventOperationBase& event = MiniEventClaims::Board(_eventId);
    ui.SetupMiniGameEventVisual();
    ui.UpdateMiniGameEventTime(event.GetRemainTime());
    ui.UpdateCurrentMiniGameEventToResetQuests(event.GetRemainTimeToResetQuests());
}

// ---- The special offer

void SpecialOfferEventTimer::CheckAndInitialize() {
    Start();
    _isShow = TimedOffer().IsCanShow();
    PushToAll([this](IMiniGameEventUI& ui) { Welcome(ui); });
}

void SpecialOfferEventTimer::Tick() {
    const bool wasShown = std::exchange(_isShow, TimedOffer().IsCanShow());
    if (_isShow != wasShown) PushToAll(SetUpMiniEventUI);
    // Uses the state just stored, so the look that finds the offer gone redraws the windows
    // without sending a time.
    if (_isShow) PushToAll([](IMiniGameEventUI& ui) { ui.UpdateMiniGameEventTime(TimedOffer().GetRemainTime()); });
}

void SpecialOfferEventTimer::Welcome(IMiniGameEventUI& ui) {
    ui.SetupMiniGameEventVisual();
    ui.UpdateMiniGameEventTime(TimedOffer().GetRemainTime());
}

// ---- The hunt

void ZombieHuntEventTimer::CheckAndInitialize() {
    Start();
    _season = TimedHunt().CurrentSeasonId();
    _isShow = TimedHunt().IsCanShow();
    _isWaiting = TimedHunt().IsWaitingNextEvent();
    engine::run(TimedHunt().InitQuests());
    // Differs from Welcome in that the times go out only while the hunt shows; a newly registered
    // window gets them in any case.
    PushToAll([this](IMiniGameEventUI& ui) {
        ui.SetupMiniGameEventVisual();
        if (!_isShow) return;
        ui.UpdateMiniGameEventTime(TimedHunt().GetRemainTime());
        ui.UpdateCurrentMiniGameEventToResetQuests(TimedHunt().GetRemainTimeToResetZombieHuntQuests());
    });
    PushWaitingTime();
}

void ZombieHuntEventTimer::Tick() {
    // exchange returns the season of the last look, while the right side asks again and doesn't
    // touch _season, so the order of the two sides doesn't matter.
    const bool isSameSeason = std::exchange(_season, TimedHunt().CurrentSeasonId()) == TimedHunt().CurrentSeasonId();
    const bool wasShown = std::exchange(_isShow, TimedHunt().IsCanShow());
    const bool wasWaiting = std::exchange(_isWaiting, TimedHunt().IsWaitingNextEvent());
    if (!_isShow) {
        // Entered when the hunt has just ended, or when waiting has begun or stopped. The fields
        // keep what was seen before the load, so whatever it changes is noticed at the next look.
        if (wasShown || wasWaiting != _isWaiting) {
            PushToAll(SetUpMiniEventUI);
            AdoptHuntSeason();
        }
        return PushWaitingTime();
    }
    // The second test catches a season that follows without a gap, say 4 to 5, where the hunt
    // shows in both looks.
    if (!wasShown || !isSameSeason) {
        // Loaded before the redraw, so that the windows draw the new season.
        AdoptHuntSeason();
        PushToAll(SetUpMiniEventUI);
    }
    const double time = TimedHunt().GetRemainTime();
    PushToAll([=](IMiniGameEventUI& ui) { ui.UpdateMiniGameEventTime(time); });
    PushToAll([=](IMiniGameEventUI& ui) { ui.UpdateCurrentMiniGameEventToResetQuests(time); });
    TimedHunt().CheckFireMessageClaimDailyMessage();
}

void ZombieHuntEventTimer::Welcome(IMiniGameEventUI& ui) {
    ui.SetupMiniGameEventVisual();
    ui.UpdateMiniGameEventTime(TimedHunt().GetRemainTime());
    ui.UpdateCurrentMiniGameEventToResetQuests(TimedHunt().GetRemainTimeToResetZombieHuntQuests());
    TellHuntWaitingTime(ui);
}

void ZombieHuntEventTimer::PushWaitingTime() {
    // Goes by the last look, not by a fresh question, so it fits the state the windows were told.
    if (_isWaiting) PushToAll(TellHuntWaitingTime);
}

}  // namespace Runtime
