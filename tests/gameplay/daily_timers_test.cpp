/*
 * Runs the timers of the daily features on a simulated clock and compares, letter by letter, what
 * a window hears from them. A fake operation answers whether the features are on, whether the day
 * has changed and how much time is left, and the window turns what it is told into a short text. A
 * test sets the flags, lets the clock run and takes the text, which empties it for the next
 * stretch. Timers tested one after another share both fakes, so a flag left on or a text not taken
 * would reach the next one.
 */
#include "StageTest.h"
#include "core/messages/DataMessages.h"
#include "core/messages/LootingMessages.h"
#include "core/tables/features/ClaimHoursConfig.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "gameplay/timers/features/DailyRewardTimers.h"

using namespace Runtime;
using engine::make;
using engine::Ref;

namespace {

/// All features at once: they run or they don't, and the first who asks finds the new day.
struct Rewards : PlayerDailyRewardsOperation {
    Rewards() : PlayerDailyRewardsOperation(make<PlayerDailyRewardsData>(), nullptr) {}
    bool isOn = false, isNewDay = false;

    bool IsTriggeredDailyTasks() const override { return isOn; }
    bool IsTriggeredDailyBattlePass() const override { return isOn; }
    bool IsTriggeredLuckyDraw() const override { return isOn; }
    bool IsTriggeredOnlineStreak() const override { return isOn; }
    bool CanShowSevenDaysReward() const override { return isOn; }
    // Id 4 is the reward that the claim-hours test makes its timer for; another id would stay
    // closed even with the features on.
    bool CanClaimClaimHoursBasedOnTime(int id) const override { return isOn && id == 4; }

    // The exchange hands the flag out and clears it, so one set flag is one new day. The timer has
    // to act on that single answer, as a second question gets false.
    bool CheckAndResetDailyTasks() override { return std::exchange(isNewDay, false); }
    bool CheckAndResetDailyBattlePassQuests() override { return std::exchange(isNewDay, false); }
    bool CheckAndResetLuckyDraw() override { return std::exchange(isNewDay, false); }
    bool CheckOnlineStreak() override { return std::exchange(isNewDay, false); }
    bool CheckAndIncreaseCurrentSevenDaysMilestone() override { return std::exchange(isNewDay, false); }

    // Each time has a number of its own, so a text such as "a5t6" shows which getters were asked
    // and in what order.
    double GetRemainTimeToResetDailyTasks() const override { return 1; }
    double GetRemainTimeToResetWeeklyTasks() const override { return 2; }
    double GetRemainTimeToResetDailyBattlePassRewards() const override { return 3; }
    double GetRemainTimeToResetDailyBattlePassQuests() const override { return 4; }
    double GetRemainTimeToResetLuckyDrawAds() const override { return 5; }
    double GetRemainTimeToResetLuckyDraw() const override { return 6; }
    int64_t GetRemainTimeToNextStreak() const override { return 7; }
    double GetRemainTimeToNextDaySevenDaysReward() const override { return 8; }
};

/// Notes what it is told: "S" for a set-up, a letter and the seconds for a time.
struct Window : engine::Shared,
                IDailyTasksUI,
                IDailyBattlePassUI,
                ILuckyDrawNewUI,
                IOnlineStreakUI,
                ISevenDaysRewardUI,
                IClaimHoursTimerUI,
                ITacticalUI {
    std::string heard;
    std::function<void()> onTime;
    std::string take() { return std::exchange(heard, ""); }
    // The cast cuts toward zero: 0.99 and -0.99 both read 0, and -1.01 reads -1. The hook runs
    // after the note is written, so nothing it does can hide this time from the text.
    void time(char what, double seconds) {
        heard += what + std::to_string(int(seconds));
        if (onTime) onTime();
    }

    void SetupDailyTasks() override { heard += "S"; }
    void SetupDailyBattlePass() override { heard += "S"; }
    void SetUpVisualLuckyDrawNew() override { heard += "S"; }
    void SetUpVisualOnlineStreak() override { heard += "S"; }
    void SetupSevenDaysReward() override { heard += "S"; }
    void SetUpTacticalWatchAds() override { heard += "S"; }
    void SetUpVisualClaimHours(bool canClaim) override { heard += canClaim ? "S+" : "S-"; }
    void UpdateCurrentDailyTasksToReset(double seconds) override { time('d', seconds); }
    void UpdateCurrentWeeklyTasksToReset(double seconds) override { time('w', seconds); }
    void UpdateCurrentDailyBattlePassToResetRewards(double seconds) override { time('r', seconds); }
    void UpdateCurrentDailyBattlePassToResetQuests(double seconds) override { time('q', seconds); }
    void UpdateCurrentLuckyDrawNewAds(double seconds) override { time('a', seconds); }
    void UpdateCurrentLuckyDrawNew(double seconds) override { time('t', seconds); }
    void UpdateCurrentOnlineStreak(double seconds) override { time('t', seconds); }
    void UpdateCurrentSevenDaysReward(double seconds) override { time('t', seconds); }
    void UpdateCurrentClaimHours(double seconds) override { time('t', seconds); }
    void UpdateTacticalWatchAds(double seconds) override { time('t', seconds); }
};

struct DailyTimers : StageNumbersTest {
    // The table holds one item without values. Member initializers run before this body, so
    // rewards exists by the time it is put in place.
    DailyTimers() : StageNumbersTest({{"DefaultConfig", R"({"items": [{}]})"}}) {
        player().PlayerDailyRewardsOperation = rewards;
    }

