/*
 * Plays the event map through its controls and checks what the windows did to the player's purse,
 * levels, packs and place. A test usually puts the player on the map, sets what he owns, opens a
 * window by a control or by its id, lets game time run and then reads the state through event(),
 * owned() and text(). Two fixtures build on the first: one measures income during absences, the
 * other plays a season by tapping. Waits go by conditions, so an assertion belongs after the wait
 * that makes it true. The ends of seasons, contests and packs are reached by moving the clock,
 * sometimes back again to act out a wrong one.
 */
#include <set>

#include "app/ui/UIManager.h"
#include "app/ui/Window.h"
#include "app/world/InputManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/QuestMessages.h"
#include "core/types/ProductExtensions.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/cloud/FirestoreSaveLoadService.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/leaderboards/GeneralRankConstants.h"
#include "data/operations/DataUtils.h"
#include "data/operations/event_offer/LevelLadder.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/controls/Button.h"
#include "engine/debug/DeveloperScene.h"
#include "engine/input/Input.h"
#include "engine/services/Store.h"
#include "event_offer/EventMapTest.h"
#include "events/event_offer/ui/EventOfferWindowData.h"
#include "features/activity/IntervalActivityModalData.h"
#include "features/investor/InvestorModal.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/event_offer/EventOfferStallUI.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"
#include "shop/purchase/Checkout.h"
#include "shop/ui/ShopWindowData.h"
#include "support/EveryWindow.h"
#include "support/FailingCloud.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/effects/RunningLight.h"
#include "ui/effects/SlotReels.h"
#include "ui/save/GameReload.h"

