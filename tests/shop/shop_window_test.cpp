/*
 * Plays through the shop as a player does: it opens pages, presses cards, answers the store and
 * then compares money, texts and visible parts. State is prepared before a page opens, by
 * unlocking features, setting money or writing to the player's documents. Several tests restart or
 * skip hours in between, to show that purchases last and that stock and free gifts come back.
 * Pages without a tab of their own are shown in a small window with a single sheet, defined here.
 */
#include "app/ui/SheetContainerModal.h"
#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/SceneMessages.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/templates/Templates.h"
#include "gameplay/stage/GameplayManager.h"
#include "shop/ShopTest.h"
#include "shop/ui/ShopWindowData.h"
#include "support/StandInWindow.h"
#include "ui/routes/MoneyGuideModalData.h"

namespace Runtime {
namespace {

/// Shows one page that no window of the shop has.
struct PageData : IModalData {
    SheetTabs::Page page;
};
// A container whose dictionary has one entry, filled from the data it is opened with, so any sheet
// can be tested without a tab that leads to it.
struct OnePageWindow : SheetContainerModal<PageData> {
    Page page;
    Pages SheetDictionary() const override { return {{0, page}}; }
    engine::Task<> BaseInitialize(engine::Ref<PageData> data) override {
        // Comes before the base is initialised, because SheetDictionary answers from this field
        // and would otherwise hand out an empty page.
        page = data->page;
        co_await SheetContainerModal::BaseInitialize(data);
        // Index 0 is the sole key in the dictionary above.
        co_await LoadSheetByIndex(0, true);
    }
    FIELDS_AND_BASE(OnePageWindow, SheetContainerModal)
};
// Makes the type known by its name, which the template in openPage uses as a tag.
COMPONENT(OnePageWindow);

struct ShopWindow : ShopTest {
    // Opens a sheet by its id with the data that it expects. Its parts are then found below
    // "one-page", the name under which the template is defined.
    void openPage(const std::string& sheetId, engine::Ref<engine::Shared> sheetData) {
        engine::the<engine::Templates>().define(
            "one-page",
            R"(<template from="window" width="1080" padding="0 110 0 48" close=""><OnePageWindow/>
            <rect name="container" height="1100"><SheetContainer/></rect></template>)");
        const auto data = engine::make<PageData>();
        data->page = {sheetId, sheetData};
        open("one-page", data);
    }
};

TEST_F(ShopWindow, SellsGemsThatBuyBoostsAndGold) {
    unlock(UnlockFeatureType::Shop);
    // With no gems the first press on the boost cannot buy it, which is what leads the player to
    // the gem cards.
    setOwned(MoneyType::Gem, 0);
    EXPECT_EQ(dotOn("modes/shop"), 2);
    press("modes/shop");
    savePicture("shop-first");
    press(card("BoostProfitx2") + "/_buyBtn");
    run(1.5f);
    EXPECT_FALSE(find("BoostProfitx2/_runningContainer"));
    buyInStore("BuyGem1/_buyBtn");  // the lack of gems has led here
    closeRewards();
    // The first purchase brings 160 gems, and the tag for first buyers disappears with it.
    EXPECT_EQ(owned(MoneyType::Gem), 160);
    EXPECT_FALSE(find("BuyGem1/_firstTimeTag"));

    // The same press as before, now with gems. The changed time after 1.5 seconds shows that the
    // boost is really running and not just drawn.
    press(card("BoostProfitx2") + "/_buyBtn");
    const std::string time = text("BoostProfitx2/_remainTimeText");
    run(1.5f);
    EXPECT_NE(text("BoostProfitx2/_remainTimeText"), time);
    EXPECT_FALSE(find("BuyGoldByGem/_freeButton"));
    const engine::BigInt gold = owned(MoneyType::Gold);
    press(card("BuyGoldByGem") + "/_buyBtn");
    // At least 18000 and not exactly, since other income may arrive during the press.
    EXPECT_GE(owned(MoneyType::Gold), gold + 18000);
    restart();
    // 160 gems less 20 for the boost and 5 for the gold leaves 135. Read after a restart, so both
    // the balance and the boost must have been saved.
    EXPECT_EQ(owned(MoneyType::Gem), 160 - 20 - 5);
    EXPECT_TRUE(Get<GameplayManager>().IsEnableBoostProfit(NormalProductId::BoostProfitx2));
}

TEST_F(ShopWindow, GoldIsWorthItsGemsOnEachCardFromAStagesBeginningOn) {
    unlock(UnlockFeatureType::Shop);
    // The exact sum of the four prices, 410 gems. Ending at zero proves that each card took its
    // own price, as a dearer one would leave a later card unpaid.
    setOwned(MoneyType::Gem, 5 + 25 + 80 + 300);
    openShop(ShopOpenType::BuyGold);
    // The least gold grows with the cards: 18000, then times 6 is 108000, times 4 is 432000 and
    // times 6 is 2592000. The last two factors follow the hours in the names, from 1 to 4 to 24.
    engine::BigInt least = 18000;
    for (const auto& [name, factor] :
         {std::pair("BuyGoldByGem", 1), {"SkipTime1Hour", 6}, {"SkipTime4Hours", 4}, {"SkipTime24Hours", 6}}) {
        least *= factor;
        const engine::BigInt gold = owned(MoneyType::Gold);
        press(card(name) + "/_buyBtn");
        EXPECT_GE(owned(MoneyType::Gold), gold + least) << name;
    }
    EXPECT_EQ(owned(MoneyType::Gem), 0);
}

TEST_F(ShopWindow, AFreeCardGoesFromFreeToAdsToWaitingAndBack) {
    unlock(UnlockFeatureType::Shop);
    setOwned(MoneyType::Gem, 0);
    openShop(ShopOpenType::None);
    // Two quick taps must bring the gift once, 10 gems and not 20, and the second must not fall
    // through to the ad that takes the button's place; hence no test panel.
    doubleTap("free-gems/_freeButton");
    run(0.5f);
    EXPECT_FALSE(find("test-panel"));
    EXPECT_EQ(owned(MoneyType::Gem), 10);
    EXPECT_EQ(dotOn("ui-modal-shop/tabs/tab-3"), 0);
    tap("free-gems/_watchAdsButton");
    // The change of scene comes while the ad is still open, so the card that asked for it is gone
    // when the reward is due.
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::DefaultGame, false});
    run(6);
    press("test-panel/acceptButton");
    run(0.5f);
    EXPECT_EQ(owned(MoneyType::Gem), 20) << "the ad pays although the shop has closed";

