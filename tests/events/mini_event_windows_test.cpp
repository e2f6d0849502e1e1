#include "MiniEventTest.h"
#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/tables/events/EasterEggEventConfig.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/QuestManager.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/audio/AudioSource.h"
#include "engine/services/Store.h"
#include "features/notifications/NotificationCheckFactory.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "support/FailingCloud.h"

namespace Runtime {
namespace {

class MiniEventWindows : public MiniEventTest {
protected:
    static constexpr EventId DICE = EventId::EasterEgg;
    static PlayerEasterEggEventOperation& dice() { return *player().PlayerEasterEggEventOperation; }
    static std::string tab(int index) { return "_tabToggles[" + std::to_string(index) + "]"; }
    static engine::BigInt coins() { return owned(dice().PlayGameMoneyType()); }
    static int windows() { return Get<UIManager>().NumberOfModals(); }
    void closeRewards() {
        run(0.5f);
        settle();
        runUntil([&] { return windows() == 1 || (BaseModal<>::Close(false), false); });
        settle();
    }
};

TEST_F(MiniEventWindows, ASeasonFromItsStartCoinsToItsRankRewards) {
    startEvent(DICE);
    const std::string home = "_listItemControl[1]";
    EXPECT_EQ(dotOn(home), 2);
    press(home + "/_clickButton");
    waitUntilLoaded();
    EXPECT_TRUE(find(ModalIds::GetEasterEggEvent(1))->get<engine::AudioSource>()->isPlaying()) << "music of its own";
    fit.savePictures("mini-start");
    for (const char* closed : {"_startGate", "_playMoney"}) {
        lastToast.clear();
        press(closed);
        EXPECT_EQ(lastToast, "Claim your welcome gift first!") << closed;
    }
    press("_claimStartRewardButton");
    EXPECT_EQ(coins(), 20);

    // Points move the track, and one tap takes all that is reached.
    give(dice().MilestoneMoneyType(), dice().GetMilestones()[1].milestoneRequired);
    run(0.7f);
    EXPECT_EQ(dotOn(tab(0)), 2);
    fit.savePictures("mini-game");
    press("_milestoneContainer/_claimButton");
    closeRewards();
    EXPECT_EQ(dice().CurrentTargetMilestoneId(), 3);
    EXPECT_EQ(dotOn(tab(0)), 0);

    // The ranking has the score of now, and others beside it.
    const RankBoard board(DICE, dice().CurrentSeasonId());
    sendAs("Mabel", board, dice().CurrentDocumentId(), "900000");
    setOwned(dice().MilestoneMoneyType(), 500000);
    press("_rankButton");
    waitFor("_podium");
    waitUntilLoaded();
    EXPECT_EQ(dice().CachedRankOrder(), 1);
    fit.savePictures("mini-ranking");
    press("_currentItemControl/_rewardButton");
    EXPECT_TRUE(find(SheetIds::MINI_GAME_LEADERBOARD_REWARDS));
    give(dice().BattlePassMoneyType(), 10);
    MiniEventClaims::PassNormal(DICE, dice().GetBattlePassMilestones()[0]);

    skipHours(24 * 6);
    runUntil([&] { return !find(ModalIds::GetEasterEggEvent(1)); });
    restart();
    markOffersAsSeen();
    closeWindows();
    EXPECT_TRUE(dice().VisualId() == 2 && dice().ShouldClaimStartRewards() && !dice().IsClaimedBattlePassNormal(1));
    press("_rewardContent");
    waitUntilLoaded();
    EXPECT_EQ(dice().RankOrder(), 2);
    fit.savePictures("mini-rank-rewards");
    const ResourceData reward = MiniEventClaims::RankRewardsOf(DICE).at(0);
    const engine::BigInt before = owned(reward.ResourceId());
    for (const int hours : {-24, 24}) {  // a wrong clock: the season goes on for a while
        skipHours(hours);
        run(40);
    }
    press(std::string(ModalIds::MINI_EVENT_RECEIVE_REWARDS) + "/_claimButton");  // finds the place anew
    waitUntilLoaded();
    press(std::string(ModalIds::MINI_EVENT_RECEIVE_REWARDS) + "/_claimButton");
    restart();
    EXPECT_EQ(owned(reward.ResourceId()), before + reward.resourceNumber);
    EXPECT_FALSE(find("_rewardContent"));
}

TEST_F(MiniEventWindows, CoinsPacksQuestsAndThePassPayOnce) {
    enterGame(DICE, 2);
    setOwned(MoneyType::Gem, 1000);
    press(tab(4));
    fit.savePictures("mini-packs");
    for (int i = 0; i < 5; ++i) press("_gemItem/_buyButton");
    EXPECT_EQ(text("_gemItem/_remainText"), "Today: 0/5");
    EXPECT_TRUE(MiniEventClaims::GemCoins(DICE).empty());
    press("_freeButton");
    EXPECT_EQ(text("_gemItem/_remainText"), "Today: 5/5");
    run(0.4f);  // the ad's button takes the place of the free one
    watchAd("_adsButton");
    EXPECT_EQ(coins(), 20 + 50 + 10 + 3);
    EXPECT_EQ(owned(MoneyType::Gem), 850);
    buyInStore("_packs[0]/_buyBtn");
    closeRewards();
    EXPECT_EQ(text("_packs[0]/_remainBuyTimeText"), "Left to buy: 2/3");

    const QuestConfigItem& quest = dice().GetListQuest().front();
    Get<QuestManager>().UpdateQuests(quest.questType, quest.questTargetId,
                                     quest.DefaultLevel().questRequireNumberBigInt);
    EXPECT_EQ(dotOn(tab(3)), 2);
    press(tab(3));
    fit.savePictures("mini-quests");
    press("_quests/_claimButton");
    closeRewards();
    EXPECT_TRUE(dice().BattlePassCoins() > 0 && MiniEventClaims::Quest(DICE, quest).empty());

    setOwned(dice().BattlePassMoneyType(), 10);
    press(tab(2));
    run(0.7f);
    press("_tracks/_claimButton");
    EXPECT_FALSE(find("_tracks/_claimButton"));
    buyInStore("_proHead/_buyButton");
    closeRewards();
    fit.savePictures("mini-pass");
    press("_tracks/_claimButton");
    const std::string pass(engine::enumName(dice().BattlePassIAPProductId()));
    engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, pass, "a second one", true});
    run(0.5f);
    EXPECT_EQ(player().PlayerShopOperation->KeptProducts().size(), 1) << "for the next season";

