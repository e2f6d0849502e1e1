/*
 * Plays through the daily tasks by tapping controls at their paths and moving the clock, then
 * reads coins, texts and claim states back. The first tests go through the window, where claimed
 * quests pay coins that fill two milestone bars; the later ones call QuestBook, MilestoneBar::Fill
 * and daily() directly. Coins, quest counts and claims are carried from step to step, so the order
 * of lines within a test matters. A restart between a claim and its check shows that the claim was
 * saved and not just displayed.
 */
#include "app/ui/UIManager.h"
#include "core/tables/features/LuckyDrawNewConfig.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerQuestData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/controls/Slider.h"
#include "features/DailyTest.h"
#include "features/quests/MilestoneBar.h"
#include "play/player/ControlLooks.h"
#include "support/LatePlayer.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {
namespace {

using DailyTasks = DailyTest;

// The daily coins form one sum: 10 for the login, 20 by the ad and 10 for the finished ad task
// make 40, and the food task brings 50 once the clock has gone back. A double click that paid
// twice would spoil the later figures too.
TEST_F(DailyTasks, PayCoinsForBothBarsAndRenewAtMidnight) {
    reach(UnlockFeatureType::DailyTasks);
    EXPECT_EQ(dotOn("_dailyTasksControl"), 2) << "the launch was a login";
    press("_dailyTasksControl/_clickButton");
    clickTwice("_quests/_claimButton");
    rest();
    EXPECT_EQ(owned(MoneyType::DailyTaskCoin), 10);
    EXPECT_EQ(owned(MoneyType::WeeklyTaskCoin), 10);
    press("_weeklyBar/_resourceItemControl");
    EXPECT_EQ(text("ui-modal-looting-skin-tier-info/_tierNameText"), "Skins of tier B") << "one of these";
    pressBack();

    setOwned(MoneyType::WeeklyTaskCoin, 100);
    count(QuestType::SellFood, 150);
    EXPECT_EQ(text("ui-control-common-quest-item#2/_slider"), "150/200");
    count(QuestType::WatchAds, 2);  // the next ad completes this task, which sorts the list while the ad ends
    watchAd("_quests/_claimAdsButton");
    rest();
    EXPECT_EQ(owned(MoneyType::DailyTaskCoin), 30);
    EXPECT_NEAR(find("_dailyBar/_slider")->get<engine::Slider>()->value(), 0.275f, 0.001f);
    fit.savePictures("daily-tasks");

    const auto skins = [] { return player().PlayerData->Looting()->SkinOwned.size(); };
    const size_t skinsBefore = skins();
    clickTwice("_weeklyBar/_claimButton");
    settle();
    pressBack();
    settle();

    const BigInt tickets = owned(MoneyType::PVPTicker);
    clickTwice("_dailyBar/_claimButton");
    EXPECT_EQ(owned(MoneyType::PVPTicker), tickets + 3);
    press("_quests/_claimButton");
    restart();
    closeWindows();
    EXPECT_EQ(skins(), skinsBefore + 1);
    // The flag picks the bar: false asks for the daily one, true for the weekly one.
    EXPECT_TRUE(daily().IsClaimedDailyTaskMilestone(1, false));
    EXPECT_FALSE(daily().IsCanClaimAnyDailyTaskQuest(false));
    EXPECT_EQ(dotOn("_dailyTasksControl"), 2) << "the second milestone waits";

    open(ModalIds::DAILY_TASKS);
    skipMidnights();
    EXPECT_EQ(text("_dailyBar/_coinsText"), "0");
    EXPECT_FALSE(find("_dailyBar/_claimed"));
    press("_quests/_claimButton");
    EXPECT_EQ(owned(MoneyType::DailyTaskCoin), 10);

    skip(days(-1));  // the clock was wrong
    EXPECT_EQ(text("_dailyBar/_coinsText"), "40");
    // Going back a day brings that day's records back. The 150 sales counted then and these 50
    // make the 200 the task asks for, and its 10 coins raise 40 to 50.
    count(QuestType::SellFood, 50);
    press("_quests/_claimButton");
    EXPECT_EQ(owned(MoneyType::DailyTaskCoin), 50);
}

TEST_F(DailyTasks, QuickTapsClaimOneAfterTheOther) {
    reach(UnlockFeatureType::DailyTasks);
    press("_dailyTasksControl/_clickButton");
    count(QuestType::SellFood, 200);
    // The point is worked out once, before the first tap. Looking the button up again for each tap
    // would follow it about and miss what a finger on one spot hits after the list has changed.
    const engine::vec2 place = ReachablePoint(*find("_quests/_claimButton")->get<Button>()).value();
    for (int taps = 0; taps < 5; ++taps) finish(engine::finger::tap(place));
    EXPECT_EQ(owned(MoneyType::DailyTaskCoin), 20);
    EXPECT_TRUE(find(ModalIds::DAILY_TASKS)) << "the last taps would have left it by Go";
}

TEST_F(DailyTasks, GoLeadsToThePlaceButPastNoLock) {
    reach(UnlockFeatureType::DailyTasks);
    raiseStall(1, 2);
    press("_dailyTasksControl/_clickButton");
    press("ui-control-common-quest-item#3/_goToButton");
    EXPECT_NE(lastToast.find("orders"), std::string::npos) << "serving has no place of its own";

    for (const QuestType early : {QuestType::SpinWheel, QuestType::FightArena, QuestType::DrawTactical}) {
        // Without this, the toast of the round before would satisfy the check.
        lastToast.clear();
        DataUtils::TriggerGoToQuest(early, 0, 1, true);
        settle();
        EXPECT_FALSE(lastToast.empty()) << "nobody says why";
        ASSERT_TRUE(find(ModalIds::DAILY_TASKS)) << engine::enumName(early);
    }

    press("ui-control-common-quest-item#4/_goToButton");
    rest(2);
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal()) << "it would cover the stall";
}

