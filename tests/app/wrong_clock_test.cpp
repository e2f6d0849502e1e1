/*
 * Turns the device's clock forth and back and checks that a player neither gains nor loses by it.
 * One group of tests compares snapshots of the whole game state before and after the clock was
 * wrong, leaving out what may rightly change. The others follow single things, such as gifts,
 * boosts, memberships, event scores and arena ranks, through a chain of jumps whose hours add up
 * to a known true time. A jump happens either while the game runs or as part of a restart, and the
 * two are tested apart because a restart also has to read the times back from the save. Most tests
 * start with a player who has everything, the newcomers' tests with a fresh one.
 */
#include <numeric>
#include <regex>

#include "core/bus/WorldMessenger.h"
#include "core/messages/GameplayMessages.h"
#include "core/resources/QuestConfigItem.h"
#include "core/resources/ResourceData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerQuestData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/documents/PlayerShopData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/PlayerVipOperation.h"
#include "data/save/SavedTimes.h"
#include "support/FeatureTest.h"
#include "support/GameState.h"
#include "support/LatePlayer.h"

namespace Runtime {
namespace {

constexpr double DAY = 24, WEEK = 7 * DAY, SEASON = 28 * DAY, YEAR = 365 * DAY;  // hours

/// What a turn of the clock may change: counted days and seconds, which offers come next, and notes on ended seasons.
bool mayChange(const std::string& name) {
    // The pattern is searched for anywhere in a name, so a short word such as Clock or Previous
    // lets every name that contains it change unnoticed. Add to it with care.
    static const std::regex names(
        "Clock|DaysOfPlaying|SecondsOfPlaying|TimePlayInSeconds|OnlineStreak|Exclusive|RushShop|Previous|"
        "EnteredGame|[rR]eturnReward");
    return std::regex_search(name, names);
}

/// Without the rushes' notes, which stand beside the rest of them.
GameState SeenState() {
    GameState state = GameState::Now();
    // Throws if the state has no such entry, so the comparison can't quietly go on without the
    // rushes.
    std::string& rushes = state.things.at("player_mini_game/RushEvents");
    // Cuts the numeric fields 12, 13 and 16 together with the comma before them, so the rest of
    // the text stays comparable. A field that stood first in its object would have no comma and
    // would be kept.
    rushes = std::regex_replace(rushes, std::regex(R"re(,"1[236]":\d+)re"), "");
    return state;
}

/// Somebody who has everything and takes part in all events, on a device whose clock is wrong for a while.
class WrongClock : public FeatureTest {
protected:
    // The events must be known before the player is made, and the second restart makes the tests
    // begin with a game that was loaded with this player.
    WrongClock() {
        restartWithRemote(LatePlayer::Events());
        LatePlayer::Make();
        restart();
        closeWindows();
    }

    // Looked up at each call, because tests restart the game between their calls.
    static PlayerEventOfferOperation& eventMap() { return *player().PlayerEventOfferOperation; }

    using Turns = std::vector<double>;  ///< hours that the clock is set by, until it is right again

