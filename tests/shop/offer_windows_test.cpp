// Offers, sales and clubs, as players meet them.
#include "app/ui/BaseModal.h"
#include "core/bus/WorldMessenger.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/PlayerVipOperation.h"
#include "engine/controls/Slider.h"
#include "engine/graphics/Image.h"
#include "engine/services/Store.h"
#include "engine/templates/Templates.h"
#include "features/investor/InvestorModal.h"
#include "looting/ui/box/LootingBoxLevelInfoModalData.h"
#include "shop/ShopTest.h"
#include "shop/ui/OfferWindowData.h"
#include "shop/ui/ZombieOfferGemModalData.h"
#include "support/SeenOffers.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/routes/MoneyGuideModalData.h"

namespace Runtime {
namespace {

// Buys offers through their windows and compares the result with the player's data. Most tests go
// to a stage where the offer exists, open or trigger it, buy with buyInStore and then look at
// gems, windows and what a restart brings back. Tests that need something to happen during a
// purchase use tap, passQuestions and answerStore instead.
struct Offers : ShopTest {
    using Product = IAPProductId;

    static PlayerShopOperation& shop() { return *player().PlayerShopOperation; }
    // The parentheses make a std::string first; adding a literal to a const char* wouldn't
    // compile. The names "a" and "b" give "a/b".
    static std::string in(const char* window, const std::string& control) { return window + ("/" + control); }
    static int64_t gems() { return owned(MoneyType::Gem).toInt64(); }
    // Reads the data behind the cells instead of their labels, so shortened numbers don't matter.
    // The order is the one in which the cells are found, and tests compare it exactly.
    static std::vector<int64_t> amounts(const std::string& container) {
        std::vector<int64_t> shown;
        for (const auto& cell : find(container)->findAllBelow<ResourceItemControl>(false))
            shown.push_back(cell->ControlData()->resourceVale.toInt64());
        return shown;
    }

    static void beginFlashSale(Product product) {
        shop().CheckAndTriggerFlashSale(MoneyType::None, false, false);  // opens the feature
        // Sets the product by hand, so that a test doesn't depend on which sale an occasion would
        // pick.
        shop().ForceTriggeredFlashSale(product);
    }

    /// To the list of what is bought.
    void passQuestions() {
        run(0.1f);
        settle();
        // This button goes on to the next question instead of ending the purchase. After it the
        // store hasn't answered yet, which gives a test time to move the clock or change the
        // player's gear before answerStore.
        press(in(ModalIds::CONFIRM_ACTION_CUSTOM_2, "cancelButton"));
        run(0.1f);
        settle();
    }
};

using Amounts = std::vector<int64_t>;

TEST_F(Offers, TheProfitOfferLeadsToItsSiblingAndIsBoughtOnce) {
    goToStage(1, 5);
    open(ModalIds::SHOP_OFFER_X2_PROFIT);
    savePicture("offer-x2");
    EXPECT_FALSE(find(in(ModalIds::SHOP_OFFER_X2_PROFIT, "_oldPriceText")));
    // Opening the window has used up its one showing of this session.
    EXPECT_FALSE(player().PlayerSettingsOperation->ShouldSessionDisplay(SessionDisplayPopupType::BuffProfit));
    press("_redirectButton");
    const char* x4 = ModalIds::SHOP_OFFER_X4_PROFIT_FOREVER;
    waitFor(x4);
    EXPECT_FALSE(find(ModalIds::SHOP_OFFER_X2_PROFIT));
    EXPECT_EQ(text(in(x4, "_oldPriceText")), "USD40");
    savePicture("offer-x4");

    const int64_t before = gems();
    // Cancelled in the store: no gems come, and the window stays open so that the next line can
    // buy from it.
    buyInStore(in(x4, "_buyBtn"), false);
    EXPECT_EQ(lastToast, "Purchase cancelled.");
    EXPECT_EQ(gems(), before);
    buyInStore(in(x4, "_buyBtn"));
    EXPECT_FALSE(find(x4));
    EXPECT_TRUE(find(ModalIds::RECEIVED_ITEMS));
    EXPECT_EQ(gems(), before + 300);

    // What was bought forever has to show in the window of the other X4 offer too, and after a
    // restart.
    restart();
    closeWindows();
    open(ModalIds::SHOP_OFFER_X4_PROFIT);
    EXPECT_TRUE(find("_purchasedAllObject"));
    EXPECT_FALSE(find(in(ModalIds::SHOP_OFFER_X4_PROFIT, "_buyBtn")));
}

TEST_F(Offers, OneThatIsDeliveredLateIsNotSoldAgain) {
    // Reports a paid product straight to the store service, as if it came without a press on any
    // button. The open window has to find out by itself.
    const auto deliver = [](const char* product) {
        engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, product, product, false});
    };
    goToStage(1, 5);
    open(ModalIds::SHOP_OFFER_X2_PROFIT);
    deliver("IncreaseAllProfitX4Forever");
    run(0.5f);
    EXPECT_FALSE(find("_redirectButton")) << "it would lead to nothing";
    // Now the window's own product arrives, so the window closes and makes room for what was
    // received.
    deliver("IncreaseAllProfit");
    waitFor(ModalIds::RECEIVED_ITEMS);
    EXPECT_FALSE(find(ModalIds::SHOP_OFFER_X2_PROFIT));
    closeWindows();

