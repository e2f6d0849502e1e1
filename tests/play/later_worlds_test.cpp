#include "core/ids/AssetKeys.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/assets/Catalogue.h"
#include "play/EverythingTest.h"

namespace Runtime {
namespace {

/// A player who has just reached a world, with all of its features open and nothing in his pockets.
struct LaterWorldTest : EverythingTest, testing::WithParamInterface<int> {
    LaterWorldTest() : EverythingTest(Lessons::Recorded) {}
};

TEST_P(LaterWorldTest, ItsFirstStageIsPlayedToItsEnd) {
    constexpr int LIMIT = 60;
    if (!engine::the<engine::Catalogue>().has(PrefabKeys::GetStage(GetParam(), 1), ".xml")) GTEST_SKIP() << "no map";
    startAt(GetParam(), 1);
    int minutes = 0;
    while (Get<GameplayManager>().CurrentStageId() == 1 && minutes < LIMIT) {
        play(1);
        ++minutes;
    }
    std::printf("stage %d-1: %d minutes\n", GetParam(), minutes);
    EXPECT_GE(minutes, 10);
    EXPECT_LT(minutes, LIMIT);
}

INSTANTIATE_TEST_SUITE_P(World, LaterWorldTest, testing::Range(2, 10));

}  // namespace
}  // namespace Runtime