    skipHours(24);
    run(1);
    EXPECT_FALSE(dice().IsClaimedQuest(quest.GetSavedId(0))) << "a new day of quests";
    restart();
    EXPECT_TRUE(dice().IsClaimedBattlePassNormal(1) && dice().IsClaimedBattlePassPro(1));
}

TEST_F(MiniEventWindows, APassWhoseSeasonEndsDuringTheQuestionsIsNotSold) {
    expectTrouble("OnPurchaseFailed");
    enterGame(DICE);
    press(tab(2));
    press("_proHead/_buyButton");
    skipHours(24 * 6);
    press(std::string(ModalIds::CONFIRM_ACTION_CUSTOM_2) + "/cancelButton");
    press(std::string(ModalIds::CLAIM_VIP_COIN_CONFIRM) + "/_confirmButton");
    EXPECT_FALSE(find("test-panel"));
    EXPECT_EQ(lastToast, "This can't be bought right now.");
}

TEST_F(MiniEventWindows, NorIsOneThatIsTappedAMomentAfterTheEnd) {
    expectTrouble("OnPurchaseFailed");
    enterGame(DICE);
    press(tab(2));
    skip(engine::TimeSpan::fromSeconds(dice().GetRemainTime() - 3));
    while (dice().IsCanShow()) step(0.05f);
    tap("_proHead/_buyButton");
    run(1);
    EXPECT_FALSE(find(ModalIds::CONFIRM_ACTION_CUSTOM_2));
    EXPECT_EQ(lastToast, "This can't be bought right now.");
}

