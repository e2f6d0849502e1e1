/*
 * Checks when offers begin, end, pause and follow one another, asking PlayerShopOperation and
 * PlayerVipOperation directly instead of opening windows. A typical test unlocks a feature,
 * triggers an offer, moves the clock with skipHours or restart and asks again. Where a state would
 * take long to reach, the saved PlayerShopData is written by hand. Two tests also register a Card
 * with the game's timers to see what a window would be told.
 */
#include "app/launch/GameManager.h"
#include "core/tables/shop/ExclusivePacksConfig.h"
#include "core/tables/shop/HiddenStashConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/shop/PiggyBankConfig.h"
#include "core/tables/shop/UpsaleConfig.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerShopData.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/PlayerVipOperation.h"
#include "gameplay/timers/shop/ProductTimers.h"
#include "gameplay/timers/shop/ShopTimers.h"
#include "support/FeatureTest.h"

namespace Runtime {
namespace {

struct OfferRules : FeatureTest {
    using enum IAPProductId;

    /// Notes what the clocks tell.
    struct Card : engine::Shared, IExclusiveSaleUI, ISubscriptionUI {
        // Counts how often a timer asks for a redraw, which tells a change of pack from a mere
        // tick of the time.
        int visuals = 0;
        double time = 0;
        void SetExclusiveSaleVisual() override { ++visuals; }
        void UpdateCurrentExclusiveSaleTime(double left) override { time = left; }
        void SetUpSubscription() override { ++visuals; }
        void UpdateCurrentSubscriptionRemainToClaimDaily(double) override {}
        void UpdateCurrentSubscriptionToExpired(double left) override { time = left; }
    };