TEST_F(DailyTasks, WhoHasAllLevelsAtTheEndOfTheRoadHasDoneThoseThatAskForMore) {
    restartWithRemote(LatePlayer::Events());
    LatePlayer::Make();
    restart();
    // Looked up at each use, because a restart lies between them.
    const auto starRush = [] { return player().GetRushOperation(RushEventType::Star); };
    EXPECT_FALSE(starRush()->CanClaimCompleteRewards());
    EXPECT_TRUE(player().PlayerShopOperation->IsTriggeredPiggyBank());
    LatePlayer::FinishStage();
    restart();
    closeWindows();
    EXPECT_FALSE(find("_piggyBankItemControl/_clickButton")) << "nothing fills it any more";
    EXPECT_TRUE(starRush()->CanClaimCompleteRewards());
    EXPECT_LT(starRush()->GetCurrentRankResourceValue(), 10) << "places go to those who earned stars";

    constexpr const char* TASK = "ui-control-common-quest-item#2";  // the first one is the login
    open(ModalIds::DAILY_TASKS);
    EXPECT_EQ(text(std::string(TASK) + "/_slider"), "50/50");
    press(std::string(TASK) + "/_claimButton");
    EXPECT_EQ(owned(MoneyType::DailyTaskCoin), 10);
    rest();
    // The claimed task has moved to the end, so the list must jump there before the row's text can
    // be found.
    const auto list = find(ModalIds::DAILY_TASKS)->findAllBelow<BaseUnlimitedScroller>().at(0);
    list->JumpTo(list->RowCount() - 1);
    rest();
    EXPECT_EQ(text("ui-control-common-quest-item#6/_slider"), "50/50") << "claimed, at the end of the list";
    restart();
    closeWindows();
    // The book is kept over midnight and reads the live records, so the same object first answers
    // Claimed and then CanClaim.
    const QuestBook tasks = daily().GetDailyTaskQuests();
    EXPECT_EQ(tasks.Find(3)->QuestStateType, QuestStateType::Claimed);
    skipMidnights();
    EXPECT_EQ(tasks.Find(3)->QuestStateType, QuestStateType::CanClaim);
}

TEST_F(DailyTasks, TheWeekTurnsOnMonday) {
    unlock(UnlockFeatureType::DailyTasks);
    // Fifteen midnights in a row contain at least two Mondays, whatever day the test begins on.
    // The coins are set in every round because a Monday empties them.
    for (int day = 0; day < 15; ++day) {
        setOwned(MoneyType::WeeklyTaskCoin, 120);
        daily().ClaimDailyTaskMilestone(1, true);
        skipMidnights();
        const bool isMonday = Get<TimeManager>().Now().dayOfWeek() == 1;
        EXPECT_EQ(owned(MoneyType::WeeklyTaskCoin), isMonday ? 0 : 120);
        EXPECT_EQ(daily().IsClaimedDailyTaskMilestone(1, true), !isMonday);
    }
}