TEST_F(MiniEventWindows, TheWheelPaysAtOnceAndHoldsTheWindowWhileItsLightRuns) {
    enterGame(DICE);
    setOwned(MoneyType::MiniEventLuckyWheelSpin, 11);
    press(tab(1));
    press(std::string(SheetIds::MINI_EVENT_LUCKY_WHEEL) + "/_infoButton");
    EXPECT_EQ(text("_rateText"), "0.50%");
    fit.savePictures("mini-chances");
    closeRewards();
    auto& prizes = const_cast<MiniEventLuckyWheelConfigItem&>(dice().GetLuckyWheelConfigItem()).rewards;
    for (auto& prize : prizes) prize.reward = {dice().MilestoneMoneyType(), 7};
    press("_drawOneButton");
    run(0.5f);
    EXPECT_TRUE(isLocked() && dice().CurrentLuckyWheelSpin() == 1);
    EXPECT_EQ(owned(dice().MilestoneMoneyType()), 7);
    EXPECT_EQ(text("_milestoneMoney"), "0") << "the light still runs";
    fit.savePictures("mini-wheel");
    runUntil([&] { return !isLocked(); });
    EXPECT_TRUE(find("_selected") && windows() == 2);
    EXPECT_EQ(text("_milestoneMoney"), "7");
    closeRewards();

    press("_drawTenButton");
    finish(Get<UIManager>().HideAllModals(0, false, false, false));
    openEvent(DICE, MiniEventUIConstants::LUCKY_WHEEL_TAB_INDEX);
    EXPECT_FALSE(isLocked());
    press("_milestoneItemControls[0]/_claimButton");
    restart();
    EXPECT_TRUE(dice().CurrentLuckyWheelSpin() == 11 && dice().IsClaimedLuckyWheelMilestoneReward(1));
}

TEST_F(MiniEventWindows, AStartThatOnlyAWrongClockAllowedGivesTheWheelsTicketsBack) {
    enterGame(DICE);
    setOwned(MoneyType::MiniEventLuckyWheelSpin, 11);
    skipHours(24 * 18);
    runUntil([] { return dice().IsCanShow(); }, 40);
    closeWindows();
    openEvent(DICE);
    press("_claimStartRewardButton");
    EXPECT_EQ(owned(MoneyType::MiniEventLuckyWheelSpin), 0);
    skipHours(-24 * 18);
    restart();
    EXPECT_EQ(owned(MoneyType::MiniEventLuckyWheelSpin), 11);
    skipHours(24 * 18);
    runUntil([] { return dice().IsCanShow(); }, 40);
    EXPECT_EQ(owned(MoneyType::MiniEventLuckyWheelSpin), 11) << "once";
}

TEST_F(MiniEventWindows, AWheelsPrizeThatWasLeftUnclaimedMarksNoOtherEventsWheel) {
    startEvent(EventId::BoatBreaker);
    skipHours(24 * 18);  // to the last season of the calendar
    runUntil([] { return MiniEventClaims::Season(EventId::BoatBreaker).IsCanShow(); }, 40);
    setOwned(MoneyType::MiniEventLuckyWheelSpin, 10);
    MiniEventClaims::Wheel(EventId::BoatBreaker, 10);
    const auto isMarked = [&] {
        return finish(NotificationCheckFactory::Ask(NotificationType::CanClaimMilestoneMiniEventLuckyWheel));
    };
    EXPECT_TRUE(isMarked());
    skipHours(24 * 6);
    EXPECT_FALSE(isMarked());
}

TEST_F(MiniEventWindows, TheInfoLeadsToCoinsAndBundles) {
    enterGame(EventId::BoatBreaker, 2);
    setOwned(MoneyType::Gem, 30);
    press("_infoButton");
    fit.savePictures("mini-info");
    press("buy-coins");
    press("_gemItem/_buyButton");
    EXPECT_EQ(owned(MoneyType::HarvestPlayCoin), 30);
    fit.savePictures("mini-buy-coins");
    press("_bundlesButton");
    fit.savePictures("mini-bundles");
    buyInStore("_packs[0]/_buyBtn");
    EXPECT_EQ(player().PlayerBoatBreakerEventOperation->GetCurrentBoughtTime(IAPProductId::HarvestBundle1), 1);

    closeWindows();
    openEvent(EventId::BoatBreaker);
    press("_infoButton");
    skipHours(24 * 6);
    runUntil([&] { return windows() == 0; });  // it leads nowhere without its event
}

