/*
 * Follows the player from a finished stage to the next: levels and gold open the button of the
 * current world's window, the journey leads to the window with the rewards, and after that a
 * greeting starts the new stage. The fixture listens on the message bus and counts stage starts
 * and currency flights, while its helpers set up levels and gold, open the windows and wait for
 * them. Around this path the tests put double presses, competing windows, failing listeners and
 * sudden ends of the game, and check that rewards are paid once and the stage still starts.
 */
#include "app/ui/CommonButton.h"
#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/time/TimeManager.h"
#include "core/util/Constants.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/Worlds.h"
#include "support/GameTest.h"
#include "support/StandInWindow.h"
#include "ui/home/road/CurrentWorldModalData.h"
#include "ui/home/road/WorldActivitiesData.h"

namespace Runtime {
namespace {

using engine::make;

struct StageRoad : GameTest {
    StageRoad() {
        start();
        heard += WorldMessenger::Subscribe<StartStageMessage>(GameplayScope{}, [this] { ++starts; });
        heard += WorldMessenger::Subscribe<DisplayCurrencyParticleMessage>(UIScope{}, [this] { ++flights; });
    }

    static GameplayManager& stage() { return Get<GameplayManager>(); }
    static SaveLoadManager& player() { return Get<SaveLoadManager>(); }
    static engine::BigInt owned(MoneyType type) { return player().PlayerResourceOperation->GetResource(type); }
    static void setGold(const engine::BigInt& gold) {
        player().PlayerResourceOperation->SetResource(MoneyType::Gold, gold, true);
    }
    static void raiseStalls(int levels) {
        // The loop walks a copy, so it stays valid whatever AddLevelToStall does to the stage's
        // own list.
        for (const StallConfigItem& stall : std::vector(stage().CurrentStallsConfig()))
            stage().AddLevelToStall(stall.stallId, stall, levels);
    }
    static bool canGoOn() { return find("_goldButton")->get<AbstractCommonButton>()->Interactable(); }
    // Calls the button's handler directly instead of sending a touch, so a press works even while
    // the window is still moving.
    static void press(const char* button) { find(button)->get<engine::Button>()->onClick(); }

    void waitFor(const char* window) {
        // Being found isn't enough: the journey's picture must be gone and the transition over, or
        // the next tap could come too early.
        runUntil([&] { return find(window) && !find(ActivityIds::NEXT_STAGE) && !Get<UIManager>().IsTransitioning(); },
                 20);
    }
    static void askForWorld() {
        WorldMessenger::Publish(UIScope{},
                                ShowModalMessage(ModalIds::CURRENT_WORLD, make<CurrentWorldModalData>(false)));
    }
    // Closes whatever is open first, so the window is built anew from the present levels and gold.
    void openWorld() {
        finish(Get<UIManager>().HideAllModals(0, false, false, true));
        askForWorld();
        waitFor(ModalIds::CURRENT_WORLD);
        run(0.8f);
    }
    // Sends the message that changes the stage, so neither levels nor gold are needed, and then
    // taps through both windows. The new stage has been started on return, which adds to `starts`.
    void travelTo(int stageId, int worldId = 1) {
        WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{worldId, worldId, stageId, false, true});
        waitFor(ModalIds::NEW_STAGE_RECEIVE_REWARDS);
        tap("_collectButton");
        tap("_startButton");
        run(1);
    }