TEST_F(DailyTasks, ABookRepeatsQuestsAndDropsThoseOfOldTables) {
    const auto records = QuestBook::Records::make();
    records[9] = make<PlayerQuestData>();
    const QuestBook book(QuestGroupType::Arena, records, QuestBook::SavedIds::make(), {.repeats = true});
    const QuestConfigItem quest{1, QuestType::Revenge, 0, "", 2, {{0, "5", {}, 5}}};
    // Record 9 belongs to no quest in this list, so setting up the book drops it.
    book.SetUp({quest});
    EXPECT_FALSE(book.Find(9));
    // The goal is 5: 4 is too few, and 3 more make 7. A claim starts the count from zero; if the
    // surplus of 2 were kept, the 4 of the second round would make 6 and the first check would
    // fail.
    for (const QuestStateType after : {QuestStateType::InProgress, QuestStateType::Claimed}) {
        count(QuestType::Revenge, 4);
        EXPECT_FALSE(book.CanClaim(quest));
        count(QuestType::Revenge, 3);
        ASSERT_TRUE(book.CanClaim(quest));
        book.Claim(quest, 0);
        EXPECT_EQ(book.Find(1)->QuestStateType, after);
    }
    count(QuestType::Revenge, 5);
    EXPECT_FALSE(book.CanClaimAny());
}

// Three milestones get a third of the bar each. 8 lies 3/5 of the way from 5 to 10, so the fill is
// (1 + 0.6) / 3 = 0.5333, and the shift of 0.05 makes it 0.5833. At both ends the shift must not
// count, so the results there are exactly 0 and 1.
TEST(MilestoneBars, GiveEachMilestoneAnEqualShare) {
    const std::vector<MilestoneBar::Milestone> steps{{1, 5, {}}, {2, 10, {}}, {3, 20, {}}};
    EXPECT_EQ(MilestoneBar::Fill(steps, 0, -0.025f), 0);
    EXPECT_NEAR(MilestoneBar::Fill(steps, 8, 0.05f), 0.5833f, 0.001f);
    EXPECT_EQ(MilestoneBar::Fill(steps, 20, -0.025f), 1);
}

using WheelCounters = DailyTest;

TEST_F(WheelCounters, MilestonesAndAdsLastOneRound) {
    unlock(UnlockFeatureType::LuckyWheel);
    ASSERT_TRUE(daily().CheckAndTriggerLuckyDraw().IsTriggered);
    rest(2);
    const LuckyDrawNewConfigItem& wheel = Get<DataConfigManager>().GetData<LuckyDrawNewConfig>()->GetData();
    // Stays bound to the first round's set, with which the last check compares the new one.
    const auto& tier = daily().GetCurrentMilestoneRewardLuckyDraw();
    EXPECT_FALSE(daily().ClaimMilestoneRewardsLuckyDraw());
    setOwned(MoneyType::LuckyWheelMilestoneCoin, tier.milestones.back().milestoneRequired + 3);
    skip(days(-400));
    skip(days(400));
    EXPECT_TRUE(daily().CanClaimAnyMilestoneRewardsLuckyDraw());
    EXPECT_TRUE(daily().ClaimMilestoneRewardsLuckyDraw());
    EXPECT_FALSE(daily().ClaimMilestoneRewardsLuckyDraw());
    EXPECT_TRUE(daily().IsClaimedAllMilestoneRewardsLuckyDraw());
    // One claim takes the milestones together and costs what the last one asks, which leaves the 3
    // extra coins. The new round below drops them.
    EXPECT_EQ(owned(MoneyType::LuckyWheelMilestoneCoin), 3);
    for (int i = 0; i < wheel.limitAds; ++i) daily().WatchAdsSpinLuckyDraw();
    EXPECT_FALSE(daily().CanWatchAdsLuckyDraw());
    daily().IncreaseLuckyDrawRewardTier();

    skip(engine::TimeSpan::fromSeconds(wheel.intervalResetRewards));
    EXPECT_TRUE(daily().CanWatchAdsLuckyDraw());
    EXPECT_EQ(daily().CurrentLuckyWheelRewardTierType(), 0);
    EXPECT_EQ(daily().CurrentClaimedLuckyWheelMilestone(), 0);
    EXPECT_EQ(owned(MoneyType::LuckyWheelMilestoneCoin), 0);
    // The sets follow each other in a circle: with 3 of them, type 2 is followed by type 0.
    EXPECT_EQ(daily().GetCurrentMilestoneRewardLuckyDraw().milestoneType,
              (tier.milestoneType + 1) % int(wheel.milestoneRewards.size()));
}

}  // namespace
}  // namespace Runtime
