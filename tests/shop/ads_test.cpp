/*
 * Plays ads through IAAManager and checks when a reward is paid, to whom, and how often. AdsTest
 * starts the game inside each test, which leaves room to change the environment first, and ends an
 * ad with the buttons of a test panel. AdButtons puts a button of its own into a small window and
 * goes through the helpers of FeatureTest. Both hand IAAManager a callback and then compare what
 * that callback noted with what the player's data holds.
 */
#include "engine/services/Ads.h"
#include "core/config/GameConfig.h"
#include "core/l10n/LocalizationManager.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "shop/ads/IAAManager.h"
#include "support/FeatureTest.h"
#include "ui/save/AccountActions.h"

namespace Runtime {

struct AdsTest : GameTest {
    /// Whether the ad paid; none when none was shown.
    std::optional<bool> watch(float seconds) {
        // The callback writes to this local by reference, so the ad is accepted and given half a
        // second before the method returns.
        std::optional<bool> paid;
        if (!Get<IAAManager>().ShowAdsRewards(
                RewardAdsType::BoostAds, [&](const IAACallbackData& ad) { paid = ad.isSucceed; }, 0, 0))
            return {};
        run(seconds);
        // A ticket can answer without an ad; then paid is set already and no panel needs pressing.
        if (!paid) tap("test-panel/acceptButton");
        run(0.5f);
        return paid;
    }
};

TEST_F(AdsTest, PayWhenWatchedAndTicketsSkipThem) {
    start();
    run(1);
    EXPECT_EQ(watch(7), true);
    PlayerResourceOperation& purse = *Get<SaveLoadManager>().PlayerResourceOperation;
    purse.AddResource(ResourceData(MoneyType::SkipAds, 1), ResourceEarnSourceType::None);
    EXPECT_EQ(watch(0), true);
    EXPECT_EQ(purse.GetResource(MoneyType::SkipAds), 0);
    EXPECT_EQ(watch(7), true) << "the next one was loaded meanwhile";
}

TEST_F(AdsTest, NeedAUnitForEachKind) {
    // The environment belongs to the whole process: it is set before start() and cleared right
    // after, so that later tests don't inherit it.
    setenv("GRAVELOT_ADS_REWARDED_UNIT", "interstitial", 1);
    expectTrouble("ads.rewarded_unit and ads.interstitial_unit");
    start();
    unsetenv("GRAVELOT_ADS_REWARDED_UNIT");
    EXPECT_FALSE(Get<IAAManager>().IsRewardedAdsReady());
}

struct AdButtons : FeatureTest {};

TEST_F(AdButtons, PayOnlyForAWholeAd) {
    engine.define("ad-window", R"(<template from="window"><StandInWindow/><ad-button name="watch"/></template>)");
    open("ad-window");
    int paid = 0;
    find("watch")->get<engine::Button>()->onClick.add([&] {
        Get<IAAManager>().ShowAdsRewards(
            RewardAdsType::BoostAds, [&](const IAACallbackData& ad) { paid += ad.isSucceed; }, 0, 0);
    });
    run(1);
    watchAd("watch", false);
    EXPECT_EQ(paid, 0);
    watchAd("watch");
    EXPECT_EQ(paid, 1);
    tap("watch");
    // The clock moves back a day while the ad is open. The reward has to come all the same, taking
    // the count from 1 to 2.
    skipHours(-24);  // to before the player came
    answerStore();
    EXPECT_EQ(paid, 2);
}

TEST_F(AdButtons, SayWhenALoadedAdCantBeShown) {
    run(1);
    Get<IAAManager>().WatchFor(RewardAdsType::BoostAds, [](auto&) { ADD_FAILURE() << "paid"; });
    engine::the<engine::Ads>().displayFailed({.unit = GameConfig::ApplovinRewardUnitAdId()});
    EXPECT_EQ(lastToast, LocalizationManager::GetLocalize("there_is_no_ads_to_load"));
}

TEST_F(AdsTest, OneThatOutlastsItsViewerPaysNobody) {
    start();
    run(1);
    int answers = 0;
    // The ad is still open when the player logs out. Accepting it afterwards must reach neither
    // this callback nor the new session's count of watched ads.
    Get<IAAManager>().ShowAdsRewards(RewardAdsType::BoostAds, [&](const auto&) { ++answers; }, 0, 0);
    run(6);
    engine::run(AccountActions::LogOut());
    runUntil([&] { return !find(ActivityIds::LOADING); });
    tap("test-panel/acceptButton");
    reachHome();
    EXPECT_EQ(answers, 0);
    EXPECT_EQ(Get<SaveLoadManager>().PlayerGeneralOperation->NumberWatchedAds(), 0);
}

TEST_F(AdsTest, AnInterstitialPaysNothingNotEvenForAnAdThatWasClosedEarly) {
    start();
    run(1);
    bool isPaid = false;
    // This callback belongs to the ad closed early. The interstitial that is then watched to its
    // end must not set it off.
    Get<IAAManager>().WatchFor(RewardAdsType::BoostAds, [&](const IAACallbackData&) { isPaid = true; });
    run(0.5f);
    tap("test-panel/closeButton");
    run(0.5f);
    Get<IAAManager>().ShowInterstitial(IntertisialAdsType::UnlockNewStall);
    run(6);
    tap("test-panel/acceptButton");
    run(0.5f);
    EXPECT_FALSE(isPaid);
    EXPECT_EQ(Get<SaveLoadManager>().PlayerGeneralOperation->NumberWatchedAds(), 0);
}

}  // namespace Runtime