    closeWindows();
    setOwned(MoneyType::SkipAds, 3);
    openShop(ShopOpenType::OpenNormalShop);
    // Two presses in a row use one of the three tickets. After the pause another press is
    // accepted, and the gems go from 20 to 40 in two steps of 10.
    for (int doubleTap = 0; doubleTap < 2; ++doubleTap) press("free-gems/_watchAdsButton");
    EXPECT_EQ(owned(MoneyType::SkipAds), 2);
    run(0.5f);
    press("free-gems/_watchAdsButton");
    EXPECT_EQ(owned(MoneyType::Gem), 40);
    // The wait of a day has just begun, so the text already shows a minute less than 24 hours.
    EXPECT_EQ(text("free-gems/_simpleRemainTimeText"), "23h 59m");
    skipHours(24);
    run(1);
    EXPECT_TRUE(find("free-gems/_freeButton"));
    EXPECT_EQ(dotOn("ui-modal-shop/tabs/tab-3"), 2);
}

TEST_F(ShopWindow, SwipesSkipTabsThatThePlayerLacks) {
    unlock(UnlockFeatureType::Shop);
    openShop(ShopOpenType::OpenNormalShop);
    // Mostly sideways, 500 across and 50 down, so it counts as a swipe between tabs.
    drag("300 900", "800 950");
    settle();
    EXPECT_TRUE(find(SheetIds::SHOP_SPECIAL_OFFER));
    // Mostly upwards, 500 against 100 across, so it scrolls the page and the tab must stay the
    // same.
    drag("500 1200", "600 700");
    settle();
    EXPECT_TRUE(find(SheetIds::SHOP_SPECIAL_OFFER));
    press("ui-modal-shop/tabs/tab-3");
    EXPECT_TRUE(find(SheetIds::SHOP_CURRENCY));
}

