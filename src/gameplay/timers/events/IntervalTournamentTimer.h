#pragma once
#include "data/leaderboards/ScoreUpload.h"
#include "gameplay/timers/events/EventTimers.h"

namespace Runtime {

/// Begins and ends the tournament's seasons, ranks the player anew and sends the cups. It rests while the map changes.
class IntervalTournamentTimer : public IMiniGameEventTimer {
public:
    static constexpr double CHECK_RANK_INTERVAL = 20;

    void CheckAndInitialize() override;

private:
    void Welcome(IMiniGameEventUI& ui) override;
    void Tick() override;
    void FollowSeason();

    int _season = 0;
    bool _isShow = false;
    bool _isOver = false;  ///< also known while the player can't take part
    Cadence _ranking;
    ScoreUpload _upload;
};

}  // namespace Runtime
