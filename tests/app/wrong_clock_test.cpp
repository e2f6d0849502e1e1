#include <map>
#include <regex>

#include "core/resources/QuestConfigItem.h"
#include "core/resources/ResourceData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerQuestData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/shop/PlayerVipOperation.h"
#include "data/save/SavedTimes.h"
#include "engine/json/Json.h"
#include "support/FeatureTest.h"
#include "support/LatePlayer.h"

namespace Runtime {
namespace {

constexpr double DAY = 24, SEASON = 28 * DAY, YEAR = 365 * DAY;  // hours

/// Somebody who has everything and takes part in all events, on a device whose clock is wrong for a while.
class WrongClock : public FeatureTest {
protected:
    WrongClock() {
        restartWithRemote(LatePlayer::Events());
        LatePlayer::Make();
        restart();
        closeWindows();
    }

    static PlayerEventOfferOperation& eventMap() { return *player().PlayerEventOfferOperation; }

    /// All that is saved, by document and field. Of times that are over it doesn't matter when they were.
    static std::map<std::string, std::string> saved() {
        static const std::regex date(R"re("\d{4}-\d\d-\d\dT[^"]*")re");
        const std::string now = engine::toText(engine::DateTime::utcNow());
        std::map<std::string, std::string> values;
        for (size_t i = 0; i < DocumentKind::Count; ++i) {
            const DocumentKind& kind = DocumentKind::Of(DocumentType(i));
            void* document = dynamic_cast<void*>(player().PlayerData->Document(DocumentType(i)).get());
            for (const engine::FieldInfo& field : kind.Type().record().fields) {
                const std::string text = engine::json::write(*field.type, field.in(document));
                std::string& value = values[std::string(kind.Collection) + "/" + std::string(field.name)];
                auto end = text.begin();
                for (std::sregex_iterator found(text.begin(), text.end(), date), none; found != none; ++found) {
                    value.append(end, (*found)[0].first);
                    value += (*found)[0].str().substr(1) <= now ? "over" : (*found)[0].str();
                    end = (*found)[0].second;
                }
                value.append(end, text.end());
            }
        }
        return values;
    }
};

/// What a turn of the clock may change: counted days and seconds, which offers come next, and notes on ended seasons.
bool mayChange(const std::string& name) {
    static const std::regex names(
        "Clock|DaysOfPlaying|SecondsOfPlaying|TimePlayInSeconds|OnlineStreak|Exclusive|RushShop|Previous|"
        "EnteredGame|ReturnReward");
    return std::regex_search(name, names);
}

TEST_F(WrongClock, ChangesNothingForGood) {
    using enum MoneyType;
    for (const MoneyType ofItsRound :
         {DailyTaskCoin, IntervalActivePassCoin, WeeklyTaskCoin, LuckyWheelMilestoneCoin, BattlePassCoin, MasterPoint})
        setOwned(ofItsRound, 50);
    for (const MoneyType ofNextSeason : {PatrickDaySpin, PatrickDayMilestoneCoin, PatrickDayBattlePassCoin,
                                         SlotMachineSpin, SlotMachineMilestoneCoin, SlotMachineBattlePassCoin})
        setOwned(ofNextSeason, 0);
    player().PlayerDailyRewardsOperation->BoughtIAPDailyBattlePass(IAPProductId::LoopBattlePassPro);
    eventMap().AddEventOfferManager(1, 3);
    run(12);
    const auto before = saved();
    for (const double hours : {1., DAY, SEASON, -50 * YEAR}) {  // the last is a phone whose battery was empty
        skipHours(hours);
        run(8);
        skipHours(-hours);
        run(8);
        for (const auto& [name, value] : saved())
            if (!mayChange(name)) {
                EXPECT_EQ(value, before.at(name)) << name << " after " << hours << " hours";
            }
    }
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
    skipHours(YEAR);
    player().PlayerGeneralOperation->SetBoostAdsTime(600, false);
    settings()->SetSaveToCloudTime(true);
    takeGifts();
    run(1);
    skipHours(-YEAR);
    EXPECT_LE(boost(), 600);
    EXPECT_GT(boost(), 590);
    EXPECT_FALSE(hasGift()) << "turning the clock back pays nothing";
    skipHours(YEAR);
    EXPECT_FALSE(hasGift()) << "nor does turning it to and fro";
    skipHours(-YEAR);
    restart(engine::TimeSpan::fromHours(DAY));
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
    restart(engine::TimeSpan::fromHours(DAY + 1));
    EXPECT_TRUE(hasGift());

    // A save of an earlier version, which never noticed the wrong year.
    for (auto& [gift, time] : player().PlayerData->Segment()->VipRewardLastClaimTimes)
        time = engine::DateTime::utcNow() + engine::TimeSpan::fromHours(YEAR);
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
    const auto before = saved();
    const engine::TimeSpan away = engine::DateTime::utcNow() - engine::DateTime::fromUnixSeconds(60);
    restart(-away);
    run(90);
    restart(engine::TimeSpan::fromSeconds(-90));
    run(12);
    EXPECT_LE(boost(), 7200);
    restart(away);
    EXPECT_GT(boost(), 7200 - 200);
    for (const auto& [name, value] : saved())
        if (!mayChange(name)) {
            EXPECT_EQ(value, before.at(name)) << name;
        }
}

TEST_F(WrongClock, EventsFollowItWhileTheGameRuns) {
    const auto rush = [] { return player().GetRushOperation(RushEventType::Looting); };
    const auto board = [] { return player().PlayerBoatBreakerEventOperation; };
    const int64_t season = board()->CurrentSeasonId();
    const auto counts = [](const QuestConfigItem& quest, const auto& record) {
        const engine::BigInt before = record()->CurrentValue;
        Get<QuestManager>().UpdateQuests(quest.questType, quest.questTargetId, 1, {.force = true});
        return record()->CurrentValue > before;
    };
    skipHours(SEASON);  // asleep
    run(8);
    EXPECT_EQ(board()->CurrentSeasonId(), season + 1);
    EXPECT_TRUE(board()->IsCanShow());
    restart();
    skipHours(-SEASON);
    run(8);
    EXPECT_EQ(board()->CurrentSeasonId(), season);
    EXPECT_EQ(rush()->CurrentSeasonId(), season);
    const QuestConfigItem &ofBoard = board()->GetListQuest().front(), &ofRush = rush()->GetQuestConfigs().front();
    EXPECT_TRUE(counts(ofBoard, [&] { return board()->GetQuests().Find(ofBoard.questId); }));
    EXPECT_TRUE(counts(ofRush, [&] { return rush()->Quests().Find(ofRush.questId); }));
}

TEST_F(WrongClock, ASeasonPaysOnce) {
    setOwned(MoneyType::EventRankCurrency, 9000);
    skipHours(SEASON);
    EXPECT_FALSE(eventMap().ClaimedPreviousRewards());
    skipHours(-SEASON);
    EXPECT_TRUE(eventMap().ClaimedPreviousRewards()) << "it isn't over";
    EXPECT_EQ(eventMap().Score(), 9000);
    skipHours(SEASON);
    eventMap().ClaimPreviousRewards();
    skipHours(-SEASON);
    setOwned(MoneyType::EventRankCurrency, 500);
    restart(engine::TimeSpan::fromHours(SEASON));
    EXPECT_TRUE(eventMap().ClaimedPreviousRewards());
}

}  // namespace
}  // namespace Runtime