    void expectNoTrace(const std::vector<Turns>& wrongClocks) {
        closeWindows();
        run(240);  // times that are some minutes old must come back, too
        // Taken once for all the clocks in the list, so a trace that one of them leaves also shows
        // after the next ones.
        const GameState before = SeenState();
        for (Turns turns : wrongClocks) {
            // Appends the jump that makes the clock right again. {24, 72} becomes {24, 72, -96},
            // and an empty list would get a jump of 0.
            turns.push_back(-std::accumulate(turns.begin(), turns.end(), 0.));
            for (const double hours : turns) {
                skipHours(hours);
                // The game runs for some seconds after each jump, so it reacts to every wrong time
                // before the next one comes.
                run(8);
            }
            closeWindows();
            EXPECT_EQ(before.DifferencesTo(SeenState(), mayChange), "") << "after " << testing::PrintToString(turns);
        }
    }
    /// Each quest of a day or a season has begun, for a stage without a stall adds nothing by itself.
    static void advanceAll() {
        using enum MoneyType;
        for (const MoneyType ofItsRound : {DailyTaskCoin, IntervalActivePassCoin, WeeklyTaskCoin,
                                           LuckyWheelMilestoneCoin, BattlePassCoin, MasterPoint})
            setOwned(ofItsRound, 50);
        // Goes through the enum itself, so a new type of quest is covered without a change here.
        for (const engine::EnumEntry& type : engine::enumInfo<QuestType>().entries())
            Get<QuestManager>().UpdateQuests(QuestType(type.value), 0, 1, {.force = true});
    }
};

TEST_F(WrongClock, ChangesNothingForGood) {
    using enum MoneyType;
    for (const MoneyType ofNextSeason : {PatrickDaySpin, PatrickDayMilestoneCoin, PatrickDayBattlePassCoin,
                                         SlotMachineSpin, SlotMachineMilestoneCoin, SlotMachineBattlePassCoin})
        setOwned(ofNextSeason, 0);
    player().PlayerDailyRewardsOperation->BoughtIAPDailyBattlePass(IAPProductId::LoopBattlePassPro);
    eventMap().AddEventOfferManager(1, 3);
    for (const auto pack : {IAPProductId::StarterPackRuby, IAPProductId::BuyGem3})
        player().PlayerShopOperation->AddIAPProduct(pack);
    advanceAll();
    // Each inner list is a clock of its own: -24 is followed by +24 before the hour ahead begins,
    // so the jumps don't add up.
    expectNoTrace({{-DAY}, {1}, {DAY}, {SEASON}, {-DAY}, {-30 * DAY}, {-50 * YEAR}});  // the last is a phone whose
                                                                                       // battery was empty
    eventMap().EnterEvent();
    WorldMessenger::Publish(GameplayScope{}, ChangeToEventOfferMessage{true});
    run(10);
    // The same with the player on the map of the event, where other parts of the game run.
    expectNoTrace({{-DAY}, {1}, {DAY}});
}

TEST_F(WrongClock, SeveralInARowDoNeither) {
    // Single days instead of one jump of 38, so the game meets each of these days.
    for (int day = 0; day < 38; ++day) skipHours(DAY);
    player().PlayerData->Shop()->PiggyBankData->CurrentGem = 60;
    advanceAll();
    // Here the clock is wrong twice before it is right. {2 * DAY, -DAY} shows two days ahead, then
    // one day ahead, and the jump of -24 that is appended ends it.
    expectNoTrace({{DAY, 3 * DAY}, {-DAY, -DAY}, {2 * DAY, -DAY}, {-DAY, 3 * DAY}, {-30 * DAY}, {SEASON, 2 * SEASON}});
}

TEST_F(WrongClock, NorWhenItShowsATimeBeforeAllBegan) {
    advanceAll();
    // The player is only just made, so {DAY, -3 * DAY} leads to two days before his first start,
    // and 48 hours forward end it.
    expectNoTrace({{DAY, -3 * DAY}, {-DAY, 3 * DAY}, {-DAY, -DAY}});
}

TEST_F(WrongClock, WhatWasDoneWhileItWasBehindIsDoneNow) {
    const auto vip = [] { return player().PlayerVipOperation; };
    const auto boost = [] { return player().PlayerGeneralOperation->GetRemainBoostAdsTotalSeconds(); };
    const auto daysOfClub = [] { return player().PlayerShopOperation->GetRemainTimeExpiredBunkerClub() / 86400; };
    player().PlayerData->Segment()->CurrentVipLevel = 5;
    double days = 0;
    // Each round takes one hour of true time: -behind + 0.5 + behind + 0.5. Of the boost's 7200
    // seconds about 3600 must be left, hence the limit of 3500.
    for (const double behind : {DAY, 10 * DAY, YEAR}) {
        skipHours(-behind);
        player().PlayerShopOperation->ExtendSubscriptionPack(IAPProductId::BunkerClub, 30);
        player().PlayerGeneralOperation->SetBoostAdsTime(7200, false);
        for (const auto& gift : vip()->GetCurrentLevelRewards()) vip()->ClaimIntervalReward(gift.rewardId);
        skipHours(0.5);  // away for a moment
        restart(engine::TimeSpan::fromHours(behind + 0.5));
        // The club's days add up over the rounds to 30, 60 and 90. The three hours that pass in
        // all are well within the tolerance of half a day.
        EXPECT_NEAR(daysOfClub(), days += 30, 0.5) << behind;
        EXPECT_GT(boost(), 3500) << behind;
        EXPECT_FALSE(vip()->CanClaimAnyIntervalReward()) << behind;
    }
}

TEST_F(WrongClock, AheadAndThenBehindTakesNoDaysEitherWithPauses) {
    const auto daysOfClub = [] { return player().PlayerShopOperation->GetRemainTimeExpiredBunkerClub() / 86400; };
    player().PlayerShopOperation->ExtendSubscriptionPack(IAPProductId::BunkerClub, 30);
    // The jumps add up to -239 hours, and the restart below adds 241. Two hours have truly passed
    // in the end, so nearly all of the 30 days must be left.
    for (const double hours : {10 * DAY, 0.5, -20 * DAY, 0.5}) {
        skipHours(hours);
        run(5);
    }
    restart(engine::TimeSpan::fromHours(10 * DAY + 1));
    EXPECT_NEAR(daysOfClub(), 30, 0.3);
}

TEST_F(WrongClock, WhatWasDoneWhileItRanAheadIsDoneNow) {
    const auto settings = [] { return player().PlayerSettingsOperation; };
    const auto boost = [] { return player().PlayerGeneralOperation->GetRemainBoostAdsTotalSeconds(); };
    const auto hasGift = [] { return player().PlayerVipOperation->CanClaimAnyIntervalReward(); };
    player().PlayerData->Segment()->CurrentVipLevel = 5;
    const auto takeGifts = [] {
        for (const auto& gift : player().PlayerVipOperation->GetCurrentLevelRewards())
            player().PlayerVipOperation->ClaimIntervalReward(gift.rewardId);
    };
    // Everything up to the jump back is stamped with a time a year ahead: the boost, the saving to
    // the cloud and the gifts.
    skipHours(YEAR);
    player().PlayerGeneralOperation->SetBoostAdsTime(600, false);
    settings()->SetSaveToCloudTime(true);
    takeGifts();
    run(1);
    skipHours(-YEAR);
    EXPECT_LE(boost(), 600);
    // Both limits matter: the boost must neither last a year longer nor be lost when the clock
    // comes back.
    EXPECT_GT(boost(), 590);
    EXPECT_FALSE(hasGift()) << "turning the clock back pays nothing";
    skipHours(YEAR);
    EXPECT_FALSE(hasGift()) << "nor does turning it to and fro";
    // With the three jumps above this makes one true day. Then the gift is due again, the boost
    // has run out, and a save to the cloud that was noted a year ahead no longer holds back the
    // next.
    for (const double hours : {-YEAR, DAY}) restart(engine::TimeSpan::fromHours(hours));
    EXPECT_TRUE(hasGift());
    EXPECT_LE(boost(), 0);
    EXPECT_TRUE(settings()->ShouldAutoSaveToCloud(300));
}

TEST_F(WrongClock, OnceItIsRightNothingWaitsLonger) {
    const auto hasGift = [] { return player().PlayerVipOperation->CanClaimAnyIntervalReward(); };
    player().PlayerData->Segment()->CurrentVipLevel = 5;
    skipHours(DAY);
    for (const auto& gift : player().PlayerVipOperation->GetCurrentLevelRewards())
        player().PlayerVipOperation->ClaimIntervalReward(gift.rewardId);
    run(1);
    skipHours(-DAY);
    run(1);
    EXPECT_FALSE(hasGift());
    // The gifts were taken a day ahead of the true time. They are due a day after they were taken,
    // not a day after the time that the clock showed then.
    restart(engine::TimeSpan::fromHours(DAY + 1));
    EXPECT_TRUE(hasGift());

    // A save of an earlier version, which never noticed the wrong year.
    for (auto& [gift, time] : player().PlayerData->Segment()->VipRewardLastClaimTimes)
        time = engine::DateTime::utcNow() + engine::TimeSpan::fromHours(YEAR);
    // Without its clock record the save can't tell that the times are wrong, so loading has to
    // cope with gifts claimed a year from now. They must become due after an ordinary day rather
    // than after that year.
    player().PlayerData->General()->Clock = nullptr;
    Get<SavedTimes>().Load(*player().PlayerData);
    EXPECT_FALSE(hasGift());
    skipHours(DAY + 1);
    EXPECT_TRUE(hasGift());
}

TEST_F(WrongClock, ABatteryThatDiesAtEachStartCostsNothing) {
    const auto boost = [] { return player().PlayerGeneralOperation->GetRemainBoostAdsTotalSeconds(); };
    player().PlayerGeneralOperation->SetBoostAdsTime(7200, false);
    run(70);
    const GameState before = GameState::Now();
    // The distance from now to one minute after the start of Unix time, which is what the clock
    // shows after the next restart.
    const engine::TimeSpan away = engine::DateTime::utcNow() - engine::DateTime::fromUnixSeconds(60);
    restart(-away);
    run(90);
    // Takes back the 90 seconds just played, so the second start shows nearly the same time as the
    // first, as after another empty battery.
    restart(engine::TimeSpan::fromSeconds(-90));
    run(12);
    EXPECT_LE(boost(), 7200);
    restart(away);
    // 70, 90 and 12 seconds were played, 172 together, which the margin of 200 covers. The time
    // spent closed must not count.
    EXPECT_GT(boost(), 7200 - 200);
    closeWindows();
    EXPECT_EQ(before.DifferencesTo(GameState::Now(), mayChange), "");
}

TEST_F(WrongClock, AMembershipThatWasBoughtMeanwhileIsAddedToWhatWasLeft) {
    const auto daysLeft = [] {
        return player().PlayerShopOperation->GetRemainTimeExpiredSubscription(IAPProductId::SkipAdsSub) / 86400;
    };
    for (const double wrong : {-DAY, YEAR, DAY, -YEAR, -50 * YEAR}) {
        // What is left may be negative before the first purchase, and the 30 new days must not be
        // reduced by that.
        const double before = std::max(daysLeft(), 0.);
        skipHours(wrong);
        open(ModalIds::SHOP_OFFER_SKIP_ADS_SUBSCRIPTION);
        buyInStore("ui-modal-skip-ads-subscription/_purchaseButton");
        closeWindows();
        // These three hours are the true time that a round takes, as the restart undoes only the
        // wrong jump. They cost 0.125 days, within the tolerance of 0.3.
        skipHours(3);  // asleep
        restart(engine::TimeSpan::fromHours(-wrong));
        closeWindows();
        EXPECT_NEAR(daysLeft(), before + 30, 0.3) << "bought " << wrong << " hours from now";
    }
}

TEST_F(WrongClock, ThatWasSetWhileTheGameWasClosedCostsNoPaidDays) {
    restart(engine::TimeSpan::fromHours(20 * DAY));
    player().PlayerShopOperation->ExtendSubscriptionPack(IAPProductId::BunkerClub, 30);
    run(1);
    // The restarts are 160 hours back and 176 forward, so 16 hours truly pass. Of the 30 days
    // 29.33 must be left.
    for (const double hours : {8 - WEEK, 8 + WEEK}) restart(engine::TimeSpan::fromHours(hours));
    EXPECT_NEAR(player().PlayerShopOperation->GetRemainTimeExpiredBunkerClub() / 86400, 30 - 16 / DAY, 0.1);
}

TEST_F(WrongClock, LeavesThePiggyBankFullToTheEndOfItsTime) {
    PlayerShopOperation& shop = *player().PlayerShopOperation;
    // The clock shows 84, 118, 84 and then 105 hours after the start, so it ends at a time that it
    // had already passed once.
    for (const double hours : {84, 34, -34, 21}) {  // into the next round, back, and into it again
        skipHours(hours);
        run(3);
    }
    for (int upgrades = 0; upgrades < 40; ++upgrades) shop.AddPiggyBankGemAfterUpgrade(1);
    const int gems = shop.GetCurrentPiggyBankGem();
    EXPECT_GT(gems, 0);
    // Leads to 113 hours, still short of the 118 that were shown before, so the round that the
    // gems belong to must not have ended.
    skipHours(8);
    // Looks again after each second, as a reset may come only once the game has run on after the
    // jump.
    for (int seconds = 0; seconds < 3; ++seconds) {
        run(1);
        EXPECT_EQ(shop.GetCurrentPiggyBankGem(), gems);
        EXPECT_GT(shop.GetRemainTimeToResetPiggyBank(), 0);
    }
}

TEST_F(WrongClock, AVisitOfSomeSecondsLeavesNoTraceEither) {
    const auto boost = [] { return player().PlayerGeneralOperation->GetRemainBoostAdsTotalSeconds(); };
    player().PlayerData->Segment()->CurrentVipLevel = 5;
    player().PlayerGeneralOperation->SetBoostAdsTime(7200, false);
    // Saved before the wrong visit, so the visit begins with the boost that was just set.
    player().Save(true, false);
    for (const double hours : {YEAR, -50 * YEAR}) {
        restart(engine::TimeSpan::fromHours(hours));
        for (const auto& gift : player().PlayerVipOperation->GetCurrentLevelRewards())
            player().PlayerVipOperation->ClaimIntervalReward(gift.rewardId);
        // The visit is saved too, so what it wrote under the wrong time is what the next start has
        // to put right.
        player().Save(true, false);
        restart(engine::TimeSpan::fromHours(-hours));
        EXPECT_GT(boost(), 7000);
        // A gift may be waiting, but for no longer than its own interval. The minute is a margin
        // for the time the test takes.
        for (const auto& gift : player().PlayerVipOperation->GetCurrentLevelRewards())
            EXPECT_LT(player().PlayerVipOperation->GetTimeRemainingSeconds(gift.rewardId), gift.interval + 60);
    }
}

TEST_F(WrongClock, EventsFollowItWhileTheGameRuns) {
    const auto rush = [] { return player().GetRushOperation(RushEventType::Looting); };
    const auto board = [] { return player().PlayerBoatBreakerEventOperation; };
    const int64_t season = board()->CurrentSeasonId();
    // Takes a function instead of the record, so the value after the update is read from whatever
    // record is found then. It tells whether a forced step still counts for the quest.
    const auto counts = [](const QuestConfigItem& quest, const auto& record) {
        const engine::BigInt before = record()->CurrentValue;
        Get<QuestManager>().UpdateQuests(quest.questType, quest.questTargetId, 1, {.force = true});
        return record()->CurrentValue > before;
    };
    skipHours(SEASON);  // asleep
    run(8);
    EXPECT_NE(board()->CurrentSeasonId(), season);
    EXPECT_TRUE(board()->IsCanShow());
    // The restart happens in the wrong season, so the way back starts from a game that was loaded
    // there.
    restart();
    skipHours(-SEASON);
    run(8);
    EXPECT_EQ(board()->CurrentSeasonId(), season);
    EXPECT_EQ(rush()->CurrentSeasonId(), season);
    const QuestConfigItem &ofBoard = board()->GetListQuest().front(), &ofRush = rush()->GetQuestConfigs().front();
    EXPECT_TRUE(counts(ofBoard, [&] { return board()->GetQuests().Find(ofBoard.questId); }));
    EXPECT_TRUE(counts(ofRush, [&] { return rush()->Quests().Find(ofRush.questId); }));
}

using NewcomersClock = FeatureTest;

TEST_F(NewcomersClock, TheFirstVisitToTheEventsMapDoesNotWaitForTheWrongYear) {
    goToStage(1, 4);
    skipHours(YEAR);
    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{1, 1, 5, false, true});
    run(10);
    // The season that began under the wrong year must be the one that is still open after the
    // clock was corrected, and it must end within three days like anyone's.
    const int season = player().PlayerEventOfferOperation->EventId();
    skipHours(-YEAR);
    restart();
    EXPECT_EQ(player().PlayerEventOfferOperation->EventId(), season);
    EXPECT_TRUE(player().PlayerEventOfferOperation->IsCanShow());
    skipHours(3 * DAY);
    EXPECT_NE(player().PlayerEventOfferOperation->EventId(), season) << "it lasts no longer than for others";
}

TEST_F(NewcomersClock, TheirOwnSeasonKeepsItsScoreBesideThatOfAllPlayers) {
    // With a common season only every 2000 days, the id that changes after four days marks the end
    // of the newcomer's own season.
    restartWithRemote(R"({"event_offer": {"seasons": {"first": "2026-01-05T00:00:00Z", "every_days": 2000,
                          "data_id": [1], "visual_id": [1]}}})");
    goToStage(1, 4);
    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{1, 1, 5, false, true});
    run(10);
    const int season = player().PlayerEventOfferOperation->EventId();
    setOwned(MoneyType::EventRankCurrency, 5000);
    skipHours(4 * DAY);
    run(2);
    EXPECT_NE(player().PlayerEventOfferOperation->EventId(), season);
    // A different score for the second season, so the jumps back and forth show which of the two
    // is being read.
    setOwned(MoneyType::EventRankCurrency, 700);
    skipHours(-4 * DAY);
    run(2);
    EXPECT_EQ(player().PlayerEventOfferOperation->EventId(), season);
    EXPECT_EQ(owned(MoneyType::EventRankCurrency), 5000);
    skipHours(4 * DAY);
    run(2);
    EXPECT_EQ(owned(MoneyType::EventRankCurrency), 700);
}

