/*
 * Starts the game in later worlds, where a full playthrough would take too long to get to. One
 * test lets the player open every stall from nothing, the other puts a crate at each worker's
 * place and asks whether a finger can reach it.
 */
#include "app/ui/UIManager.h"
#include "core/ids/AssetKeys.h"
#include "data/documents/PlayerWorldData.h"
#include "gameplay/points/StaffSpawnPoint.h"
#include "gameplay/stalls/NewBox.h"
#include "gameplay/stalls/Stall.h"
#include "play/EverythingTest.h"
#include "play/player/StageFinger.h"

namespace Runtime {
namespace {

/// A player who has just reached a world, with all of its features open and nothing in his pockets.
struct LaterWorldTest : EverythingTest, testing::WithParamInterface<int> {
    LaterWorldTest() : EverythingTest(Lessons::Recorded) {}
};

TEST_P(LaterWorldTest, OpensItsStallsToWhoHasNothing) {
    startAt(GetParam(), 1);
    const auto isOpen = [](const engine::Ref<Stall>& stall) { return stall->PlayerData()->Level > 0; };
    // At most 39 minutes are played: if a stall is still closed then, minutes becomes 40 and the
    // expectation fails.
    int minutes = 0;
    while (!std::ranges::all_of(Get<GameplayManager>().CurrentStalls(), isOpen) && ++minutes < 40) play(1);
    EXPECT_LT(minutes, 40);
    play(3);
}

// The end is left out: worlds 2 to 9.
INSTANTIATE_TEST_SUITE_P(World, LaterWorldTest, testing::Range(2, 10));

/// The third world has a stage of every floor plan.
struct FloorPlanTest : LaterWorldTest {};

TEST_P(FloorPlanTest, ShowsEveryWorkersCrate) {
    startAt(3, GetParam());
    for (const engine::Ref<Stall>& stall : Get<GameplayManager>().CurrentStalls()) {
        stall->PlayerData()->IsUnlocked = true;
        stall->PlayerData()->Level = 1;
        stall->ApplyDataToVisual();
    }
    // Waits for four seconds in a row without a window, as one may open after another; a window
    // left open could cover the crates.
    for (int quiet = 0; quiet < 4; run(1)) {
        const bool isCovered = Get<UIManager>().IsOpenedAModal();
        quiet = isCovered ? 0 : quiet + 1;
        if (isCovered) pressBack();
    }
    for (const engine::Ref<StaffSpawnPoint>& place : engine::scene().findAll<StaffSpawnPoint>()) {
        const engine::Ref<engine::Object> crate = engine.load(PrefabKeys::PREFAB_NEW_BOX_STAFF);
        crate->setPosition(place->object().position());
        run(0.1f);
        EXPECT_TRUE(StageFinger::CanTouch(*crate->get<NewBox>())) << "of worker " << place->Id();
        // Put away before the next one, which it might cover.
        crate->setActive(false);
    }
}

INSTANTIATE_TEST_SUITE_P(Stage, FloorPlanTest, testing::Range(1, 8));

}  // namespace
}  // namespace Runtime