namespace Runtime {
namespace {

// The static shortcuts build resource ids or ask the window manager. The others may let game time
// pass, so a countdown that a test watches goes on while they run.
class EventWindows : public EventMapTest {
protected:
    // The number of a card is also the number of its ladder: the tests give manager(1) and then
    // read event().ManagerLadder(1). Ids are narrowed to 16 bits.
    static ResourceId manager(int id) { return {ResourceType::EventCharacterCard, uint16_t(id)}; }
    static ResourceId renovation(int id) { return {ResourceType::EventMachineShard, uint16_t(id)}; }
    static ResourceId box(int id) { return {ResourceType::EventOfferGachaBox, uint16_t(id)}; }
    static UIManager& windows() { return Get<UIManager>(); }
    static bool isOpen(const std::string& window) { return bool(windows().FindModal(window)); }
    // The 0.4 seconds pass for the game too, so a picture between two steps also moves timers on.
    // Names get a prefix: "home" is saved as "event-home".
    void look(const std::string& name) {
        run(0.4f);
        savePicture("event-" + name);
    }
    void back() {
        pressBack();
        settle();
    }
    // Gives the full milestone of the next stage without deducting what the player already has, so
    // no earlier score has to be known. The second afterwards gives the map time to notice.
    void reachStage() {
        give(MoneyType::EventRankCurrency, event().Progress().next.requireCurrencyMilestoneBigInt);
        run(1);
    }
    // Both conditions are needed: between two windows none may be open while a transition still
    // runs, and the next one would then come up after the wait had ended.
    void awaitNoWindow() {
        runUntil([] { return !windows().IsOpenedAModal() && !windows().IsTransitioning(); });
    }
    /// Sees box windows to their end until the player has no box left, and answers how many there were.
    int openBoxes() {
        // Counts the box kinds 1 to 4. A kind with another id would have to be added here, or the
        // loop would stop while the player still owns one.
        const auto hasBox = [] { return owned(box(1)) + owned(box(2)) + owned(box(3)) + owned(box(4)) > 0; };
        int opened = 0;
        // An open window counts as well as the boxes owned, so a last box that has already left
        // the purse is still seen to its end. The limit of 50 ends the loop if a box never goes
        // away.
        for (; opened < 50 && (hasBox() || isOpen(ModalIds::GACHA_PRESENTING)); ++opened) {
            waitFor(ModalIds::GACHA_PRESENTING);
            // Either button may come first: the one that skips the reveal, or the one that closes
            // the window when there is nothing left to skip.
            runUntil([] { return find("_skipButton") || find("ui-modal-gacha-presenting/_closeButton"); });
            if (find("_skipButton")) tap("_skipButton");
            press("ui-modal-gacha-presenting/_closeButton");
        }
        return opened;
    }
};

TEST_F(EventWindows, EachOpensOnTheMapAndClosesAgain) {
    LocalizationManager::SetLanguage("German");  // long words find the places that are too small
    standOnMap();
    buildStall(1, 5);
    for (const OpenableWindow& window : EveryWindowOfEventMap()) {
        SCOPED_TRACE(window.id);
        // EXPECT_NO_THROW keeps an exception in one window from ending the whole test, so the
        // windows after it are visited too; the trace above names the one that failed.
        EXPECT_NO_THROW(EXPECT_TRUE(finish(Visit(window, 1), 20)));
    }
}

TEST_F(EventWindows, AManagerIsCompletedForGemsLevelledOnceAndRunsTheStall) {
    standOnMap();
    buildStall(1, 5);
    // A single card is too little for the first level, so the upgrade button leads to the window
    // that sells the missing rest for gems.
    give(manager(1), 1);
    setOwned(MoneyType::Gem, 1000);
    run(1);
    look("home");
    press("tabs/managers/_entryBtn");
    look("managers");
    press("ui-control-event-offer-character-big/_clickButton");
    look("manager");
    press("ui-modal-event-offer-character-upgrade/_infoButton");
    look("manager-levels");
    back();

    press("ui-modal-event-offer-character-upgrade/_upgradeButton");
    look("buy-missing");
    // The price is read before and after a gift of one coin that arrives while the window is open.
    // The purchase must take the second, lower price; a window that kept the price it was opened
    // with would fail the check of the gems below.
    const int gemsBefore = event().ManagerLadder(1).GemsForMissing();
    give(MoneyType::EventCurrency, 1);  // needn't be bought any more
    const int gems = event().ManagerLadder(1).GemsForMissing();
    ASSERT_LT(gems, gemsBefore);
    press("ui-modal-event-offer-buy-missing/_buyButton");
    EXPECT_EQ(owned(MoneyType::Gem), 1000 - gems);
    EXPECT_EQ(event().ManagerLadder(1).Level(), 1);
    waitFor(ModalIds::RECEIVED_ITEMS);
    back();
    // The manager can be raised again at once, and his card has to say so.
    EXPECT_TRUE(find("ui-control-event-offer-character-big/_notiObject"));
    press("ui-modal-event-offer-character-upgrade/_upgradeButton");
    // Nothing is pressed to leave the window, so this wait ends only if the upgrade itself closes
    // it.
    awaitNoWindow();
    EXPECT_EQ(event().ManagerLadder(1).Level(), 2);
    EXPECT_TRUE(find("tabs/managers/_entryBtn"));
    // The window opens while something is missing and then everything arrives from elsewhere. It
    // has to close by itself, since there is nothing left to sell.
    open(ModalIds::EVENT_OFFER_BUY_MISSING, engine::make<EventOfferCardModalData>(manager(1)));
    give(MoneyType::EventCurrency, 10000);
    give(manager(1), 100);  // as packs do that the store delivers late
    awaitNoWindow();

    setOwned(MoneyType::GoldEventOffer, 1000);
    open(ModalIds::EVENT_OFFER_AUTOMATE, engine::make<EventOffersAutomateModalData>(1));
    look("automate");
    press("ui-modal-event-offer-automate/_automateButton");
    awaitNoWindow();
    // Stall 1 was automated by the window's own button, stall 2 is automated behind its back. In
    // both cases the window has lost its purpose and must go.
    open(ModalIds::EVENT_OFFER_AUTOMATE, engine::make<EventOffersAutomateModalData>(2));
    gameplay().AutomateStallEventOffer(2);  // as the pack does that the store delivers late
    awaitNoWindow();
    // Reading the level and the automation after a restart shows that they were stored and not
    // merely held in memory.
    restart();
    EXPECT_EQ(event().TryGetPlayerManagerData(1)->Level, 2);
    EXPECT_TRUE(event().TryGetPlayerStallData(1)->IsAutomated);
}

TEST_F(EventWindows, ARenovationIsPaidOnceAndTheGiftComesOnce) {
    standOnMap();
    buildStall(2, 5);
    give(renovation(1), 100);
    setOwned(MoneyType::EventCurrency, 5000);
    run(0.5f);
    EXPECT_EQ(dotOn("tabs/renovations/_entryBtn"), 3);
    press("tabs/renovations/_entryBtn");
    look("renovations");
    press("ui-control-event-offer-renovate-item/_infoButton");
    look("profit");
    EXPECT_EQ(text("ui-control-event-offers-profit-item/_nextMultiplyText"), "x2") << "he is still to be found";
    // The suffix #2 picks the second control of that name in the list.
    EXPECT_EQ(text("ui-control-event-offers-profit-item#2/_currentMultiplyText"), "x1") << "so is he";
    back();
    // The price is noted before the purchase, because once the level has risen Next() speaks of a
    // later step.
    const int price = event().RenovationLadder(1).Next().currency;
    press("ui-control-event-offer-renovate-item/_renovateButton");
    look("renovate-confirm");
    const auto confirm = find("ui-modal-event-offer-renovate-confirm/_confirmButton")->get<engine::Button>();
    // Calls the handler twice with no game time in between, as a quick double tap would. The
    // window has no chance to close after the first call, so the operation itself must refuse the
    // second: level 2 is reached and the price is gone once.
    for (int tap = 0; tap < 2; ++tap) confirm->onClick();
    awaitNoWindow();
    EXPECT_EQ(event().RenovationLadder(1).Level(), 2);
    EXPECT_EQ(owned(MoneyType::EventCurrency), 5000 - price);

    setOwned(MoneyType::EventCurrency, 0);
    open(ModalIds::EVENT_OFFER_GIVE_CURRENCY);
    look("gift");
    press("ui-modal-event-offer-give-currency/_infoButton");
    look("gift-levels");
    back();
    watchAd("ui-modal-event-offer-give-currency/_claimAdsButton");
    closeWindows();
    // The purse was emptied before, so the 20 are exactly the gift of this one ad.
    EXPECT_EQ(owned(MoneyType::EventCurrency), 20);
    setOwned(MoneyType::Gem, 100);
    open(ModalIds::EVENT_OFFER_GIVE_CURRENCY);
    press("ui-modal-event-offer-give-currency/_buyGemButton");
    EXPECT_EQ(owned(MoneyType::Gem), 100) << "the next gift isn't due";
    closeWindows();
    // Takes the gifts through the operation instead of the window. Together with the one above
    // they lead to the last level, where the progress has no next goal to name.
    for (int gift = 0; gift < 20; ++gift) event().WatchAdsCurrency();
    open(ModalIds::EVENT_OFFER_GIVE_CURRENCY);
    EXPECT_EQ(text("ui-modal-event-offer-give-currency/_progressText"), "Max");
}

TEST_F(EventWindows, AVaultMakesTheGiftsBigger) {
    beginSeason();
    setOwned(MoneyType::Gem, 250);
    open(ModalIds::VAULT);
    // Drags the list far up, so that the ninth item can be reached by the press that follows.
    drag("540 1800", "540 200");
    press("ui-control-vault-item#9/_upgradeButton");
    // The bonus must come from the stored vault, so the game starts anew before the gift is asked
    // for.
    restart();
    enterMap();
    setOwned(MoneyType::EventCurrency, 0);
    open(ModalIds::EVENT_OFFER_GIVE_CURRENCY);
    EXPECT_EQ(text("ui-modal-event-offer-give-currency/_vaultBuffText"), "x1.05");
    watchAd("ui-modal-event-offer-give-currency/_claimAdsButton");
    closeWindows();
    // A plain gift is 20, and 20 times 1.05 is 21.
    EXPECT_EQ(owned(MoneyType::EventCurrency), 21);
}

TEST_F(EventWindows, TheScreenStandsWhileAnotherPlayerTakesOver) {
    standOnMap();
    buildStall(1, 5);
    run(1);
    // Copies the quest out of the player's data, so that it can still be used for the message
    // after another player has been loaded.
    const QuestConfigItem quest = *event().GetCurrentQuestToDisplay(1, {}).quest;
    const std::string entry = "quest-1", shown = text(entry);
    finish(Get<AuthenticationManager>().LoadPlayer(true, false, false, false));
    // This message would normally refresh the quest entry. The player behind the screen has
    // already changed, so a refresh would show a stranger's progress; the entry must keep its text
    // until the reload takes the screen away.
    WorldMessenger::Publish(QuestScope{}, UpdateQuestProgressMessage{quest.questType, quest.questTargetId});
    EXPECT_EQ(text(entry), shown);
    EXPECT_TRUE(finish(GameReload::Run()));
    EXPECT_FALSE(find(entry));
}

TEST_F(EventWindows, TheWheelPaysAtTheTapAndSurvivesBeingClosed) {
    standOnMap();
    buildStall(1, 5);
    press("game/_clickButton");
    // Without coins the spin must end in a message. Coins are given only afterwards.
    press("_spinButton");
    EXPECT_EQ(lastToast, "You don't have enough for that.");
    setOwned(MoneyType::EventsOfferPlayCoin, 100);
    press("ui-modal-event-minigame-luckywheel/_infoButton");
    look("wheel-rates");
    back();
    // The reward of this roll is scripted and can be asked for in advance, which tells the test
    // where the wheel has to stop. The index must not be negative, since the cast to size_t below
    // would turn it into a huge one.
    const int scripted = event().TryGetCustomMiniGameRewardIndex(1);
    ASSERT_GE(scripted, 0);
    tap("_spinButton");
    // The price is taken at the tap, before the wheel has come to rest: 100 - 5 = 95.
    EXPECT_EQ(owned(MoneyType::EventsOfferPlayCoin), 95);
    look("wheel");
    // Back is pressed while the wheel is still turning. The reward has to appear nonetheless, and
    // the marker has to stand on the scripted slot.
    pressBack();
    waitFor(ModalIds::RECEIVED_ITEMS);
    EXPECT_EQ(find("_resultMarker")->findAbove<RunningLightSlot>(),
              find("_wheel")->findAllBelow<RunningLightSlot>().at(size_t(scripted)));
    run(0.3f);
    back();

    // A new stage closes the window once the player has seen what he won.
    tap("_multiSpinButtons[1]");
    tap("_spinButton");
    // The second multiplier makes the spin cost three times as much: 95 - 15 = 80.
    EXPECT_EQ(owned(MoneyType::EventsOfferPlayCoin), 80);
    // The stage is reached while the reward of the spin is still to be shown. The reward window
    // must come first, and the celebration only once it has been closed.
    reachStage();
    waitFor(ModalIds::RECEIVED_ITEMS);
    run(0.3f);
    back();
    runUntil([] { return bool(find("ui-activity-event-offer-next-stage")); });
    run(1.5f);
    look("next-stage");
    runUntil([] { return !windows().IsCovered(); });
    EXPECT_FALSE(windows().RestrictBySpecial());
    EXPECT_EQ(event().CurrentMiniGameRollTime(), 3);
    closeWindows();
    EXPECT_EQ(dotOn("progress/_rewardButton"), 3);
    press("progress/_rewardButton");
    look("stage-rewards");
    // One confirmation takes everything that waits, so the dot falls from 3 to 0.
    press("ui-modal-event-offers-stage-rewards/_confirmButton");
    EXPECT_EQ(dotOn("progress/_rewardButton"), 0);
}

TEST_F(EventWindows, TheReelsShowThePatternAndTheContestPaysItsPlace) {
    standOnMap(2);
    buildStall(1, 5);
    setOwned(MoneyType::EventsOfferPlayCoin, 100);
    // The discount and the contest are started by hand, so the test doesn't depend on when the
    // game would begin them.
    event().TriggerDiscountMiniGame();
    finish(event().TriggerPlayCoinRank());
    press("game-discount/_clickButton");
    look("discount");
    press("ui-modal-event-minigame-discount/_goToButton");
    press("ui-modal-event-minigame-slotmachine/_infoButton");
    look("payouts");
    EXPECT_EQ(UISpriteKeys::GetSpriteResourceSimple({ResourceType::GivingGoldEvent, 1}),
              UISpriteKeys::GetSpriteResourceSimple(MoneyType::GoldEventOffer));
    back();
    tap("_spinButton");
    // The discount lowers the price of a spin from 5 to 4, so 96 of the 100 coins remain.
    EXPECT_EQ(owned(MoneyType::EventsOfferPlayCoin), 96);
    waitFor(ModalIds::RECEIVED_ITEMS);
    run(0.3f);
    back();
    look("reels");

    const auto machine = find("_reels")->get<SlotReels>();
    for (int matches = 1; matches <= 3; ++matches) {
        // Asks for a given number of reels showing kind 4. With three reels, 1 match leaves three
        // different kinds, 2 leave two kinds and 3 leave one, which is 4 - matches each time. A
        // single match is no win, so there the count of kind 4 isn't checked.
        finish(machine->Roll(4, matches, {}));
        std::multiset<int> kinds;
        for (const auto& reel : machine->Reels()) kinds.insert(reel->ShownKind());
        EXPECT_EQ(std::set<int>(kinds.begin(), kinds.end()).size(), size_t(4 - matches));
        if (matches > 1) EXPECT_EQ(kinds.count(4), size_t(matches));
    }
    back();

    press("game-rank/_clickButton");
    look("contest");
    back();
    // Thirteen hours lead past the end of the contest, after which its button pays the prize
    // instead of showing the table.
    skipHours(13);
    closeWindows();
    ASSERT_TRUE(event().CanClaimMiniGameRankReward());
    press("game-rank/_clickButton");
    EXPECT_GT(owned(MoneyType::EventsOfferPlayCoin), 96);
    EXPECT_FALSE(event().CanClaimMiniGameRankReward());
    // With the clock set back, the present lies before the contest's end again. It has already
    // been paid, so it must not count as running.
    skipHours(-13);  // the clock was wrong
    EXPECT_FALSE(event().IsRankingMiniGame()) << "it would pay again";
}

TEST_F(EventWindows, WhatTheGameCostsAndItsPeriodsEndOnTime) {
    standOnMap();
    buildStall(1, 5);
    // Jumps to ten seconds before the end and not past it, so that the end comes while a window is
    // open. The remaining time is asked for at the moment of the jump: with 600 seconds left, 590
    // are skipped.
    const auto awaitLastSeconds = [this](auto left) {
        skip(engine::TimeSpan::fromSeconds(left() - 10));
        closeWindows();
    };
    const auto discount = [] { return event().GetRemainTimeToDiscountMiniGame(); };
    setOwned(MoneyType::EventsOfferPlayCoin, 100);
    event().TriggerDiscountMiniGame();
    awaitLastSeconds(discount);
    press("game/_clickButton");
    EXPECT_EQ(text("_currentValueText"), "100/4");
    runUntil([&] { return discount() < 0; });
    // The open window needs a moment to notice the end. Then the full price of 5 must stand there
    // and the crossed price must be gone, without the window being opened again.
    run(1.5f);
    EXPECT_EQ(text("_currentValueText"), "100/5");
    EXPECT_FALSE(find("_oldPriceText"));
    back();

    finish(event().TriggerPlayCoinRank());
    awaitLastSeconds([] { return event().GetRemainTimeToRankMiniGame(); });
    press("game-rank/_clickButton");
    EXPECT_TRUE(isOpen(ModalIds::EVENT_OFFER_MINI_GAME_RANK));
    // The contest ends during this wait, and its window has to close without a tap.
    awaitNoWindow();
    runUntil([] { return event().CanClaimMiniGameRankReward(); }, 3);
}

TEST_F(EventWindows, APackThatRunsOutClosesItsWindowAndLeavesItsManager) {
    standOnMap();
    buildStall(2, 9);
    setOwned(MoneyType::GoldEventOffer, engine::BigInt::pow(10, 9));
    // The last upgrade is bought through the stall's own control; after it the pack whose
    // remaining time is read below must be on offer. The billion in gold makes sure that it can be
    // paid.
    stall(2).UI()->OnUpgrade();
    run(1);
    closeWindows();
    const EventOfferPack& pack = event().Tables().Pack(IAPProductId::EventStallUnlockPack1);
    // Leaves ten seconds, enough to reach the pack through the manager's banner while it is still
    // for sale.
    skip(engine::TimeSpan::fromSeconds(event().GetRemainTimeToStopTheIAPPackage(pack) - 10));
    closeWindows();
    open(ModalIds::EVENT_OFFER_CHARACTER_UPGRADE, engine::make<EventOffersCharacterUpgradeModalData>(2));
    press("_packBanner/_getButton");
    EXPECT_TRUE(find("ui-modal-event-offers-single-pack/_buyButton"));
    // The limit of 15 seconds covers the ten that are left. The pack's window goes, and what it
    // was opened from must no longer offer a way to it.
    runUntil([] { return !isOpen(ModalIds::EVENT_OFFER_SINGLE_PACK); }, 15);
    EXPECT_FALSE(event().CanShowOfferBasedOnBuyTimeAndUnlockCondition(pack));
    EXPECT_FALSE(find("_packBanner")) << "which would lead to a pack that is sold out";
}

TEST_F(EventWindows, ThePackThatAnAdOffersEarlyStaysAtHandAndIsOfferedOnce) {
    standOnMap();
    closeWindows();
    // Brings up the offer before the game would show it by itself.
    finish(DataUtils::ShowOfferAds(false));
    buyInStore("ui-modal-event-offers-unlock-stalls-pack/_buyBtn");
    run(1);
    closeWindows();
    // A pack that has been bought usually has no more use for its button. This one keeps it, since
    // its gifts are collected later.
    press("event_pack_9/_clickButton");
    EXPECT_TRUE(isOpen(ModalIds::EVENT_OFFER_UNLOCK_STALLS_PACK)) << "it has presents for each new stall";

    restart();
    enterMap();
    closeWindows();
    EXPECT_TRUE(find("event_pack_9/_clickButton"));
    // Asked again after a restart, the ad must not bring the same pack a second time. That it was
    // offered therefore has to be part of what is stored.
    finish(DataUtils::ShowOfferAds(false));
    EXPECT_FALSE(isOpen(ModalIds::EVENT_OFFER_UNLOCK_STALLS_PACK));
}

TEST_F(EventWindows, PacksAreBoughtAndEveryBoxIsOpened) {
    standOnMap();
    buildStall(2, 24);
    setOwned(MoneyType::GoldEventOffer, engine::BigInt::pow(10, 9));
    stall(2).UI()->OnUpgrade();
    run(1);
    closeWindows();
    give(manager(2), 1);
    run(1.5f);
    press("event_pack_9/_clickButton");
    // Claiming before buying may give nothing but a message; the same button works further down,
    // after the purchase.
    press("ui-modal-event-offers-unlock-stalls-pack/_claimButton");
    EXPECT_EQ(lastToast, "Buy the pack to claim these gifts.");
    look("unlock-pack");
    buyInStore("ui-modal-event-offers-unlock-stalls-pack/_buyBtn");
    run(1);
    closeWindows();
    // Empties the player of boxes, so that the count further down covers just the later ones.
    openBoxes();
    open(ModalIds::EVENT_OFFER_UNLOCK_STALLS_PACK);
    press("ui-modal-event-offers-unlock-stalls-pack/_claimButton");
    EXPECT_TRUE(event().IsClaimedUnlockStallPackItem(1));
    give(box(3), 2);
    back();
    back();
    waitFor(ModalIds::GACHA_PRESENTING);
    give(box(3));  // of a pack that the store delivers late
    // Three of the four boxes were given here, two before the windows opened and one while they
    // were being shown. The fourth comes from the gift that was claimed above.
    EXPECT_EQ(openBoxes(), 4);

    open(ModalIds::EVENT_OFFER_MULTI_PACK,
         engine::make<EventOfferMultiPackModalData>(IAPProductIdExtensions::GetLastDayEventOfferItems()));
    look("last-day");
    back();
    const IAPProductId product = IAPProductId::EventStallUnlockPack1;
    press("tabs/managers/_entryBtn");
    press("ui-control-event-offer-character-big#2/_clickButton");
    look("pack-banner");
    press("_packBanner/_getButton");
    look("pack");
    buyInStore("ui-modal-event-offers-single-pack/_buyButton");
    EXPECT_TRUE(event().IsBoughtIAPPackage(product));
    // The purchase itself has to close the window; nothing was pressed to leave it.
    EXPECT_FALSE(isOpen(ModalIds::EVENT_OFFER_SINGLE_PACK));
    closeWindows();
    // Opens the boxes of the pack first, or the free box of the shop would not be the only one
    // counted below.
    openBoxes();

    press("tabs/shop/_entryBtn");
    look("shop");
    press("EventOfferBoxEpic/_infoButton");
    look("box-contents");
    back();
    press("ui-modal-event-offers-shop/_freeButton");
    EXPECT_EQ(openBoxes(), 1);
    EXPECT_FALSE(event().CanClaimDailyRewards());
    press("tabs/shop/_closeBtn");

    open(ModalIds::EVENT_OFFER_AUTOMATE_PACK);
    look("automate-pack");
    buyInStore("ui-modal-event-offers-automate-pack/_buyBtn");
    run(1);
    EXPECT_FALSE(isOpen(ModalIds::EVENT_OFFER_AUTOMATE_PACK));
    EXPECT_TRUE(event().TryGetPlayerStallData(2)->IsAutomated);
}

TEST_F(EventWindows, ANewStageAnswersNoQuestionAndLosesNothingTyped) {
    standOnMap();
    // Each of these windows waits for something that only the player can give, an answer or a
    // typed code. The stage is reached while the window is open: it must stay, and the celebration
    // follows once he has left it.
    for (const char* window : {ModalIds::CONFIRM_ACTION, ModalIds::GIFT_CODE}) {
        if (window == ModalIds::CONFIRM_ACTION)
            ConfirmActionModal::Tell("Which progress is yours?");
        else
            OpenModal(window);
        waitFor(window);
        reachStage();
        EXPECT_TRUE(isOpen(window));
        back();
        waitFor(ActivityIds::NEXT_STAGE_EVENT_OFFER);
        // The celebration must be over before the next round, or it would mix with the second
        // window.
        runUntil([] { return !windows().IsCovered(); });
    }
}

TEST_F(EventWindows, TheSeasonsEndWaitsUntilThePlayerHasBought) {
    standOnMap();
    const auto gems = owned(MoneyType::Gem);
    Checkout::Buy(IAPProductId::BuyGem1, {});
    waitFor(ModalIds::CONFIRM_ACTION_CUSTOM_2);
    // Six days lead past the end of the season while the question of the store is still open. The
    // map must not be left before it is answered, or the purchase would lose the place where it is
    // completed.
    skipHours(6 * 24);
    run(1);
    answerStore();
    EXPECT_GT(owned(MoneyType::Gem), gems);
    closeWindows();
    awaitHome();
    EXPECT_FALSE(event().IsInEvent());
}

TEST_F(EventWindows, TheSeasonsEndWaitsForTheInvestorsAd) {
    standOnMap();
    open(ModalIds::INVESTOR, engine::make<InvestorModalData>(1000, 3, nullptr));
    tap("ui-modal-investor/_adsButton");
    skipHours(6 * 24);
    // The season is over by now and the ad still runs. The game has these six seconds to go home
    // too early, which would lose the gems.
    run(6);
    tap("test-panel/acceptButton");
    EXPECT_EQ(owned(MoneyType::Gem), 3);
    awaitHome();
    EXPECT_EQ(event().Score(), 0) << "of the next season";
}

TEST_F(EventWindows, TheSeasonsEndClosesItsOffersAndNothingElse) {
    standOnMap();
    const auto endSeason = [this] {
        skipHours(6 * 24);
        run(2);
    };
    std::vector<EventOfferPackWindow> offers{
        {ModalIds::INVESTOR, engine::make<InvestorModalData>(5, 0, nullptr)},
        {ModalIds::INTERVAL_ACTIVITY_EVENT_SALE, engine::make<IntervalActivityModalData>(false)}};
    for (const IAPProductId pack : {IAPProductId::EventOfferStarterPack, IAPProductId::EventOfferLastDayPack1,
                                    IAPProductId::EventOfferAutomatePack, IAPProductId::EventOfferUnlockStallsPack})
        offers.push_back(EventOfferPackWindow::Of(pack));
    // This window lies below the offers throughout the loop. It keeps the map from being left, so
    // several season ends can be tried on one map, and it shows that an end closes nothing but
    // offers.
    open(ModalIds::GIFT_CODE);
    for (const EventOfferPackWindow& offer : offers) {
        open(offer.id, offer.data);
        endSeason();
        EXPECT_FALSE(isOpen(offer.id)) << offer.id;
        EXPECT_TRUE(isOpen(ModalIds::GIFT_CODE));
        // Sets the clock back into the season, so that the next offer meets an end of its own.
        skipHours(-6 * 24);
    }
    // Once bought, the pack is no longer an offer but a place to collect gifts, so the end of the
    // season must leave it open.
    event().BoughtIAPPackage(IAPProductId::EventOfferUnlockStallsPack, 0, 0);
    open(ModalIds::EVENT_OFFER_UNLOCK_STALLS_PACK);
    endSeason();
    EXPECT_TRUE(isOpen(ModalIds::EVENT_OFFER_UNLOCK_STALLS_PACK)) << "it has presents";
    // Two windows are still open, the pack and the gift code below it. Only when both are gone may
    // the map give way to home.
    back();
    back();
    awaitHome();
}

TEST_F(EventWindows, ASeasonWhoseEndWasOnlyAWrongClockGoesOnOnceTheWindowIsClosed) {
    standOnMap();
    open(ModalIds::GIFT_CODE);
    skipHours(6 * 24);
    run(2);
    // The clock is right again before the window is closed. The decision to leave must therefore
    // be made when the window goes and not remembered from the moment when the season seemed over.
    skipHours(-6 * 24);
    run(2);
    closeWindows();
    run(2);
    EXPECT_TRUE(event().IsInEvent());
    skipHours(6 * 24);
    awaitHome();
    EXPECT_FALSE(event().IsInEvent());
}

TEST_F(EventWindows, ANewStageIsCelebratedAfterThePurchase) {
    standOnMap();
    open(ModalIds::EVENT_OFFER_AUTOMATE_PACK);
    press("ui-modal-event-offers-automate-pack/_buyBtn");
    ASSERT_TRUE(isOpen(ModalIds::CONFIRM_ACTION_CUSTOM_2));
    // Reached while the store still waits for an answer. The order that follows is part of the
    // test: first the purchase, then the items received, then the celebration.
    reachStage();
    answerStore();
    EXPECT_TRUE(event().IsBoughtIAPPackage(IAPProductId::EventOfferAutomatePack));
    waitFor(ModalIds::RECEIVED_ITEMS);
    run(1);
    back();
    waitFor(ActivityIds::NEXT_STAGE_EVENT_OFFER);
}

TEST_F(EventWindows, WhatWasEarnedAwayOutlivesAKill) {
    standOnMap();
    buildStall(1, 3);
    gameplay().AutomateStallEventOffer(1);
    restart(engine::TimeSpan::fromHours(1));
    closeWindows();
    enterMap();
    waitFor(ModalIds::EVENT_OFFER_OFFLINE_REWARDS);
    look("offline");
    // Longer than the 20 seconds after which the game notes when the player was last seen. The
    // hour away can then no longer be worked out from that note, so the unclaimed earnings must
    // have been stored themselves.
    run(35);
    killAndRestart();
    closeWindows();
    enterMap();
    // The income of one hour at the present level. At least that much must arrive, and less than
    // twice as much: the absence is neither lost nor paid again, while a few seconds of ordinary
    // income do no harm.
    const engine::BigInt hour = gameplay().CalculateGoldGainInSecondEventOffer(false) * 3600;
    press("ui-modal-event-offer-offline-rewards/_confirmButton");
    EXPECT_GE(event().Score(), hour);
    EXPECT_LT(event().Score(), hour * 2);
}

TEST_F(EventWindows, APackOfASegmentIsShownAndTheNextOfItsChainTakesOver) {
    using enum IAPProductId;
    standOnMap();
    EventsOffersSegmentsSlotUserConfigItem chain{.userType = -1, .contents = {}};
    for (const IAPProductId product : {EventStallUnlockPack1, EventStallUnlockPack2}) {
        EventsOffersSegmentsSlotContentConfigItem& row = chain.contents.emplace_back();
        // The reference is good for this round only, since the next emplace_back may move the
        // rows.
        row.contentId = int(chain.contents.size());
        row.iapProductId = product;
        row.duration = 3600;
        // The first row has contentId 1 and gives 10 cards, the second has 2 and gives 20. The
        // window shows them as x10 and x20, which tells the two packs apart.
        row.rewards = {ResourceData(manager(1), 10 * row.contentId)};
    }
    // In place, for the screen's quests point into these tables.
    const_cast<EventOfferTables&>(event().Tables()).packs =
        EventOfferPack::AllOf(EventsOffersSegementsConfigItem{1, {{2, {chain}}}});
    // The tables were exchanged after the map had been set up, so the timer of the first pack has
    // to be started by hand.
    gameplay().TryGetEventOfferIAPPackageTimer(EventStallUnlockPack1)->CheckAndInitialize();
    for (const char* cards : {"x10", "x20"}) {
        run(0.5f);
        press("event_pack_2/_clickButton");
        EXPECT_EQ(text("ui-modal-event-offers-single-pack/_resourceValueText"), cards);
        back();
        // Each pack lasts 3600 seconds, and 1.1 hours lead past its end. The first time the next
        // pack takes over the same button; the second time the chain is used up and the button
        // goes.
        skipHours(1.1);
    }
    EXPECT_FALSE(find("event_pack_2/_clickButton"));
}

TEST_F(EventWindows, APackThatIsDeliveredAfterAKillWaitsForTheMapAndGivesEverything) {
    standOnMap();
    buildStall(1, 3);
    const auto purchase = engine::the<engine::Store>().buy("EventOfferAutomatePack");
    answerStore();
    finish(purchase);
    // With the gems at zero, the 200 at the end can only come from the pack.
    setOwned(MoneyType::Gem, 0);
    constexpr int32_t OF_ANOTHER_VERSION = 60000;
    // An id that this game can't deliver. It must stay among the kept products, untouched by the
    // delivery of the pack next to it.
    player().PlayerShopOperation->KeepProduct(IAPProductId(OF_ANOTHER_VERSION), {});
    player().Save(true, false);
    // Two starts that don't lead to the map: the pack may be neither paid out at home nor
    // forgotten.
    for (int start = 0; start < 2; ++start) {
        killAndRestart();
        closeWindows();
        EXPECT_EQ(owned(MoneyType::Gem), 0);
    }
    enterMap();
    waitFor(ModalIds::RECEIVED_ITEMS);
    look("kept-pack");
    restart();
    EXPECT_TRUE(event().TryGetPlayerStallData(1)->IsAutomated);
    EXPECT_EQ(owned(MoneyType::EventCurrency), 500);
    EXPECT_EQ(owned(MoneyType::Gem), 200);
    EXPECT_EQ(player().PlayerShopOperation->KeptProducts(), std::vector{OF_ANOTHER_VERSION});
}

TEST_F(EventWindows, WhatWasPaidInOneSeasonLeavesThePacksOfTheNext) {
    using enum IAPProductId;
    standOnMap();
    // The same pack is delivered under two transactions. The first is used up by this season; the
    // second can't be given again here and has to be kept.
    for (const char* transaction : {"one", "a second one"}) {
        engine::the<engine::Store>().delivered(
            {engine::Store::Outcome::Paid, "EventOfferAutomatePack", transaction, true});
        run(0.5f);
    }
    EXPECT_EQ(player().PlayerShopOperation->KeptProducts().size(), 1) << "for the next season";
    const auto purchase = engine::the<engine::Store>().buy("EventOfferStarterPack");
    answerStore();
    finish(purchase);
    restart(engine::TimeSpan::fromDays(7));
    closeWindows();
    enterMap();
    // Closes what has opened and tries again until nothing is kept. Five rounds are the limit, so
    // a product that is never given fails the checks below instead of hanging the test.
    for (int tries = 0; tries < 5 && !player().PlayerShopOperation->KeptProducts().empty(); ++tries) {
        run(1.5f);
        closeWindows();
    }
    // The starter pack was used in the old season: it stays in the count of purchases, but the new
    // season offers it afresh. The automate pack counts as bought in the new one, because the
    // second payment was spent there.
    EXPECT_EQ(player().PlayerShopOperation->GetBoughtCount(EventOfferStarterPack), 1);
    EXPECT_FALSE(event().IsBoughtIAPPackage(EventOfferStarterPack));
    EXPECT_TRUE(event().IsBoughtIAPPackage(EventOfferAutomatePack));
}

TEST_F(EventWindows, ABoxWhoseAdOutlivesTheSeasonIsOpenedOnTheNextMap) {
    standOnMap();
    // The free reward of the day is taken first, so that the box is to be had for an ad.
    event().ClaimDailyRewards();
    open(ModalIds::EVENT_OFFER_SHOP, engine::make<ShopModalData>(ShopOpenType::None));
    tap("_watchAdsButton");
    skipHours(6 * 24);
    answerStore();
    waitFor(ModalIds::RECEIVED_ITEMS);
    // The ad ended after the season did. The box is given all the same, but stays unopened in the
    // purse.
    EXPECT_EQ(owned(box(1)), 1);
    closeWindows();
    // Together with the six days above this makes seven, which is when the next season runs.
    skipHours(24);
    enterMap();
    EXPECT_EQ(openBoxes(), 1);
}

TEST_F(EventWindows, AComebackToTheMapIsGreetedAtHome) {
    beginSeason(1, 28);
    enterMap();
    constexpr float untilSeen = 21;  // the game notes it every 20 seconds
    run(untilSeen);
    leaveFor(engine::TimeSpan::fromDays(8));
    // The game notes the player's presence again while he is still on the map. The greeting at
    // home must therefore remember the absence of eight days and can't take it from the latest
    // note.
    run(untilSeen);
    closeWindows();
    leaveMap();
    waitFor(ModalIds::OFFLINE_REWARDS);
    pressBack();
    waitFor(ModalIds::RETURN_REWARD);
}

// Starts each test on the map with an automated stall, which earns without being tapped. Tests
// that compare with hour must not raise the stall, since hour is measured once, at the level it
// has here.
struct EventEarnings : EventWindows {
    EventEarnings() {
        standOnMap();
        buildStall(1, 3);
        gameplay().AutomateStallEventOffer(1);
        hour = gameplay().CalculateGoldGainInSecondEventOffer(false) * 3600;
    }
    void beAwayFor(double hours) {
        leaveFor(engine::TimeSpan::fromHours(hours));
        run(1);
    }
    // Presses the confirmation and compares what it added with whole hours. The division drops the
    // rest, so a few seconds of ordinary income don't count: a gain of 1.01 hours is still 1.
    void collect(int hours) {
        const engine::BigInt score = event().Score();
        waitFor(ModalIds::EVENT_OFFER_OFFLINE_REWARDS);
        press("ui-modal-event-offer-offline-rewards/_confirmButton");
        EXPECT_EQ((event().Score() - score) / hour, hours);
    }
    void expectSettledWith(double hours) {
        awaitHome();
        // Unclaimed rewards show that the old season has been settled; before that, PreviousValue
        // would not yet speak of it.
        runUntil([] { return !event().ClaimedPreviousRewards(); });
        // A tolerance of two hours covers the fraction that the division drops and the time that
        // the test itself has used.
        EXPECT_NEAR((event().PreviousValue() / hour).toDouble(), hours, 2);
    }