TEST_F(NewcomersClock, WhatWasTakenInTheWrongYearIsNotMissingAfterwards) {
    const auto isFresh = [] {
        return std::tuple(player().PlayerDailyRewardsOperation->CurrentClaimedLuckyWheelMilestone() == 0,
                          player().PlayerShopOperation->HiddenStashClaimedId() == 0);
    };
    skipHours(YEAR);
    goToStage(2, 2);
    // Each round claims, turns the clock by this much, and then lets a week and an hour pass. Only
    // the third one goes back a year: what was claimed ahead must still count as claimed there,
    // and must be free again a week later.
    for (const double right : {0., 0., -YEAR, 0., 0., 0.}) {
        closeWindows();
        setOwned(MoneyType::LuckyWheelMilestoneCoin, 1000);
        player().PlayerDailyRewardsOperation->ClaimMilestoneRewardsLuckyDraw();
        player().PlayerShopOperation->ClaimedHiddenStashMilestone(1);
        skipHours(right);
        EXPECT_EQ(isFresh(), std::tuple(false, false));
        skipHours(WEEK + 1);
        run(2);
        EXPECT_EQ(isFresh(), std::tuple(true, true));
    }
}

TEST_F(NewcomersClock, TheCoinsOfAnEventOutliveItsSeasonsInBothLooks) {
    restartWithRemote(R"({"slot_machine_event": {"seasons": {"first": "2026-06-03T00:00:00Z", "every_days": 28,
                          "days": 6, "data_id": [1, 2], "visual_id": [1, 2]}}})");
    const MoneyType coins = player().PlayerSlotMachineEventOperation->PlayGameMoneyType();
    setOwned(coins, 30);
    // SEASON is the 28 days from one start to the next, so the jumps lead two and then three
    // seasons on and back to the first. An even and an odd distance reach both looks.
    for (const double hours : {2 * SEASON, SEASON, -3 * SEASON}) {
        skipHours(hours);
        run(8);
    }
    EXPECT_EQ(owned(coins), 30);
}

