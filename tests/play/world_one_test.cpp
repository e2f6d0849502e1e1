#include <cstdio>
#include <map>

#include "core/bus/WorldMessenger.h"
#include "core/messages/OrderMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/Guest.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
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
    const float limit = 4 * 3600, firstMinutes = 300;
    std::map<int, int> served;  // by order line
    engine::Subscriptions subscriptions;
    subscriptions += WorldMessenger::Subscribe<CompletedOrderMessage>(FinishedProcessScope{}, [&](const auto& message) {
        ++served[message.GuestProducedOrder->guestOrder->guest->ReceiveOrderId()];
    });
    for (float time = 0; time < limit && (stage < 7 || time - began <= firstMinutes); ++time) {
        run(1);
        const int before = player.Purchases();
        player.Act();
        if (player.Purchases() != before) {
            longestWait = std::max(longestWait, time - lastPurchase);
            lastPurchase = time;
        }
        const int now = Get<GameplayManager>().Inited() ? Get<GameplayManager>().CurrentStageId() : 0;
        if (stage && time - began == firstMinutes) {
            savePicture("play-" + std::to_string(stage));
            for (const auto& point : Get<GameplayManager>().StageContainer()->ReceiveOrderPoints())
                EXPECT_GT(served[point->Id()], 0) << "line " << point->Id() << " of stage " << stage;
        }
        if (now == stage) continue;
        if (stage)
            std::printf("stage %d: %.1f minutes, longest wait %.0f seconds\n", stage, (time - began) / 60, longestWait);
        stage = now;
        EXPECT_EQ(engine::scene().findAll<Guest>().size(), Get<GameplayManager>().CurrentGuests().size())
            << "guests of an earlier stage in stage " << stage;
        began = lastPurchase = time;
        longestWait = 0;
        served.clear();
    }
    EXPECT_EQ(stage, 7);
}

}  // namespace Runtime