    open(ModalIds::SHOP_OFFER_STARTER_PACK);  // at another of the three, of which a player gets one
    deliver("StarterPackTopaz");
    // The pack starts the upsale, which lies on top here; the received items are reached by going
    // back.
    waitFor(ModalIds::UPSALE);
    pressBack();
    waitFor(ModalIds::RECEIVED_ITEMS);
    EXPECT_FALSE(find(ModalIds::SHOP_OFFER_STARTER_PACK));

    raiseStall(1, 2);
    finishSevenDays();
    // An hour away brings the offline rewards first. The pack arrives while they are open, so its
    // offer must drop out of the windows that wait behind them.
    restart(engine::TimeSpan::fromHours(1));
    waitFor(ModalIds::OFFLINE_REWARDS);
    deliver("ArenaPack1");  // whose offer would have been next
    pressBack();
    waitFor(ModalIds::RECEIVED_ITEMS);
}

TEST_F(Offers, ACardSharesItsRewardsAmongRowsFromTheLast) {
    engine::the<engine::Templates>().define("two-rows", R"(<template from="window" close="_closeButton">
        <ShopOffersModal/><text name="_purchasedAllObject"/>
        <column name="_offerItems[]"><ShopOfferItemControl _productId="StarterPackAmethyst" _containers="@a, @b"/>
          <reward-cells name="a"/><reward-cells name="b"/><offer-time name="_remainTimeText"/>
          <store-button name="_buyBtn"/></column></template>)");
    goToStage(1, 4);
    open("two-rows");
    // The card has nine rewards. Five of them go to b, the container named last, and the other
    // four to a.
    EXPECT_EQ(amounts("two-rows/b"), (Amounts{1, 8, 300, 1, 1}));
    EXPECT_EQ(amounts("two-rows/a").size(), 4u);
    skipHours(1);
    // The pack runs for a day. After one hour and the few moments played, a little less than 23
    // hours are left, and the text cuts off the seconds.
    EXPECT_EQ(text("two-rows/_remainTimeText"), "Ends in 22h 59m");
    // 1 + 24 = 25 hours, which is past the day, so the card can no longer be bought.
    skipHours(24);
    EXPECT_FALSE(find("two-rows/_buyBtn"));
}

TEST_F(Offers, AStarterPackBringsTheUpsaleAndTheFirstPurchaseGift) {
    const char *first = ModalIds::FIRST_PURCHASE, *starter = ModalIds::SHOP_OFFER_STARTER_PACK;
    goToStage(1, 4);
    // No character has this id. It makes the claim further down fail until the player has picked
    // somebody in the window.
    player().PlayerSettingsOperation->SetFirstPurchaseSelectedCharacterId(9999);
    press("_firstPurchaseItemControl/_clickButton");
    EXPECT_FALSE(find(in(first, "_claimButton")));
    savePicture("offer-first");
    press("_openStarterPackButton");
    savePicture("offer-starter");
    press(in(starter, "topaz"));
    run(0.5f);
    press(in(starter, "_infoSkinButton"));
    EXPECT_TRUE(find(in(ModalIds::LOOTING_SKIN_SET_INFO, "_quickEquipButton"))) << "owned pieces are worn from there";
    savePicture("offer-starter-set");
    press(in(ModalIds::LOOTING_SKIN_SET_INFO, "_closeBtn"));
    buyInStore(in(starter, "_buyBtn"));
    EXPECT_TRUE(shop().IsBought(Product::StarterPackTopaz));
    waitFor(ModalIds::RECEIVED_ITEMS);
    // The upsale waits its turn: it has been started by the purchase, but shows only when the
    // received items are closed.
    EXPECT_FALSE(find(ModalIds::UPSALE));
    pressBack();
    waitFor(ModalIds::UPSALE);
    closeWindows();

    run(0.5f);
    EXPECT_EQ(dotOn("_firstPurchaseItemControl"), 2);
    press("_firstPurchaseItemControl/_clickButton");
    press(in(first, "_claimButton"));
    EXPECT_FALSE(shop().IsFirstPurchasedClaimed()) << "the stored pick names nobody";
    press(in(first, "_selectButton"));
    savePicture("offer-first-claim");
    const int64_t before = gems();
    // With a valid pick the same button pays 100 gems and closes the window. The claim has to be
    // saved at once, since the game is killed right after.
    press(in(first, "_claimButton"));
    EXPECT_FALSE(find(first));
    EXPECT_EQ(gems(), before + 100);
    killAndRestart();
    EXPECT_TRUE(shop().IsFirstPurchasedClaimed());
    EXPECT_FALSE(find("_firstPurchaseItemControl/_clickButton"));
}