TEST_F(MiniEventWindows, WhatStandsBesideAGameClosesWithItsSeason) {
    enterGame(EventId::SlotMachine);
    press("_infoButton");
    open(ModalIds::GetSlotMachineSetRewards(1));
    EXPECT_EQ(windows(), 3);
    leaveFor(engine::TimeSpan::fromDays(6));
    runUntil([&] { return windows() == 0; });
}

TEST_F(MiniEventWindows, TheLastDaysQuestsAreFollowedByNoOthers) {
    enterGame(DICE);
    press(tab(3));
    EXPECT_TRUE(text("_resetTimeText").starts_with("Resets in")) << text("_resetTimeText");
    skipHours(24 * 5);
    EXPECT_TRUE(text("_resetTimeText").starts_with("Ends in")) << text("_resetTimeText");
}

TEST_F(MiniEventWindows, TheSpecialOfferSellsOnce) {
    startEvent(EventId::SpecialOffer);
    press("_listItemControl[0]/_clickButton");
    leaveFor(engine::TimeSpan::fromDays(6));
    runUntil([&] { return windows() == 0; });
    leaveFor(engine::TimeSpan::fromDays(-6));
    closeWindows();
    press("_listItemControl[0]/_clickButton");
    fit.savePictures("mini-special-offer");
    buyInStore("_offerItemControl/_buyBtn");
    runUntil([&] { return !find(ModalIds::GetSpecialOfferEvent(1)); });
    restart();
    EXPECT_FALSE(player().PlayerSpecialOfferEventOperation->IsCanShow());

    skipHours(24 * 18);
    runUntil([] { return player().PlayerSpecialOfferEventOperation->IsCanShow(); }, 40);
    skipHours(-24 * 18);  // the clock was wrong
    run(40);
    EXPECT_FALSE(player().PlayerSpecialOfferEventOperation->IsCanShow());
}

TEST_F(MiniEventWindows, ASlowHostKeepsNobodyFromTheRanking) {
    startEvent(DICE);
    const RankBoard board(DICE, dice().CurrentSeasonId());
    host(board, "table", R"({"count_joined": 3, "platform": 0})");
    for (const char* rival : {"Mabel", "Otto", "Zoe"}) sendAs(rival, board, "table", "900");
    openEvent(DICE);
    press("_claimStartRewardButton");
    give(dice().MilestoneMoneyType(), 100);
    FailingCloud cloud;
    cloud.secondsOfDocument = 7;
    press("_rankButton");
    ASSERT_TRUE(find("_podium"));
    waitUntilLoaded();
    EXPECT_EQ(text("_podium/third/_nameText"), "Zoe");
    run(1);  // the host has the score, too
    EXPECT_EQ(hosted(board, "table")["member"][myId()]["3"].text(), "100");
}

TEST_F(MiniEventWindows, ASpecialOfferThatIsDeliveredAfterItsEndLeavesTheNextOne) {
    startEvent(EventId::SpecialOffer);
    restart(engine::TimeSpan::fromDays(7));
    closeWindows();
    engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, "NoelSpecialOffer", "late", false});
    waitFor(ModalIds::RECEIVED_ITEMS);
    EXPECT_EQ(owned(MoneyType::Gem), 1200);
    skipHours(24 * 11);
    EXPECT_TRUE(player().PlayerSpecialOfferEventOperation->IsCanShow());
}

TEST_F(MiniEventWindows, CratesAndStarsBringSerumWhileTheHuntRuns) {
    startEvent(EventId::ZombieHunt);
    const engine::Ref<Stall> stall = Get<GameplayManager>().CurrentStalls().at(2);
    setOwned(MoneyType::Gold, 1000000000000);
    ASSERT_TRUE(stall->UI()->OnUnlock());
    waitFor("new-box-new-machine");
    tap("new-box-new-machine");
    EXPECT_EQ(owned(MoneyType::ZombieSerum), 2);
    while (stall->PlayerData()->Star == 0) ASSERT_TRUE(stall->UI()->OnUpgrade());
    EXPECT_EQ(owned(MoneyType::ZombieSerum), 6);
}

}  // namespace
}  // namespace Runtime