    engine::BigInt hour;
};

TEST_F(EventEarnings, TimeInAnotherAppIsPaidOnceAndOnlyUntilTheSeasonEnds) {
    beAwayFor(1);
    collect(1);
    run(5);
    // An absence of no length: the hour that has just been collected must not be offered once
    // more.
    beAwayFor(0);
    EXPECT_FALSE(isOpen(ModalIds::EVENT_OFFER_OFFLINE_REWARDS));

    beAwayFor(1);
    waitFor(ModalIds::EVENT_OFFER_OFFLINE_REWARDS);
    // A second absence begins while the earnings of the first are still unclaimed. Of its 720
    // hours only those within the season may count, so the total stays near 6 * 24 = 144.
    beAwayFor(24 * 30);
    press("ui-modal-event-offer-offline-rewards/_confirmButton");
    expectSettledWith(6 * 24);
}

TEST_F(EventEarnings, AnAbsenceBehindTheCoverOfTheMapIsPaid) {
    leaveMap();
    // Enters the map without the gate and waits for just a second, so that the absence begins
    // while the cover still hides the map.
    event().EnterEvent();
    WorldMessenger::Publish(GameplayScope{}, ChangeToEventOfferMessage{true});
    run(1);
    beAwayFor(8);
    awaitMap();
    collect(8);
}

TEST_F(EventEarnings, AnAbsenceDuringALessonIsPaidAfterIt) {
    Get<TutorialManager>().SetShowing(true);
    beAwayFor(2);
    // After 21 seconds the game has noted the player's presence again. The first two hours must be
    // kept nonetheless and added to the one that follows, which makes the three collected at the
    // end.
    run(21);
    beAwayFor(1);
    EXPECT_FALSE(isOpen(ModalIds::EVENT_OFFER_OFFLINE_REWARDS));
    Get<TutorialManager>().SetShowing(false);
    collect(3);
}

TEST_F(EventEarnings, WhatIsOwedIsPaidWhenTheSeasonEndsWhileTheDeviceSleeps) {
    open(ModalIds::SETTINGS);
    beAwayFor(24);  // his earnings wait behind the window
    // Here the clock alone jumps and the game is not told of an absence, as it happens when a
    // device sleeps.
    skipHours(24 * 30);
    expectSettledWith(6 * 24);
}

TEST_F(EventEarnings, ASeasonThatAWrongClockHasShownEarnsAndSellsFromItsStart) {
    constexpr double UNTIL_NEXT_SEASON = 24 * 7;
    // Jumps a week ahead and plays in the second season. Then the clock is set right, and the same
    // season is entered again when it has really begun.
    skipHours(UNTIL_NEXT_SEASON);
    awaitHome();
    closeWindows();
    enterMap();
    ASSERT_EQ(event().EventId(), 2);
    buildStall(1, 3);
    gameplay().AutomateStallEventOffer(1);
    const IAPProductId product = IAPProductId::EventOfferAutomatePack;
    // Starts the pack's period under the wrong clock. It must not have run out by the time the
    // season really comes.
    event().CheckAndTriggerIAPPackage(event().Tables().Pack(product));
    skipHours(-UNTIL_NEXT_SEASON);
    awaitHome();
    restart(engine::TimeSpan::fromHours(UNTIL_NEXT_SEASON + 3));
    closeWindows();
    enterMap();
    // The remaining time to the start is negative once the season runs: three hours in it is
    // -10800. No more than those seconds may be paid, though the stall was built long before by
    // the wrong clock.
    EXPECT_LE(event().GetOfflineTimeInSeconds(), -event().GetRemainTimeToStart());
    EXPECT_TRUE(event().CanShowOfferBasedOnBuyTimeAndUnlockCondition(product));
}

TEST_F(EventWindows, AContestThatTheSeasonCutsShortPaysThePlaceThatItShowed) {
    standOnMap();
    // Starts the contest when only an hour of the season is left, so that the season ends before
    // the contest would have.
    skip(engine::TimeSpan::fromSeconds(event().GetRemainTime() - 3600));
    closeWindows();
    finish(event().TriggerPlayCoinRank());
    event().RollSpinEventMiniGame(40);
    skip(engine::TimeSpan::fromSeconds(event().GetRemainTime() - 60));
    closeWindows();
    open(ModalIds::EVENT_OFFER_MINI_GAME_RANK);
    // One minute before the season's end the contest must announce that same end and not its own
    // later one.
    EXPECT_TRUE(text("ui-modal-event-minigame-rank/_remainTimeText").starts_with("Ends in 0m"));
    ASSERT_EQ(event().GetCurrentRankMiniGame(), 1);
    const BigInt gems = owned(MoneyType::Gem);
    // The prize is not claimed by hand. It has to be settled with the season, for the place that
    // was shown last: first place is worth the 100 gems below.
    restart(engine::TimeSpan::fromHours(20));
    runUntil([] { return event().EventId() == 2; });
    EXPECT_EQ(owned(MoneyType::Gem) - gems, 100);
}

TEST_F(EventWindows, TheBadgeFollowsTheHostedTable) {
    beginSeason();
    press("_eventOfferItemControl/_clickButton");
    runUntil([] { return !find("_loading"); });
    tap("ui-modal-event-offers-gate/_enterButton");
    awaitMap();
    const int rank = event().RankOrder();
    engine::cloud::Changes strangers;
    for (int i = 0; i < 15; ++i) {  // more than the places that a score of nothing is kept out of anyway
        const std::string name = "Ada" + std::to_string(i);
        strangers.push_back({{"member", name}, engine::cloud::Fields{{"0", 2}, {"1", name}, {"2", name}, {"3", "9B"}}});
    }
    const auto board =
        Get<FirestoreSaveLoadService>().Collection("general_rank").document(RankBoard(EventId::EventOffer, 1).document);
    // Writes the strangers straight into the table that the player's rank is read from, past the
    // game, so the badge can change only if the game reads the table again.
    finish(board.collection("data").document(event().CurrentDocumentId()).update(strangers));
    runUntil([&] { return event().RankOrder() > rank; }, 8);
    EXPECT_EQ(text("_eventOfferRankText"), "#" + std::to_string(event().RankOrder()));
    // The badge shows the new place and beside it how far the player fell: from place 20 to 35 it
    // would read 15.
    EXPECT_EQ(text("_downRankText"), std::to_string(event().RankOrder() - rank));
    look("rank-fall");
    press("tabs/rank/_entryBtn");
    runUntil([] { return !find("_loading"); });
    EXPECT_FALSE(find("_scroller/_requiredText")) << "others hold all those places with more";
    press("_rankRewardsButton");
    EXPECT_FALSE(find(std::string(ModalIds::EVENT_OFFER_RANK_REWARDS) + "/_scroller/_yourLook"))
        << "who has earned nothing gets nothing";
    closeWindows();

    // Presses the developers' key and tells whether a rise is shown. The same steps run with and
    // without a developer build, so only the build makes the difference.
    const auto showRise = [&] {
        engine::input().keyDown(engine::Key::G);
        run(0.1f);
        return bool(find("_upRankText"));
    };
    EXPECT_FALSE(showRise()) << "only developers may";
    // Stays in force until the end of the test, so whatever has to run as an ordinary build must
    // come before this line.
    const engine::Installed<engine::DeveloperBuild> developerBuild;
    EXPECT_TRUE(showRise());
    EXPECT_EQ(text("_upRankText"), "10");
    EXPECT_FALSE(find("_downRankText"));
}

TEST_F(EventWindows, TheMapCountsForTheTournamentAndTheTokenRush) {
    unlock(UnlockFeatureType::IntervalTournament);
    beginSeason(1, 6, {"event_tournament", "event_rush_event_currency"});
    enterMap();
    const PlayerIntervalTournamentEventOperation& tournament = *player().PlayerIntervalTournamentEventOperation;
    ASSERT_TRUE(tournament.CanAccess());
    engine::BigInt points = 0;
    // Stores the present points and compares them with those of the last call. Each call thus
    // answers for the time since the one before: from 0 to 30 it says yes, and asked again at 30
    // it says no.
    const auto hasEarned = [&] { return std::exchange(points, tournament.Points()) < tournament.Points(); };

    ASSERT_TRUE(stall(1).UI()->OnUnlock());
    EXPECT_TRUE(hasEarned());
    run(0.5f);
    press("_canClaimGameObject");
    EXPECT_TRUE(hasEarned());
    run(1);
    closeWindows();
    look("tournament");
    const engine::BigInt tokens = owned(MoneyType::EventCurrency);
    ASSERT_GT(tokens, 0);
    // The player began with no tokens, so the rush must have counted exactly as many as he owns.
    EXPECT_EQ(player().GetRushOperation(RushEventType::EventCurrency)->GetCurrentRankResourceValue(), tokens);

    setOwned(MoneyType::EventsOfferPlayCoin, 100);
    press("game/_clickButton");
    tap("_multiSpinButtons[1]");
    run(0.1f);
    const std::string promised = text("_bonusTournamentCoinText");
    tap("_spinButton");
    // The points were last stored after the quest, so the difference is what this spin brought. It
    // must equal the bonus that the window announced before the tap.
    EXPECT_EQ("+" + (tournament.Points() - points).toString(), promised);
}

TEST_F(EventWindows, WithoutTheLeaderboardTheGateOpensAndTheRewardsWait) {
    beginSeason();
    expectTrouble("refused on purpose");
    {
        // The requests fail as long as this object lives. The block ends its life, after which the
        // game has to fetch its place in the table by itself.
        FailingCloud cloud;
        cloud.fail(FailingCloud::Request::Find);
        press("_eventOfferItemControl/_clickButton");
        waitFor(ModalIds::CONFIRM_ACTION);
        back();
        look("gate-failed");
        // Entering asks the host again and is refused again, so the trouble is expected a second
        // time. The map must open regardless.
        expectTrouble("refused on purpose");
        tap("ui-modal-event-offers-gate/_enterButton");
        awaitMap();
    }
    runUntil([] { return !event().CurrentDocumentId().empty(); }, 40);  // once the host is back
    give(MoneyType::EventRankCurrency, 100000);
    run(5);
    skipHours(24 * 6);
    awaitHome();
    closeWindows();

    FailingCloud cloud;
    expectTrouble("refused on purpose");
    cloud.fail(FailingCloud::Request::Get);
    // Started without waiting for its end, since the message about the failure has to be answered
    // meanwhile.
    engine::run(DataUtils::OpenEventOfferGateAsync());
    waitFor(ModalIds::CONFIRM_ACTION);
    back();
    // Without the table the place is unknown, and so is the reward. The button stays locked until
    // a retry has loaded it.
    EXPECT_FALSE(find("ui-modal-event-offers-receive-rewards/_claimButton")->get<engine::Button>()->interactable);
    cloud.mend();
    press("_retryLoadingButton");
    runUntil([] { return !find("_loading"); });
    press("ui-modal-event-offers-receive-rewards/_claimButton");
    EXPECT_TRUE(event().ClaimedPreviousRewards());
}

TEST_F(EventWindows, ASeasonThatGoesOnSinceTheClockIsRightIsClaimedAtItsEnd) {
    const auto endSeason = [this] {
        skipHours(24 * 6);
        closeWindows();
        engine::run(DataUtils::OpenEventOfferGateAsync());
        waitFor(ModalIds::EVENT_OFFER_RECEIVE_REWARDS);
        runUntil([] { return !find("_loading"); });
    };
    beginSeason();
    give(MoneyType::EventRankCurrency, 100000);
    endSeason();
    // The clock is set right while the window with the rewards is open. The claim must then pay
    // nothing and leave the score alone, because the season still goes on.
    skipHours(-24 * 6);
    press("ui-modal-event-offers-receive-rewards/_claimButton");
    awaitNoWindow();
    EXPECT_EQ(event().Score(), 100000);

    endSeason();
    // The clock goes back and forth while the window is open, so the place it had found may be out
    // of date. The first press only looks it up again; the second one claims.
    skipHours(-24 * 6);
    skipHours(24 * 6);
    press("ui-modal-event-offers-receive-rewards/_claimButton");  // finds the place anew
    runUntil([] { return !find("_loading"); });
    press("ui-modal-event-offers-receive-rewards/_claimButton");
    EXPECT_TRUE(event().ClaimedPreviousRewards());
}

/// Plays with nothing but a finger: takes what is offered and buys what can be paid.
class EventSeason : public EventWindows {
protected:
    // Clears the screen first, since an open window would lie over the opener, and waits for the
    // loading to end before the button is used.
    void passGate(const std::string& opener, const std::string& button) {
        clearScreen();
        press(opener);
        runUntil([] { return !find("_loading"); });
        // As long as no stall exists this is the first visit, so the picture is taken once.
        if (event().Stalls().empty()) look("gate");
        tap("ui-modal-event-offers-gate/" + button);
    }