// The box and the offer share a tab. Buying the offer and restarting must leave the box claimable,
// and claiming it must remove its free button.
TEST_F(ShopWindow, TheFreeBoxStaysWhenTheOfferBesideItIsBought) {
    goToStage(1, 3);
    openShop(ShopOpenType::SpecialOffer);
    buyInStore(card("IncreaseAllProfit") + "/_buyBtn");
    closeRewards();
    restart();
    closeWindows();
    openShop(ShopOpenType::OpenNormalShop);
    press("ui-modal-shop/tabs/tab-0");
    press("free-box/_freeButton");
    closeRewards();
    EXPECT_FALSE(find("free-box/_freeButton"));
}

// One offer of the tab is bought and the shop is opened again; the first tab must still be there
// with the other offer on it.
TEST_F(ShopWindow, SpecialsKeepTheirTabWhenAnOfferIsSoldOut) {
    unlock(UnlockFeatureType::Shop);
    openShop(ShopOpenType::SpecialOffer);
    buyInStore(card("IncreaseAllProfit") + "/_buyBtn");
    closeRewards(0);
    press("modes/shop");
    press("ui-modal-shop/tabs/tab-0");
    EXPECT_TRUE(find("IncreaseProfitThreeDays/_buyBtn"));
}

TEST_F(ShopWindow, PacksSellOutAndAreRefilled) {
    unlock(UnlockFeatureType::SquadCollection);
    openShop(ShopOpenType::LoopOffer);
    EXPECT_TRUE(find("DailyPowerUpPack"));
    EXPECT_FALSE(find("DailyPetPack") || find("DailyFlagPack")) << "nobody can use them yet";
    closeWindows();
    // With pets unlocked as well, the shop is opened anew and the large pack is on sale with a
    // stock of one.
    unlock(UnlockFeatureType::BattlePet);
    openShop(ShopOpenType::LoopOffer);
    EXPECT_EQ(text("DailyMegaPack/_leftInStockText"), "1 left");
    buyInStore(card("DailyMegaPack") + "/_buyBtn");
    closeRewards();
    restart();
    closeWindows();
    openShop(ShopOpenType::LoopOffer);
    // The purchase is remembered across the restart, and a day later the same card sells again.
    // The arena pack below differs: once bought, it does not come back.
    EXPECT_TRUE(find("DailyMegaPack/_purchasedButton"));
    skipHours(24);
    run(1);
    EXPECT_TRUE(find("DailyMegaPack/_buyBtn"));

    press("ui-modal-shop/tabs/tab-1");
    buyInStore(card("ArenaPack1") + "/_buyBtn");
    EXPECT_FALSE(find(ModalIds::SHOP)) << "it would lie beneath the rewards";
    closeWindows();
    openShop(ShopOpenType::ArenaOffer);
    EXPECT_FALSE(find("ArenaPack1")) << "there is one for each player";
}

TEST_F(ShopWindow, AGuideAboveItSellsFromTheSameStock) {
    goToStage(1, 5);
    openShop(ShopOpenType::BuyGem);
    EXPECT_TRUE(find("BuyGem2/_firstTimeTag"));
    // The guide lies above the open shop and sells the same product. The card beneath must follow,
    // so its tag is looked for again without opening the shop anew.
    open(ModalIds::MONEY_GUIDE, engine::make<MoneyGuideModalData>(MoneyType::Gem));
    buyInStore("ui-modal-money-guide/_buyBtn");
    closeRewards();
    EXPECT_FALSE(find("BuyGem2/_firstTimeTag")) << "the next one doesn't pay double";
}

TEST_F(ShopWindow, TheWeaponCardMovesOnToTheNextPack) {
    unlock(UnlockFeatureType::Looting);
    open(ModalIds::SHOP_OFFER_ARENA_ITEM);
    EXPECT_FALSE(find("ui-modal-shop-arena-item/_buyBtn")) << "no pack suits";
    closeWindows();
    // Written straight into the document, in place of the fights that would raise it. Before this
    // no pack suits and the window has no button to buy with.
    player().PlayerData->Looting()->LootingEnemyIdNumber = 5;
    openShop(ShopOpenType::ArenaOffer);
    EXPECT_EQ(text("weapon/_buyBtn/label"), "$2.99");
    press("weapon/_infoButton");
    savePicture("shop-weapon-window");
    buyInStore("ui-modal-shop-arena-item/_buyBtn");
    EXPECT_FALSE(find(ModalIds::SHOP_OFFER_ARENA_ITEM));
    EXPECT_TRUE(find(ModalIds::RECEIVED_ITEMS));
    closeRewards();
    // The card must show the next pack at once, $6.99 in place of $2.99, without the shop being
    // opened again.
    EXPECT_EQ(text("weapon/_buyBtn/label"), "$6.99");
}

