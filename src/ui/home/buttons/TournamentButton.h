#pragma once
#include "gameplay/timers/events/EventTimers.h"
#include "ui/home/buttons/HomeButtonControl.h"

namespace Runtime {

/// Shows the player's place in the tournament as it changes, and the time that is left.
class HomeTournamentActivityEventItemControl : public HomeButtonControl, public IMiniGameEventUI {
public:
    void SetupMiniGameEventVisual() override;
    void UpdateMiniGameEventTime(double time) override { ShowTime(time); }
    void UpdateCurrentMiniGameEventToResetQuests(double) override {}
    static void describe(engine::Fields<HomeTournamentActivityEventItemControl>& f);

private:
    std::string Window() const override;
    void SetUp() override;
    void ListenToTable();
    void UpdateUI();
    void UpdateRankState();

    engine::Ref<engine::Text> _rankText, _upRankText, _downRankText;
    engine::Ref<engine::Object> _upMarker, _downMarker, _accessLook, _claimLook;
    engine::CancelSource _listening;
    int _currentRankOrder = 0;
    std::string _shownTable;  ///< in which that place was
};

}  // namespace Runtime
