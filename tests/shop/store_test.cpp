/*
 * Pays for products and checks that the player gets what was paid for once, whether the game hears
 * of the payment at once, after a kill, in a later season or while a player is being loaded.
 * Payments come in three ways: through Checkout with its questions, from the store directly
 * through payUnheard, or as a Purchase handed to Store::delivered. Granting takes frames, so the
 * tests run some before they read the counts from the player's operations. A product that cannot
 * be granted yet is listed in KeptProducts, and KeptPurchases moves through the seasons until that
 * list is empty.
 */
#include "engine/services/Store.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/tables/shop/IAPConfig.h"
#include "data/operations/events/MiniEventClaims.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "event_offer/EventMapTest.h"
#include "shop/purchase/Checkout.h"
#include "shop/purchase/IAPManager.h"
#include "support/FeatureTest.h"
#include "support/LatePlayer.h"
#include "ui/save/GameReload.h"

namespace Runtime {
namespace {

struct StorePurchases : FeatureTest {
    using enum IAPProductId;

    // Fetched through player() on each use, so that no test holds a reference across a restart.
    static PlayerShopOperation& shop() { return *player().PlayerShopOperation; }
    // A whole purchase in one call. The windows are closed at the end so that the one with the
    // received items does not cover what the test does next.
    void buy(IAPProductId product, Seller seller = {}) {
        Checkout::Buy(product, std::move(seller));
        answerStore();
        closeWindows();
    }
    /// Paid, and the game hears nothing of it.
    engine::Store::Purchase payUnheard(const std::string& product) {
        // Goes past Checkout straight to the store. The purchase has to be under way before it can
        // be answered, and finish() has to come last: waiting first would run into its limit, as
        // nobody would have answered.
        auto purchase = engine::the<engine::Store>().buy(product);
        answerStore();
        return finish(purchase);
    }
};

// The pack holds 80 gems. The first purchase doubles them to 160, the second adds the plain 80,
// which makes 240.
TEST_F(StorePurchases, AFirstPackPaysDoubleAndIsOnTheDeviceAtOnce) {
    setOwned(MoneyType::Gem, 0);
    buy(BuyGem1);
    EXPECT_EQ(owned(MoneyType::Gem), 160);
    Checkout::Buy(BuyGem1, {});
    answerStore();
    EXPECT_TRUE(find(ModalIds::RECEIVED_ITEMS));
    // Killed while the window with the items is still open and without a Save by the test, so the
    // 240 gems are there afterwards only if the purchase itself had stored them.
    killAndRestart();
    run(1);
    EXPECT_EQ(owned(MoneyType::Gem), 240);
    EXPECT_EQ(owned(MoneyType::VipCoin), 20);
    EXPECT_EQ(shop().GetTotalDollars(), 0) << "they were tests";
}

// Two payments are open at the kill. The first was never granted and must come; the second has its
// transaction on record and must not. The count of 10 is the first one alone, and the second start
// shows that nothing is delivered again.
TEST_F(StorePurchases, WhatWasPaidBeforeAKillComesExactlyOnce) {
    setOwned(MoneyType::SkipAds, 0);
    payUnheard("BuySkipAds1");
    shop().AddTransaction(payUnheard("BuySkipAds2").transactionId);  // as if granted, but not confirmed
    // Has to follow AddTransaction: without the saved record the second payment would look
    // ungranted after the kill and be paid out too.
    player().Save(true, false);
    for (int start = 0; start < 2; ++start) {
        killAndRestart();
        run(1);
        EXPECT_EQ(owned(MoneyType::SkipAds), 10);
    }
}

// The sale is saved as running before the payment, so the restarted game finds both the sale and a
// purchase that must end it. The product id of -1 stands for no current sale.
TEST_F(StorePurchases, ASaleThatIsDeliveredAfterAKillEnds) {
    shop().ForceTriggeredFlashSale(GemFomoPacket1);
    player().Save(true, false);
    payUnheard("GemFomoPacket1");
    killAndRestart();
    run(1);
    EXPECT_EQ(shop().CurrentFlashSaleIAPProductId(), -1);
}

TEST_F(StorePurchases, PacksThatAreDeliveredAfterAKillCountAgainstTheirLimits) {
    goToStage(1, 5);
    // A lambda rather than a variable, since the operation is needed again after the restart.
    const auto rush = [] { return player().GetRushOperation(RushEventType::Looting); };
    // Lands one hour (3600 s) after the rush has begun, so that its pack is paid for and delivered
    // while the event is on.
    skip(engine::TimeSpan::fromSeconds(rush()->GetRemainTimeToStart() + 3600));
    run(1.2f);
    player().PlayerReturnRewardOperation->EnableReturnReward();
    closeWindows();
    player().Save(true, false);
    payUnheard("ReturnPack1");
    payUnheard("RushEventLootingPack1");
    killAndRestart();
    run(1);
    EXPECT_TRUE(player().PlayerReturnRewardOperation->CheckIfThePackIsBoughtToday(ReturnPack1));
    EXPECT_EQ(rush()->GetCurrentBoughtTime(RushEventLootingPack1), 1);
}

// Packs paid in one season and delivered 28 days later count in the total of purchases, yet use up
// nothing of the new season's limits: the loop offer and the rush pack stand at 0, and the return
// pack and the special offer can still be bought.
TEST_F(StorePurchases, WhatWasPaidBeforeASeasonLeavesWhatThatOneSells) {
    restartWithRemote(LatePlayer::Events());
    LatePlayer::Make();
    restart();
    closeWindows();
    const std::vector products{DailyMegaPack, RushEventLootingPack1, NoelSpecialOffer, ReturnPack1};
    for (const IAPProductId product : products) payUnheard(std::string(engine::enumName(product)));
    restart(engine::TimeSpan::fromDays(28));
    run(1);
    for (const IAPProductId product : products) EXPECT_EQ(shop().GetBoughtCount(product), 1);
    EXPECT_EQ(shop().GetBoughtTimeInLoopOffer(DailyMegaPack), 0);
    EXPECT_FALSE(player().PlayerReturnRewardOperation->CheckIfThePackIsBoughtToday(ReturnPack1));
    EXPECT_EQ(player().GetRushOperation(RushEventType::Looting)->GetCurrentBoughtTime(RushEventLootingPack1), 0);
    EXPECT_TRUE(player().PlayerSpecialOfferEventOperation->IsCanShow());
}

TEST_F(StorePurchases, WhateverComesLateIsGrantedOnceAndShown) {
    restartWithRemote(LatePlayer::Events());
    LatePlayer::Make();
    restart();
    closeWindows();
    // Adds what was granted to what is kept for later. A product is in order at exactly 1: lost
    // gives 0, while granted twice, kept twice, or both granted and kept gives 2.
    const auto count = [](IAPProductId product) {
        return shop().GetBoughtCount(product) + int(std::ranges::count(shop().KeptProducts(), int32_t(product)));
    };
    for (const IAPConfigItem& row : Get<DataConfigManager>().GetData<IAPConfig>()->items) {
        const std::string name(engine::enumName(row.productId));
        SCOPED_TRACE(name);
        lastToast.clear();
        // Both deliveries carry the same transaction id, as when a store repeats itself, so the
        // second must change nothing.
        for (int twice = 0; twice < 2; ++twice)
            engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, name, "of " + name, false});
        // Waiting for the count alone would stop after the first delivery, with the second perhaps
        // still in work. IsPending makes sure that both have been dealt with before the count is
        // checked.
        runUntil([&] { return count(row.productId) > 0 && !Get<IAPManager>().IsPending(); });
        EXPECT_EQ(count(row.productId), 1);
        // The two sides must agree: a product that was granted leaves no toast, one that is kept
        // leaves one. That is why lastToast is cleared for each row.
        EXPECT_EQ(lastToast.empty(), shop().IsBought(row.productId)) << "what is kept for its event is told of";
    }
    waitFor(ModalIds::RECEIVED_ITEMS);
    closeWindows();
    EXPECT_FALSE(Checkout::IsBusy());
}

