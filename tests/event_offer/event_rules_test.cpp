/*
 * Checks the event's rules at home, without playing the map: the change of seasons, packs, quests,
 * rankings, ladders and gifts. The fixture starts with an empty calendar and puts the player into
 * season 1 by hand, so a test decides when the next one comes by calling follow. Saved data and
 * tables are then set directly, hours are skipped, and the answers are read from the event, the
 * balances and the notification dots.
 */
#include <set>

#include "core/time/TimeManager.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerShopData.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/LevelLadder.h"
#include "data/operations/events/Ranking.h"
#include "event_offer/EventMapTest.h"
#include "features/notifications/NotificationCheck.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"

namespace Runtime {
namespace {

using engine::TimeSpan;

/// At home in a season of the first data set, with its tables.
class EventRules : public EventMapTest {
protected:
    // An empty calendar keeps the game from starting a season of its own. Tables are loaded last,
    // since which ones are needed depends on the season just set.
    EventRules() {
        restartWithRemote("{}");
        follow(1, 1, 6);
        finish(event().LoadTables());
    }
    // True if the season was taken over or changed, false if nothing was done. Visual id 1 uses
    // data set 1 and any other uses 3. All seasons count from the same start, which is set before
    // the constructor's body runs.
    bool follow(int seasonId, int visualId, double days) {
        return finish(event().CheckAndInitEvent(seasonId, visualId == 1 ? 1 : 3, visualId, start,
                                                start + TimeSpan::fromHours(24 * days)));
    }
    static PlayerEventOfferData& saved() { return *player().PlayerData->EventOffer(); }
    static bool shows(IAPProductId id) { return event().CanShowOfferBasedOnBuyTimeAndUnlockCondition(id); }
    static bool trigger(IAPProductId id) { return event().CheckAndTriggerIAPPackage(event().Tables().Pack(id)); }
    bool isLit(NotificationType type) { return finish(NotificationCheckFactory::Ask(type)); }