    /// Leaves whatever has opened by itself.
    void clearScreen() {
        // Three quiet looks in a row are needed, 0.75 seconds, because another window may follow
        // shortly after one has closed. The limit of 200 turns ends the loop if windows never stop
        // coming.
        for (int calm = 0, turns = 0; calm < 3 && turns < 200; ++turns) {
            run(0.25f);
            const bool isBusy = windows().IsOpenedAModal() || windows().IsTransitioning() || windows().IsCovered();
            calm = isBusy ? 0 : calm + 1;
            // During a transition or under a cover there is nothing to close yet, and on a free
            // map a press of back would act on the map itself.
            if (windows().IsTransitioning() || windows().IsCovered() || !isBusy) continue;
            if (isOpen(ModalIds::GACHA_PRESENTING))
                openBoxes();
            else
                back();
        }
    }

    /// A control that something has covered meanwhile is left for the next round.
    bool tryTap(const std::string& control) {
        if (!find(control) || windows().IsCovered() || windows().IsTransitioning()) return false;
        // Controls of windows are named with "ui-" in front. Another name is taken to belong to
        // the map below and is left alone while a window is open.
        if (windows().IsOpenedAModal() && !control.starts_with("ui-")) return false;
        try {
            press(control);
            return true;
        } catch (const engine::InputError&) {
            return false;
        }
    }

