#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/RemoteConfigManager.h"
#include "core/ids/WindowIds.h"
#include "core/messages/SceneMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/services/Store.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/reward_run/ReceiveStageRewardModeContainer.h"
#include "looting/reward_run/RunActors.h"
#include "support/FeatureTest.h"
#include "ui/home/road/CurrentWorldModalData.h"

namespace Runtime {
namespace {

class RewardRun : public FeatureTest {
protected:
    static ReceiveStageRewardModeContainer& theRun() { return Get<ReceiveStageRewardModeContainer>(); }
    void startPlay() {
        press("_startButton");
        runUntil([&] { return bool(find("_tapContent")); });
    }
};

TEST_F(RewardRun, ADeveloperShootsHisWayToTheNextStage) {
    goToStage(1, 2);
    EXPECT_EQ(Get<RemoteConfigManager>().GetChangeStageModeType(), 0);
    Get<RemoteConfigManager>().ChangeStageModeType = 1;
    for (const int stall : {1, 2, 3}) raiseStall(stall, Get<GameplayManager>().CurrentStallMaxLevel());
    setOwned(MoneyType::Gold, Get<GameplayManager>().CurrentCompleteStageGoldRequired());
    closeWindows();
    open(ModalIds::CURRENT_WORLD, engine::make<CurrentWorldModalData>(false));
    const std::string offer = ModalIds::RECEIVE_STAGE_REWARDS_MODE_START;
    const engine::BigInt gems = owned(MoneyType::Gem);
    press("_goldButton");
    press(offer + "/_closeBtn");
    EXPECT_EQ(owned(MoneyType::Gem), gems);
    press("_goldButton");
    savePicture("run-offer");
    press(offer + "/_nextButton");
    waitFor("_startButton");
    run(0.5f);
    savePicture("run-start");

    startPlay();
    for (int taps = 0; taps < 400 && find("_tapContent"); ++taps) {
        tap("_tapContent");
        run(0.05f);
        if (taps == 34) savePicture("run-play");
    }
    EXPECT_EQ(text("_countTimeText"), "Finished!");
    waitFor("_receiveRewardsContainer");
    run(0.3f);
    savePicture("run-end");
    engine::BigInt earned;
    for (const ResourceRows& rows :
         {theRun().CurrentRewards(), player().PlayerWorldOperation->CurrentNextMapData->Rewards})
        for (const ResourceData& row : rows)
            if (row.ResourceId() == ResourceId(MoneyType::Gem)) earned += row.ResourceNumberBigInt();
    tap("_receiveRewardsContainer/_nextButton");
    waitFor(ModalIds::NEW_STAGE_RECEIVE_REWARDS);
    killAndRestart();
    EXPECT_EQ(player().PlayerWorldOperation->CurrentStageId(), 3);
    EXPECT_GT(earned, 0);
    EXPECT_EQ(owned(MoneyType::Gem), gems + earned);
}

TEST_F(RewardRun, ABombClearsAWaveAndTheClockEndsARunThatLeadsNowhere) {
    goToStage(1, 2);
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::ReceiveStageRewards, true});
    waitFor("_startButton");
    startPlay();
    finish(theRun().MainCharacter().ThrowBomb());
    EXPECT_EQ(text("_gameplayObject/_progressSlider"), "8/10");
    EXPECT_EQ(theRun().CurrentWaveId(), 2);
    EXPECT_NEAR(theRun().EnemyLines().back()->CurrentHealth, 42, 0.01);

    engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, "StarterPackAmethyst", "late", false});
    for (int second = 0; second < 120 && find("_tapContent"); ++second) step(0.25f);
    EXPECT_FALSE(find(ModalIds::UPSALE)) << "the gifts for purchases wait for the run's end";
    EXPECT_EQ(text("_countTimeText"), "Time's up!");
    waitFor("_receiveRewardsContainer");
    run(0.3f);
    press("_receiveRewardsContainer/_nextButton");
    EXPECT_EQ(player().PlayerWorldOperation->CurrentStageId(), 2);
    EXPECT_EQ(Get<UIManager>().CurrentGameSceneType, GameSceneType::DefaultGame);
    EXPECT_FALSE(Get<UIManager>().RestrictBySpecial());
    waitFor(ModalIds::UPSALE);
}

}  // namespace
}  // namespace Runtime
