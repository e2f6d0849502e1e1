#include <cstdio>

#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/Guest.h"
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
    float began = 0, lastPurchase = 0, longestWait = 0;
    const float limit = 4 * 3600;
    for (float time = 0; time < limit && stage < 7; ++time) {
        run(1);
        const int before = player.Purchases();
        player.Act();
        if (player.Purchases() != before) {
            longestWait = std::max(longestWait, time - lastPurchase);
            lastPurchase = time;
        }
        const int now = Get<GameplayManager>().Inited() ? Get<GameplayManager>().CurrentStageId() : 0;
        if (stage && time - began == 180) savePicture("play-" + std::to_string(stage));
        if (now == stage) continue;
        if (stage)
            std::printf("stage %d: %.1f minutes, longest wait %.0f seconds\n", stage, (time - began) / 60, longestWait);
        stage = now;
        EXPECT_EQ(engine::scene().findAll<Guest>().size(), Get<GameplayManager>().CurrentGuests().size())
            << "guests of an earlier stage in stage " << stage;
        began = lastPurchase = time;
        longestWait = 0;
    }
    EXPECT_EQ(stage, 7);
}

}  // namespace Runtime
