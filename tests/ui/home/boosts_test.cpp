/*
 * Plays the game's temporary helpers from start to payment: profit boosts, the investor, the
 * offers that take turns with the sales, and the bubble of a new machine. Each test starts a fresh
 * game, often jumps to a stage through the save, raises a stall to set things going and then
 * measures in game seconds when something comes or goes. Payments are read from the player's
 * resources before and after. Many expected times depend on earlier steps, so the order within a
 * test matters.
 */
#include "app/ui/UIManager.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/camera/Camera.h"
#include "engine/controls/Button.h"
#include "engine/graphics/Text.h"
#include "engine/input/Input.h"
#include "features/ad_offers/LoopAdsOfferModals.h"
#include "features/investor/InvestorOffer.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/actors/staff/ExtraWorker.h"
#include "gameplay/objects/Investor.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/AdsStall.h"
#include "shop/ui/ZombieOfferGemModalData.h"
#include "support/GameTest.h"
#include "support/SeenOffers.h"
#include "support/StandInWindow.h"

namespace Runtime {
namespace {

using engine::Ref;
using Gameplay::StatType;

// These paths stand for "the badge is on the screen": the tests treat a successful find as its
// arrival and a failed one as its end.
const std::string INVESTOR = "_investorContainer/_visual", OFFER = "_adsOfferContainer/_visual";

struct Boosts : GameTest {
    Boosts() {
        start();
        finishSevenDays();
    }

    static GameplayManager& stage() { return Get<GameplayManager>(); }
    static SaveLoadManager& save() { return Get<SaveLoadManager>(); }
    static engine::BigInt owned(MoneyType money) { return save().PlayerResourceOperation->GetResource(money); }
    static void give(MoneyType money, int amount) {
        save().PlayerResourceOperation->AddResource(money, amount, ResourceEarnSourceType::None);
    }
    static std::string text(const std::string& where) { return find(where)->findBelow<engine::Text>()->text(); }
    static void buff(StatType stat, float by) {
        stage().CharacterMain()->BuffStat(stat, by, StatModifyType::BaseBonus, EntityBuffSourceType::Vault, 99);
    }
    // Resets the multiplier that the character has at the start, so that the totals begin at x1.
    static void dropStartGear() { stage().CharacterMain()->TryGetStat(StatType::AllProfitMultiplier)->Reset(); }
    // The level is read back after the raise, so the message carries the new one.
    static void raiseStall(int levels) {
        stage().AddLevelToStall(1, stage().GetStallConfig(1), levels);
        WorldMessenger::Publish(DataScope{}, UpdatedStallLevelMessage{1, stage().TryGetStallData(1)->Level});
    }