TEST_F(Offers, ATimeThatRunsOutLeavesItsOpenWindow) {
    const std::string time = in(ModalIds::SHOP_OFFER_STARTER_PACK, "_remainTimeText");
    goToStage(1, 4);
    open(ModalIds::SHOP_OFFER_STARTER_PACK);
    EXPECT_TRUE(find(time));
    // The pack's time is a day, so 25 hours are enough to take its countdown away.
    skipHours(25);
    EXPECT_FALSE(find(time));
}

TEST_F(Offers, TheUpsalePaysWhatIsReachedAndNothingAfterItsEnd) {
    goToStage(1, 4);
    shop().AddIAPProduct(Product::StarterPackAmethyst);
    waitFor(ModalIds::UPSALE);
    closeWindows();
    // The starter pack has opened the upsale, so this purchase counts towards its milestones and
    // the home button shows that something can be claimed.
    shop().AddIAPProduct(Product::BuySkipAds3);
    run(0.5f);
    EXPECT_EQ(dotOn("_homeUpsaleItemControl"), 2);
    press("_homeUpsaleItemControl/_clickButton");
    shop().AddIAPProduct(Product::BuySkipAds2);  // the store delivers it late
    // The window was open when the last purchase came in. It gets a good second to bring its
    // slider and its sum up to date.
    run(1.2f);
    savePicture("offer-upsale");
    EXPECT_NEAR(find(in(ModalIds::UPSALE, "_progressSlider"))->get<engine::Slider>()->value(), 0.2 + 1.508 / 3, 0.01);
    EXPECT_EQ(text("_currentMoney"), "$19.97");
    const int64_t before = gems();
    press(in(ModalIds::UPSALE, "_claimButton"));
    closeRewards();
    EXPECT_EQ(gems(), before + 60);

    // The button is kept from before the jump, because the window may not show it any more once
    // the time is over. Calling onClick directly then stands for a press that comes too late, and
    // it must pay nothing.
    const auto second = find(in(ModalIds::UPSALE, "_claimButton"))->get<engine::Button>();
    skipHours(73);
    second->onClick();
    EXPECT_EQ(gems(), before + 60);
    EXPECT_FALSE(shop().IsMilestoneGroupClaimed(2));
    EXPECT_TRUE(find("_overObject"));

    skipHours(-73);  // the clock had been ahead
    // The window needs some seconds to see that the upsale runs again. The second milestone then
    // pays 120 gems, which makes 60 + 120 = 180.
    run(6);
    press(in(ModalIds::UPSALE, "_claimButton"));
    closeRewards();
    EXPECT_EQ(gems(), before + 180);
    EXPECT_TRUE(find("_homeUpsaleItemControl/_clickButton"));
}

