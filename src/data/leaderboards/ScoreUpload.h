#pragma once
#include <optional>

#include "data/leaderboards/GeneralRankConstants.h"
#include "engine/number/BigInt.h"
#include "engine/time/DateTime.h"

namespace Runtime {

/// For what a timer does more seldom than it looks.
class Cadence {
public:
    bool IsDue(double everySeconds);  ///< at the first call, and then once in so long

private:
    std::optional<engine::DateTime> _last;
};

/// Sends an event's score on a delay. Its timer calls it at every look while the season runs.
class ScoreUpload {
public:
    static constexpr int SHORTEST_DELAY = 61;  ///< seconds; less turns it off

    /// Does nothing until a table is joined. What fails is sent again one delay later.
    void SendWhenDue(const RankBoard& board, const std::string& documentId, const engine::BigInt& score);

private:
    Cadence _cadence;
};

}  // namespace Runtime