    // Tests that end the game with kill() or end() dispose of these first; from then on `starts`
    // and `flights` stand still.
    engine::Subscriptions heard;
    // Tests that travel first set a counter back to zero just before the step they measure.
    int starts = 0, flights = 0;
};

TEST_F(StageRoad, AsksForLevelsThenGoldAndPaysWhatItPromised) {
    travelTo(3);
    raiseStalls(10);
    // With the gold already there, the missing levels are the only thing that can keep the button
    // shut.
    setGold(stage().CurrentCompleteStageGoldRequired());
    openWorld();
    savePicture("road-levels");
    EXPECT_TRUE(find("_conditionText"));
    EXPECT_FALSE(canGoOn());
    EXPECT_TRUE(find(ControlIds::UNLOCK_FEATURE)) << "the vaults";

    // raiseStalls adds levels rather than setting them, so the ten from above are taken off.
    raiseStalls(stage().CurrentStallMaxLevel() - 10);
    openWorld();
    // The window stays open while the gold changes: the button has to shut and open again without
    // being built anew.
    setGold(0);
    EXPECT_FALSE(canGoOn());
    savePicture("road-poor");
    setGold(stage().CurrentCompleteStageGoldRequired());
    EXPECT_TRUE(canGoOn());
    savePicture("road-ready");

    // The list counts from zero, so index 2 is stage 3, the one being left. The sum is taken
    // before the button is tapped, because the journey pays the reward.
    const engine::BigInt gems =
        owned(MoneyType::Gem) + stage().CurrentStagesInWorldConfig()[2].completeRewards[0].resourceNumber;
    starts = 0;
    tap("_goldButton");
    run(1);
    pressBack();  // behind the journey's picture, where it must close nothing
    waitFor(ModalIds::NEW_STAGE_RECEIVE_REWARDS);
    run(0.6f);
    savePicture("road-rewards");
    EXPECT_FALSE(find("_receivedItemsContainer"));
    flights = 0;
    tap("_collectButton");
    // A second click follows at once, without a frame between. It must not send the gems off
    // again.
    find("_collectButton")->get<engine::Button>()->onPointerClick({});
    EXPECT_EQ(flights, 1) << "the gems, once; a box doesn't fly";
    run(0.45f);
    savePicture("road-flight");
    waitFor(ModalIds::NEW_STAGE);
    run(0.6f);
    savePicture("road-new-stage");
    // Arriving and collecting don't start the stage; only the greeting's button does.
    EXPECT_EQ(starts, 0);
    tap("_startButton");
    run(1);
    savePicture("road-arrived");
    EXPECT_EQ(starts, 1);
    EXPECT_EQ(stage().CurrentStageId(), 4);
    EXPECT_EQ(owned(MoneyType::Gem), gems);
}

TEST_F(StageRoad, QuestsThatWereDoneAndNotClaimedArePaidOnTheWay) {
    travelTo(2);
    engine::BigInt gems = owned(MoneyType::Gem);
    // Only the quests for stall levels are brought to their end here, so only their gems join the
    // expected sum. A payment for any other quest would make the comparison below fail.
    for (const QuestConfigItem& quest : stage().CurrentStageQuestsConfig()) {
        const ResourceData& reward = quest.DefaultLevel().rewards.at(0);
        ASSERT_EQ(reward.ResourceId(), ResourceId(MoneyType::Gem));
        if (quest.questType == QuestType::UpgradeStallToLevel) gems += reward.resourceNumber;
        if (quest.questType == QuestType::UpgradeStallToLevel)
            Get<QuestManager>().UpdateQuests(quest.questType, quest.questTargetId, 100, {.setValue = true});
    }
    gems += stage().CurrentStagesInWorldConfig()[1].completeRewards[0].resourceNumber;
    raiseStalls(stage().CurrentStallMaxLevel());
    setGold(stage().CurrentCompleteStageGoldRequired());
    openWorld();
    press("_goldButton");
    waitFor(ModalIds::NEW_STAGE_RECEIVE_REWARDS);
    run(0.6f);
    savePicture("road-quests");
    // The gems are owned as soon as the window shows, before anything is collected. Collecting is
    // only the display of a payment already made.
    EXPECT_EQ(owned(MoneyType::Gem), gems);
    heard.dispose();
    // The game ends without a regular close, so the new start reads only what had been saved by
    // then.
    kill();
    start();
    EXPECT_EQ(owned(MoneyType::Gem), gems);
}

TEST_F(StageRoad, HurryAndFailuresDontKeepTheStageFromStarting) {
    raiseStalls(stage().CurrentStallMaxLevel());
    setGold(stage().CurrentCompleteStageGoldRequired());
    const engine::BigInt gems =
        owned(MoneyType::Gem) + stage().CurrentStagesInWorldConfig()[0].completeRewards[0].resourceNumber;
    // The window is asked for without openWorld's wait, because the presses must come while it is
    // still opening. The assertion on IsTransitioning makes sure that this moment was met.
    askForWorld();
    runUntil([] { return bool(find("_rewardContainer/ui-control-resource-item")); });
    run(0.1f);
    ASSERT_TRUE(Get<UIManager>().IsTransitioning());
    press("_goldButton");
    // The second press must not travel or pay again; the gems below allow for one reward.
    press("_goldButton");
    waitFor(ModalIds::NEW_STAGE_RECEIVE_REWARDS);
    EXPECT_FALSE(find(ModalIds::CURRENT_WORLD));
    EXPECT_EQ(owned(MoneyType::Gem), gems);

    // Another window takes the moment between the two greetings.
    pressBack();
    // Waits for the gap in which the rewards are closed and the greeting isn't open yet, and puts
    // the settings there. The greeting must come all the same.
    runUntil([] { return !Get<UIManager>().IsTransitioning() && !find(ModalIds::NEW_STAGE_RECEIVE_REWARDS); });
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::SETTINGS, make<EmptyModalData>()));
    waitFor(ModalIds::NEW_STAGE);

    // This listener fails one frame after the message, so the error comes out of a task that is
    // already under way and not out of the publishing call.
    heard += WorldMessenger::Subscribe<StartStageMessage>(GameplayScope{}, []() -> engine::Task<> {
        co_await engine::nextFrame();
        throw std::runtime_error("a listener failed");
    });
    expectTrouble("a listener failed");
    // Going back closes the greeting and has to start the stage just as its button would.
    pressBack();
    run(1);
    EXPECT_EQ(starts, 1);
    // Stands for the work that comes with the start: it must be done although a listener failed.
    EXPECT_TRUE(player().PlayerTrackingOperation->IsCompletedSoftTutorialId(TutorialSoftId::OPEN_NEW_MAP));
}