    // Looked up anew at each call, so that a test holds no reference from before a restart.
    static PlayerShopOperation& shop() { return *player().PlayerShopOperation; }
    static PlayerShopData& saved() { return *player().PlayerData->Shop(); }
};

TEST_F(OfferRules, AFlashSaleFitsItsOccasionAndThenPauses) {
    EXPECT_FALSE(shop().CheckAndTriggerFlashSale(MoneyType::None, true, false).IsTriggered) << "too early";
    unlock(UnlockFeatureType::FlashSale);
    EXPECT_FALSE(shop().CheckAndTriggerFlashSale(MoneyType::Gem, false, false).IsTriggered) << "only ads at first";
    EXPECT_TRUE(shop().CheckAndTriggerFlashSale(MoneyType::None, true, false).IsJustTriggered);
    // A sale that is already running answers IsTriggered without IsJustTriggered when the occasion
    // fits it. The next call brings an occasion that doesn't fit, and gets neither.
    const TriggerAnswer again = shop().CheckAndTriggerFlashSale(MoneyType::SkipAds, false, false);
    EXPECT_TRUE(again.IsTriggered && !again.IsJustTriggered);
    EXPECT_FALSE(shop().CheckAndTriggerFlashSale(MoneyType::None, false, true).IsTriggered);
    restart(engine::TimeSpan::fromHours(1));
    // One hour has passed and three are left, so the sale lasts four hours and its clock runs on
    // while the game is closed.
    EXPECT_NEAR(shop().GetRemainTimeToStopFlashSale(), 3 * 3600, 60);

    shop().BoughtFlashSale();
    EXPECT_FALSE(shop().IsShowingFlashSale());
    // 26 hours after the purchase are 27 after the start, and the pause still holds. Another 1.1
    // make 28.1, and a new sale may begin.
    skipHours(26);
    EXPECT_FALSE(shop().CheckAndTriggerFlashSale(MoneyType::None, true, false).IsTriggered);
    skipHours(1.1);
    EXPECT_TRUE(shop().CheckAndTriggerFlashSale(MoneyType::None, true, false).IsJustTriggered);
}

TEST_F(OfferRules, EveryShortageHasItsFlashSale) {
    using enum MoneyType;
    unlock(UnlockFeatureType::FlashSale);
    // In the test above a lack of gems was refused at the start; with three days of playing it
    // counts.
    player().PlayerData->General()->DaysOfPlaying = 3;
    for (const MoneyType lacking :
         {LootingTicket, PetTicket, PVPTicker, PetBone, Thread, GoldThread, TacticalTicket, Gem}) {
        // Both the running sale and the pause are cleared in each round. Otherwise the sale of the
        // previous shortage would keep the next from being just triggered.
        saved().CurrentFlashSaleId = 0;
        saved().NextTimeTriggeredFlashSale = {};
        EXPECT_TRUE(shop().CheckAndTriggerFlashSale(lacking, false, false).IsJustTriggered)
            << engine::enumName(lacking);
        EXPECT_TRUE(shop().IsCurrentFlashSaleOpenedForLackResource(lacking)) << engine::enumName(lacking);
    }
}

TEST_F(OfferRules, TheExclusiveSaleRotatesAndClimbs) {
    unlock(UnlockFeatureType::ExclusiveSale);
    shop().CheckAndTriggerExclusiveSale();
    const auto card = engine::make<Card>();
    Get<GameManager>().ExclusiveSaleTimer->RegisterUI(card);
    EXPECT_NEAR(card->time, 21600, 60);
    // The first pack has 21600 seconds, or six hours, so after 13 hours its time is long over. The
    // second of run() lets the timer notice and tell the card.
    skipHours(13);
    run(1);
    EXPECT_EQ(shop().GetCurrentExclusivePack().iapProductId, ExclusivePacketA2);
    EXPECT_EQ(card->visuals, 2) << "it showed before and after, but another pack";

    // Time alone led to A2; a purchase leads to B1 once the pause is over.
    shop().BoughtExclusiveSale();
    EXPECT_FALSE(shop().IsShowingExclusiveSale());
    skipHours(12.5);
    EXPECT_TRUE(shop().IsShowingExclusiveSale());
    EXPECT_EQ(shop().GetCurrentExclusivePack().iapProductId, ExclusivePacketB1);
}

TEST_F(OfferRules, TheUpsaleCountsFromTheStarterPackOn) {
    // Bought before any starter pack, so it opens no upsale.
    shop().AddIAPProduct(BuyGem2);
    EXPECT_FALSE(shop().IsShowingUpsale());
    shop().AddIAPProduct(StarterPackAmethyst);
    ASSERT_TRUE(shop().IsShowingUpsale());
    EXPECT_FALSE(shop().CanShowOfferBasedOnBuyTimeAndUnlockCondition(StarterPackRuby, false));
    EXPECT_FALSE(shop().CanClaimAnyUpsaleReward());
    const float before = shop().UpsaleAccumulateDollars();
    shop().AddIAPProduct(BunkerClubPack);
    EXPECT_FLOAT_EQ(shop().UpsaleAccumulateDollars(), before + 7.99f) << "memberships count, too";
    // Large enough to reach a milestone, which the starter pack and the club pack are not shown to
    // do before it.
    shop().AddIAPProduct(BuyGem6);
    EXPECT_TRUE(shop().CanClaimAnyUpsaleReward());
    for (const UpsaleMilestoneItem& milestone : shop().GetCurrentUpsaleGroup().milestones)
        shop().ClaimUpsale(milestone.rewardId);
    EXPECT_FALSE(shop().IsShowingUpsale());
    // 1209600 seconds are 14 days. A purchase during this time doesn't bring the upsale back
    // early.
    EXPECT_NEAR(shop().GetRemainUpsaleCooldownTime(), 1209600, 1);
    shop().AddIAPProduct(BuyGem6);
    EXPECT_FALSE(shop().IsShowingUpsale());
}

TEST_F(OfferRules, BankAndStashKeepTheirPeriods) {
    unlock(UnlockFeatureType::HiddenStash);
    shop().CheckAndTriggerPiggyBank();
    shop().CheckAndTriggerHiddenStash();
    EXPECT_EQ(shop().HiddenStashCurrentType(), 2);
    for (int upgrade = 0; upgrade < 101; ++upgrade) shop().AddPiggyBankGemAfterUpgrade(upgrade);
    EXPECT_EQ(shop().GetCurrentPiggyBankGem(), 300);
    // Each purchase moves the bank on by one milestone; after the third there is nothing left to
    // collect.
    for (int milestone = 0; milestone < 3; ++milestone) {
        EXPECT_TRUE(shop().ShouldDisplayCollectPiggyBank());
        shop().SetPiggyBankPurchase();
    }
    EXPECT_FALSE(shop().ShouldDisplayCollectPiggyBank());
    for (int win = 0; win < 100; ++win) shop().IncreaseHiddenStashKill();
    EXPECT_TRUE(shop().CanClaimAnyHiddenStash());

    // 20 * 48 + 10 = 970 hours, which is 40 whole days and 10 hours. The bank's 14 remaining hours
    // fit a period of one day, and the stash has begun anew without wins.
    restart(engine::TimeSpan::fromHours(20 * 48 + 10));
    EXPECT_NEAR(shop().GetRemainTimeToFinishCollect(), 14 * 3600, 60);
    EXPECT_EQ(shop().GetCurrentMilestoneConfig().id, 1);
    EXPECT_EQ(shop().HiddenStashKilled(), 0);

    // Saved by a version whose tables were longer.
    saved().PiggyBankData->CurrentTypeId = saved().HiddenStashType = saved().HiddenStashSelectOptionId = 99;
    saved().CurrentExclusiveTierId = saved().CurrentExclusivePackId = 99;
    // An id that no table row has leads to a first entry: milestone 1, reward 1 and pack A1. The
    // chosen option goes back to 0.
    EXPECT_EQ(shop().GetCurrentMilestoneConfig().id, 1);
    EXPECT_EQ(shop().GetCurrentHiddenStashRewardItem().rewardId, 1);
    EXPECT_EQ(shop().HiddenStashSelectOptionId(), 0);
    EXPECT_EQ(shop().GetCurrentExclusivePack().iapProductId, ExclusivePacketA1);
}

TEST_F(OfferRules, PacksShowBetweenTheirStageAndTheirLimits) {
    unlock(UnlockFeatureType::Subscriptions);
    const auto shows = [](IAPConfigItem row) { return shop().CanShowOfferBasedOnBuyTimeAndUnlockCondition(row, true); };
    IAPConfigItem row;
    row.productId = StarterPackNormal;
    row.unlockWorldId = 1;
    row.unlockStageId = 5;
    // A stall the player doesn't have. With stage 5 the rule passes over it and the pack shows;
    // with stage 6 it is asked for and the pack stays hidden.
    row.requireStallId = row.requireStallLevel = 9;
    row.duration = 3600;
    EXPECT_FALSE(shows(row)) << "its clock hasn't started";
    shop().CheckAndTriggerIAPPackage(StarterPackNormal);
    EXPECT_TRUE(shows(row));
    ++row.unlockStageId;
    EXPECT_FALSE(shows(row)) << "on its own stage it asks for the stall";
    --row.unlockStageId;
    // The duration is 3600 seconds, so exactly one hour already counts as over.
    skipHours(1);
    EXPECT_FALSE(shows(row));

    shop().CheckAndTriggerSubscription(SkipAdsSub);
    shop().ExtendSubscriptionPack(SkipAdsSub, 1);
    restart();
    const auto card = engine::make<Card>();
    // Registered only after the restart, so the time it gets comes from a timer rebuilt from the
    // save.
    Get<GameManager>().TryGetSubscriptionTimer(SkipAdsSub)->RegisterUI(card);
    const double before = card->time;
    run(1.5f);
    EXPECT_LT(card->time, before) << "the countdown runs after a restart";
}

TEST_F(OfferRules, VipCoinsBuyOneLevelAtATime) {
    setOwned(MoneyType::VipCoin, 1'000'000);
    EXPECT_FALSE(player().PlayerVipOperation->CanLevelUp()) << "the club isn't open";
    unlock(UnlockFeatureType::LifetimeAchievement);
    PlayerVipOperation& vip = *player().PlayerVipOperation;
    // Read before LevelUp, because afterwards the next level is another one with its own price.
    const int price = vip.GetNextLevelConfig().required;
    EXPECT_FALSE(vip.LevelUp().empty());
    EXPECT_EQ(vip.GetVipCoins(), 1'000'000 - price);

    const VipConfigLevelRewarditem reward = vip.GetCurrentLevelRewards().at(0);
    EXPECT_TRUE(vip.ClaimIntervalReward(reward.rewardId));
    EXPECT_FALSE(vip.ClaimIntervalReward(reward.rewardId));
    // Skips exactly the interval of the claimed reward; it is due at the end of that time, not a
    // moment later.
    skip(engine::TimeSpan::fromSeconds(reward.interval));
    EXPECT_TRUE(vip.CanClaimAnyIntervalReward());
    while (vip.CanLevelUp()) vip.LevelUp();
    EXPECT_TRUE(vip.IsMaxLevel());
}

}  // namespace
}  // namespace Runtime
