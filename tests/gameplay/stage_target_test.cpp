/*
 * Plays up to the stage's main target, takes its value in two blows and follows what is told and
 * shown. The kill count has to stop at the target's value, and the fallen body has to stay hidden
 * through a restart of the game.
 */
#include "characters/CharacterHUD.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/GameplayMessages.h"
#include "data/operations/world/IWorldOperation.h"
#include "gameplay/objects/MainStageTarget.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "support/GameTest.h"

namespace Runtime {

struct StageTargetTest : GameTest {
    static engine::Ref<MainStageTarget> target() { return Get<GameplayManager>().StageContainer()->MainStageTarget(); }
    static bool isSeen() { return target()->object().find("body")->active(); }
};

TEST_F(StageTargetTest, FallsWhenItHasTakenItsValueAndStaysDown) {
    start();
    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{1, 1, 4, false, true});
    tap("ui-modal-new-stage-receive-rewards/_collectButton");
    run(1);
    tap("ui-modal-new-stage/_startButton");
    run(3);
    ASSERT_TRUE(target());
    const engine::BigInt value = target()->InitValue();
    int told = 0;
    // Declared after the counter, so it is destroyed before the counter that its handler writes
    // to.
    engine::Subscriptions heard;
    heard += WorldMessenger::Subscribe<UpdatedCurrentKillTargetMessage>(
        GameplayScope{}, [&](const UpdatedCurrentKillTargetMessage& m) { told += m.IsFinished; });
    target()->IncreaseValue(value / 3);
    run(0.3f);
    savePicture("target-hit");
    run(1);
    EXPECT_TRUE(target()->CanAttack());
    EXPECT_TRUE(isSeen());
    // The rest is computed by subtraction because value / 3 rounds down: 100 would be taken as 33
    // + 67.
    target()->IncreaseValue(value - value / 3);
    EXPECT_FALSE(target()->CanAttack());
    EXPECT_EQ(told, 1);
    run(1.2f);
    savePicture("target-falls");
    run(2);
    EXPECT_FALSE(isSeen());
    // A blow after the fall must not push the count past the target's value.
    target()->IncreaseValue(5);
    EXPECT_EQ(Get<GameplayManager>().CurrentWorldOperation()->CurrentKillTarget(), value);
    target()->ForceKill();
    EXPECT_EQ(told, 2) << "who came late hears of it";

    end();
    start();
    ASSERT_TRUE(target());
    EXPECT_FALSE(isSeen()) << "beaten before the restart";
}

}  // namespace Runtime