    void raiseStalls() {
        // Goes from the newest stall to the oldest, so that the newest has first call on the gold.
        // With no stalls the loop doesn't run.
        for (int id = int(event().Stalls().size()); id >= 1; --id) {
            // Reads the record and the purse anew at each call, since each tap changes both. A
            // stall at level 0 is asked for the price of unlocking, a higher one for that of its
            // next level.
            const auto canPay = [&] {
                const auto record = event().TryGetPlayerStallData(id);
                return record && owned(MoneyType::GoldEventOffer) >=
                                     (record->Level > 0 ? record->GetGoldUpgrade()
                                                        : event().Tables().Stall(id).unlockGoldRequiredBigInt);
            };
            if (!canPay()) continue;
            stall(id).Click();
            run(0.6f);
            // Stops after 12 taps, when the gold runs out or when a tap fails, for instance
            // because a window has come up.
            for (int taps = 0; taps < 12 && canPay() && tryTap("_panelContainer/_upgradeButton");) ++taps;
            Get<InputManager>().UnClickAll();
            openCrates();
        }
    }

    void raiseManager() {
        // The dot tells whether a manager can be raised; without it the list isn't opened at all.
        if (dotOn("tabs/managers/_entryBtn") == 0 || !tryTap("tabs/managers/_entryBtn")) return;
        for (const auto& card : event().Tables().managers.cards)
            if (event().ManagerLadder(card.id).CanLevelUp() &&
                tryTap("ui-control-event-offer-character-big#" + std::to_string(card.id) + "/_clickButton")) {
                tryTap("ui-modal-event-offer-character-upgrade/_upgradeButton");
                // Raises one manager at most in each round, as the windows that follow have to be
                // cleared away first.
                break;
            }
        clearScreen();
    }