TEST_F(Offers, AShortageBringsAFlashSaleThatEndsWithItsPurchase) {
    const char* flash = ModalIds::FLASH_SALE;
    goToStage(1, 7);
    beginFlashSale(Product::LootingFomoPacket1);
    // While a fitting sale runs, the guide shows that sale in place of its usual product.
    open(ModalIds::MONEY_GUIDE, engine::make<MoneyGuideModalData>(MoneyType::LootingTicket));
    savePicture("offer-guide");
    EXPECT_TRUE(find("_flashSaleItemControl"));
    EXPECT_FALSE(find("_iapObject"));
    closeWindows();

    // The same call is made twice in this test. With a sale running it opens the sale; after the
    // purchase it leads to the quick purchase instead.
    DataUtils::TriggerGoToLackResource(MoneyType::LootingTicket);
    waitFor(flash);
    savePicture("offer-flash");
    EXPECT_EQ(amounts(in(flash, "_card")), (Amounts{230, 115}));
    EXPECT_TRUE(find("_guideContainer/_goToButton"));
    const auto before = owned(MoneyType::LootingTicket);
    buyInStore(in(flash, "_buyBtn"));
    EXPECT_FALSE(find(flash));
    EXPECT_TRUE(find(ModalIds::RECEIVED_ITEMS));
    // Killed right after the purchase, so both the 230 tickets and the end of the sale must have
    // been saved by then.
    killAndRestart();
    closeWindows();
    EXPECT_EQ(owned(MoneyType::LootingTicket), before + 230);
    EXPECT_FALSE(shop().IsShowingFlashSale());
    beginFlashSale(Product(9999));
    EXPECT_FALSE(shop().IsShowingFlashSale()) << "a product of another version";

    DataUtils::TriggerGoToLackResource(MoneyType::LootingTicket);
    waitFor(ModalIds::QUICK_IAP);
    savePicture("offer-quick");
    buyInStore(in(ModalIds::QUICK_IAP, "_buyBtn"));
    EXPECT_FALSE(find(ModalIds::QUICK_IAP));
    // 230 tickets from the sale and 300 from the quick purchase make 530 more than at the start.
    EXPECT_EQ(owned(MoneyType::LootingTicket), before + 530);
}

TEST_F(Offers, ASaleThatEndsClosesOnlyItsOwnWindow) {
    const char *flash = ModalIds::FLASH_SALE, *question = ModalIds::CLAIM_VIP_COIN_CONFIRM;
    // Serves twice: to open the window now, and to ask for it again by message when the sale is
    // over.
    const auto afterDefeat = engine::make<FlashSaleModalData>(MoneyType::None, false, true);
    goToStage(1, 7);
    beginFlashSale(Product::CombatFomoPacket1);
    open(flash, afterDefeat);
    savePicture("offer-flash-weapon");
    EXPECT_GE(find("_statsContainer")->children().size(), 2u);
    tap(in(flash, "_buyBtn"));
    passQuestions();
    savePicture("offer-confirm");
    // A flash sale lasts four hours, so five end it in the middle of the purchase. The question
    // has to stay, since it belongs to the purchase and not to the sale.
    skipHours(5);
    EXPECT_TRUE(find(question));
    pressBack();
    run(1.5f);
    EXPECT_EQ(lastToast, "Purchase cancelled.");
    // Only the question was closed by hand. That no window is left shows that the one of the sale
    // has closed itself.
    EXPECT_EQ(Get<UIManager>().NumberOfModals(), 0);

    // A message that arrives after the end of the sale must not open an empty window.
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(flash, afterDefeat));
    run(1.5f);
    EXPECT_EQ(Get<UIManager>().NumberOfModals(), 0);
}

TEST_F(Offers, GearForMoneyNeverTakesThePlaceOfBetterGear) {
    const char* flash = ModalIds::FLASH_SALE;
    // Creates a strong piece and gives it to the player. Looked up inside the lambda, the looting
    // operation is the current one at each call.
    const auto wear = [](int id) {
        PlayerLootingOperation& looting = *player().PlayerLootingOperation;
        looting.AddLootingEquipment(
            looting.CreateNewLootingEquipmentData(id, 40, RarityType::Ultimate, 1, 9e5, 9e5, {}));
    };
    goToStage(1, 7);
    player().PlayerData->Looting()->LootingEnemyIdNumber = 5;
    EXPECT_TRUE(shop().ShouldShowIAPArenaItem());
    // With this piece in use, the arena item is no longer worth selling and is not offered.
    wear(1001);
    EXPECT_FALSE(shop().ShouldShowIAPArenaItem());

    beginFlashSale(Product::CombatFomoPacket1);
    open(flash, engine::make<FlashSaleModalData>(MoneyType::None, false, true));
    tap(in(flash, "_buyBtn"));
    passQuestions();
    // The check made when the offer opened is out of date now. The delivery has to compare again,
    // and must leave this piece in place.
    wear(3001);  // while the store asks
    const int64_t before = gems();
    answerStore();
    // The pack brings 90 gems in all, and the same sum after the restart shows that it isn't
    // delivered a second time.
    EXPECT_EQ(gems(), before + 40 + 50);
    closeWindows();
    killAndRestart();
    EXPECT_EQ(player().PlayerLootingOperation->GetLootingEquipmentData(3)->Id, 3001);
    EXPECT_EQ(gems(), before + 40 + 50);
}

