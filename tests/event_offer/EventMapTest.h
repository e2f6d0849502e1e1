#pragma once
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/FeatureTest.h"

namespace Runtime {

class EventOfferStall;

/// The whole game, with a player who may visit the event's map.
///
///     TEST_F(ManagersTest, LevelsUp) {
///         standOnMap();
///         buildStall(1, 10);
///         …
class EventMapTest : public FeatureTest {
protected:
    using FeatureTest::FeatureTest;

    static GameplayManager& gameplay() { return Get<GameplayManager>(); }
    static PlayerEventOfferOperation& event() { return RunningEvent(); }
    static EventOfferStall& stall(int stallId);

    /// Opens the feature and restarts in season 1, which began an hour ago. Season 2 follows a day after its end.
    /// `alongside` are the remote keys of other events that run as long.
    void beginSeason(int visualId = 1, double days = 6, const std::vector<std::string>& alongside = {});
    void enterMap();  ///< as the gate does; ends when the map is played
    void leaveMap();
    void awaitMap();
    void awaitHome();
    void standOnMap(int visualId = 1);  ///< `beginSeason` and `enterMap`
    /// To this level for nothing, with its worker. Those before it are built too. No star pays, no pack pops up.
    void buildStall(int stallId, int level = 1);
    void openCrates();
};

}  // namespace Runtime