    const engine::DateTime start = Get<TimeManager>().Now();
};

TEST_F(EventRules, ANewSeasonSettlesTheOldOneOnceAndNeverUnderThePlayersFeet) {
    // The same season again changes nothing. A different end is accepted and keeps the progress,
    // as the manager's cards show.
    EXPECT_FALSE(follow(1, 1, 6));
    event().AddEventOfferManager(1, 3);
    EXPECT_TRUE(follow(1, 1, 7)) << "a moved end";
    EXPECT_TRUE(event().TryGetPlayerManagerData(1));

    setOwned(MoneyType::EventRankCurrency, 1);
    setOwned(MoneyType::EventCurrency, 5);
    event().SetHaveNewStageRewards(true);
    event().EnterEvent();
    // While the player is in the event the new season is refused and just a wish to leave is
    // noted. It can be taken over after ExitEvent.
    EXPECT_FALSE(follow(2, 9, 2.5));
    EXPECT_TRUE(event().MustLeave());
    event().ExitEvent();

    // The first call is left unfinished on purpose. A second one that arrives meanwhile must do
    // nothing, or the old season would be settled twice.
    const auto first = event().CheckAndInitEvent(2, 3, 9, start, start + TimeSpan::fromHours(60));
    EXPECT_FALSE(follow(2, 9, 2.5)) << "the first one does it";
    EXPECT_TRUE(finish(first));
    EXPECT_EQ(std::tuple(event().VisualId(), event().DataId(), event().AdaptiveDataId()), std::tuple(6, 3, 100));
    EXPECT_FALSE(event().TryGetPlayerManagerData(1));
    EXPECT_FALSE(event().HaveNewStageRewards());
    EXPECT_FALSE(event().ClaimedPreviousRewards()) << "any score has a rank";
    // A score of 1 reaches no stage, hence -1, yet the claim stays open for the rank.
    EXPECT_EQ(event().PreviousRewardId(), -1);
    EXPECT_EQ(event().PreviousValue(), 1);

    EXPECT_EQ(owned(MoneyType::EventCurrency), 0);
    // The 5 of the old season are gone, but currency given after the change belongs to the new
    // one. Applying the start data must not overwrite it.
    setOwned(MoneyType::EventCurrency, 7);
    EXPECT_TRUE(event().ApplyStartData());
    EXPECT_EQ(owned(MoneyType::EventCurrency), 7) << "a gift from before the first visit";
}

TEST_F(EventRules, NoSeasonBeginsForAPlayerWhoIsGone) {
    follow(2, 9, 2.5);  // its table isn't loaded yet
    const auto next = event().CheckAndInitEvent(3, 1, 1, start, start + TimeSpan::fromHours(60));
    // The change to season 3 is still waiting when the player's data disappears. It must give up
    // when it resumes, and the event stays at season 2.
    const auto gone = std::exchange(player().PlayerData, nullptr);  // the game ends meanwhile
    EXPECT_FALSE(finish(next));
    EXPECT_EQ(event().EventId(), 2);
    player().PlayerData = gone;
}

TEST_F(EventRules, PacksOfTheMatrixTakeTurns) {
    using enum IAPProductId;
    // Without a stall no pack is offered. One at level 25 brings up the starter pack.
    EXPECT_TRUE(event().PacksOnOffer().empty());
    (saved().Stalls[1] = engine::make<PlayerEventOfferStallData>())->Level = 25;
    EXPECT_TRUE(shows(EventOfferStarterPack));
    // Triggering starts the offer and says so once; while it runs a second call returns false. The
    // other packs wait until it is bought or over.
    EXPECT_TRUE(trigger(EventOfferStarterPack));
    EXPECT_FALSE(trigger(EventOfferStarterPack));
    EXPECT_FALSE(shows(EventOfferDay2));
    event().BoughtIAPPackage(EventOfferStarterPack, 0, 0);
    EXPECT_FALSE(shows(EventOfferStarterPack));
    EXPECT_TRUE(shows(EventOfferDay2)) << "whatever its day";
    trigger(EventOfferDay2);
    // 8.1 hours outlast the second offer, and the turn passes on although nothing was bought.
    skipHours(8.1);
    EXPECT_FALSE(shows(EventOfferDay2));
    EXPECT_TRUE(shows(EventOffer110));

    trigger(EventOfferUnlockStallsPack);
    EXPECT_FALSE(isLit(NotificationType::EventOfferCanClaimUnlockStallsPack));
    event().BoughtIAPPackage(EventOfferUnlockStallsPack, 0, 0);
    // This pack stays visible after it is bought because its contents are claimed one by one. The
    // dot is lit while something can be claimed and goes out after the first item.
    EXPECT_TRUE(shows(EventOfferUnlockStallsPack));
    EXPECT_TRUE(isLit(NotificationType::EventOfferCanClaimUnlockStallsPack));
    event().ClaimUnlockStallPackItem(1);
    EXPECT_FALSE(isLit(NotificationType::EventOfferCanClaimUnlockStallsPack));
}

TEST_F(EventRules, PacksOfSegmentsFollowThePlayerAndPause) {
    using enum IAPProductId;
    const auto row = [](int contentId, IAPProductId product) {
        EventsOffersSegmentsSlotContentConfigItem content;
        content.contentId = contentId;
        content.iapProductId = product;
        // An offer lasts an hour and the next follows an hour later. After 1.5 hours the first is
        // over and the pause still runs, so nothing is offered; after 2.1 hours the second is
        // there.
        content.duration = content.cooldownToNext = 3600;
        return content;
    };
    const auto tables = engine::make<EventOfferTables>();
    tables->packs = EventOfferPack::AllOf(EventsOffersSegementsConfigItem{
        1, {{3, {{0, {row(1, EventOffer110), row(2, EventOffer120)}}, {1, {row(1, EventOffer210)}}}}}});
    event().UseTables(tables);
    EXPECT_FALSE(shows(EventOffer210));

    const auto timer = engine::make<EventOfferIAPPackageTimer>(EventOffer110);
    timer->CheckAndInitialize();
    EXPECT_NEAR(event().GetRemainTimeToStopTheIAPPackage(tables->packs[0]), 3600, 1);
    skipHours(1.5);
    EXPECT_TRUE(event().PacksOnOffer().empty());
    skipHours(0.6);
    EXPECT_TRUE(shows(EventOffer120));

    player().PlayerData->Shop()->IsPaidUser = true;
    // Paying moves the player from segment 0 to segment 1, so 120 gives way to 210 at once. Buying
    // 110 then hides 210 as well, though the two belong to different segments.
    EXPECT_FALSE(shows(EventOffer120));
    EXPECT_TRUE(shows(EventOffer210));
    event().BoughtIAPPackage(EventOffer110, 3, 600);
    EXPECT_FALSE(shows(EventOffer210));
    timer->DeInitialize();
}

TEST_F(EventRules, AClaimRestartsWhatTheWaitingQuestsHaveCounted) {
    const auto quest = [](int id, QuestType type) { return QuestConfigItem{id, type, 0, "", 0, {{0, "5", {}, 5}}}; };
    const auto tables = engine::make<EventOfferTables>();
    tables->quests.columns = {{4,
                               {quest(1, QuestType::EarnEventCard), quest(2, QuestType::EarnEventCard),
                                quest(3, QuestType::EarnEventCard), quest(4, QuestType::GetStar)}}};
    event().UseTables(tables);
    event().EnterEvent();
    event().InitQuests();
    // Five cards count for quests 1, 2 and 3 together, as they all ask for the same thing.
    // Claiming 1 while 2 is named in the list leaves 2 at 5 and sets the waiting 3 back to 0.
    // Quest 4 counts stars and keeps its 5.
    event().AddEventOfferManager(1, 5);
    Get<QuestManager>().UpdateQuests(QuestType::GetStar, 0, 5);
    const auto shown = event().GetCurrentQuestToDisplay(0, {});
    event().ClaimQuest(*shown.quest, 0, 0, {2});
    // A quest that no table knows counts as claimed.
    EXPECT_TRUE(event().IsClaimedQuest(100, 7));
    EXPECT_EQ(event().GetCurrentQuestToDisplay(0, {2}).quest->questId, 3);
    for (const auto& [id, count] : {std::pair(2, 5), {3, 0}, {4, 5}})
        EXPECT_EQ(event().TryGetPlayerQuestData(id, 4)->CurrentValue, count) << id;
    event().ExitEvent();
}

TEST_F(EventRules, ATableHasTheSameBotsEverywhereAndThresholdsHoldRanksBack) {
    // Joins the names and faces of a table's bots into one string. Going from a to b and back to a
    // shows that the bots depend on the table's id and not on chance or on the order of visits.
    const auto namesAt = [&](const std::string& table) {
        finish(event().SetCurrentDocumentId(table));
        std::string names;
        for (const auto& bot : saved().Bots) names += bot->BotName + std::to_string(bot->AvatarId);
        return names;
    };
    const std::string first = namesAt("a");
    EXPECT_NE(namesAt("b"), first);
    EXPECT_EQ(namesAt("a"), first);

    std::set<std::string> names, scores;
    std::set<int> faces;
    for (const auto& bot : saved().Bots) {
        names.insert(bot->BotName);
        faces.insert(bot->AvatarId);
        scores.insert(RankBots::ScoreAfter(*bot, 24 * 6).toString());
    }
    EXPECT_EQ(std::tuple(names.size(), faces.size(), scores.size()), std::tuple(50u, 50u, 50u)) << "some are alike";

    // With no bots left to beat, the rank depends on the score thresholds alone: 9,999,999 still
    // gives 11, and one point more gives 4.
    saved().Bots.clear();
    for (const auto& [score, rank] : {std::pair(9'999'999, 11), {10'000'000, 4}, {1'000'000'000, 1}}) {
        setOwned(MoneyType::EventRankCurrency, score);
        event().CheckAndUpdateRankStates();
        EXPECT_EQ(event().RankOrder(), rank);
    }
    // The score starts slowly and speeds up: half of the 100 minutes bring 300 of the 900 points,
    // the other half 600.
    for (const auto& [minutes, score] : {std::pair(0.f, 0), {50.f, 300}, {75.f, 600}, {100.f, 900}})
        EXPECT_EQ(RankBots::Curve(minutes, 100, 900, 100, 1), score);
}

TEST_F(EventRules, TheCoinRankingEndsWithARankThatWaitsForItsClaim) {
    event().EnterEvent();
    // Level 24 is one short and starts nothing; level 25 starts the contest.
    gameplay().CheckAndTriggerMiniGame(2, 24, 0);
    EXPECT_FALSE(event().IsDiscountMiniGame());
    gameplay().CheckAndTriggerMiniGame(2, 25, 0);
    runUntil([] { return event().IsMiniGameAppear(); });
    EXPECT_TRUE(event().IsDiscountMiniGame());
    EXPECT_TRUE(isLit(NotificationType::EventOfferHaveNewEventOfferMiniGameRank));
    gameplay().EventOfferRankMiniGameTimer()->CheckAndInitialize();
    event().RollSpinEventMiniGame(1'000'000);
    EXPECT_FALSE(event().CanClaimMiniGameRankReward());
    skipHours(12.1);
    runUntil([] { return event().CanClaimMiniGameRankReward(); });
    EXPECT_EQ(event().PreviousMiniGameRank(), 1);

    finish(event().TriggerPlayCoinRank());  // the next one, while the first rank waits
    skipHours(12.1);
    // Two contests have ended by now, and each claim settles one. After the first, rank 1 makes
    // room for the second contest's rank 10; after the second, nothing is left to claim.
    event().ClaimMiniGameRankReward();
    EXPECT_EQ(event().PreviousMiniGameRank(), 10) << "it has ended too, without a single coin";
    event().ClaimMiniGameRankReward();
    EXPECT_FALSE(event().CanClaimMiniGameRankReward());

    finish(event().TriggerPlayCoinRank());
    event().RollSpinEventMiniGame(1'000'000);
    event().ExitEvent();
    const BigInt gems = owned(MoneyType::Gem);
    skipHours(24 * 6);
    // The new season pays the unclaimed rank by itself. It is announced twice, and the gems must
    // still grow by 100 in total.
    for (int times = 0; times < 2; ++times) follow(2, 1, 20);
    EXPECT_EQ(owned(MoneyType::Gem) - gems, 100) << "nobody claims it in the next season";
}

TEST_F(EventRules, LaddersLightTheirDotsAndHoldSavedLevelsToTheirRows) {
    // Two cards and 20 currency are enough for the manager's next level. The renovation has its
    // card but needs more than 20, so its dot stays dark until the balance is 30.
    event().AddEventOfferManager(1, 2);
    event().AddEventOfferRenovates(1, 1);
    setOwned(MoneyType::EventCurrency, 20);
    EXPECT_TRUE(isLit(NotificationType::EventOfferCanUpgradeManager));
    EXPECT_FALSE(isLit(NotificationType::EventOfferCanRenovate));
    // Tells where five more cards would lead without adding them, so the checks below still start
    // from the two cards.
    const LevelLadder::Preview preview = event().ManagerLadder(1).With(5);
    EXPECT_EQ(preview.level, 3);
    EXPECT_TRUE(preview.automates);

    setOwned(MoneyType::EventCurrency, 30);
    EXPECT_TRUE(isLit(NotificationType::EventOfferCanRenovate));
    // A saved level beyond the table's last row is treated as the top. Level-ups are refused and
    // the dot goes out, although currency is still there.
    saved().Managers[1]->Level = 99;
    EXPECT_TRUE(event().ManagerLadder(1).IsAtTop());
    EXPECT_FALSE(event().LevelUpManager(1));
    EXPECT_FALSE(isLit(NotificationType::EventOfferCanUpgradeManager));
}

TEST_F(EventRules, TheThirdGiftRaisesTheLevelAndTheWait) {
    // The first two gifts are followed by a wait of 300 seconds, the third by 3600. The tolerance
    // of 1 allows for time that passes between the gift and the question.
    for (const int wait : {300, 300, 3600}) {
        event().WatchAdsCurrency();
        EXPECT_NEAR(event().GetRemainTimeToWatchAdsCurrency(), wait, 1);
    }
    EXPECT_EQ(event().CurrencyMilestone().receiveCurrencyReward, 30);
}

}  // namespace
}  // namespace Runtime