TEST_F(WrongClock, ASeasonPaysOnce) {
    setOwned(MoneyType::EventRankCurrency, 9000);
    skipHours(SEASON);
    // Rewards are now waiting. Going back must withdraw them, as the season runs again, and must
    // bring back its score.
    EXPECT_FALSE(eventMap().ClaimedPreviousRewards());
    skipHours(-SEASON);
    EXPECT_TRUE(eventMap().ClaimedPreviousRewards()) << "it isn't over";
    EXPECT_EQ(eventMap().Score(), 9000);
    // Returns the gems gained, or 0 without opening the window when nothing is waiting.
    const auto claimAfter = [this](double hours) {
        restart(engine::TimeSpan::fromHours(hours));
        const BigInt before = owned(MoneyType::Gem);
        if (eventMap().ClaimedPreviousRewards()) return BigInt(0);
        open(ModalIds::EVENT_OFFER_RECEIVE_REWARDS);
        // The window loads first, and its button can be pressed only after that.
        runUntil([] { return !find("_loading"); });
        press("ui-modal-event-offers-receive-rewards/_claimButton");
        closeWindows();
        return owned(MoneyType::Gem) - before;
    };
    EXPECT_GT(claimAfter(SEASON), 0);
    skipHours(-SEASON);
    EXPECT_EQ(eventMap().Score(), 9000);
    EXPECT_EQ(claimAfter(SEASON), 0) << "nothing was earned since";
}

