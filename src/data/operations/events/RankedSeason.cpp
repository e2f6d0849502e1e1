#include "data/operations/events/RankedSeason.h"

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "data/leaderboards/GeneralRankService.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

using engine::DateTime;

RankedSeason::RankedSeason(std::string name, RankedSeasonFields saved, engine::Ref<PlayerGeneralRankOperation> ranks)
    : _name(std::move(name)), _generalRankOperation(std::move(ranks)), _season(saved) {}

RankedSeason::~RankedSeason() = default;

// It keeps its id while it runs, for its table is hosted under it.
bool RankedSeason::IsNew(int64_t id, DateTime start, DateTime end) const {
    return id != 0 && id != _season.id && (start != _season.start || end != _season.end);
}

RankedSeason::Turn RankedSeason::FollowCalendar(int64_t id, DateTime start, DateTime end) {
    Turn turn = id != 0 && (start != _season.start || end != _season.end) ? Turn::Moved : Turn::None;
    const bool isNew = IsNew(id, start, end);
    const auto move = [&] { _season.start = start, _season.end = end; };
    if (turn == Turn::Moved && !isNew) move();  // one that was made longer isn't over
    // A newcomer's own season runs beside one of all players. Who returns to one of them hasn't ended the other.
    CalculateNotClaimRankRewards(isNew && !SeasonShelf::Holds(_name, id));
    if (isNew) {
        turn = WholeSeason().ChangeTo(id, _season.id) ? Turn::Resumed : Turn::Begun;
        if (turn == Turn::Begun) _season.documentId.clear();
        _season.id = id;
        move();
        _generalRankOperation->ClearDataForNewSeason(BoardOf(id).targetId);
    }
    Reopen();
    return turn;
}

void RankedSeason::CalculateNotClaimRankRewards(bool isNewEventAppear) {
    const DateTime now = Get<TimeManager>().Now();
    // One that a wrong clock began too early isn't over.
    const bool isOver = _season.end <= now || (isNewEventAppear && _season.start <= now);
    if (!isOver || _season.previousId == _season.id) return;
    const bool isOwed = HasEarnedPlace() && !SeasonShelf::HasPaid(_name, _season.id);
    if (_season.isOwed && (!isOwed || !PayOwed())) return;
    KeepEndedSeason();
    _season.previousId = _season.id;
    _season.previousDocumentId = _season.documentId;
    _season.previousValue = SeasonScore();
    _season.finalRank = 0;
    _season.isOwed = isOwed;
    SetSeasonScore(0);
    AnnounceOwed();
}

/// One that runs isn't over: it has its score back, and owes nothing.
void RankedSeason::Reopen() {
    const DateTime now = Get<TimeManager>().Now();
    if (_season.previousId != _season.id || now < _season.start || _season.end <= now) return;
    // One that a wrong clock began anew has another table, or none.
    if (_season.isOwed && _season.previousDocumentId != _season.documentId) return;
    _season.previousId = _season.finalRank = 0;
    SetSeasonScore(SeasonScore() + _season.previousValue);
    _season.isOwed = false;
    AnnounceOwed();
}

engine::Task<bool> RankedSeason::FindFinalRank(RankRows bots, Ranking::Thresholds thresholds) {
    const auto isOpen = [this] { return _season.isOwed && _season.finalRank < 1; };
    if (!isOpen()) co_return true;
    const std::string documentId = _season.previousDocumentId;
    const auto answer = co_await Get<GeneralRankService>().GetRankData(BoardOf(_season.previousId), documentId);
    if (answer.failed) co_return false;
    if (!isOpen() || _season.previousDocumentId != documentId) co_return true;  // another load was quicker
    const bool hasRivals = answer.table || bots;
    SetPreviousData(hasRivals ? Ranking::Of(_season.previousValue, bots, answer.table, thresholds).playerRank : 0);
    Get<SaveLoadManager>().Save();
    co_return true;
}

void RankedSeason::SetPreviousData(int rankOrder) {
    _season.finalRank = rankOrder;
    if (rankOrder < 1) CloseOwed();
}

void RankedSeason::UnClaimRankrewards() {
    _season.isOwed = true;
    AnnounceOwed();
}

void RankedSeason::CloseOwed() {
    SeasonShelf::NotePaid(_name, _season.previousId);
    _season.isOwed = false;
    _season.finalRank = 0;
    _season.previousDocumentId.clear();
    AnnounceOwed();
}

}  // namespace Runtime
