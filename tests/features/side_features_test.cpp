// The wheel, the helper, the piggy bank, the favourite food and the pets, played in the whole game.
#include "app/ui/UIManager.h"
#include "characters/ui/pets/PetInfoModalData.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/characters/DummyHelperConfig.h"
#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerShopData.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "features/lucky_wheel/LuckyWheelRules.h"
#include "gameplay/actors/staff/CharacterHelper.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/FeatureTest.h"
#include "support/SeenOffers.h"
#include "ui/common/SpinningWheel.h"
#include "ui/save/GameReload.h"

namespace Runtime {
namespace {

// ---- The wheel

class LuckyWheelTest : public FeatureTest {
protected:
    // Coin is the balance that the milestones count, and Ticket is the one that a spin with
    // _useTicketButton takes from.
    static constexpr MoneyType Coin = MoneyType::LuckyWheelMilestoneCoin, Ticket = MoneyType::LuckyWheelSpin;

    LuckyWheelTest() { unlock(UnlockFeatureType::LuckyWheel); }

    // The windows are closed a second time because the wait lets the game run on, and a window
    // that came up meanwhile would lie over the button.
    void openWheel() {
        markOffersAsSeen();
        closeWindows();
        waitFor("_luckyWheelControl/_clickButton");
        closeWindows();
        press("_luckyWheelControl/_clickButton");
    }
    static SpinningWheel& wheel() { return *find("_wheel")->get<SpinningWheel>(); }
    static int tier() { return LuckyWheelRules::Counters().CurrentLuckyWheelRewardTierType(); }
    // The check before the wait matters: a wheel that never started would satisfy the wait at
    // once, and the test would go on as if it had landed.
    void awaitLanding() {
        EXPECT_TRUE(wheel().IsSpinning());
        runUntil([] { return !wheel().IsSpinning(); });
    }
};

// Plays the introduction from the free spin to the claimed milestones. The free spin pays no coins
// but raises the tier to 1, the super spin then pays 600 coins and brings the tier back to 0, and
// those 600 coins reach three milestones.
TEST_F(LuckyWheelTest, TheIntroductionLeadsOverTheMegaSlotToMilestones) {
    openWheel();
    EXPECT_EQ(find("_milestoneRewardScroller")->get<engine::ScrollView>()->horizontalPosition(), 0);
    fit.savePictures("wheel");
    tap("_freeButton");
    // Back is pressed in the middle of the free spin, which must still lead on to the super tier.
    // The wheel is in motion when the tier becomes 1, since awaitLanding() below fails on a wheel
    // at rest.
    pressBack();
    runUntil([] { return tier() == 1; });
    EXPECT_EQ(wheel().SlotUnderPointer(), 3);
    EXPECT_EQ(owned(Coin), 0);
    awaitLanding();
    savePicture("wheel-super");

    tap("_superSpinButton");
    awaitLanding();
    EXPECT_EQ(wheel().SlotUnderPointer(), 8);
    EXPECT_EQ(owned(Coin), 600);
    run(10);
    EXPECT_EQ(wheel().SlotUnderPointer(), 8) << "it rests";
    EXPECT_EQ(tier(), 0);
    EXPECT_EQ(text("_watchAdsButton"), "Spin: 5/5");
    savePicture("wheel-won");

    const engine::BigInt petTickets = owned(MoneyType::PetTicket);
    // The suffix counts from 0, so #2 is the button of the third milestone. Claiming it takes the
    // two before it as well, which is why the claimed milestone reads 3 after the restart.
    press("_milestoneRewardScroller/_claimButton#2");
    EXPECT_EQ(owned(Ticket), 1);
    EXPECT_EQ(owned(MoneyType::PetTicket), petTickets + 8) << "one tap claims all three";
    closeWindows();
    EXPECT_EQ(dotOn("_luckyWheelControl"), 2) << "for the ticket";
    // Taking the ticket away leaves the ads as the reason for the dot, so the two values can be
    // told apart.
    setOwned(Ticket, 0);
    EXPECT_EQ(dotOn("_luckyWheelControl"), 1) << "for the ads";

    restart();
    EXPECT_EQ(owned(Coin), 600);
    EXPECT_EQ(LuckyWheelRules::Counters().CurrentClaimedLuckyWheelMilestone(), 3);
}

// Three tickets are spent on three ways to interrupt a spin: losing the focus, closing the window
// and restarting the game. Each must pay the prize, and none may pay it twice.
TEST_F(LuckyWheelTest, ASpinThatIsCutShortPaysOnce) {
    LuckyWheelRules::CompleteIntroduction();
    // A prize is either coins or a higher tier, so both are looked at. Both are then cleared, so
    // that the next call reports only what was paid since this one.
    const auto takePrize = [] {
        const int64_t coins = owned(Coin).toInt64();
        const bool hasWon = coins > 0 || tier() > 0;
        LuckyWheelRules::Counters().FinishLuckyDrawTier();
        setOwned(Coin, 0);
        return hasWon;
    };
    setOwned(Ticket, 3);
    openWheel();
    tap("_useTicketButton");
    // The wheel is told that the focus is gone while it turns. The prize has to be there at once,
    // although the wheel goes on turning, and the landing afterwards must add nothing.
    wheel().onFocus(false);
    EXPECT_TRUE(takePrize());
    awaitLanding();
    EXPECT_FALSE(takePrize());

    tap("_useTicketButton");
    closeWindows();
    EXPECT_TRUE(takePrize());
    // A spin that ends with its window must also lift the restriction on the UI manager, or it
    // would outlast the wheel.
    EXPECT_FALSE(Get<UIManager>().RestrictBySpecial());

    openWheel();
    tap("_useTicketButton");
    restart();
    EXPECT_TRUE(takePrize());
    EXPECT_EQ(owned(Ticket), 0);
}

// After a kill, unlike after the restart in the test before, the prize is still owed. Opening the
// window turns the wheel again without a tap, to the slot that was drawn before.
TEST_F(LuckyWheelTest, ASpinThatAKillCutShortIsTurnedAgain) {
    LuckyWheelRules::CompleteIntroduction();
    setOwned(Ticket, 2);
    openWheel();
    tap("_useTicketButton");
    run(1);
    // The slot is copied here, because it has to be compared after the game has been killed and
    // started anew.
    const LuckyDrawNewConfigTierRewardSlotItem drawn = *LuckyWheelRules::OwedSlot();
    killAndRestart();
    openWheel();
    awaitLanding();
    // Slot ids count from 1 and the slots under the pointer from 0, so a drawn slotId of 4 has to
    // come to rest at 3.
    EXPECT_EQ(wheel().SlotUnderPointer(), drawn.slotId - 1);
    EXPECT_EQ(owned(Coin), drawn.slotReward.resourceNumber);
    // Two tickets less the one for the first spin leave 1: the repeated turn costs nothing.
    EXPECT_EQ(owned(Ticket), 1);
    // Once the debt is paid, opening the window again must not start another turn.
    openWheel();
    EXPECT_FALSE(wheel().IsSpinning());
}

// The player is exchanged while the wheel turns. The prize of the running spin must not go to the
// player who was loaded in the meantime.
TEST_F(LuckyWheelTest, WhoIsLoadedDuringASpinWinsNothing) {
    LuckyWheelRules::CompleteIntroduction();
    setOwned(Ticket, 1);
    openWheel();
    tap("_useTicketButton");
    // Saved after the tap, so that the load below finds the spin as still owed. That is why
    // OwedSlot() holds a value at the end although nothing was paid.
    player().Save(true, false);
    EXPECT_TRUE(finish(GameReload::Run([]() -> engine::Task<> {
        player().PlayerData = nullptr;
        player().CreateOrInitPlayer();
        co_await player().LoadPlayer(player().PlayerSettingsOperation->PlayerId(), true, true, false, false);
        // The register time is what makes the loaded player a different one here. Without the
        // added hour it would be the same player coming back.
        player().PlayerData->Auth()->RegisterTime += engine::TimeSpan::fromHours(1);  // somebody else
    })));
    run(1);
    EXPECT_EQ(owned(Coin), 0);
    EXPECT_EQ(tier(), 0);
    EXPECT_TRUE(LuckyWheelRules::OwedSlot());
}

TEST_F(LuckyWheelTest, AdsRunOutAndSpareCoinsAreTraded) {
    LuckyWheelRules::CompleteIntroduction();
    openWheel();
    watchAd("_watchAdsButton");
    awaitLanding();
    EXPECT_EQ(LuckyWheelRules::Counters().CurrentWatchedAdsLuckyDrawTime(), 1);
    // The spin may have ended in a higher tier, so that tier is finished before the ads are used
    // up.
    LuckyWheelRules::Counters().FinishLuckyDrawTier();
    // One ad was really watched and four more are only counted, which makes the five that the
    // button offers.
    for (int ad = 1; ad < 5; ++ad) LuckyWheelRules::Counters().WatchAdsSpinLuckyDraw();
    EXPECT_TRUE(find("_disableButton"));
    closeWindows();

    // These coins reach past the last milestone. Once the milestones are claimed, 250 of them are
    // left over, and a trade takes 200.
    setOwned(Coin, 1650);
    openWheel();
    run(0.6f);
    press("_milestoneRewardScroller/_claimButton#3");
    closeWindows();
    // A ticket alone would make the dot 2, so it is removed and the 2 has to come from the coins
    // that can be traded. With the ads used up as well, nothing is left after the trade and the
    // dot falls to 0 instead of 1.
    setOwned(Ticket, 0);
    EXPECT_EQ(dotOn("_luckyWheelControl"), 2);
    openWheel();
    EXPECT_EQ(text("_convertProgressSlider"), "250/200");
    savePicture("wheel-convert");
    const engine::BigInt gems = owned(MoneyType::Gem);
    press("_claimConvertRewardButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 15);
    EXPECT_FALSE(find("_claimConvertRewardButton"));
    EXPECT_EQ(dotOn("_luckyWheelControl"), 0);

    // The trade left 250 - 200 = 50 coins. A week ahead the count starts again at 0, back in the
    // first week the 50 must return, and going ahead once more must give 0 again.
    for (const auto& [hours, coins] : {std::pair(7 * 24, "0"), {-7 * 24, "50"}, {7 * 24, "0"}}) {
        skipHours(hours);
        EXPECT_EQ(text("ui-modal-lucky-wheel-new/_valueText"), coins) << "also once a clock that ran ahead is right";
    }
    runUntil([] { return bool(find("_milestonePanel/_requiredText")); });
    buyInStore("_iapSkipAdsButton");
    closeWindows();
    openWheel();
    EXPECT_FALSE(find("_skipAdsOffer"));
    // A plain tap is enough, where watchAd() was needed before the purchase: no ad has to be
    // answered any more.
    tap("_watchAdsButton");
    EXPECT_TRUE(wheel().IsSpinning()) << "at once, and before the tickets";
}

TEST_F(LuckyWheelTest, TheSmallWheelPaysItsFreeSpin) {
    open("ui-modal-lucky-wheel");
    // The balance is read before the tap, because the prize of 5 is added to whatever the player
    // already owns.
    const engine::BigInt before = owned(MoneyType::LootingTicket);
    tap("_freeButton");
    run(1);
    savePicture("wheel-small");
    awaitLanding();
    EXPECT_EQ(owned(MoneyType::LootingTicket), before + 5);
}

// ---- The helper

class InviteHelperTest : public FeatureTest {
protected:
    static PlayerHelperOperation& helpers() { return *player().PlayerHelperOperation; }
    // The helper can be missing altogether or be there without being active, and neither counts as
    // working.
    static bool isWorking() {
        const auto& helper = Get<GameplayManager>().CharacterHelper();
        return helper && helper->IsActive();
    }
    void openHelper() {
        markOffersAsSeen();
        closeWindows();
        press("_inviteHelperItemControl/_clickButton");
    }
    void skipSeconds(double seconds) { skip(engine::TimeSpan::fromSeconds(seconds)); }
};

// Follows one helper through a whole visit: the choice, the payment, a restart, the question
// whether he may stay, the extension by an ad and his leaving.
TEST_F(InviteHelperTest, WorksAsksToStayAndLeaves) {
    // Asked for too early, the window answers with a toast, and the home screen has no button for
    // it yet.
    WorldMessenger::Publish(UIScope{}, OpenInviteHelperModalMessage{});
    EXPECT_NE(lastToast, "");
    EXPECT_FALSE(find("_inviteHelperItemControl/_clickButton"));

    goToStage(1, 3);
    EXPECT_EQ(dotOn("_luckyWheelControl"), 0) << "the wheel beside it is still locked";
    setOwned(MoneyType::Gem, 70);
    openHelper();
    // The candidates can be changed once for free and once for an ad. After that the button is
    // disabled.
    press("_freeResetButton");
    watchAd("_adsResetButton");
    waitFor("_disabledResetButton");
    savePicture("helper-selection");
    const std::string name = helpers().TryGetHelperConfigItem(2)->name;
    EXPECT_EQ(text("_nameText#2"), name);

    press("_infoButton#2");
    savePicture("helper-candidate");
    // The button is held on to, because the tap begins to close its window and a second click must
    // still reach it. He costs 30 gems, so 70 become 40; a click that paid twice would leave 10.
    const auto gemButton = find("ui-modal-invite-helper/_gemButton")->get<engine::Button>();
    tap("ui-modal-invite-helper/_gemButton");
    gemButton->onClick();
    settle();
    EXPECT_EQ(owned(MoneyType::Gem), 40);
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
    runUntil(isWorking);

    restart();
    closeWindows();
    runUntil(isWorking);
    savePicture("helper-home");
    openHelper();
    EXPECT_EQ(text("_nameText"), name);
    // After 300 seconds his time is up and he asks whether he may stay.
    skipSeconds(300);
    savePicture("helper-asks");
    tap("_askExtendButton");
    skipSeconds(1900);  // the ad stays open, and the next helper could come
    answerStore();
    EXPECT_TRUE(isWorking());

    // The extension counts from the moment the ad was answered, so he was still working above.
    // Another 300 seconds use it up, and this time he goes.
    skipSeconds(300);
    EXPECT_FALSE(isWorking());
    closeWindows();
    openHelper();
    EXPECT_TRUE(find("_inactiveGroup"));
    // The window was left open on the inactive group. It has to close by itself when the waiting
    // time has passed.
    skipSeconds(1800);
    runUntil([] { return !find("ui-modal-invite-helper"); });
}

TEST_F(InviteHelperTest, TooFewGemsLeadToTheShopAndClosingSaysNo) {
    goToStage(1, 3);
    setOwned(MoneyType::Gem, 5);
    openHelper();
    press("_gemButton");
    waitFor("ui-modal-shop");
    // Being sent to the shop must not use up the invitation.
    EXPECT_TRUE(helpers().IsAvailableToInvite());

    restart();
    closeWindows();
    openHelper();
    watchAd("_adsButton");
    runUntil(isWorking);
    // A little more than his 300 seconds, so that he is waiting for an answer when the windows are
    // closed.
    skipSeconds(305);
    closeWindows();
    press("_warning");  // the mark over his head
    press("_giveUpButton");
    EXPECT_FALSE(helpers().IsInWaitingAskExtendDuration());
    // After a refusal the helper is gone altogether, not merely inactive.
    EXPECT_FALSE(Get<GameplayManager>().CharacterHelper());
}

// The helper and the extra worker both end by the clock. When it jumps ahead both leave, and when
// it is put right both must return, as their time isn't really over.
TEST_F(InviteHelperTest, ComesBackWithTheExtraWorkerOnceAClockThatRanAheadIsRight) {
    goToStage(1, 3);
    const auto crew = [] { return Get<GameplayManager>().CurrentCharacters().size(); };
    const size_t alone = crew();
    openHelper();
    press("_freeButton");
    player().PlayerWorldOperation->SetEnableExtraWorker(600);
    // The helper and the extra worker make two more than the crew at the start.
    runUntil([&] { return crew() == alone + 2; });
    skipHours(5);
    runUntil([&] { return crew() == alone; });
    skipHours(-5);
    runUntil([&] { return crew() == alone + 2; });
    EXPECT_TRUE(isWorking());
}

TEST_F(InviteHelperTest, IsInvitedOverTheRoadWhichStaysOpen) {
    goToStage(1, 4);
    closeWindows();
    press("looting/_entryBtn");
    // The message opens the window on top of the road, so two features share the stack of windows.
    WorldMessenger::Publish(UIScope{}, OpenInviteHelperModalMessage{});
    waitFor("_infoButton#1");
    press("_infoButton#1");
    press("ui-modal-invite-helper/_freeButton");
    // One window has to remain, the road. The run after it would show a road that closes a moment
    // later.
    runUntil([] { return Get<UIManager>().NumberOfModals() == 1; });
    run(1);
    EXPECT_TRUE(find(ModalIds::LOOTING_GAME));
}

// With the clock two hours ahead the window offers new candidates, although by the right time the
// hired helper is still at work. Putting the clock back must close that window, and the next one
// shows him working.
TEST_F(InviteHelperTest, CandidatesLeaveOnceAClockThatRanAheadIsRight) {
    goToStage(1, 3);
    openHelper();
    press("_freeButton");
    skipHours(2);
    openHelper();
    skipHours(-2);
    runUntil([] { return !Get<UIManager>().IsOpenedAModal(); });
    openHelper();
    EXPECT_TRUE(find("_workingGroup"));
}

// ---- The piggy bank and the favourite food

using SideFeatureTest = FeatureTest;

// Each upgrade adds 20 gems to a bank that holds 300. The test fills it, fails to buy it once,
// buys it, and then follows the next and larger bank until its time runs out.
TEST_F(SideFeatureTest, UpgradesFillThePiggyBankUntilItIsBought) {
    goToStage(1, 3);
    raiseStall(1, 1);
    // The operation is fetched anew on each call, so no reference to it is kept over the restart
    // below.
    const auto shop = [] { return player().PlayerShopOperation; };
    shop()->CheckAndTriggerPiggyBank();
    setOwned(MoneyType::Gold, 1000000000);
    closeWindows();
    press("_upgradesBtn");
    tap("_scroller/_upgradeBtn");
    EXPECT_EQ(text("_gemsText"), "0/300") << "until the gem has arrived";
    runUntil([] { return text("_gemsText") == "20/300"; });
    shop()->AddPiggyBankGemAfterUpgrade(99);  // one that the list doesn't show
    runUntil([] { return text("_gemsText") == "40/300"; });
    EXPECT_FALSE(find("_openButton")) << "it isn't full";
    savePicture("piggy-row");
    press("_piggyBankControl/_clickButton");
    savePicture("piggy-guide");
    closeWindows();

    while (!shop()->IsMaxCurrentPiggyGem()) shop()->AddPiggyBankGemAfterUpgrade(99);
    waitFor("_piggyBankItemControl/_clickButton");
    EXPECT_EQ(dotOn("_piggyBankItemControl"), 1);
    press("_piggyBankItemControl/_clickButton");
    savePicture("piggy-bank");
    const engine::BigInt gems = owned(MoneyType::Gem);
    // The first attempt is told to fail. The button must still work for the second one, which pays
    // and closes the window.
    buyInStore("_purchaseButton", false);
    buyInStore("_purchaseButton");
    runUntil([] { return !find("ui-modal-piggy-bank"); });

    player().PlayerData->Shop()->PiggyBankData->CurrentTypeId = 1;  // as it comes from the cloud
    restart();
    closeWindows();
    EXPECT_GE(owned(MoneyType::Gem), gems + 300);
    EXPECT_EQ(dotOn("_piggyBankItemControl"), 0);
    press("_upgradesBtn");
    EXPECT_TRUE(find("_piggyBankControl"));
    // The bank of type 1 holds up to 800 gems and already starts with 300.
    open(ModalIds::PIGGY_BANK);
    EXPECT_EQ(text("ui-modal-piggy-bank/_gemsText"), "300/800");
    skipHours(25);
    EXPECT_FALSE(find("_purchaseButton"));
    EXPECT_FALSE(find("_piggyBankControl")) << "the row below ends with the bank's time";
    EXPECT_TRUE(text("ui-modal-piggy-bank/_remainTimeText").starts_with("Next in"));
}

// Nothing here triggers the bank by hand: two upgrades in the list are enough to bring both its
// row and its button on the home screen.
TEST_F(SideFeatureTest, AnUpgradeBringsThePiggyBankToStay) {
    raiseStall(1, 1);
    setOwned(MoneyType::Gold, 1000);
    press("_upgradesBtn");
    for (int upgrade = 0; upgrade < 2; ++upgrade) {
        tap("_scroller/_upgradeBtn");
        run(1.5f);
    }
    EXPECT_TRUE(find("_piggyBankControl"));
    closeWindows();
    EXPECT_TRUE(find("_piggyBankItemControl"));
}

// The store is still open when the bank ends. The payment that arrives 49 hours later gives the
// 300 gems of the old bank and must neither fill the next one nor count it as bought.
TEST_F(SideFeatureTest, APiggyBankThatIsPaidAfterItsEndLeavesTheNextOneWhole) {
    goToStage(1, 3);
    const auto shop = [] { return player().PlayerShopOperation; };
    shop()->CheckAndTriggerPiggyBank();
    while (!shop()->IsMaxCurrentPiggyGem()) shop()->AddPiggyBankGemAfterUpgrade(99);
    open(ModalIds::PIGGY_BANK);
    const engine::BigInt gems = owned(MoneyType::Gem);
    tap("_purchaseButton");
    skipHours(49);
    answerStore();
    EXPECT_EQ(owned(MoneyType::Gem), gems + 300);
    closeWindows();
    open(ModalIds::PIGGY_BANK);
    EXPECT_EQ(text("ui-modal-piggy-bank/_gemsText"), "0/300");
}

// Two banks are filled under two clocks. Ahead of time the window shows the later one with 300,
// and once the clock is back it must show and sell the earlier one with 800.
TEST_F(SideFeatureTest, AnOpenPiggyBankSellsWhatItHoldsWhenTheClockIsRightAgain) {
    goToStage(1, 3);
    PlayerShopOperation& shop = *player().PlayerShopOperation;
    const auto fill = [&] {
        while (!shop.IsMaxCurrentPiggyGem()) shop.AddPiggyBankGemAfterUpgrade(99);
    };
    shop.CheckAndTriggerPiggyBank();
    // Marking the first bank as bought makes way for the one that holds 800, which is the one
    // filled here.
    shop.SetPiggyBankPurchase();
    fill();
    skipHours(60);
    fill();
    open(ModalIds::PIGGY_BANK);
    EXPECT_EQ(text("ui-modal-piggy-bank/_gemsText"), "300/300");
    skipHours(-60);
    EXPECT_EQ(text("ui-modal-piggy-bank/_gemsText"), "800/800");
    const engine::BigInt gems = owned(MoneyType::Gem);
    buyInStore("_purchaseButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 800);
}

TEST_F(SideFeatureTest, AFavouriteIsStartedStoppedAndItsWaitSkipped) {
    unlock(UnlockFeatureType::SelectFavoriteFood);
    raiseStall(2, 1);
    setOwned(MoneyType::Gem, 20);
    // The button is looked up on each call, because the window is closed and opened between the
    // checks.
    const auto canStart = [] { return find("_startButton")->get<engine::Button>()->interactable; };
    const auto openFavourites = [this] {
        closeWindows();
        press("_selectFavoriteItemControl/_clickButton");
    };
    openFavourites();
    // Without a chosen dish there is nothing to start.
    EXPECT_FALSE(canStart());
    tap("ui-control-select-favorite-item#2");
    tap("_startButton");
    savePicture("favourite");

    // Both the choice and its running state have to survive the restart.
    restart();
    EXPECT_TRUE(Get<GameplayManager>().IsActivateFavoriteFood());
    EXPECT_EQ(Get<GameplayManager>().GetSelectedFavoriteStallId(), 2);
    openFavourites();
    tap("_stopButton");
    savePicture("favourite-wait");
    tap("_skipButton");
    // Skipping the wait costs 15 of the 20 gems.
    EXPECT_EQ(owned(MoneyType::Gem), 5);
    EXPECT_TRUE(canStart());

    goToStage(1, 4);
    openFavourites();
    EXPECT_FALSE(canStart()) << "that stall is still shut here";
}

// ---- Pets

class StallPetTest : public FeatureTest {
protected:
    StallPetTest() { unlock(UnlockFeatureType::Equipments); }

    static PlayerPetOperation& pets() { return *player().PlayerPetOperation; }
    void openPets() {
        closeWindows();
        press("modes/character");
        press("_petsButton");
    }
};

// The 34 food are traced to the end: 20 hatch the egg, 10 fill the first bar of the pet, and the
// last 4 lie in the next one, which needs 11.
TEST_F(StallPetTest, AnEggIsFedHatchedAndTakenAlong) {
    // Read from the current main character each time, since the value is compared over a restart.
    const auto profit = [] {
        return Get<GameplayManager>()
            .CharacterMain()
            ->TryGetStat(Gameplay::StatType::AllProfitMultiplier)
            ->TotalValue();
    };
    const float before = profit();
    give(ResourceId(ResourceType::Egg, 1));
    setOwned(MoneyType::PetFood, 34);
    openPets();
    press("ui-sheet-pet/ui-control-pet");
    tap("_feedButton");
    EXPECT_EQ(text("_upgradeSlider"), "1/20");
    savePicture("pet-egg");
    press("_eggInfoButton");
    savePicture("pet-showcase");
    press("ui-modal-pet-egg-showcase/_closeButton");
    // The tap before put in 1 of 20. Holding the button may add only the missing 19, so 34 - 20 =
    // 14 are left.
    hold("_feedButton", 6);
    EXPECT_EQ(owned(MoneyType::PetFood), 14) << "nothing beyond the bar";

    press("_hatchButton");
    run(0.8f);
    savePicture("pet-hatching");
    waitFor("ui-modal-pet-hatch-presenting/_closeButton");
    savePicture("pet-hatched");
    press("ui-modal-pet-hatch-presenting/_closeButton");
    for (const char* button : {"_maxFeedButton", "_upgradeButton", "_maxFeedButton"}) tap(button);
    EXPECT_EQ(text("_upgradeSlider"), "4/11");
    savePicture("pet-info");
    press("_equipButton");
    savePicture("pets");

    restart();
    EXPECT_EQ(pets().GetPets().at(0)->Level, 2);
    // The pet was equipped before the restart, so its bonus must be at work again afterwards.
    EXPECT_GT(profit(), before);
}

// Seven entries are made, six pets and an egg, with one pet equipped. The first pick decides which
// others are still offered, and three picks together can be merged.
TEST_F(StallPetTest, ThreeOfAKindMergeIntoTheNextRarity) {
    for (const int petId : {4, 9, 10, 17, 1, 7}) pets().AddPet(petId, true);
    pets().AddEgg(RarityType::Rare, true);
    pets().Equip(pets().GetPets().at(0)->PetUid);
    openPets();
    press("_mergeButton");
    EXPECT_FALSE(find("pick#7")) << "the ultimate one can't rise";
    press("pick#1");
    EXPECT_FALSE(find("pick#5")) << "neither the egg nor the common one fits";
    EXPECT_FALSE(find("pick#4")->get<engine::Button>()->interactable) << "it is equipped";
    tap("pick#2");
    tap("pick#3");
    savePicture("pet-merge");
    tap("ui-modal-pet-merge/_mergeButton");
    waitFor("_materialObjects");
    savePicture("pet-merging");
    waitFor("ui-modal-pet-merge-presenting/_closeButton");
    press("ui-modal-pet-merge-presenting/_closeButton");

    restart();
    // Three go in and one comes out: 7 - 3 + 1 = 5. The assertion ends the test on a wrong count,
    // before the second entry is read.
    ASSERT_EQ(pets().GetPets().size(), 5u);
    EXPECT_EQ(pets().GetPets().at(1)->PetRarity, RarityType::Epic);
}

TEST_F(StallPetTest, WindowsWithoutAPet) {
    closeWindows();
    // Published directly, as this window isn't expected to stay: the player owns no pet that it
    // could show.
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::PET_INFO, engine::make<PetInfoModalData>(
                                                                                1, 77, false, 0, RarityType::Common)));
    run(1.5f);
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());

    // Here the data alone is enough for a window, but one without buttons. The bonus per worker
    // stands at +0% because nobody has been hired.
    open(ModalIds::PET_INFO, engine::make<PetInfoModalData>(17, 0, true, 3, RarityType::Rare));
    EXPECT_EQ(text(find("_mainStatContainer")->child(1).name()), "+2% profit for each worker hired (now +0%)");
    EXPECT_FALSE(find("_buttonContainer"));
    closeWindows();

    open(ModalIds::NEW_PET_FEATURE);
    savePicture("pet-new");
    press("_openShopButton");
    waitFor(ModalIds::CHEST_STORAGE);
}

}  // namespace
}  // namespace Runtime