TEST_F(StageRoad, NoWaitingWindowTakesTheGreetingsPlace) {
    travelTo(2);
    raiseStalls(stage().CurrentStallMaxLevel());
    setGold(stage().CurrentCompleteStageGoldRequired());
    openWorld();
    engine::scene().tellFocus(false);
    // Set between losing and regaining the focus, so the player seems to come back after three
    // hours, with offline rewards due while the world's window is open.
    player().PlayerGeneralOperation->SetLastOnlineTime(Get<TimeManager>().Now() - engine::TimeSpan::fromHours(3));
    engine::scene().tellFocus(true);
    // A rival for the gap between two windows: it sleeps until no modal is open and then asks for
    // the settings. The lambda captures nothing, since it is gone long before its coroutine ends.
    engine::run([]() -> engine::Task<> {
        co_await engine::waitUntil([] { return !Get<UIManager>().IsOpenedAModal(); });
        WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::SETTINGS, make<EmptyModalData>()));
    });
    starts = 0;
    tap("_goldButton");
    waitFor(ModalIds::NEW_STAGE_RECEIVE_REWARDS);
    tap("_collectButton");
    tap("_startButton");
    run(1);
    // The two taps reach their buttons only if the greeting followed the rewards directly, and the
    // start proves it.
    EXPECT_EQ(starts, 1);
    EXPECT_FALSE(find(ModalIds::OFFLINE_REWARDS)) << "they were gold of the stage before";
}

TEST_F(StageRoad, AWindowThatOpensAsThePlayerGoesOnLeavesNoneOfTheOldStage) {
    // The stage is set in the save and the game started again, so that stage 2 is reached without
    // a journey in this session.
    player().PlayerWorldOperation->SetStageIdForCheat(1, 2);
    player().Save(true);
    heard.dispose();
    end();
    start();  // the journey's picture isn't loaded yet
    waitFor(ModalIds::NEW_STAGE);
    raiseStalls(stage().CurrentStallMaxLevel());
    setGold(stage().CurrentCompleteStageGoldRequired());
    openWorld();
    tap("_goldButton");
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::SETTINGS, make<EmptyModalData>()));
    waitFor(ModalIds::NEW_STAGE_RECEIVE_REWARDS);
    // Only the rewards may be left. The settings, opened right after the tap, belonged to the old
    // stage and must have been closed.
    EXPECT_EQ(Get<UIManager>().NumberOfModals(), 1);
}

TEST_F(StageRoad, ACrashAtTheStartOfTheJourneyKeepsStageAndRewards) {
    raiseStalls(stage().CurrentStallMaxLevel());
    setGold(stage().CurrentCompleteStageGoldRequired());
    openWorld();
    press("_goldButton");
    // Read after the press and right before the end, so the new start must show that stage and
    // reward were both saved by the press itself.
    const engine::BigInt gems = owned(MoneyType::Gem);
    heard.dispose();
    kill();
    start();
    EXPECT_EQ(stage().CurrentStageId(), 2);
    EXPECT_EQ(owned(MoneyType::Gem), gems);
    waitFor(ModalIds::NEW_STAGE);
    run(5);  // the start gold is saved now
    // The greeting was shown but not answered, so it must come again after a regular end too.
    end();
    start();
    waitFor(ModalIds::NEW_STAGE);
}

