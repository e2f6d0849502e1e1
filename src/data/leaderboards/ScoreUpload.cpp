/*
 * Throttles the sending of an event's score, so that a timer may ask as often as it likes.
 */
#include "data/leaderboards/ScoreUpload.h"

#include <cmath>

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "data/leaderboards/GeneralRankService.h"

namespace Runtime {

bool Cadence::IsDue(double everySeconds) {
    const engine::DateTime now = Get<TimeManager>().Now();
    if (_last && std::abs((now - *_last).totalSeconds()) < everySeconds) return false;  // clocks are also set back
    _last = now;
    return true;
}

void ScoreUpload::SendWhenDue(const RankBoard& board, const std::string& documentId, const engine::BigInt& score) {
    GeneralRankService& service = Get<GeneralRankService>();
    const int delay = service.UploadDelay(board.delayType);
    // IsDue stands last because a yes starts the delay anew; asked before a table is joined, it
    // would use up the first turn.
    if (delay < SHORTEST_DELAY || documentId.empty() || !_cadence.IsDue(delay)) return;
    engine::run(service.CheckAndUpdateResource(board, documentId, score));
}

}  // namespace Runtime