TEST_F(ShopWindow, AStarterPackBringsItsSetAndLeadsHome) {
    openPage(SheetIds::SHOP_STARTER_PACK, engine::make<ShopStarterPackSheetData>(IAPProductId::StarterPackRuby));
    run(1);
    savePicture("shop-starter");
    EXPECT_EQ(text("one-page/_profitText"), "650%");
    buyInStore("one-page/_buyBtn");
    // The purchase closes the page that sold it and leaves the rewards on top.
    EXPECT_FALSE(find("one-page"));
    EXPECT_TRUE(find(ModalIds::RECEIVED_ITEMS));
    EXPECT_EQ(player().PlayerLootingOperation->GetAllLootingSetOwned().size(), 1u);
}

TEST_F(ShopWindow, PagesAndCardsThatNoTabHoldsSell) {
    engine::the<engine::Templates>().define("more-cards", R"(<template from="ui-sheet-shop-gacha">
        <shop-all-profit-card name="profit"/></template>)");
    setOwned(MoneyType::Gem, 70);
    openPage("more-cards", engine::make<ShopModalData>(ShopOpenType::None));
    buyInStore(card("profit") + "/_buyBtn");
    EXPECT_TRUE(find("profit/_activeContainer"));
    press(card("GachaBoxEpic") + "/_buyBtn");
    // 70 gems do not pay for the box at 150. The profit card brings 100 more, so the box can be
    // bought and 20 are left, which also proves that both cards have worked.
    EXPECT_EQ(owned(MoneyType::Gem), 70 + 100 - 150);
}

TEST_F(ShopWindow, TheFreeCardOfTheEventWorldKeepsItsOwnTime) {
    StandInWindow::define(ModalIds::GACHA_PRESENTING);  // no season has loaded its boxes
    engine::the<engine::Templates>().define("event-page", R"(<template from="shop-page"><ShopArenaSheet/>
        <event-offer-free-card name="gift"/></template>)");
    // Set before the page opens, as the free card belongs to an event and needs a current one.
    player().PlayerData->EventOffer()->CurrentDataId = 1;
    openPage("event-page", engine::make<ShopModalData>(ShopOpenType::None));
    press("gift/_freeButton");
    // Once the gift is taken, the event's own clock runs, and the card offers an ad in place of
    // the free button.
    EXPECT_GT(player().PlayerEventOfferOperation->GetRemainTimeToTheNextDailyRewards(), 0);
    EXPECT_TRUE(find("gift/_watchAdsButton"));
}

TEST_F(ShopWindow, Pictures) {
    unlock(UnlockFeatureType::SquadCollection);
    raiseStall(1, 20);
    setOwned(MoneyType::Gem, 85);
    player().PlayerData->Looting()->LootingEnemyIdNumber = 5;
    openShop(ShopOpenType::OpenNormalShop);
    // The place in the outer list is the number of the tab, and the names are the cards to be
    // pictured there.
    const std::vector<std::vector<std::string>> tabs = {
        {"free-box"}, {"weapon"}, {"free-ticket", "WeeklyCrowbar1"}, {"free-gems", "BuyGem4", "GachaBoxEpic"}};
    for (size_t tab = 0; tab < tabs.size(); ++tab) {
        press("ui-modal-shop/tabs/tab-" + std::to_string(tab));
        for (const std::string& name : tabs[tab]) savePicture("shop-" + card(name));
    }
    // The loop ends on tab 3, which holds the gem cards, so the chip is read there without another
    // press.
    EXPECT_EQ(text("BuyGem1/_vipChip"), "+10 VIP");
}

}  // namespace
}  // namespace Runtime