TEST_F(Offers, TheExclusiveSaleMovesOnToADearerPack) {
    const char* sale = ModalIds::EXCLUSIVE_SALE;
    unlock(UnlockFeatureType::ExclusiveSale);
    shop().CheckAndTriggerExclusiveSale();
    restart();
    closeWindows();
    waitFor("_exclusiveSaleFace");
    press("_exclusiveSaleFace");
    savePicture("offer-exclusive");
    buyInStore(in(sale, "_buyBtn"));
    EXPECT_FALSE(find(sale));
    closeWindows();
    openShop(ShopOpenType::SpecialOffer);
    EXPECT_FALSE(find("exclusive-sale"));
    // Looks every four hours for up to two days, so the test doesn't fix the length of the pause.
    // A sale stays for six hours, so steps of four can't jump over one.
    for (int hours = 0; hours < 48 && !find("exclusive-sale"); hours += 4) skipHours(4);
    EXPECT_EQ(text("exclusive-sale/_buyBtn/label"), "$7.99");
    EXPECT_EQ(amounts("exclusive-sale").size(), 3u);
}

TEST_F(Offers, TheStashOpensStepByStep) {
    const char* stash = ModalIds::HIDDEN_STASH;
    // Gives the path of a control within one step, such as "step-2/_adsButton" below the window of
    // the stash.
    const auto step = [&](int number, const char* control) {
        return in(stash, "step-" + std::to_string(number)) + "/" + control;
    };
    goToStage(1, 7);
    EXPECT_EQ(dotOn("_hiddenStashItemControl"), 2);
    press("_hiddenStashItemControl/_clickButton");
    press(step(1, "_freeButton"));
    // The second step takes a win as well as an ad. Without the win the press must not even start
    // the ad.
    press(step(2, "_adsButton"));
    EXPECT_FALSE(find("test-panel")) << "no win yet";
    for (int wins = 0; wins < 5; ++wins) shop().IncreaseHiddenStashKill();
    EXPECT_EQ(dotOn(in(stash, "step-2")), 1) << "only what is free is red";
    savePicture("offer-stash");
    EXPECT_EQ(text(step(2, "_winsText")), "1/1") << "more wins than it takes";

    // Looks at step 4, because the button of step 2 is used up during the comparison. The picture
    // changes while the player has a ticket and changes back when the ticket is spent.
    const auto adPicture = [&] { return find(step(4, "_adsButton/icon"))->get<engine::Image>()->sprite(); };
    const auto film = adPicture();
    setOwned(MoneyType::SkipAds, 1);
    EXPECT_NE(adPicture(), film);
    press(step(2, "_adsButton"));
    EXPECT_EQ(adPicture(), film);
    run(1);
    closeRewards();

    // This step pays what the player chose, so it refuses until there is a choice. The third
    // option then brings 40 threads.
    press(step(3, "_freeButton"));
    EXPECT_EQ(lastToast, "Choose your reward first.");
    press(step(3, "_selectOptionEmptyObject"));
    press(in(ModalIds::HIDDEN_STASH_SELECTION, "option-3"));
    savePicture("offer-stash-choice");
    press(in(ModalIds::HIDDEN_STASH_SELECTION, "_confirmButton"));
    const auto thread = owned(MoneyType::Thread);
    press(step(3, "_freeButton"));
    EXPECT_EQ(owned(MoneyType::Thread), thread + 40);
    watchAd(step(4, "_adsButton"));
    run(1);
    closeRewards();
    restart();
    closeWindows();
    EXPECT_EQ(shop().HiddenStashClaimedId(), 4);

    // The next stash comes while the last step of this one is being bought.
    open(stash);
    const int64_t before = gems();
    tap(step(5, "_purchaseButton"));
    passQuestions();
    // A stash lasts 48 hours, so the next one is there before the store answers. It gets wins of
    // its own, too.
    skipHours(48);
    for (int wins = 0; wins < 5; ++wins) shop().IncreaseHiddenStashKill();
    answerStore();
    // The player has paid and gets the 300 gems, but the purchase must not count as a step of the
    // new stash, whose claimed step stays 0.
    EXPECT_EQ(gems(), before + 300);
    EXPECT_EQ(shop().HiddenStashClaimedId(), 0);

    open(ModalIds::HIDDEN_STASH_SELECTION);
    skipHours(48);
    settle();
    EXPECT_FALSE(find(ModalIds::HIDDEN_STASH_SELECTION)) << "it would choose for the next stash";
}