TEST_F(WrongClock, TheArenaPaysEachSeasonOnce) {
    const auto gemsAfter = [this](double hours) {
        skipHours(hours);
        open(ModalIds::PVP_ARENA_GAME);
        run(5);
        const BigInt before = owned(MoneyType::Gem);
        player().PlayerPVPArenaOperation->CollectPreviousSeasonReward();
        closeWindows();
        return owned(MoneyType::Gem) - before;
    };
    EXPECT_EQ(gemsAfter(0), 0);
    // In weeks from the start the visits are at 1 and 2, then at 0, 1 and 2 again, and at last at
    // 3. Only a week that is reached for the first time pays.
    for (const double ahead : {WEEK, WEEK}) EXPECT_GT(gemsAfter(ahead), 0);
    for (const double right : {-2 * WEEK, WEEK, WEEK}) EXPECT_EQ(gemsAfter(right), 0);
    EXPECT_GT(gemsAfter(WEEK), 0);
}

TEST_F(WrongClock, NobodyLosesTheArenaRankThatHeRoseToSince) {
    const auto rankAfter = [this](double hours) {
        skipHours(hours);
        open(ModalIds::PVP_ARENA_GAME);
        run(5);
        player().PlayerPVPArenaOperation->CollectPreviousSeasonReward();
        closeWindows();
        return player().PlayerPVPArenaOperation->Rank();
    };
    // The first two visits, in week 0 and week 2, only leave their traces, so their ranks aren't
    // checked. Week 0 then has rank 1 again, and weeks 1 and 2 lead to ranks 2 and 3.
    rankAfter(0);
    rankAfter(2 * WEEK);
    EXPECT_EQ(rankAfter(-2 * WEEK), 1);
    for (const int risen : {2, 3}) EXPECT_EQ(rankAfter(WEEK), risen);
}

