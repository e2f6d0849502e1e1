/*
 * Follows the tournament's season and keeps the windows, the ranking and the uploaded score in
 * step with it. CheckAndInitialize records the season and tells the windows; each Tick then first
 * lets FollowSeason catch a change, and goes on to time, ranking and upload only while the player
 * has access.
 */
#include "gameplay/timers/events/IntervalTournamentTimer.h"

#include "core/Get.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

PlayerIntervalTournamentEventOperation& Tournament() {
    return *Get<SaveLoadManager>().PlayerIntervalTournamentEventOperation;
}

}  // namespace

void IntervalTournamentTimer::CheckAndInitialize() {
    Start();
    _season = Tournament().CurrentSeasonId();
    _isShow = Tournament().CanAccess();
    PushToAll([this](IMiniGameEventUI& ui) { Welcome(ui); });
}

void IntervalTournamentTimer::Welcome(IMiniGameEventUI& ui) {
    ui.SetupMiniGameEventVisual();
    ui.UpdateMiniGameEventTime(Tournament().GetRemainTime());
}

void IntervalTournamentTimer::Tick() {
    const GameplayManager& gameplay = Get<GameplayManager>();
    // Must stay ahead of FollowSeason, which would otherwise load and save in the middle of a map
    // change.
    if (gameplay.IsTransitioningFromEventOffer || gameplay.IsTransitioningFromWorld) return;
    FollowSeason();
    if (!_isShow) return;
    PlayerIntervalTournamentEventOperation& tournament = Tournament();
    PushToAll([&](IMiniGameEventUI& ui) { ui.UpdateMiniGameEventTime(tournament.GetRemainTime()); });
    if (_ranking.IsDue(CHECK_RANK_INTERVAL)) engine::run(tournament.KeepRanking());
    _upload.SendWhenDue(tournament.Board(), tournament.CurrentDocumentId(), tournament.Points());
}

// Another event's timer may have begun the season.
void IntervalTournamentTimer::FollowSeason() {
    // Exactly 0 seconds left still counts as running.
    const auto isOver = [] { return Tournament().GetRemainTime() < 0; };
    if (Tournament().CurrentSeasonId() == _season && Tournament().CanAccess() == _isShow && isOver() == _isOver) return;
    SaveLoadManager& player = Get<SaveLoadManager>();
    player.LoadTournamentEvent();
    player.Save(true);
    // Read again after the load, which may have changed the answers; keeping those from before it
    // would make the next look see another change.
    _season = Tournament().CurrentSeasonId();
    _isShow = Tournament().CanAccess();
    _isOver = isOver();
    PushToAll([](IMiniGameEventUI& ui) { ui.SetupMiniGameEventVisual(); });
}

}  // namespace Runtime