TEST_F(Offers, LevelsOfTheLootBoxAreSoldUpToItsTop) {
    const char* offer = ModalIds::SHOP_OFFER_LOOTING_BOX_LEVEL_UP;
    goToStage(1, 5);
    open(ModalIds::LOOTING_BOX_LEVEL_INFO, engine::make<LootingBoxLevelInfoModalData>(0));
    savePicture("offer-box-sheet");
    EXPECT_EQ(text("box-offer/_levelText"), "Jump to level 6");
    closeWindows();

    openShop(ShopOpenType::ArenaOffer);
    // While an upgrade is under way the offer leaves the open shop, and it comes back when the
    // hour has finished the upgrade.
    player().PlayerLootingOperation->UpgradeLootingBoxLevel();
    EXPECT_FALSE(find("box-offer")) << "it is rising already";
    skipHours(1);
    EXPECT_TRUE(find("box-offer"));
    closeWindows();
    // Brings the box so close to its top that one purchase reaches it. Afterwards the card is gone
    // from the shop as well, since there is no level left to sell.
    player().PlayerLootingOperation->LevelUpImmediateBoxLevel(23);
    openShop(ShopOpenType::ArenaOffer);
    savePicture("offer-shop-arena");
    press(card("box-offer") + "/_infoButtons[0]");
    savePicture("offer-box");
    buyInStore(in(offer, "_buyBtn"));
    EXPECT_FALSE(find(offer));
    EXPECT_FALSE(find("box-offer"));
    restart();
    EXPECT_EQ(player().PlayerLootingOperation->LootingBoxLevel(), 30);
}

TEST_F(Offers, VipLevelsAndGiftsAreClaimedOnceAndComeBack) {
    const char* gifts = ModalIds::VIP_CLAIM_INFO;
    goToStage(1, 4);
    press("modes/shop");
    press("tab-0");
    // Before the first level there are no gifts, so the press opens no window.
    press("vip/_claimIntervalRewardButton");
    EXPECT_FALSE(find(gifts));
    give(MoneyType::VipCoin, 45);
    run(0.3f);
    EXPECT_EQ(dotOn("vip/_levelUpRewardButton"), 2);
    const int64_t before = gems();
    press("vip/_levelUpRewardButton");
    closeRewards();
    EXPECT_EQ(gems(), before + 20);
    // The first level took 10 of the 45 points. The 35 left are shown against the 30 that the next
    // level costs.
    EXPECT_EQ(text("vip/_currentProgressText"), "35/30");
    savePicture("offer-shop-vip");

    press("vip/_claimIntervalRewardButton");
    // The second press must not pay again: the level brought 20 gems and the gift 5, which makes
    // 25 after the restart.
    for (int taps = 0; taps < 2; ++taps) press(in(gifts, "_claimButton"));
    killAndRestart();
    EXPECT_EQ(gems(), before + 25);
    closeWindows();
    openShop(ShopOpenType::SpecialOffer);
    press("vip/_claimIntervalRewardButton");
    // 0.51 hours are 30 minutes and 36 seconds. Taken from a day they leave 23 hours and 29
    // minutes, with the seconds cut off.
    skipHours(0.51);
    EXPECT_EQ(text(in(gifts, "_remainingTimeText")), "Claim in 23h 29m");
    savePicture("offer-vip-gifts");
    press(in(gifts, "_infoButton"));
    EXPECT_FALSE(find("_previousLevelButton"));
    // The sheet starts at level 1, which has nothing before it. Fourteen taps lead to level 15,
    // where the way on ends.
    for (int level = 1; level < 15; ++level) tap("_nextLevelButton");
    EXPECT_FALSE(find("_nextLevelButton"));
    run(0.2f);
    savePicture("offer-vip-info");

    restart(engine::TimeSpan::fromHours(1));
    closeWindows();
    // Claims a second gift, so that nothing is due. The first one has an interval of a day, and
    // only about ten hours will have passed since its claim, so the dot that returns below belongs
    // to this second gift.
    player().PlayerVipOperation->ClaimIntervalReward(2);
    openShop(ShopOpenType::SpecialOffer);
    EXPECT_EQ(text("vip/_currentLevelText"), "VIP.1");
    EXPECT_EQ(dotOn("vip/_claimIntervalRewardButton"), 0);
    skipHours(8.1);
    run(1);
    EXPECT_EQ(dotOn("vip/_claimIntervalRewardButton"), 2);

    give(MoneyType::VipCoin, 1000000);
    while (player().PlayerVipOperation->CanLevelUp()) player().PlayerVipOperation->LevelUp();
    // The levels were raised behind the window's back; it has half a second to follow. At the
    // highest level there is no next reward to show.
    run(0.5f);
    EXPECT_EQ(text("vip/_currentLevelText"), "VIP.15");
    EXPECT_EQ(text("vip/_nextRewardText"), "You have reached everything!");
    EXPECT_FALSE(find("vip/_progress/ui-control-resource-item"));
    savePicture("offer-vip-highest");
}

