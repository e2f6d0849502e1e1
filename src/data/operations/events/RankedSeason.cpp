#include "data/operations/events/RankedSeason.h"

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "data/leaderboards/GeneralRankService.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

using engine::DateTime;

// It keeps its id while it runs, for its table is hosted under it.
bool RankedSeason::IsNew(int64_t id, DateTime start, DateTime end) const {
    const RankedSeasonFields season = Season();
    return id != 0 && id != season.id && (start != season.start || end != season.end);
}

RankedSeason::Turn RankedSeason::FollowCalendar(int64_t id, DateTime start, DateTime end) {
    const RankedSeasonFields season = Season();
    const SeasonShelf whole = WholeSeason();
    const bool isNew = IsNew(id, start, end);
    Turn turn = id != 0 && (start != season.start || end != season.end) ? Turn::Moved : Turn::None;
    const auto move = [&] { season.start = start, season.end = end; };
    if (turn == Turn::Moved && !isNew) move();  // one that was made longer isn't over
    // A newcomer's own season runs beside one of all players. Who returns to one of them hasn't ended the other.
    Settle(isNew && !SeasonShelf::Holds(whole.Event(), id));
    if (isNew) {
        turn = whole.ChangeTo(id, season.id) ? Turn::Resumed : Turn::Begun;
        if (turn == Turn::Begun) season.documentId.clear();
        season.id.Set(id);
        move();
        Get<SaveLoadManager>().PlayerGeneralRankOperation->ClearDataForNewSeason(BoardOf(id).targetId);
    }
    // One that runs isn't over. One that a wrong clock began anew has another table, or none.
    const DateTime now = Get<TimeManager>().Now();
    if (season.isOwed && season.previousId == season.id && season.previousDocumentId == season.documentId &&
        season.start <= now && now < season.end) {
        season.isOwed = false;
        season.finalRank = 0;
        AnnounceOwed();
    }
    return turn;
}

void RankedSeason::Settle(bool isReplaced) {
    const RankedSeasonFields season = Season();
    const DateTime now = Get<TimeManager>().Now();
    // One that a wrong clock began too early isn't over, and one that it ended too early pays only once.
    const bool isOver = season.end <= now || (isReplaced && season.start <= now);
    if (!isOver || SeasonShelf::HasPaid(WholeSeason().Event(), season.id)) return;
    if (season.isOwed && (season.previousId == season.id || !PayOwed())) return;
    KeepEndedSeason();
    if (!HasEarnedPlace()) return;
    season.previousId.Set(season.id);
    season.previousDocumentId = season.documentId;
    season.previousValue = SeasonScore();
    season.finalRank = 0;
    season.isOwed = true;
    AnnounceOwed();
}

engine::Task<bool> RankedSeason::FindFinalRank(RankRows bots, Ranking::Thresholds thresholds) {
    const auto isOpen = [this] { return Season().isOwed && Season().finalRank < 1; };
    if (!isOpen()) co_return true;
    const std::string documentId = Season().previousDocumentId;
    const auto answer = co_await Get<GeneralRankService>().GetRankData(BoardOf(Season().previousId), documentId);
    if (answer.failed) co_return false;
    if (!isOpen() || Season().previousDocumentId != documentId) co_return true;  // another load was quicker
    if (answer.table || bots)
        Season().finalRank = Ranking::Of(Season().previousValue, bots, answer.table, thresholds).playerRank;
    if (Season().finalRank < 1) CloseOwed();
    Get<SaveLoadManager>().Save();
    co_return true;
}

void RankedSeason::CloseOwed() {
    const RankedSeasonFields season = Season();
    SeasonShelf::NotePaid(WholeSeason().Event(), season.previousId);
    season.isOwed = false;
    season.finalRank = 0;
    season.previousDocumentId.clear();
    AnnounceOwed();
}

}  // namespace Runtime
