/*
 * Runs the stage's timers on a simulated phone and checks what they report to buttons, quests and
 * subscribers. Each test makes its own timer, sets the player's data that the timer reads, and
 * lets the phone's time pass. CheckAndInitialize comes again where the data changed after the
 * first call, so that the timer takes up the new state.
 */
#include "StageTest.h"
#include "core/messages/GameplayMessages.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "gameplay/timers/world/OnlineTimer.h"
#include "gameplay/timers/world/StageTimers.h"

using namespace Runtime;

namespace {

const std::map<std::string, std::string> TIMER_TABLES = {{"DefaultConfig", R"({"items": [{}]})"}};

struct StageTimers : StageNumbersTest {
    StageTimers() : StageNumbersTest(TIMER_TABLES) {}
};

/// Notes the phases that it is told of.
struct HelperButton : engine::Shared, IInviteHelperUI {
    std::string phases;
    double remaining = -1;
    void EnableInviteHelper() override {}
    void DisableInviteHelper() override {}
    void SetupInviteHelperWhenAvailableToInvite() override { phases += "free "; }
    void SetupInviteHelperWhenWaitingToAvailable() override { phases += "waiting "; }
    void SetupInviteHelperWhenInInviteDuration() override { phases += "invited "; }
    void SetupInviteHelperWhenInExtendDuration() override { phases += "extended "; }
    void SetupInviteHelperWhenInAskForExtendDuration() override { phases += "asking "; }
    void UpdateCurrentInviteHelperTimeRemain(double seconds, bool, bool, bool, bool) override { remaining = seconds; }
};

TEST_F(StageTimers, AnInvitationRunsThroughItsPhases) {
    const auto timer = engine::make<InviteHelperTimer>();
    const auto button = engine::make<HelperButton>();
    timer->CheckAndInitialize();
    // Registering reports the current phase at once, which is why "free" is noted before time has
    // moved.
    timer->RegisterUI(button);
    EXPECT_EQ(button->phases, "free ");
    player().PlayerHelperOperation->GenerateHelpers();
    player().PlayerHelperOperation->StartInvite(1);
    phone.run(2);
    EXPECT_EQ(button->phases, "free invited ");
    // The invitation lasts 60 seconds and 2 have passed. The tolerance allows for the size of the
    // timer's steps.
    EXPECT_NEAR(button->remaining, 58, 0.2);
    // This makes 62 seconds, just past the end, so the timer now asks about an extension.
    phone.run(60);
    EXPECT_EQ(button->phases, "free invited asking ");
    player().PlayerHelperOperation->DeclineExtend();
    phone.run(1);
    EXPECT_EQ(button->phases, "free invited asking waiting ");
    phone.run(120);
    EXPECT_EQ(button->phases, "free invited asking waiting free ");
    timer->DeInitialize();
}

TEST_F(StageTimers, TheBoostOfTheModeIsCountedDown) {
    struct Button : engine::Shared, IBoostAdsUI {
        double remaining = -1;
        void SetupBoostAds() override {}
        void UpdateTimeBoostAds(double seconds) override { remaining = seconds; }
        void EndTimeBoostAds() override { remaining = 0; }
    };
    const auto timer = engine::make<BoostAdsTimer>();
    const auto button = engine::make<Button>();
    timer->RegisterUI(button);
    // Different lengths, 100 and 5 seconds, show which of the two boosts the timer is counting.
    player().PlayerGeneralOperation->SetBoostAdsTime(100, false);
    player().PlayerEventOfferOperation->SetBoostAdsTime(5, false);
    timer->CheckAndInitialize();
    EXPECT_NEAR(button->remaining, 100, 0.1);
    player().PlayerEventOfferOperation->EnterEvent();
    // Entering the event switches the source only for a timer that is initialised again.
    timer->CheckAndInitialize();
    EXPECT_NEAR(button->remaining, 5, 0.1);
    phone.run(7);
    EXPECT_EQ(button->remaining, 0);
}

TEST_F(StageTimers, PlayingTimeIsCountedInSteps) {
    const auto quest = count(QuestType::PlayTime);
    const auto timer = engine::make<OnlineTimer>();
    timer->CheckAndInitialize();
    // 19 seconds are too few for a step and count nothing. After 19 + 23 = 42 seconds the quest
    // holds 40, and the odd 2 are not booked yet.
    phone.run(19);
    EXPECT_EQ(quest->CurrentValue, 0);
    phone.run(23);
    EXPECT_EQ(quest->CurrentValue, 40);
    timer->DeInitialize();
}

TEST_F(StageTimers, TheExtraWorkersTimeEndsOnce) {
    int ended = 0;
    subscriptions += WorldMessenger::Subscribe<FinishedExtraWorkerMessage>(LoopOfferAdsScope{}, [&] { ++ended; });
    const auto timer = engine::make<ExtraWorkerTimer>();
    timer->CheckAndInitialize();
    // With no worker enabled, an expired time must not be taken for one that has just ended.
    phone.run(3);
    EXPECT_EQ(ended, 0) << "nobody came";
    player().PlayerWorldOperation->SetEnableExtraWorker(10);
    timer->CheckAndInitialize();
    phone.run(9);
    EXPECT_EQ(ended, 0);
    // 9 + 3 = 12 seconds go past the 10 that were granted, and the end is told a single time.
    phone.run(3);
    EXPECT_EQ(ended, 1);
}

}  // namespace
