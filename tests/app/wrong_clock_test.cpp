#include <map>
#include <regex>

#include "core/resources/ResourceData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/shop/PlayerVipOperation.h"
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
        "Clock|DaysOfPlaying|SecondsOfPlaying|TimePlayInSeconds|OnlineStreak|Exclusive|RushShop|ActivityEventTycoon|"
        "Previous");
    return std::regex_search(name, names);
}

TEST_F(WrongClock, ChangesNothingForGood) {
    using enum MoneyType;
    for (const MoneyType ofTheDay : {DailyTaskCoin, IntervalActivePassCoin}) setOwned(ofTheDay, 0);
    for (const MoneyType ofItsRound : {WeeklyTaskCoin, LuckyWheelMilestoneCoin, BattlePassCoin, MasterPoint})
        setOwned(ofItsRound, 50);
    player().PlayerDailyRewardsOperation->BoughtIAPDailyBattlePass(IAPProductId::LoopBattlePassPro);
    eventMap().AddEventOfferManager(1, 3);
    run(12);
    const auto before = saved();
    for (const double hours : {1., DAY, SEASON, -50 * YEAR}) {  // the last is a phone whose battery was empty
        skipHours(hours);
        run(5);
        skipHours(-hours);
        run(5);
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