TEST_F(StorePurchases, OneThatIsPaidWhileAnotherPlayerIsLoadedWaitsForHim) {
    setOwned(MoneyType::Gem, 0);
    {
        // Lives until the end of the block and marks a reload as under way for that long. The
        // purchase is paid inside, but the gems must stay at 0 until the mark is gone; then half a
        // second is enough for the doubled first pack of 160.
        const GameReload::UnderWay isSignedIn;
        buy(BuyGem1);
        EXPECT_EQ(owned(MoneyType::Gem), 0);
    }
    run(0.5f);
    EXPECT_EQ(owned(MoneyType::Gem), 160);
}

TEST_F(StorePurchases, OneThatComesWhileItsBuyerIsAskedIsNotPaidAgain) {
    Checkout::Buy(IncreaseAllProfit, {});
    waitFor("cancelButton");
    engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, "IncreaseAllProfit", "late", false});
    // Declining this question normally leads on to the store's test panel, as the test of the back
    // key shows. Here the product has arrived in the meantime, so the panel must not come up and
    // ask for money again.
    press("cancelButton");
    EXPECT_FALSE(find("test-panel"));
    waitFor(ModalIds::RECEIVED_ITEMS);
    EXPECT_EQ(shop().GetBoughtCount(IncreaseAllProfit), 1);
    closeWindows();
    // A further purchase proves that the interrupted checkout did not stay busy.
    buy(BuyGem1);
    EXPECT_EQ(shop().GetBoughtCount(BuyGem1), 1);
}