TEST_F(WrongClock, WhatASeasonOwesOutlivesTwoWrongClocks) {
    const auto owed = [] {
        return std::tuple(!player().PlayerZombieHuntEventOperation->PreviousSeasonClaimedRewards(),
                          !player().GetRushOperation(RushEventType::Looting)->PreviousSeasonClaimedRewards(),
                          !player().PlayerIntervalTournamentEventOperation->ClaimedPreviousRewards());
    };
    // Each of the three events needs to have been taken part in, or there would be nothing owed:
    // this one is entered by its document, the other two by opening their windows.
    player().PlayerZombieHuntEventOperation->SetCurrentDocumentId("table");
    for (const char* window : {ModalIds::RUSH_EVENT_GATE, ModalIds::INTERVAL_TOURNAMENT_EVENT}) {
        open(window);
        runUntil([&] { return !find("_loading"); });
        closeWindows();
    }
    skipHours(SEASON);
    run(8);
    ASSERT_EQ(owed(), std::tuple(true, true, true));
    // Counted in seasons the clock goes from 1 to 3, to 0 and to 1. At 0 the season runs again, so
    // nothing is owed, and afterwards the debt must be back.
    for (const double hours : {2 * SEASON, -3 * SEASON, SEASON}) {
        skipHours(hours);
        run(8);
        restart();
        const bool isOver = hours > 0;  // else it runs again
        EXPECT_EQ(owed(), std::tuple(isOver, isOver, isOver)) << "after " << hours << " hours";
    }
}

}  // namespace
}  // namespace Runtime