    void automate() {
        const auto first = event().TryGetPlayerStallData(1);
        // Automating needs the first manager at level 2 and 100 gold. Until then, and once it is
        // done, the round goes on without it.
        if (first->IsAutomated || event().ManagerLadder(1).Level() < 2 || owned(MoneyType::GoldEventOffer) < 100)
            return;
        // Goes to the stall in the way a quest leads there, then leaves two seconds for the window
        // to come up.
        DataUtils::TriggerGoToQuest(QuestType::AutomateStall, 1, 1, false);
        run(2);
        tryTap("ui-modal-event-offer-automate/_automateButton");
        clearScreen();
    }

    void playRounds(int rounds) {
        for (int round = 0; round < rounds; ++round) {
            clearScreen();
            run(3);
            tryTap("_claimFoodMoneyButton");
            for (const char* quest : {"quest-1", "quest-2", "quest-3"})
                questsClaimed += tryTap(std::string(quest) + "/_canClaimGameObject");
            raiseManager();
            // Comes before the stalls are raised, since those spend gold as long as it lasts and
            // the 100 needed here might never come together.
            automate();
            raiseStalls();
        }
    }

    int questsClaimed = 0;
};

TEST_F(EventSeason, ASimplePlayerGoesInAndOutAndIsPaidAtTheEnd) {
    beginSeason(1, 3);
    for (int visit = 0; visit < 3; ++visit) {
        passGate("_eventOfferItemControl/_clickButton", "_enterButton");
        if (visit == 0) {
            run(1);
            look("cover");
        }
        awaitMap();
        // The first visit has to build everything up and gets 16 rounds; the later ones only go on
        // from there.
        playRounds(visit == 0 ? 16 : 3);
        // The last visit stays on the map, where the tabs used below are to be found.
        if (visit == 2) break;
        passGate("_eventOfferExitButton", "_exitButton");
        awaitHome();
        restart(engine::TimeSpan::fromHours(24));
    }
    clearScreen();
    look("late-home");
    press("tabs/rank/_entryBtn");
    runUntil([] { return !find("_loading"); });
    look("leaderboard");
    press("_rankRewardsButton");
    look("rank-rewards");
    EXPECT_GE(questsClaimed, 3);
    EXPECT_TRUE(event().TryGetPlayerStallData(1)->IsAutomated);
    EXPECT_GT(event().StallLevel(2), 0);
    // Remembered for the end: the settled season must show this stage or a higher one.
    const int stage = event().Progress().reached.rewardId;
    EXPECT_GE(stage, 3);

    // With the two days that passed between the visits this leads past the end of the season.
    skipHours(24);
    awaitHome();
    clearScreen();
    const engine::BigInt gems = owned(MoneyType::Gem);
    press("_eventOfferItemControl/_clickButton");
    runUntil([] { return !find("_loading"); });
    look("season-over");
    EXPECT_GE(event().PreviousRewardId(), stage);
    press("ui-modal-event-offers-receive-rewards/_claimButton");
    const engine::BigInt paid = owned(MoneyType::Gem);
    EXPECT_GT(paid, gems);
    // After a restart the claim must still be known and the gems unchanged, so the reward was
    // stored and isn't paid a second time.
    restart();
    EXPECT_TRUE(event().ClaimedPreviousRewards());
    EXPECT_EQ(owned(MoneyType::Gem), paid);
}

}  // namespace
}  // namespace Runtime