TEST_F(StageRoad, PromisesWhatTheNextStageOpens) {
    travelTo(4);
    openWorld();
    EXPECT_TRUE(find("_characterLevelContainer"));
    tap(ControlIds::UNLOCK_FEATURE);
    run(0.5f);
    savePicture("road-promises");

    // Puts five gems into the list of received rewards by hand, so the next window has something
    // to show besides the stage's own reward.
    player().PlayerWorldOperation->CurrentReceivedStageRewardModeRewards = {ResourceData(MoneyType::Gem, 5)};
    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{1, 1, 5, false, true});
    waitFor(ModalIds::NEW_STAGE_RECEIVE_REWARDS);
    run(0.6f);
    savePicture("road-found");
    flights = 0;
    tap("_collectButton");
    // The stage's own gems fly once, as in the first test; the second flight is that of the five
    // received gems.
    EXPECT_EQ(flights, 2);
}

TEST_F(StageRoad, EndsWithTheLastWorld) {
    int last = 1;
    while (HasWorldAfter(last)) ++last;
    // Walking on from world 1 must end at the constant, or the rest of the test would stand in a
    // world that isn't the last.
    ASSERT_EQ(last, Constants::MAX_WORLD);
    travelTo(7, last);
    openWorld();
    EXPECT_FALSE(find("_comingSoonButton")) << "there is still a stage to build";
    tap("ui-modal-current-world/_closeBtn");
    run(1);
    raiseStalls(stage().CurrentStallMaxLevel());
    setGold(stage().CurrentCompleteStageGoldRequired());
    openWorld();
    savePicture("road-end");
    EXPECT_TRUE(find("_comingSoonButton"));
    EXPECT_FALSE(find("_freeButton") || find("_goldButton") || find("_rewardSection"));
    tap("ui-modal-current-world/_closeBtn");
    setGold(0);
    // With nothing left to reach, the stalls must still earn: the gold has to rise from zero by
    // itself.
    runUntil([] { return owned(MoneyType::Gold) > 0; }, 120);
}

TEST_F(StageRoad, LeadsFromTheLastStageToTheNextWorld) {
    travelTo(7);
    raiseStalls(stage().CurrentStallMaxLevel());
    setGold(stage().CurrentCompleteStageGoldRequired());
    ChangeStageMessage change{};
    // Without its manager the stage doesn't change, so the message can be looked at alone.
    stage().Dispose();  // it isn't meant to follow
    heard += WorldMessenger::Subscribe<ChangeStageMessage>(GameplayScope{},
                                                           [&](const ChangeStageMessage& asked) { change = asked; });
    openWorld();
    tap("_freeButton");
    // Stage 7 is the last of world 1, so the way leads to stage 1 of world 2, with the flag for a
    // change of world set.
    EXPECT_EQ(std::tuple(change.WorldId, change.StageId, change.ChangeWorld), std::tuple(2, 1, true));
}

TEST_F(StageRoad, TheCardOfAWorldFoldsAndOpensAsTheNext) {
    int continued = 0;
    const auto name = [] { return find("_worldName")->get<engine::Text>()->text(); };
    const auto show = [&](const char* id, engine::Ref<engine::Shared> data) {
        finish(WorldMessenger::PublishAsync(UIScope{}, ShowActivityMessage(id, false, data)));
    };
    for (const bool isLeftEarly : {true, false}) {
        show(ActivityIds::NEXT_WORLD, make<NextWorldActivityData>(2, 1, [&] { ++continued; }));
        EXPECT_TRUE(name().starts_with("1."));
        run(1.7f);
        if (isLeftEarly) continue;
        // The first showing was left after 1.7 seconds and the second has now run as long. Had the
        // first gone on, it would be at 3.4 seconds and its button would be here; the second
        // brings its own within the next half second.
        EXPECT_FALSE(find("_openButton")) << "the showing before has ended";
        run(0.5f);
        savePicture("next-world-folded");
        tap("_openButton");
        tap("_tapToContinueButton");
        savePicture("next-world");
        EXPECT_TRUE(name().starts_with("2."));
    }
    // The showing that was left early must not call its continuation, so only the tapped one
    // counts.
    EXPECT_EQ(continued, 1);
    show(ActivityIds::TRANSITION_TO_EVENT, make<TransitionToEventActivityData>(Constants::WORLD_EVENT_ID + 1));
    run(0.2f);
    EXPECT_TRUE(find("_eventIcon")->get<engine::Image>()->sprite());
    savePicture("to-event");
}

}  // namespace
}  // namespace Runtime