// The list stays open throughout, so the new row can appear only if the window refreshes itself
// when the purchase arrives.
TEST_F(StorePurchases, TheOpenListOfBoostsShowsOneThatComesLate) {
    open(ModalIds::BOOST_INFO);
    EXPECT_FALSE(find("_boostPermanentProfitX2Container"));
    engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, "IncreaseAllProfit", "late", true});
    run(0.5f);
    EXPECT_TRUE(find("_boostPermanentProfitX2Container"));
}

TEST_F(StorePurchases, EveryEndingLetsTheNextPurchaseBegin) {
    std::string heard;
    // Each seller writes its name when it is told to refresh. The final text "first" therefore
    // proves that one refresh ran in the whole test, and none for a purchase that was cancelled,
    // left for signing in, failed or refused.
    const auto seller = [&heard](const char* name) { return Seller{.refresh = [&heard, name] { heard += name; }}; };
    Checkout::Buy(BuyGem1, seller("cancelled"));
    answerStore(false);
    EXPECT_EQ(lastToast, LocalizationManager::GetLocalize("iap_err_4"));

    // Confirming the question leads to the window for saving and loading instead of the store.
    // Closing that must free the checkout for the next purchase.
    Checkout::Buy(BuyGem1, seller("signs in"));
    waitFor("confirmButton");
    press("confirmButton");
    waitFor(ModalIds::SAVE_LOAD);
    closeWindows();

    // Announced before the purchase, because an error in the log fails the test at the moment it
    // is heard.
    expectTrouble("OnPurchaseFailed product=None");
    Checkout::Buy(None, seller("has no effect"));
    EXPECT_EQ(lastToast, LocalizationManager::GetLocalize("iap_err_1"));
    EXPECT_EQ(shop().GetTotalIAPCount(), 0);

    Checkout::Buy(BuyGem1, seller("first"));
    // Begun while the first is still open, so it must be dropped rather than queued: one purchase
    // is counted at the end and "second" is never heard.
    Checkout::Buy(BuyGem2, seller("second"));
    answerStore();
    EXPECT_EQ(heard, "first");
    EXPECT_EQ(shop().GetTotalIAPCount(), 1);
    EXPECT_FALSE(Checkout::IsBusy());
}

// The back key is tried at both steps of a purchase, first at the question and then at the store's
// panel. Each time it ends the purchase and leaves the settings beneath open; they close with a
// press of their own.
TEST_F(StorePurchases, TheBackKeyEndsOnlyWhatIsInFront) {
    open(ModalIds::SETTINGS);
    Checkout::Buy(BuyGem1, {});
    waitFor("cancelButton");
    pressBack();
    run(0.5f);
    EXPECT_FALSE(Checkout::IsBusy() || find("test-panel")) << "a closed question buys nothing";

    Checkout::Buy(BuyGem1, {});
    waitFor("cancelButton");
    press("cancelButton");
    waitFor("test-panel/closeButton");
    pressBack();
    run(0.5f);
    EXPECT_FALSE(Checkout::IsBusy() || find("test-panel"));
    EXPECT_TRUE(find(ModalIds::SETTINGS));
    EXPECT_EQ(shop().GetTotalIAPCount(), 0);
    pressBack();
    settle();
    EXPECT_FALSE(find(ModalIds::SETTINGS));
}

TEST_F(StorePurchases, SubscriptionsPayTheirWelcomeOnceAndRunByTheClock) {
    constexpr double day = 86400;
    setOwned(MoneyType::Gem, 0);
    buy(SkipAdsSubPack);
    // Bought twice, the time adds up, 30 + 30 = 60 days, but the welcome of 100 gems is paid once.
    // The permanent pack brings no second welcome either, while the club has its own of 200, which
    // makes 300. The tolerance of 60 seconds covers the time that the purchases take.
    buy(SkipAdsSubPack);
    EXPECT_EQ(owned(MoneyType::Gem), 100);
    EXPECT_NEAR(shop().GetRemainTimeExpiredSubscription(SkipAdsSub), 60 * day, 60);
    buy(SkipAdsSubPackPermanent);
    EXPECT_EQ(owned(MoneyType::Gem), 100);

    buy(BunkerClub);
    EXPECT_EQ(owned(MoneyType::Gem), 300);
    EXPECT_NEAR(shop().GetRemainTimeExpiredBunkerClub(), 30 * day, 60);
    shop().ClaimDailyBunkerClub();
    EXPECT_FALSE(shop().CanClaimDailyClaimBunkerClub());
    skipHours(24);
    EXPECT_TRUE(shop().CanClaimDailyClaimBunkerClub());

    // 70 days are more than the 60 and the 30 that were bought. Skipping ads goes on because of
    // the permanent pack alone, and the club has run out.
    restart(engine::TimeSpan::fromDays(70));
    run(0.5f);
    EXPECT_FALSE(shop().IsSubscriptionExpired(SkipAdsSub));
    EXPECT_TRUE(shop().IsBunkerClubExpired());
    EXPECT_TRUE(shop().IsCancelledBunkerClub()) << "the store was asked";
}

