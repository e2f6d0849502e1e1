/*
 * Plays through the passes that last for days or for a lifetime: the first days' quests, the event
 * calendars, the achievements, the lifetime tracks and the daily pass. Progress is made by
 * counting quests or writing to the player's documents, then claimed in the window or through the
 * operations, and measured by what the player owns before and after. Restarts, a kill after saving
 * and skipped days lie between claim and check, so rewards must be neither lost nor given twice.
 * Tabs are numbered from 0 in the paths, and a purchase goes through the store.
 */
#include "app/launch/GameManager.h"
#include "core/tables/events/ZombieZoneConfig.h"
#include "core/tables/features/OnboardEventConfig.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/features/PlayerLifeTimeAchievementOperation.h"
#include "data/operations/features/PlayerLifeTimeBattlePassOperation.h"
#include "data/operations/features/PlayerOnboardEventOperation.h"
#include "data/operations/features/PlayerOnboardQuestOperation.h"
#include "engine/services/Store.h"
#include "features/DailyTest.h"
#include "features/passes/LifeTimeBattlePassModalData.h"
#include "gameplay/timers/features/DailyRewardTimers.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {
namespace {

struct FirstDays : DailyTest {
    // Asks the player at every call, so a restart in the middle of a test leaves no old reference
    // behind.
    static PlayerOnboardQuestOperation& quests() { return *player().PlayerOnboardQuestOperation; }
};

TEST_F(FirstDays, OpenOneByOneAndEndAfterTwoWeeks) {
    reach(UnlockFeatureType::OnboardQuest);
    count(QuestType::UpgradeStall, 60);  // of day 2
    EXPECT_EQ(dotOn("_homeOnboardQuestItemControl"), 2);
    press("_homeOnboardQuestItemControl/_clickButton");
    clickTwice("_quests/_claimButton");
    EXPECT_EQ(text("_taskText"), "Tasks: 1/4");
    EXPECT_FALSE(find("_claimAllButton")->get<Button>()->interactable);
    // Toggle 1 is the second day. Its upgrades were counted above, yet a day that has not come
    // must offer no claim; one day later the button appears in the open window.
    press("_dayTabs/_toggles[1]");
    EXPECT_FALSE(find("_quests/_claimButton")) << "a locked day loads nothing";
    skip(days(1));
    waitFor("_quests/_claimButton");

    player().PlayerData->Looting()->LootingEnemyIdNumber = 4;  // the third boss was beaten before
    player().Save();
    restart(days(2));
    closeWindows();
    open(ModalIds::ONBOARD_QUEST);
    EXPECT_EQ(text("_taskText"), "Tasks: 1/12");
    fit.savePictures("first-days");
    const BigInt gems = owned(MoneyType::Gem);
    press("_claimAllButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 30) << "the quests' points reach the first milestone";
    closeWindows();
    EXPECT_EQ(dotOn("_homeOnboardQuestItemControl"), 0);
    killOnceSaved();
    closeWindows();
    // The kill came after saving, so the claims must be in the save: nothing is left to claim a
    // second time.
    EXPECT_TRUE(quests().ClaimAllRewards().empty());

    // One day, the two of the restart and these ten make 13 days since the start. The index stays
    // at 6, the last of seven days, and the button is still there; the next day is the 14th and
    // removes it.
    for (int day = 0; day < 10; ++day) skip(days(1));
    EXPECT_EQ(quests().GetTheDayIndexShouldDisplay(), 6);
    EXPECT_TRUE(find("_homeOnboardQuestItemControl/_clickButton"));
    skip(days(1));
    EXPECT_FALSE(find("_homeOnboardQuestItemControl/_clickButton"));
}

TEST_F(FirstDays, BringCalendarsOfEventsOnlyInTheirWorld) {
    // Writes the place straight into the document and runs the check that follows an arrival, so a
    // test can leave out the stages between.
    const auto arrive = [](int worldId, int stageId) {
        player().PlayerData->World()->CurrentWorldId = worldId;
        player().PlayerData->World()->CurrentStageId = stageId;
        player().PlayerOnboardEventOperation->CheckAndSetOnboardForEvent();
    };
    const auto seasons = [](EventId event) { return player().PlayerOnboardEventOperation->GetOnboardEventData(event); };
    arrive(1, 4);
    EXPECT_FALSE(seasons(EventId::EventOffer));
    arrive(1, 5);
    const engine::DateTime today = Get<TimeManager>().Now().date();
    skip(days(1));
    // Arriving a second time must not build the calendar anew: after the restart the first season
    // still starts on the earlier day.
    arrive(1, 5);
    arrive(2, 1);
    EXPECT_FALSE(seasons(EventId::WeeklyTournament)) << "its stage was left out";
    const ZombieZoneConfigItem firstHunt = player().PlayerZombieHuntEventOperation->GetEarliestUnlockCondition();
    arrive(firstHunt.unlockWorldId, firstHunt.unlockStageId);
    EXPECT_TRUE(seasons(EventId::ZombieHunt)) << "begun later, it would cut a hunt short";
    // A day has passed since today was taken, so the two seasons of 2 and 2.5 days run back to
    // back from day 1 and the second ends at 1 + 2 + 2.5 = 5.5. The half day must survive saving.
    player().PlayerOnboardEventOperation->BuildOnboardSeasons(
        {EventId::ZombieHunt, 0, 0, {{0, 1, 1, 2}, {0, 1, 1, 2.5f}}});
    arrive(1, 1);
    player().Save();
    restart();
    const EventTriggerData first = seasons(EventId::EventOffer)[0];
    EXPECT_EQ(first.StartTime, today);
    // A year has at most 366 days, so multiplying by 1000 leaves enough room that different days
    // get different ids.
    EXPECT_EQ(first.Id, today.year() * 1000 + today.dayOfYear() + 1);
    EXPECT_EQ(seasons(EventId::ZombieHunt)[1].EndTime, today + days(5.5));
}

struct LifetimePasses : DailyTest {
    LifetimePasses() { reach(UnlockFeatureType::LifetimeAchievement); }
    static PlayerLifeTimeBattlePassOperation& passes() { return *player().PlayerLifeTimeBattlePassOperation; }
    // Goes back only if the popup is there; otherwise the same press would close the window below
    // it.
    void closePopup() {
        settle();
        if (find(ModalIds::RECEIVED_ITEMS)) pressBack();
        rest(0.4f);
        settle();
    }
};

TEST_F(LifetimePasses, AchievementsFollowEachOtherAndTheirMedalsReachMilestones) {
    count(QuestType::SellFood, 10000);
    count(QuestType::CollectTips, 50);
    count(QuestType::Looting, 80);
    press("_lifetimeBattlePassItemControl/_clickButton");
    EXPECT_EQ(text("ui-control-lifetime-quest-item#3/_slider"), "80/100") << "the nearest follows those to claim";
    fit.savePictures("achievements");
    const BigInt gems = owned(MoneyType::Gem), vip = owned(MoneyType::VipCoin);
    // Looting stands at 80 of 100, so just two of the counts above reach their goal. The third
    // claim comes from an achievement that follows one already claimed and is finished by the same
    // count.
    for (int quest = 0; quest < 3; ++quest) {
        press("_quests/_claimButton");
        closePopup();
    }
    EXPECT_EQ(owned(MoneyType::Gem), gems + 45);
    EXPECT_EQ(owned(MoneyType::VipCoin), vip + 20);
    EXPECT_EQ(text("_step/_progressSlider"), "3/3");
    // The second tap must neither claim again, as 30 gems lead from 45 to 75, nor reach the next
    // reward that takes the place of the first.
    doubleTap("_claimMilestoneRewardButton");
    settle();
    EXPECT_EQ(owned(MoneyType::Gem), gems + 75);
    EXPECT_FALSE(find(ModalIds::CHARACTER_GACHA_RATE_INFO)) << "nobody has asked for the next reward";
    EXPECT_EQ(text("_step/_progressSlider"), "0/4");
    EXPECT_EQ(dotOn("ui-modal-lifetime-battle-pass/_toggles[0]"), 0);

    restart();
    PlayerLifeTimeAchievementOperation& achievements = *player().PlayerLifeTimeAchievementOperation;
    EXPECT_FALSE(achievements.HasAnyNotification());
    achievements.AddAchievementPoint(100);
    // Milestone 1 was claimed in the window, so 2 is next and 3 is refused although there are
    // points enough. Claiming 2 to 11 in order then ends the row, and the window says Max.
    EXPECT_FALSE(achievements.ClaimMilestone(3)) << "only in their order";
    for (int id = 2; id <= 11; ++id) EXPECT_TRUE(achievements.ClaimMilestone(id));
    closeWindows();
    count(QuestType::LevelUpLootingBoxToLevel, 1, 5);
    open(ModalIds::LIFETIME_BATTLE_PASS, make<LifeTimeBattlePassModalData>(0));
    EXPECT_EQ(text("_step/_progressSlider"), "Max");
    EXPECT_EQ(text("_nextText"), "You have reached everything!");
    EXPECT_EQ(text("ui-control-lifetime-quest-item/_slider"), "5/5") << "levels, as on the way there";
}

TEST_F(LifetimePasses, OpenAtTheFirstThingToClaimAndEliteBringsPremium) {
    EXPECT_EQ(dotOn("_lifetimeBattlePassItemControl"), 2);
    press("_lifetimeBattlePassItemControl/_clickButton");
    rest();
    // The achievements have nothing to claim, so the window opens at the next tab, the first with
    // a reward.
    EXPECT_EQ(text("ui-control-lifetime-battle-pass-map_tycoon/_milestoneText"), "1-3");
    const BigInt gems = owned(MoneyType::Gem);
    clickTwice("_tracks/_claimButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 10);
    EXPECT_FALSE(find("_tracks/_claimButton"));
    EXPECT_EQ(dotOn("ui-modal-lifetime-battle-pass/_toggles[1]"), 0);
    buyInStore("_eliteHead/_buyButton");
    // Elite includes Premium, so its own offer goes, and the milestone already reached lights the
    // tab again for the paid tracks.
    EXPECT_FALSE(find("_proHead/_buyButton"));
    EXPECT_EQ(dotOn("ui-modal-lifetime-battle-pass/_toggles[1]"), 2);
    press("_tracks/_claimButton");
    rest(2);
    savePicture("pass-1");

    player().PlayerData->Looting()->LootingEnemyIdNumber = 60;
    // With the first eight free rewards claimed, the list has to open further down, which the
    // first row in the loop below shows.
    for (int id = 1; id <= 8; ++id) passes().ClaimMilestone(BattlePassType::KillZombie, id, BattlePassRewardType::Free);
    for (int tab = 3; tab <= 5; ++tab) {
        press("ui-modal-lifetime-battle-pass/_toggles[" + std::to_string(tab - 1) + "]");
        rest();
        savePicture("pass-" + std::to_string(tab - 1));
        if (tab == 3) EXPECT_GT(find("_tracks/_scroller")->get<BaseUnlimitedScroller>()->FirstRow(), 3);
    }
    for (int opening = 2; opening <= 3; ++opening) {
        closeWindows();
        open(ModalIds::LIFETIME_BATTLE_PASS, make<LifeTimeBattlePassModalData>(int(BattlePassType::KillZombie)));
        rest();
        const auto list = find("_tracks/_scroller")->get<BaseUnlimitedScroller>();
        // The list must draw its cells from the row it has scrolled to; a window opened again
        // could otherwise show rows from the top.
        EXPECT_EQ(list->CurrentCells().front().number, list->FirstRow()) << "opening " << opening;
    }
    restart();
    // The two claims are the free reward and one paid one. Elite's is still open, so the press
    // after the purchase took Premium's. The purchase holds for this track alone, as the last
    // check shows.
    EXPECT_EQ(passes().GetClaimProgress(BattlePassType::MapTycoon).claimedCount, 2);
    EXPECT_TRUE(passes().CanClaimMilestone(BattlePassType::MapTycoon, 1, BattlePassRewardType::Elite));
    EXPECT_FALSE(passes().CanClaimMilestone(BattlePassType::MapTycoon, 2, BattlePassRewardType::Free));
    EXPECT_FALSE(passes().CanClaimMilestone(BattlePassType::KillZombie, 1, BattlePassRewardType::Premium));
}

TEST_F(LifetimePasses, ASurvivorWhoComesWhileItIsOpenReachesTheNextMilestone) {
    open(ModalIds::LIFETIME_BATTLE_PASS, make<LifeTimeBattlePassModalData>(int(BattlePassType::CollectCharacter)));
    press("_tracks/_claimButton");
    EXPECT_FALSE(find("_tracks/_claimButton"));
    // Both come while the window is open and has nothing to claim, so the button must appear
    // without opening it again.
    for (const uint16_t survivor : {5, 6}) give(ResourceId(ResourceType::Skin, survivor));
    rest(1.5f);
    EXPECT_TRUE(find("_tracks/_claimButton"));
    EXPECT_EQ(dotOn("ui-modal-lifetime-battle-pass/_toggles[3]"), 2);
}

TEST_F(LifetimePasses, ATrackThatIsDeliveredUnderAnotherTabIsNotSoldAgain) {
    open(ModalIds::LIFETIME_BATTLE_PASS, make<LifeTimeBattlePassModalData>(int(BattlePassType::MapTycoon)));
    press("ui-modal-lifetime-battle-pass/_toggles[2]");
    // The payment arrives while another tab is shown, so the purchase has to be read again when
    // its own tab comes back.
    engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, "BattlePassEliteTycoon", "late", false});
    rest();
    press("ui-modal-lifetime-battle-pass/_toggles[1]");
    // Without this check the next one would also pass if the tab had not been drawn at all.
    EXPECT_TRUE(find("_eliteHead"));
    EXPECT_FALSE(find("_eliteHead/_buyButton"));
}

using DailyPass = DailyTest;

TEST_F(DailyPass, IsDormantButItsWindowStands) {
    goToStage(1, 6);
    EXPECT_FALSE(daily().IsTriggeredDailyBattlePass());
    setOwned(MoneyType::BattlePassCoin, 15);
    open(ModalIds::BATTLE_PASS);
    // The first step takes 10 of the 15 coins, which leaves 5 of the 10 for the second.
    EXPECT_EQ(text("_step/_progressSlider"), "5/10");
    setOwned(MoneyType::BattlePassCoin, 100);
    EXPECT_EQ(text("_step/_progressSlider"), "Max");
    EXPECT_TRUE(find("_finalItemControl/_claimButton"));
}

TEST_F(DailyPass, OnceStartedItRunsInDaysAndSeasons) {
    unlock(UnlockFeatureType::BattlePass);
    markOffersAsSeen();
    ASSERT_TRUE(daily().CheckAndTriggerDailyBattlePass().IsJustTriggered);
    // The test starts the pass itself and so has to make its timer too; it is shut down again at
    // the end.
    const auto timer = Get<GameManager>().DailyBattlePassTimer = make<DailyBattlePassTimer>();
    timer->CheckAndInitialize();
    setOwned(MoneyType::Gem, 30);
    open(ModalIds::BATTLE_PASS);
    EXPECT_EQ(dotOn("_getMoreButton"), 2);
    press("_getMoreButton");
    fit.savePictures("daily-pass-more");
    press("_quests/_claimButton");
    press("_gemButton");
    watchAd("_adsButton");
    EXPECT_EQ(owned(MoneyType::BattlePassCoin), 20);
    // The quest, the gems and the ad bring 20 coins together, and the gem button spends the whole
    // 30 gems.
    EXPECT_EQ(owned(MoneyType::Gem), 0);
    closeWindows();

    open(ModalIds::BATTLE_PASS);
    rest();
    clickTwice("_tracks/_claimButton");
    EXPECT_EQ(owned(MoneyType::Gem), 5);
    buyInStore("_eliteHead/_buyButton");
    EXPECT_TRUE(daily().CanClaimBattlePass(BattlePassRewardType::Elite, 1));
    // Unlike in the lifetime tracks, Elite does not bring Premium here.
    EXPECT_FALSE(daily().CanClaimBattlePass(BattlePassRewardType::Premium, 1));
    rest(2);
    fit.savePictures("daily-pass");

    // A new day renews the quests but keeps the coins. Six more make seven days and end the
    // season: coins, the purchase and the claimed marks all start over.
    skip(days(1));
    EXPECT_TRUE(daily().IsCanClaimAnyDailyBattlePassQuest());
    EXPECT_EQ(owned(MoneyType::BattlePassCoin), 20);
    skip(days(6));
    EXPECT_EQ(text("_step/_progressSlider"), "0/10");
    EXPECT_TRUE(find("_eliteHead/_buyButton"));
    EXPECT_FALSE(find("_tracks/_claimed"));
    timer->DeInitialize();
}

}  // namespace
}  // namespace Runtime