    // The stage is written into the save and the game started anew from it. For the current stage
    // this is simply a restart. The start button is pressed only if its window has come up.
    void goToStage(int stageId) {
        save().PlayerWorldOperation->SetStageIdForCheat(1, stageId);
        save().Save(true, false);
        end();
        start();
        markOffersAsSeen();
        run(3);
        if (find("_startButton")) press("_startButton");
        run(1);
    }
    /// In long steps; answers the seconds that it took.
    float waitFor(const std::function<bool()>& condition, float limit) {
        // The condition is asked before each step, so 0 means that it already held and the full
        // limit that it did not come true in time. Results are multiples of 0.25, hence the
        // tolerances in the tests.
        float seconds = 0;
        for (; seconds < limit && !condition(); seconds += 0.25f) step(0.25f);
        return seconds;
    }
    void settle() {
        // One step comes first, so that a transition which begins in that frame is waited for too.
        step();
        runUntil([] { return !Get<UIManager>().IsTransitioning(); });
    }
    void press(const std::string& where) {
        tap(where);
        settle();
    }
    void open(const char* id, Ref<IModalData> data) {
        WorldMessenger::Publish(UIScope{}, ShowModalMessage(id, std::move(data)));
        settle();
    }
    void tapAt(const engine::vec3& place) {
        // The class name is needed: without it this method would call itself without end.
        EngineTest::tapAt(place);
        settle();
    }
    void watchAd(const std::string& button = "_adsButton") {
        tap(button);
        // The condition is never true, so this just lets 7 seconds pass before the ad is accepted.
        waitFor([] { return false; }, 7);
        press("test-panel/acceptButton");
        run(0.5f);
    }
};

TEST_F(Boosts, TheFirstIsFreeAdsAddToItAndItEnds) {
    const auto left = [] { return save().PlayerGeneralOperation->GetRemainBoostAdsTotalSeconds(); };
    const float length = stage().DefaultConfig().defaultBoostAdsMinutes * 60;
    dropStartGear();
    // Nineteen raises are not enough; the twentieth brings the button.
    raiseStall(19);
    EXPECT_FALSE(find("_boostProfitAdsBtn"));
    raiseStall(1);
    EXPECT_FALSE(find("_boostBtn")) << "nothing is boosted yet";
    EXPECT_FALSE(find("_boostProfitAdsBtn/_adSign"));
    run(0.2f);
    savePicture("boost-offered");
    // Two quick taps must start one free boost: the time left is one length, not two, and no ad
    // opens.
    doubleTap("_boostDurationText");  // the strip below belongs to the button
    EXPECT_FALSE(find("test-panel/acceptButton"));
    EXPECT_NEAR(left(), length, 1);
    EXPECT_EQ(text("_boostBtn"), "x2");
    EXPECT_TRUE(find("_boostProfitAdsBtn/_adSign"));
    run(0.6f);
    savePicture("boost-running");
    // The ad adds a second length to what is left. The tolerance is wide because the first boost
    // runs on meanwhile.
    watchAd("_boostProfitAdsBtn");
    EXPECT_NEAR(left(), 2 * length, 10);

    // The bonus joins the base before the boost doubles it: (1 + 0.25) * 2 = 2.5. When the boost
    // has ended, 1.25 is left and is shown as x1.2.
    buff(StatType::AllProfitMultiplier, 0.25f);
    EXPECT_EQ(text("_boostBtn"), "x2.5");
    // Adding 1 - left() leaves a single second, which is over within the run of 3.
    save().PlayerGeneralOperation->SetBoostAdsTime(float(1 - left()), false);
    run(3);
    EXPECT_EQ(text("_boostBtn"), "x1.2");
    EXPECT_FALSE(find("_remainBoostAdsContainer"));
}

TEST_F(Boosts, TheirWindowSellsMoreAndFollowsTheTotal) {
    goToStage(2);
    dropStartGear();
    give(MoneyType::Gem, 70);
    press("_boostBtn");
    run(1.5f);
    EXPECT_EQ(text("_totalValueText"), "x1");
    EXPECT_TRUE(find("_warningObject"));
    savePicture("boost-info");
    // Two purchases take 40 of the 70 gems, and their times add up to 7200 seconds.
    tap("ui-modal-boost-info/_buyButton");
    tap("ui-modal-boost-info/_buyButton");
    EXPECT_EQ(owned(MoneyType::Gem), 30);
    EXPECT_NEAR(save().PlayerShopOperation->GetRemainBoostProfitTotalSeconds(NormalProductId::BoostProfitx2, false),
                7200, 2);
    tap("ui-modal-boost-info/_boostProfitAdsBtn");
    // Three boosts multiply: 2 from the purchase, 2 from the free boost and 1.5 for 3 seconds make
    // x6. After 4.5 seconds the last has run out and x4 remains.
    save().PlayerShopOperation->StartBoostProfitBuyTime(NormalProductId::BoostProfitx15Arena, 3, false, false);
    run(1.5f);
    EXPECT_EQ(text("_totalValueText"), "x6");
    EXPECT_FALSE(find("_warningObject"));
    savePicture("boost-info-running");
    run(3);
    EXPECT_EQ(text("_totalValueText"), "x4");
    tap("ui-modal-boost-info/_buyButton");
    EXPECT_EQ(owned(MoneyType::Gem), 10) << "it costs 30";
    EXPECT_EQ(text("_boostBtn"), "x4");
}

TEST_F(Boosts, TheirWindowFollowsTheGear) {
    goToStage(2);
    press("_boostBtn");
    EXPECT_FALSE(find("_gearsContainerObject"));
    // The gear is put on while the window is open, so the window has to follow by itself. The new
    // total is not written down here; it must differ from the old one and agree with the boost
    // button.
    const std::string before = text("_totalValueText");
    save().PlayerCostumeOperation->AddEquipment(1001, 1, 10, true);
    save().PlayerCostumeOperation->EquipForTest(1001);
    run(0.2f);
    savePicture("boost-info-gear");
    EXPECT_NE(text("_gearBuffText"), "Gear: +0% profit");
    EXPECT_NE(text("_totalValueText"), before);
    EXPECT_EQ(text("_totalValueText"), text("_boostBtn"));
}

TEST_F(Boosts, NoInvestorComesBeforeTheThirdQuestOfTheSecondStage) {
    goToStage(2);
    raiseStall(5);
    // Exactly 60 is the limit of waitFor, so he did not come at all.
    EXPECT_EQ(waitFor([] { return bool(find(INVESTOR)); }, 60), 60);
    finish(save().PlayerWorldOperation->InitQuests());
    // Index 2 is the third quest. Its claim starts the 50 seconds until he comes; the warning
    // follows after 22 more and he leaves 8 later, so he stays for 30 in all.
    save().PlayerWorldOperation->ClaimedQuest(stage().CurrentStageQuestsConfig().at(2), 0);
    EXPECT_NEAR(waitFor([] { return bool(find(INVESTOR)); }, 60), 50, 1);
    EXPECT_NEAR(waitFor([] { return bool(find("_dangerBg")); }, 60), 22, 1);
    EXPECT_NEAR(waitFor([] { return !find(INVESTOR); }, 60), 8, 1) << "unanswered, he leaves";
    EXPECT_FALSE(find("investor/_visual"));
}

TEST_F(Boosts, TheInvestorLandsPaysAndLeaves) {
    goToStage(3);
    buff(StatType::InvestorGemRate, 1);
    // Four deals are counted beforehand, so that the ad below is the fifth and brings the 15 extra
    // gems.
    for (int i = 0; i < 4; ++i) save().PlayerGeneralOperation->WatchInvestorAds();
    raiseStall(5);
    EXPECT_NEAR(waitFor([] { return bool(find(INVESTOR)); }, 60), 50, 1);
    run(1.3f);
    savePicture("investor-arrives");
    EXPECT_GT(find("investor/figure")->position().y, 0.5f) << "he is still floating down";
    run(3);
    savePicture("investor-waits");
    // He offers the gold of 120 seconds. The stalls may go on earning during the ad, so the gold
    // is compared with "at least".
    const engine::BigInt offer = stage().CalculateGoldGainInSecond() * 120, gold = owned(MoneyType::Gold);
    tapAt(engine::scene().find<Investor>()->object().position() + engine::vec3(0, 1, 0));
    // The way out is not there at once; the tests let 1.6 seconds pass before they press the close
    // button.
    EXPECT_FALSE(find("_closeContainer"));
    run(1.6f);
    savePicture("investor-window");
    const int gems = std::stoi(text("ui-modal-investor/_gemText"));
    watchAd();
    EXPECT_GE(owned(MoneyType::Gold), gold + offer);
    EXPECT_EQ(owned(MoneyType::Gem), gems + 15) << "the fifth deal brings the bonus";
    EXPECT_FALSE(find(INVESTOR));
    EXPECT_FALSE(find("investor/_visual"));

    // After a deal the next visit takes 150 seconds instead of the first 50.
    EXPECT_NEAR(waitFor([] { return bool(find(INVESTOR)); }, 200), 150, 2);
    run(0.5f);
    press(INVESTOR);
    run(1.6f);
    press("ui-modal-investor/_closeButton");
    run(0.5f);
    EXPECT_FALSE(find(INVESTOR)) << "who is sent away goes, too";
    EXPECT_EQ(save().PlayerGeneralOperation->NumberOfWatchedInvestorAds(), 5);

    // The window is left open until its investor has gone and the next has come. Closing it then
    // must not send the new one away.
    waitFor([] { return bool(find(INVESTOR)); }, 200);
    press(INVESTOR);
    waitFor([] { return !find(INVESTOR); }, 60);
    waitFor([] { return bool(find(INVESTOR)); }, 200);
    press("ui-modal-investor/_closeButton");
    run(0.5f);
    EXPECT_TRUE(find(INVESTOR)) << "the window was that of the last one";
}

TEST_F(Boosts, OffersComeInTurnAndPay) {
    goToStage(5);
    raiseStall(1);
    // Each offer is opened twice: closing its window must leave the badge in place, and only the
    // ad removes both. The steps depend on the turn, so the calls below have to keep this order.
    const auto take = [&](const std::string& window, const std::string& picture) {
        EXPECT_NEAR(waitFor([] { return bool(find(OFFER)); }, 90), 75, 2) << window;
        run(1);
        savePicture(picture + "-badge");
        press(OFFER);
        press(window + "/_closeButton");
        press(OFFER);
        savePicture(picture);
        watchAd(window + "/_adsButton");
        EXPECT_FALSE(find(OFFER));
        EXPECT_FALSE(find(window));
        // A sale may have opened by itself, and its window has to go before the next offer is
        // awaited.
        if (find(ModalIds::FLASH_SALE)) press("ui-modal-flash-sales/_closeButton");
    };
    take(ModalIds::LOOP_ADS_OFFER_PRODUCTIVE, "offer-productive");
    EXPECT_TRUE(save().PlayerWorldOperation->IsEnableProductive());
    EXPECT_EQ(text("_adsOfferContainer/_running"), "5m 0s");
    take(ModalIds::LOOP_ADS_OFFER_GEM, "offer-gem");
    EXPECT_EQ(owned(MoneyType::Gem), 8);
    take(ModalIds::LOOP_ADS_OFFER_LOOT, "offer-looting");
    EXPECT_GT(owned(MoneyType::LootingTicket), 0);
    // The arena's tickets are left out while the game has no place for them.
    take(ModalIds::LOOP_ADS_OFFER_EXTRA_WORKER, "offer-worker");
    EXPECT_TRUE(engine::scene().find<ExtraWorker>());
    savePicture("offer-worker-landed");
}

TEST_F(Boosts, AnOfferThatIsIgnoredGoesAndIsNotRepeatedAfterARestart) {
    goToStage(2);
    raiseStall(1);
    waitFor([] { return bool(find("_productiveContainer")); }, 90);
    EXPECT_NEAR(waitFor([] { return !find(OFFER); }, 60), 45, 1);
    // This restarts the same stage. The extra worker comes next instead of the productive offer,
    // so the turn outlasts the restart.
    goToStage(2);
    raiseStall(1);
    waitFor([] { return bool(find(OFFER)); }, 90);
    EXPECT_TRUE(find("_extraWorkerContainer"));
}

TEST_F(Boosts, SalesTakeTurnsBetweenTheOffers) {
    // A copy of the running shop operation in which only the two questions about sales are
    // answered differently. It is made after goToStage, so it copies the state of the restarted
    // game.
    struct Sales : PlayerShopOperation {
        Sales() : PlayerShopOperation(*save().PlayerShopOperation) {}
        bool IsShowingFlashSale() const override { return true; }
        bool IsShowingExclusiveSale() const override { return true; }
    };
    const auto flash = [] { return bool(find("_flashSaleFace")); };
    const auto exclusive = [] { return bool(find("_exclusiveSaleFace")); };
    goToStage(2);
    save().PlayerShopOperation = engine::make<Sales>();
    StandInWindow::define(ModalIds::FLASH_SALE);
    StandInWindow::define(ModalIds::EXCLUSIVE_SALE);
    // Waiting for the exclusive sale first gives a known start: from its appearance the flash sale
    // is 5 seconds away.
    waitFor(exclusive, 12);
    EXPECT_NEAR(waitFor(flash, 12), 5, 0.5);
    EXPECT_FALSE(exclusive());
    run(0.5f);
    savePicture("sale-flash");
    raiseStall(1);
    waitFor([] { return bool(find(OFFER)); }, 90);
    // An ignored offer stays for 45 seconds, and neither sale is shown until it has gone.
    EXPECT_NEAR(waitFor([&] { return flash() || exclusive(); }, 60), 45, 1) << "the offer has their place";
    finish(Get<UIManager>().HideAllModals(0, false, false, false));  // sales also introduce themselves
    waitFor(exclusive, 12);
    waitFor(flash, 12);
    run(0.5f);
    // The window must be closed here, or the check after the press would prove nothing.
    EXPECT_FALSE(find(ModalIds::FLASH_SALE));
    press("_flashSaleFace");
    EXPECT_TRUE(find(ModalIds::FLASH_SALE));
}

TEST_F(Boosts, WindowsPayOnceForASkipTicket) {
    const auto offer =
        engine::make<LoopAdsOfferModalData>(LoopAdsOfferDataConfigItem{1, 1, 8, 10, 2, 150, 300}, nullptr, true);
    const struct {
        const char* window;
        Ref<IModalData> data;
        MoneyType money;
        // The gem and loot offers bring one arena ticket besides their own payment. In the arena
        // window the money is that ticket itself, so both columns say 3.
        int amount, arenaTickets;
    } cases[] = {
        {ModalIds::LOOP_ADS_OFFER_GEM, offer, MoneyType::Gem, 8, 1},
        {ModalIds::LOOP_ADS_OFFER_LOOT, offer, MoneyType::LootingTicket, 10, 1},
        {ModalIds::LOOP_ADS_OFFER_ARENA, offer, MoneyType::PVPTicker, 3, 3},
        {ModalIds::ZOMBIE_OFFER_GEM, engine::make<ZombieOfferGemModalData>(ResourceData(MoneyType::Gem, 10)),
         MoneyType::Gem, 10, 0},
    };
    give(MoneyType::SkipAds, 10);
    for (const auto& c : cases) {
        const engine::BigInt before = owned(c.money), tickets = owned(MoneyType::PVPTicker);
        open(c.window, c.data);
        savePicture(c.window);
        const Ref<engine::Button> button = find("_adsButton")->get<engine::Button>();
        // Both clicks go straight to the button with no frame between them, so the window has no
        // time to close. The amount may still be paid only once, and the four windows together use
        // 4 of the 10 skip tickets.
        button->onPointerClick({});
        button->onPointerClick({});
        settle();
        EXPECT_EQ(owned(c.money) - before, c.amount) << c.window;
        EXPECT_EQ(owned(MoneyType::PVPTicker) - tickets, c.arenaTickets) << c.window;
        EXPECT_FALSE(find(c.window));
    }
    EXPECT_EQ(owned(MoneyType::SkipAds), 6);

    const engine::BigInt gems = owned(MoneyType::Gem);
    open(ModalIds::INTERSTITIAL_ADS_REWARDS, engine::make<EmptyModalData>());
    savePicture("offer-thanks");
    pressBack();
    settle();
    EXPECT_EQ(owned(MoneyType::Gem) - gems, 5);
}

TEST_F(Boosts, ATapBesideAWindowClosesItButDoesNotLoseAZombiesGems) {
    run(3);
    open(ModalIds::BOOST_INFO, engine::make<EmptyModalData>());
    press("540 1000");
    EXPECT_TRUE(find(ModalIds::BOOST_INFO));
    press("540 100");
    EXPECT_FALSE(find(ModalIds::BOOST_INFO));

    open(ModalIds::ZOMBIE_OFFER_GEM, engine::make<ZombieOfferGemModalData>(ResourceData(MoneyType::Gem, 10)));
    press("540 100");
    run(0.5f);
    // An ASSERT, because watchAd needs the button of this window. A tap beside it leaves it open,
    // unlike the boost window above.
    ASSERT_TRUE(find(ModalIds::ZOMBIE_OFFER_GEM));
    watchAd();
    EXPECT_EQ(owned(MoneyType::Gem), 10);
}

TEST_F(Boosts, TheBubbleOfANewMachinePaysAlsoWhenItsTimeEndsDuringTheAd) {
    run(3);
    const auto showBubble = [&] {
        // The bubble is taken from the pool and placed and initialized by hand, so no new machine
        // is needed. The tap goes 1.6 above its foot, after 5 seconds of its time have passed.
        const Ref<engine::Object> bubble = finish(Get<PoolManager>().Rent(PrefabKeys::PREFAB_OPEN_STALL_ADS));
        bubble->setPosition({0, 0, -4});
        bubble->get<AdsStall>()->Initialize();
        run(5);
        savePicture("machine-bubble");
        tapAt({0, 1.6f, -4});
        savePicture("machine-offer");
    };
    showBubble();
    press("ui-modal-open-machine-ads/_closeButton");
    EXPECT_FALSE(engine::scene().find<AdsStall>());
    showBubble();
    watchAd();
    EXPECT_FALSE(find(ModalIds::OPEN_MACHINE_ADS));
    EXPECT_FALSE(engine::scene().find<AdsStall>());
    // If the configured amount were 0, the comparison below would hold without any payment, so
    // this rules that out. The equality also shows that the first bubble, closed without an ad,
    // paid nothing.
    EXPECT_GT(owned(MoneyType::Gem), 0);
    EXPECT_EQ(owned(MoneyType::Gem), stage().DefaultConfig().openStallAdsGem);
}

TEST(InvestorOfTheEvent, IsTheLastOneReached) {
    // Each row holds the type and then the stage from which it applies. Stage 4 reaches the second
    // row and stage 8 still misses the 9 of the third. Stage 1 lies before every row and gets the
    // first; with no rows the type is 0.
    const std::vector<EventsOfferInvestorConfigItem> rows = {{1, 2}, {2, 4}, {3, 9}};
    for (const auto& [stage, type] : {std::pair(1, 1), {4, 2}, {8, 2}, {20, 3}})
        EXPECT_EQ(InvestorOffer::EventOfferRow(rows, stage).investorTypeId, type) << stage;
    EXPECT_EQ(InvestorOffer::EventOfferRow({}, 3).investorTypeId, 0);
}

}  // namespace
}  // namespace Runtime