TEST_F(StorePurchases, RealOnesCountTheirDollarsOnceAndUnknownOnesNothing) {
    expectTrouble("OnPurchaseFailed product=Forgotten");
    // BuyGem1 comes twice with the same transaction, "of BuyGem1", so it counts once: two
    // purchases and 4.99 + 0.99 = 5.98 dollars. The unknown product is reported in the log and its
    // transaction is not recorded.
    for (const char* product : {"SkipAdsSubPack", "BuyGem1", "Forgotten", "BuyGem1"}) {
        const std::string transaction = std::string("of ") + product;
        engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, product, transaction, false});
        run(0.2f);
    }
    EXPECT_EQ(shop().GetTotalIAPCount(), 2);
    EXPECT_FLOAT_EQ(shop().GetTotalDollars(), 4.99f + 0.99f);
    EXPECT_FALSE(shop().HasTransaction("of Forgotten"));
}

TEST_F(StorePurchases, ProductsHaveTheirEffects) {
    setOwned(MoneyType::Gem, 0);
    buy(BunkerClubPackPermanent);
    EXPECT_EQ(owned(MoneyType::Gem), 200) << "the welcome of the club";
    EXPECT_FALSE(shop().IsBunkerClubExpired());
    buy(IncreaseProfitThreeDays);
    // Three days are 3 * 86400 = 259200 seconds.
    EXPECT_NEAR(shop().GetRemainBoostProfitTotalSeconds(NormalProductId::BoostProfitx2, false), 259200, 60);
    EXPECT_EQ(ProductWords::OldPrice(DailyMegaPack, 0.6f), "USD12");
    EXPECT_EQ(Get<IAPManager>().GetCurrencySymbol(BuyGem1), "$");
}

struct KeptPurchases : EventMapTest {
    /// Each look and each row of the tables has packs of its own.
    static std::string changingEvents() {
        // Writes the settings of one event as JSON. A season begins every 7 days and lasts 6, so a
        // jump of 7 days lands at the same point of the following season and not in the free day
        // between two.
        const auto seasons = [](const std::string& event, const std::string& looks) {
            return '"' + event + R"(": {"seasons": {"first": "2026-01-05T00:00:00Z", "every_days": 7, "days": 6, )" +
                   looks + "}}";
        };
        std::string values = "{" + seasons("event_offer", R"("data_id": [1, 2, 3], "visual_id": [1, 2, 6])");
        for (const char* event : {"boat_breaker_event", "easter_egg_event", "slot_machine_event"})
            values += ", " + seasons(event, R"("data_id": [1, 2, 3, 4, 5], "visual_id": [1, 2])");
        return values + R"(, "event_segment_type": 1})";  // no table has such packs yet
    }
};

TEST_F(KeptPurchases, EverythingThatWasPaidArrivesOnceInSomeSeason) {
    restartWithRemote(changingEvents());
    LatePlayer::Make();
    restart();
    closeWindows();
    // A copy, so that the list can still be used after the restarts further down.
    const std::vector<IAPConfigItem> products = Get<DataConfigManager>().GetData<IAPConfig>()->items;
    for (const IAPConfigItem& row : products) {
        const std::string name(engine::enumName(row.productId));
        engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, name, "of " + name, false});
    }
    run(1);
    const auto kept = [] { return player().PlayerShopOperation->KeptProducts().size(); };
    // Guards the test itself: if hardly anything were kept, the walk through the seasons would
    // prove nothing.
    EXPECT_GT(kept(), 50u);
    for (int season = 0; season < 8 && kept() > 0; ++season) {
        restart(engine::TimeSpan::fromDays(7));
        for (const EventId event : {EventId::BoatBreaker, EventId::EasterEgg, EventId::SlotMachine})
            MiniEventClaims::StartCoins(event);  // the first visit's, which empties the purse
        closeWindows();
        enterMap();
        // Repeats as long as the last pass has delivered something, since one grant may make room
        // for the next. Starting from kept() + 1 forces a first pass. With 5 kept, of which 2
        // arrive, before goes 6, 5, 3, and the loop ends when 3 are still left.
        for (size_t before = kept() + 1; kept() < before; closeWindows()) {
            before = kept();
            run(1.2f);
        }
        leaveMap();
    }
    for (const IAPConfigItem& row : products)
        EXPECT_EQ(player().PlayerShopOperation->GetBoughtCount(row.productId), 1) << engine::enumName(row.productId);
}

}  // namespace
}  // namespace Runtime