    /// `times`: what a window hears every second; `newDay`: what it hears when the day has changed.
    template <class Timer>
    void expectLife(const std::string& times, const std::string& newDay) {
        SCOPED_TRACE(times);
        const auto timer = make<Timer>();
        // The call before this one leaves the feature on. Registering answers at once with a
        // set-up and the times, even while the feature is off.
        rewards->isOn = false;
        timer->RegisterUI(window);
        EXPECT_EQ(window->take(), "S" + times);
        // With the feature off this sets the window up again but starts nothing: the "S" comes
        // from this call, and the two seconds add no time to it.
        timer->CheckAndInitialize();
        phone.run(2);
        EXPECT_EQ(window->take(), "S") << "it doesn't run before its feature";

        rewards->isOn = true;
        timer->CheckAndInitialize();
        EXPECT_EQ(window->take(), "S" + times);
        // The timer looks at once and then about every second, so this half second holds one look.
        // The stretch after it, from 0.5 to 1.5 s, holds just the second look, and that one finds
        // the new day.
        phone.run(0.5f);
        EXPECT_EQ(window->take(), times) << "the first look comes at once";
        rewards->isNewDay = true;
        phone.run(1);
        EXPECT_EQ(window->take(), newDay);
        // The window stays registered, so the silence that follows shows that the timer itself has
        // stopped.
        timer->DeInitialize();
        phone.run(2);
        EXPECT_EQ(window->take(), "");
    }

    const Ref<Rewards> rewards = make<Rewards>();
    const Ref<Window> window = make<Window>();
};

TEST_F(DailyTimers, RunWithTheirFeatureAndSetUpAnewOnANewDay) {
    expectLife<DailyTasksTimer>("d1w2", "Sd1w2");
    // The battle pass asks for the new day between its two times, so its set-up stands in the
    // middle. The others ask before they tell a time.
    expectLife<DailyBattlePassTimer>("r3q4", "r3Sq4");
    expectLife<LuckyDrawNewTimer>("a5t6", "Sa5t6");
    expectLife<OnlineStreakTimer>("t7", "St7");
    expectLife<SevenDaysRewardTimer>("t8", "St8");
}

TEST_F(DailyTimers, TheSevenDaysEndByThemselves) {
    const auto timer = make<SevenDaysRewardTimer>();
    rewards->isOn = true;
    timer->CheckAndInitialize();
    timer->RegisterUI(window);
    // The first look finds the feature off and ends the timer without a word. Switching the
    // feature on again doesn't wake it, as nobody calls CheckAndInitialize(); the "St8" comes from
    // registering.
    rewards->isOn = false;
    phone.run(0.5f);
    rewards->isOn = true;
    phone.run(2);
    EXPECT_EQ(window->take(), "St8");
}

TEST_F(DailyTimers, AWindowThatClosesAnotherOneSparesItTheNews) {
    const auto timer = make<DailyTasksTimer>();
    const auto closed = make<Window>(), last = make<Window>();
    for (const auto& each : {window, closed, last}) timer->RegisterUI(each);
    closed->take();
    last->take();
    // Set after registering, which tells times as well. The hook runs while the timer goes through
    // its windows, at d1 and again at w2, when closed is already off the list. The window behind
    // the removed one must not be skipped.
    window->onTime = [&] { timer->UnregisterUI(closed); };
    rewards->isOn = true;
    timer->CheckAndInitialize();
    EXPECT_EQ(closed->take(), "");
    EXPECT_EQ(last->take(), "Sd1w2");
    timer->DeInitialize();
}

TEST_F(DailyTimers, ARewardThatIsReadyIsAnnouncedOnce) {
    std::vector<int> announced;
    subscriptions += WorldMessenger::Subscribe<UpdatedClaimHourRewardMessage>(
        DataScope{}, [&](const UpdatedClaimHourRewardMessage& m) { announced.push_back(m.Id); });
    const auto timer = make<ClaimHoursTimer>(ClaimHoursConfigItem{4, {}});
    timer->CheckAndInitialize();
    timer->RegisterUI(window);
    rewards->isOn = true;
    phone.run(1.5f);
    // "S-t0" comes from registering while the reward isn't ready, "S+t0" from the first look,
    // which finds it ready, and the last "t0" from the look a second later, which brings no news.
    EXPECT_EQ(window->take(), "S-t0S+t0t0");
    EXPECT_EQ(announced, std::vector{4});
    timer->DeInitialize();
}

TEST_F(DailyTimers, ATacticalAdThatIsDueIsAnnouncedOnce) {
    PlayerLootingData& looting = *documents()->Looting();
    // Leaves a hundredth of a second of a day of 86400 seconds, so the wait runs out as the timer
    // starts. The look a second later is already past it and reads -1.
    looting.LastTimeTacticalWatchedAds = phone.now - engine::TimeSpan::fromSeconds(86399.99);
    int announced = 0;
    subscriptions += WorldMessenger::Subscribe<UpdatedTacticalWatchAdsMessage>(LootingScope{}, [&] { ++announced; });
    const auto timer = make<TacticalTimer>();
    timer->CheckAndInitialize();
    timer->RegisterUI(window);
    window->take();
    // Raised after registering, whose text was just dropped, so what is heard below comes from the
    // running timer.
    looting.DailyWatchedAdsTactical = 1;
    phone.run(1.5f);
    EXPECT_EQ(window->take(), "St0St0t-1") << "for the day, for the ad, and a second later";
    EXPECT_EQ(announced, 2) << "the day by the rules, the ad by the timer";
    timer->DeInitialize();
}

}  // namespace