TEST_F(Offers, AVipGiftIsDueAgainWhenTheDeviceSleptRightAfterTheLast) {
    const std::string claim = in(ModalIds::VIP_CLAIM_INFO, "_claimButton");
    goToStage(1, 4);
    give(MoneyType::VipCoin, 45);
    player().PlayerVipOperation->LevelUp();
    open(ModalIds::VIP_CLAIM_INFO);
    run(1.5f);
    for (int day = 0; day < 2; ++day) {
        ASSERT_TRUE(find(claim)->get<engine::Button>()->interactable) << day;
        // The clock jumps right after this tap, with no frame run by the test in between. The open
        // window must still unlock the button from the time alone, which the second round checks.
        tap(claim);
        EXPECT_FALSE(find(claim)->get<engine::Button>()->interactable);
        skipHours(25);
    }
}

TEST_F(Offers, TheBunkerClubPaysEachDayUntilItRunsOut) {
    const char* club = ModalIds::SHOP_OFFER_BUNKER_CLUB;
    goToStage(1, 7);
    press("_bunkerClubBtn");
    savePicture("offer-club");
    const int64_t before = gems();
    buyInStore(in(club, "_purchaseButton"));
    closeRewards();
    EXPECT_FALSE(find("_firstPurchaseObject"));
    EXPECT_TRUE(find(in(club, "_purchaseButton"))) << "members may extend";
    EXPECT_FALSE(find("_purchaseButton/chip")) << "which brings no more points";
    // Kept so that it can be clicked again after the claim, when the window may have taken it
    // away.
    const auto claim = find("_claimDailyButton")->get<engine::Button>();
    press("_claimDailyButton");
    claim->onClick();
    closeRewards();
    // 200 gems come with the purchase and 30 with the daily claim. The second click adds nothing.
    EXPECT_EQ(gems(), before + 200 + 30);
    savePicture("offer-club-member");

    restart();
    closeWindows();
    EXPECT_EQ(dotOn("_bunkerClubBtn"), 0);
    skipHours(24);
    run(1);
    EXPECT_EQ(dotOn("_bunkerClubBtn"), 2);
    press("_bunkerClubBtn");
    press("_claimDailyButton");
    closeRewards();
    EXPECT_TRUE(text("_remainTimeToClaimText").starts_with("Claim in"));
    // 28 * 24 + 13 = 685 hours. With the 24 from before that is 29 days and 13 hours after the
    // purchase, which fits the last day of a club of 30 days; two days later the button is gone.
    skipHours(28 * 24 + 13);
    press("_claimDailyButton");
    closeRewards();
    EXPECT_EQ(text("_remainTimeToClaimText"), "") << "it was the last one";
    skipHours(2 * 24);
    EXPECT_FALSE(find("_claimDailyButton"));
}

TEST_F(Offers, TheSkipPassIsSoldForEver) {
    const char* pass = ModalIds::SHOP_OFFER_SKIP_ADS_SUBSCRIPTION;
    goToStage(1, 7);
    unlock(UnlockFeatureType::SubPackPermanent);
    beginFlashSale(Product::GemFomoPacket1);
    openShop(ShopOpenType::SpecialOffer);
    // The helper scrolls to the card and hands its name back, so one line both brings it into
    // sight and names the picture.
    savePicture("offer-shop-" + card("flash-sale"));
    savePicture("offer-shop-" + card("IncreaseAllProfit"));
    EXPECT_EQ(amounts("skip-ads"), (Amounts{100, 10, 10, 3}));
    press(card("skip-ads") + "/_infoButtons[0]");
    savePicture("offer-pass");
    tap("_permanentPurchaseButton");
    passQuestions();
    EXPECT_EQ(amounts(ModalIds::CLAIM_VIP_COIN_CONFIRM), (Amounts{100, 10})) << "the welcome of the club";
    answerStore();
    // Leaves two windows open, the shop and the pass above it, as both are looked at next.
    closeRewards(2);
    EXPECT_EQ(text("_remainTimeToExpireText"), "Yours forever");
    EXPECT_FALSE(find(in(pass, "_purchaseButton")));
    EXPECT_FALSE(find("_permanentPurchaseButton"));
    // The first two amounts were the welcome, paid with the purchase. What remains is the part
    // that comes daily.
    EXPECT_EQ(amounts("skip-ads"), (Amounts{10, 3}));
    EXPECT_EQ(dotOn("_claimDailyButton"), 2);
}

