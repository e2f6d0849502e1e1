#include <cstdio>

#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "play/SimplePlayer.h"
#include "support/GameTest.h"

namespace Runtime {

struct WorldOneTest : GameTest {};

// Plays world 1 from the first start on and prints how long each stage took.
TEST_F(WorldOneTest, ASimplePlayerReachesTheSeventhStage) {
    start();
    SimplePlayer player;
    int stage = 0;
    float began = 0;
    const float limit = 4 * 3600;
    for (float time = 0; time < limit && stage < 7; ++time) {
        run(1);
        player.Act();
        const int now = Get<GameplayManager>().Inited() ? Get<GameplayManager>().CurrentStageId() : 0;
        if (stage && time - began == 180) savePicture("play-" + std::to_string(stage));
        if (now == stage) continue;
        if (stage) std::printf("stage %d: %.1f minutes\n", stage, (time - began) / 60);
        stage = now;
        began = time;
    }
    EXPECT_EQ(stage, 7);
}

}  // namespace Runtime
