#include "gameplay/stalls/Stall.h"
#include "play/EverythingTest.h"

namespace Runtime {
namespace {

/// A player who has just reached a world, with all of its features open and nothing in his pockets.
struct LaterWorldTest : EverythingTest, testing::WithParamInterface<int> {
    LaterWorldTest() : EverythingTest(Lessons::Recorded) {}
};

TEST_P(LaterWorldTest, OpensItsStallsToWhoHasNothing) {
    startAt(GetParam(), 1);
    const auto isOpen = [](const engine::Ref<Stall>& stall) { return stall->PlayerData()->Level > 0; };
    int minutes = 0;
    while (!std::ranges::all_of(Get<GameplayManager>().CurrentStalls(), isOpen) && ++minutes < 40) play(1);
    EXPECT_LT(minutes, 40);
    play(3);
}

INSTANTIATE_TEST_SUITE_P(World, LaterWorldTest, testing::Range(2, 10));

}  // namespace
}  // namespace Runtime