TEST_F(Offers, EachComesOnceOnArrivalOrAfterAnAd) {
    finishSevenDays();
    goToStage(1, 7);
    restart();
    waitFor(ModalIds::SHOP_OFFER_STARTER_PACK);
    closeWindows();

    // Watches an ad in one of two windows and tells which offer follows, or an empty string when
    // none does. The path is copied before the windows are closed, and closing them lets the next
    // call start from none.
    const auto afterAd = [&](bool isInvestor) {
        if (isInvestor)
            open(ModalIds::INVESTOR, engine::make<InvestorModalData>(100, 1, nullptr));
        else
            open(ModalIds::ZOMBIE_OFFER_GEM, engine::make<ZombieOfferGemModalData>(ResourceData(MoneyType::Gem, 3)));
        watchAd("_adsButton");
        run(1);
        const auto top = Get<UIManager>().CurrentModal();
        const std::string offer = top ? top->path() : "";
        closeWindows();
        return offer;
    };
    // Each offer comes once: after the gem window first the flash sale, then the ads pack, then
    // nothing. The investor has an offer of his own, which the earlier ones don't use up.
    EXPECT_EQ(afterAd(false), ModalIds::FLASH_SALE);
    EXPECT_EQ(afterAd(false), ModalIds::SHOP_OFFER_ADS);
    EXPECT_EQ(afterAd(false), "");
    EXPECT_EQ(afterAd(true), ModalIds::SHOP_OFFER_BUNKER_CLUB);
    EXPECT_EQ(afterAd(true), "");
}

TEST_F(Offers, TheThanksForAnAdArePaidOnceWhenItsPackIsBought) {
    const int64_t before = gems();
    open(ModalIds::INTERSTITIAL_ADS_REWARDS);
    savePicture("offer-thanks");
    buyInStore("_offerItemControl/_buyBtn");
    EXPECT_FALSE(find(ModalIds::INTERSTITIAL_ADS_REWARDS));
    // The 5 gems are the thanks. The purchase closes the window and pays them along with the pack.
    EXPECT_EQ(gems(), before + 5);
    EXPECT_EQ(owned(MoneyType::SkipAds), 30);
}

TEST_F(Offers, EveryOtherWindowSellsItsProduct) {
    engine::the<engine::Templates>().define("quick-card", R"(<template from="window" close="_closeButton">
        <ShopOffersModal/><text name="_purchasedAllObject"/><quick-product-card/></template>)");
    goToStage(1, 7);
    raiseStall(3, 10);
    closeWindows();
    // These two packs are sold for a limited time and stay hidden until their clock has been
    // started.
    shop().CheckAndTriggerIAPPackage(Product::StarterPackNormal);
    shop().CheckAndTriggerIAPPackage(Product::StarterPackPremium);
    const std::pair<const char*, Product> windows[] = {{ModalIds::SHOP_OFFER_ARENA_PACK, Product::ArenaPack1},
                                                       {ModalIds::SHOP_OFFER_PET, Product::PetPack},
                                                       {ModalIds::SHOP_OFFER_FLAG, Product::FlagPack},
                                                       {ModalIds::SHOP_OFFER_ADS, Product::BuySkipAds3},
                                                       {"ui-modal-shop-starter-pack", Product::StarterPackNormal},
                                                       {"quick-card", Product::BuyShovels}};
    for (const auto& [window, product] : windows) {
        SCOPED_TRACE(window);
        // The flag pack is tried in world 2 and the others in world 1, so the world is set anew in
        // each round.
        player().PlayerData->World()->CurrentWorldId = product == Product::FlagPack ? 2 : 1;
        // The window for ads packs is told by its data which product to sell; the others are
        // opened without any.
        product == Product::BuySkipAds3 ? open(window, engine::make<ShopAdsOffersModalData>(product)) : open(window);
        savePicture("offer-" + std::string(engine::enumName(product)));
        buyInStore(in(window, "_buyBtn"));
        EXPECT_EQ(shop().GetBoughtCount(product), 1);
        // The card with the shovels stays open after its purchase, while the other windows close.
        EXPECT_EQ(bool(find(window)), product == Product::BuyShovels);
        closeWindows();
    }
}

}  // namespace
}  // namespace Runtime
