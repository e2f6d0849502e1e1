/*
 * Drives the looting windows as a player would, by pressing named buttons and reading texts, and
 * compares what they show with the saved data. Most tests enter the looting mode through its
 * button or open one window directly, give themselves tickets, gear or levels, and look at the
 * result through `looting()` and `saved()`. Restarts show what was really kept, and skipped time
 * brings waits to their end. Many tests concern timing: double taps, windows that cover each
 * other, finds that wait for the player, and offers that must come at the right moment.
 */
#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/looting/FightRewardsConfig.h"
#include "core/tables/looting/LootingEnemyConfig.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerLootingEquipmentDataExtension.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/looting/FightPrize.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/controls/Button.h"
#include "engine/graphics/Text.h"
#include "engine/tween/TweenAnimation.h"
#include "engine/ui/Canvases.h"
#include "events/mini_events/zombie_hunt/ZombieHuntWindowData.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "looting/ui/LootingWindowData.h"
#include "looting/ui/box/LootingBoxLevelInfoModalData.h"
#include "shop/ads/IAAManager.h"
#include "shop/purchase/Checkout.h"
#include "shop/ui/OfferWindowData.h"
#include "support/FeatureTest.h"
#include "ui/common/ToastControl.h"

namespace Runtime {
namespace {

struct LootingWindows : FeatureTest {
    using Stat = Looting::StatType;

    static PlayerLootingOperation& looting() { return *player().PlayerLootingOperation; }
    static PlayerLootingData& saved() { return *player().PlayerData->Looting(); }
    static bool isOpen(const char* id) { return bool(Get<UIManager>().FindModal(id)); }
    // The remaining numbers are fixed, so two pieces differ just in id, health, rarity and extra
    // stats. That lets a test recognize a piece by its health.
    static auto gear(int id, float hp, RarityType rarity = RarityType::Common,
                     std::vector<PlayerEffectStatData> stats = {}) {
        return looting().CreateNewLootingEquipmentData(id, 12, rarity, 2, hp, 10,
                                                       engine::List<PlayerEffectStatData>::make(stats));
    }
    // The worn piece is looked up now, when the window is opened, so whatever is put on later has
    // to be noticed by the window itself. `completed` rises when the window reports that the find
    // has been dealt with.
    void offer(const engine::Ref<PlayerLootingEquipmentData>& found) {
        open(ModalIds::LOOTING_EQUIPMENT_REWARD,
             engine::make<LootingEquipmentRewardModalData>(LootingEquipmentCostumeType::Gun,
                                                           looting().GetLootingEquipmentData(1), found,
                                                           [this] { ++completed; }));
    }
    void enterLooting() {
        goToStage(1, 7);
        closeWindows();
        press("looting/_entryBtn");
        waitFor("_lootButton");
    }

    int completed = 0;
};

TEST_F(LootingWindows, FromTheFirstCrateToABeatenBoss) {
    const auto isIdle = [] { return Get<LootingPVPArenaEntitiesManager>().LootingStateType == LootingStateType::None; };
    enterLooting();
    setOwned(MoneyType::LootingTicket, 12);
    // Kept to compare with later, since what the first crate holds, and so the new power, isn't
    // fixed.
    const std::string power = text("_combatPowerText");
    press("_lootButton");
    EXPECT_FALSE(find("_fightEnemyButton"));
    waitFor("_equipNewEquipmentButton");
    press("_equipNewEquipmentButton");
    runUntil(isIdle);
    EXPECT_EQ(text("_lootResourceText"), "11");
    EXPECT_NE(text("_combatPowerText"), power);

    // Each of the first pieces is stronger than none, so auto-loot stops for it.
    press("_autoLootButton");
    // The five pieces from the second to the sixth are worn. Each pauses the run until it has been
    // answered.
    press("_startButton");
    for (int piece = 2; piece <= 6; ++piece) {
        waitFor("_equipNewEquipmentButton");
        press("_equipNewEquipmentButton");
    }
    // Stopping doesn't call back the seventh crate, which is already on its way. Its piece still
    // has to be answered and is paid for.
    press("_stopAutoLootButton");
    waitFor("_dropNewEquipmentButton");
    press("_dropNewEquipmentButton");
    // This only acknowledges the question about giving up a good piece. The press on the close
    // button after it is what lets the piece go.
    press("confirmButton");
    press("_closeButton");
    runUntil(isIdle);
    // Seven crates were opened, so 12 - 7 = 5 tickets are left. The same seven are added to a
    // counter that began at 1.
    EXPECT_EQ(owned(MoneyType::LootingTicket), 5);
    EXPECT_EQ(looting().CurrentLevelLootingTimes(), 1 + 7);

    setOwned(MoneyType::Gem, 10);
    // The box can't be raised before hero level 3, so the level is written straight into the saved
    // data instead of being earned.
    saved().LootingPlayerLevel = 3;
    press("_boxLevelUpControl");
    press("_upgradeButton");
    press("_closeButton");

    press("_fightEnemyButton");
    fit.savePictures("looting-boss");
    press("_fightButton");
    run(4);
    fit.savePictures("looting-fight");
    runUntil([] { return bool(find("_claimButton")); }, 90);
    press("_claimButton");
    // The two minutes away are enough for the box to finish its level, which therefore reads 2
    // after the restart.
    restart(engine::TimeSpan::fromMinutes(2));
    EXPECT_EQ(looting().LootingBoxLevel(), 2);
    EXPECT_EQ(looting().LootingEnemyIdNumber(), 2);
    // The first piece and the five of the auto-loot run are worn; the dropped one must not be
    // among them.
    EXPECT_EQ(looting().GetEquippedEquipmentIds().size(), 6u);
}

TEST_F(LootingWindows, TheWorseChoiceOfGearNeedsASecondTap) {
    offer(gear(1001, 100, RarityType::Rare, {{Stat::Crit, 0.02f}}));
    // Nothing is worn in this slot yet, so there is no other side to compare with.
    EXPECT_FALSE(find("_currentEquipmentContainer"));
    // Both taps together count as one question. The find survives them and the confirmation, and
    // can still be put on afterwards.
    doubleTap("_dropNewEquipmentButton");
    settle();
    press("confirmButton");
    press("_equipNewEquipmentButton");
    EXPECT_EQ(looting().GetLootingEquipmentData(1)->Hp, 100);

    offer(gear(1001, 80, RarityType::Epic, {{Stat::Poison, 0.0125f}, {Stat::Speed, 0.01f}}));
    fit.savePictures("looting-find");
    // The health goes from 100 to 80. The differing stats and the higher rarity have no part in
    // this number.
    EXPECT_EQ(text("_combatPowerDeltaText"), "-20");
    // Crit is on one piece, Poison and Speed are on the other. These three and two more rows make
    // five.
    EXPECT_EQ(find("_currentEquipmentContainer/stats")->children().size(), 5u) << "both sides list what either has";
    press("_equipNewEquipmentButton");
    // The confirmation leaves the worn piece as it is, at 100. It is the second press on the same
    // button that puts on the weaker one.
    press("confirmButton");
    EXPECT_EQ(looting().GetLootingEquipmentData(1)->Hp, 100);
    press("_equipNewEquipmentButton");
    EXPECT_EQ(looting().GetLootingEquipmentData(1)->Hp, 80);

    offer(gear(1001, 500));
    // Neither the back key nor the first press on close may give up a piece of 500 against one of
    // 80. `completed` stays at 2 until close is pressed again after the question.
    pressBack();
    press("_closeButton");
    press("confirmButton");
    EXPECT_EQ(completed, 2) << "a better find is not lost by one tap";
    press("_closeButton");
    EXPECT_EQ(completed, 3);
    restart();
    EXPECT_EQ(looting().GetLootingEquipmentData(1)->Hp, 80);
}

TEST_F(LootingWindows, AFindIsMeasuredAgainstABoughtPieceThatArrivesMeanwhile) {
    // A weak worn piece makes the find an improvement when its window opens. The pack then brings
    // a better one while the window is still open.
    looting().AddLootingEquipment(gear(1001, 50));
    offer(gear(1001, 100));
    give(ResourceId(ResourceType::LootingItemPack, 1));
    const float bought = looting().GetLootingEquipmentData(1)->Hp;
    run(0.1f);
    press("_equipNewEquipmentButton");
    // Answers the question that the press has now raised. The bought piece stays on, and since the
    // question has been answered, a single press on close is enough to finish.
    press("confirmButton");
    EXPECT_EQ(looting().GetLootingEquipmentData(1)->Hp, bought) << "it is worse now, which needs a second tap";
    press("_closeButton");
    EXPECT_EQ(completed, 1);
}

TEST_F(LootingWindows, AFindWaitsWhileThePlayerBuysOrHunts) {
    enterLooting();
    setOwned(MoneyType::LootingTicket, 1);
    tap("_lootButton");
    // Puts two obstacles in the way of the find, a running hunt and an open purchase. They are
    // removed one after the other, so each is shown to hold the window back by itself.
    open(ModalIds::ZOMBIE_HUNT_GAMEPLAY, engine::make<ZombieHuntGameplayModalData>(1, 1, false));
    Checkout::Buy(IAPProductId::BuyGem1, {});
    run(5);
    EXPECT_FALSE(isOpen(ModalIds::LOOTING_EQUIPMENT_REWARD)) << "it would cover the questions before the store";
    // The purchase is refused, which leaves the hunt as the last thing that the find waits for.
    answerStore(false);
    run(1);
    EXPECT_FALSE(isOpen(ModalIds::LOOTING_EQUIPMENT_REWARD)) << "the tap for the zombie would sell it";
    press("ui-modal-zombie-hunt-gameplay-main/_closeButton");
    waitFor(ModalIds::LOOTING_EQUIPMENT_REWARD);
}

TEST_F(LootingWindows, WhoIsLoadedWhileAFindIsShownPaysForNoCrate) {
    enterLooting();
    setOwned(MoneyType::LootingTicket, 3);
    press("_lootButton");
    waitFor(ModalIds::LOOTING_EQUIPMENT_REWARD);
    // Saves at the worst moment, with the crate open and its piece not yet answered. The ticket is
    // taken when the find is settled, so the saved count must still be 3.
    player().Save(true, false);
    finish(DataUtils::ReloadGame());
    EXPECT_EQ(owned(MoneyType::LootingTicket), 3);
}

TEST_F(LootingWindows, ASlotOpensItsPieceAndASkinIsWornAtOnce) {
    // The rarity is spread by the thousands of the id: 1001 gives 1 % 5 + 1 = 2, 4012 gives 5, and
    // 5013 starts over at 1.
    for (const int id : {1001, 2012, 3012, 4012, 5013, 6013})
        looting().AddLootingEquipment(gear(id, 90, RarityType(id / 1000 % 5 + 1), {{Stat::Crit, 0.145f}}));
    looting().AddSkins({1012, 1015, 1020});
    looting().EquipLootingPet(looting().CreateNewLootingPetData(1, RarityType::Epic, 2)->Uid);
    looting().AddLootingTacticalEquipments({4});
    looting().EquipLootingTacticalEquipment(4, 1);
    looting().AddZombie(1, 1, 1, true);
    looting().IncreaseCurrentNextToSkin(4);
    setOwned(MoneyType::LootingTicket, 25);
    enterLooting();
    fit.savePictures("looting-main");
    EXPECT_EQ(text("_currentToNextSlider"), "4/9");
    // The three skins added above are new; the gear that was put on doesn't count.
    EXPECT_EQ(text("_notiNewSkinGameObject"), "3");
    EXPECT_EQ(dotOn("_lootButton"), 1);
    press("_openFlagButton");
    EXPECT_NE(lastToast.find("2-1"), std::string::npos) << lastToast;

    press("gear-slots/_clickButton");
    // The worn 1001 counts as a skin beside 1012, 1015 and 1020, which makes four.
    EXPECT_EQ(text("_ownedSkinText"), "Skins: 4/11");
    tap("ui-control-looting-equipment-skin#2");
    EXPECT_EQ(text("ui-modal-looting-equipment-info/name"), "Cosmic Crackers") << "the best tier follows the worn one";
    press("_equipButton");
    press("_toggleEquipment");
    fit.savePictures("looting-gear");
    // A skin may arrive while the window is open, so the count and the list have to follow without
    // its being opened again.
    looting().AddSkins(1013, 1);
    run(0.1f);
    EXPECT_EQ(text("_ownedSkinText"), "Skins: 5/11") << "auto-loot goes on beneath the window";
    EXPECT_TRUE(find("ui-control-looting-equipment-skin#5"));
    press("_closeButton");
    EXPECT_FALSE(find("_notiNewSkinGameObject"));

    press("_openStatsPanelButton");
    fit.savePictures("looting-stats");
    EXPECT_EQ(text("_bestBattleAttributeText"), "Crit");
    // After the restart the gun has the id of the chosen skin, 1020, and is hidden, but keeps its
    // health of 90. A skin changes the look and not the strength.
    restart();
    const auto gun = looting().GetLootingEquipmentData(1);
    EXPECT_EQ(std::tuple(gun->Id, gun->TurnOffVisual, gun->Hp), std::tuple(1020, true, 90.f));
}

TEST_F(LootingWindows, GearOfARivalAndOfANewerGameIsShown) {
    // No skin has this id. The name then falls back to that of the kind of gear, while the numbers
    // of the piece are still shown.
    const auto piece = PlayerLootingEquipmentDataExtension::Convert(
        {.Id = 3999, .Level = 7, .Hp = 1500, .RarityType = RarityType::Epic});
    open(ModalIds::LOOTING_EQUIPMENT_INFO, engine::make<LootingEquipmentInfoModalData>(piece, false));
    EXPECT_EQ(text("ui-modal-looting-equipment-info/name"), "Hat");
    EXPECT_EQ(text("_statValueText"), "1.5K");
    // The `false` above marks a piece that isn't the player's own, so there must be nothing to put
    // on, hide or improve.
    EXPECT_FALSE(find("_equipButton") || find("_toggleEquipment") || find("_powerBonusText"));

    looting().AddLootingEquipment(piece);
    looting().AddLootingEquipment(gear(2999, 10));
    enterLooting();
    press("gear-slots/_clickButton");
    // Unknown ids are worn here, and they must open the window without being counted as owned
    // skins.
    EXPECT_EQ(text("_ownedSkinText"), "Skins: 0/12") << "the player's own too";
}

TEST_F(LootingWindows, AutoLootSettingsAreKeptAsTheyAreChosen) {
    saved().LootingPlayerLevel = 8;
    setOwned(MoneyType::LootingTicket, 0);
    open(ModalIds::LOOTING_AUTO_LOOT_SETTINGS);
    press("_crowbarField");
    // Level 8 is too low for the third entry. The refusal leaves the list usable, and the second
    // entry can be taken right after it.
    tap("_crowbarList/_text#3");
    EXPECT_EQ(lastToast, "Needs hero level 14");
    tap("_crowbarList/_text#2");
    press("_critStatToggle");
    press("_allSelectedSettingsToggle");
    press("_rarityField");
    fit.savePictures("looting-auto");
    // One entry of this list sets two values, the rarity and the stars: the sixth stands for Epic
    // with 2 stars.
    tap("_rarityList/_text#6");
    press("_startButton");
    // The start is refused for want of a ticket, yet the choices are stored, as the lines below
    // check.
    EXPECT_FALSE(looting().IsInAutoLootMode) << "without a ticket";
    const auto chosen = looting().PlayerLootingAutoLootSettingsData();
    EXPECT_EQ(std::tuple(chosen.crowbarNumber, chosen.rarityType, chosen.stars), std::tuple(2, RarityType::Epic, 2));
    EXPECT_TRUE(chosen.isCritStatSelected && chosen.matchAllSelectedSettings &&
                !chosen.matchPowerOrAllSelectedSettings);
}

TEST_F(LootingWindows, EverySummaryHasItsOwnRevealAndCoins) {
    using Summary = LootingAutoLootSkinsResultModalData;
    // A summary without skins has just its tickets to show and is left by another button than one
    // with skins.
    open(ModalIds::LOOTING_AUTO_LOOT_SKINS, engine::make<Summary>(0, 0, 2, std::vector<int32_t>()));
    EXPECT_TRUE(find("_numberTicketControl"));
    EXPECT_FALSE(find("_duplicateText") || find("_duplicateItemControl") || find("_newGameObject"));
    press("_okeyButton");

    // The list comes from the operation itself, so the window is given the skins that were really
    // added.
    const auto skins = looting().AddSkins({1012, 2013, 3014, 4015, 5016, 6017, 1018, 2019, 3020}).NewSkinIds;
    open(ModalIds::LOOTING_AUTO_LOOT_SKINS, engine::make<Summary>(3, 45, 1, skins));
    waitFor("_closeButton");
    EXPECT_TRUE(find("_duplicateItemControl") && !find("_okeyButton"));
    // The first press doesn't close the window, it cuts the reveal short: all nine skins are there
    // shortly after. The second press closes it.
    press("_closeButton");
    run(0.6f);
    EXPECT_EQ(find("_container")->children().size(), 9u);
    fit.savePictures("looting-summary");
    press("_closeButton");
    EXPECT_FALSE(isOpen(ModalIds::LOOTING_AUTO_LOOT_SKINS));
}

TEST_F(LootingWindows, BoxAndCharmLevelsAreBoughtWaitedForAndFinished) {
    enterLooting();
    setOwned(MoneyType::Gem, 100);
    press("_boxLevelUpControl");
    EXPECT_EQ(text("_requireLevelText"), "Needs hero level 3");
    press("_guideLevelUpButton");
    // Written past the operation, so the dots on the button need a moment to catch up.
    saved().LootingPlayerLevel = 9;
    run(1.1f);
    EXPECT_EQ(dotOn("_boxLevelUpControl"), 2) << "the first level is free";

    press("_boxLevelUpControl");
    EXPECT_EQ(text("_currentRarityRateValueText"), "90%");
    press("_upgradeButton");
    fit.savePictures("looting-box");
    EXPECT_FALSE(find("_upgradeButton"));
    // The minute completes the first level, so the button for finishing early must go by itself,
    // without a press.
    skip(engine::TimeSpan::fromMinutes(1));
    run(1);
    EXPECT_FALSE(find("_finishNowButton")) << "it has run out by itself";
    EXPECT_EQ(text("_boxLevelUpControl/_currentLevelText"), "Lv.2");
    // The first tap pays 15 and starts the next level. The second lands where the other button is
    // about to appear and must not pay there.
    doubleTap("_upgradeButton");
    EXPECT_EQ(owned(MoneyType::Gem), 100 - 15) << "the second half buys nothing";
    // This costs 3 and completes the level, so 82 gems remain. The second tap must not start and
    // pay for the following one.
    doubleTap("_finishNowButton");
    EXPECT_EQ(owned(MoneyType::Gem), 100 - 15 - 3) << "nor the next level";
    press("_upgradeButton");
    run(0.4f);
    // An ad ends the wait for this level, which brings the box from 3 to 4.
    watchAd("_skipAdsButton");
    EXPECT_EQ(looting().LootingBoxLevel(), 4);

    closeWindows();
    setOwned(MoneyType::CharmCoin, 100);
    open(ModalIds::LOOTING_BOX_LEVEL_INFO,
         engine::make<LootingBoxLevelInfoModalData>(LootingBoxLevelInfoModalData::CHARM_SHEET));
    press("_upgradeButton");
    fit.savePictures("looting-charm");
    restart();
    EXPECT_EQ(std::pair(looting().LootingBoxLevel(), looting().LootingBoxCharmLevel()), std::pair(4, 2));
    // One charm level has cost 80 of the 100 coins, and the restart shows that level and price
    // were both saved.
    EXPECT_EQ(owned(MoneyType::CharmCoin), 20);

    // Asks for far more levels than remain. What matters is that the window then shows the end of
    // the road.
    looting().LevelUpImmediateBoxLevel(99);
    open(ModalIds::LOOTING_BOX_LEVEL_INFO,
         engine::make<LootingBoxLevelInfoModalData>(LootingBoxLevelInfoModalData::BOX_SHEET));
    EXPECT_TRUE(find("_maxUpgradeButton"));
}

TEST_F(LootingWindows, ABoxLevelThatAWrongClockHadEndedIsSeenToGoOn) {
    enterLooting();
    saved().LootingPlayerLevel = 99;
    looting().LevelUpImmediateBoxLevel(20);  // whose next level takes some hours
    setOwned(MoneyType::Gem, 10000);
    press("_boxLevelUpControl");
    press("_upgradeButton");
    // The clock first jumps past the end of the level and then back to where it was. The level
    // must look finished after the first jump and under way again after the second, so the windows
    // may not settle the matter at the first sight of the end.
    for (const int hours : {100, -100}) {
        skipHours(hours);
        run(1);
        EXPECT_EQ(bool(find("_finishNowButton")), hours < 0);
        EXPECT_EQ(bool(find("_boxLevelUpControl/_upgradingObject")), hours < 0);
    }

    open(ModalIds::SHOP_OFFER_LOOTING_BOX_LEVEL_UP, engine::make<ShopLootingBoxLevelUpModalData>("shop"));
    // The offer is opened while the level is still running and has nothing to sell until the time
    // is up.
    EXPECT_FALSE(find("_callToActionText"));
    skipHours(100);
    run(1);
    EXPECT_TRUE(find("_callToActionText")) << "once the level is reached, the next ones are for sale";
}

TEST_F(LootingWindows, AFindThatWaitedTakesTheLookOfItsSlot) {
    enterLooting();
    // All slots are filled with pieces of 1 health, so whichever slot the find is for, it replaces
    // something and can be told by its greater health.
    for (const int id : {1001, 2008, 3003, 4001, 5001, 6001}) looting().AddLootingEquipment(gear(id, 1));
    setOwned(MoneyType::LootingTicket, 1);
    press("_lootButton");
    // Leaving before the crate is done makes the find wait. The looks are changed in the meantime,
    // so the find was made for a slot that looked different.
    press("modes/looting/_closeBtn");
    runUntil([] { return Get<LootingPVPArenaEntitiesManager>().IsHaveRewardsToShow(); });
    const std::vector<int32_t> skins{1012, 2013, 3014, 4015, 5016, 6017};
    looting().AddSkins(skins);
    looting().UseSkins(skins);
    // Hides the gear of all six slots. The find must take over this setting along with the skin.
    for (const auto& [slot, worn] : looting().GetLootingEquipmentsDictionaryData()) looting().SetVisualSkin(worn, true);
    press("modes/looting/_entryBtn");
    waitFor("_equipNewEquipmentButton");
    press("_equipNewEquipmentButton");
    restart();
    // Both lists run in the order of the slots, so they can be compared directly.
    EXPECT_EQ(looting().GetEquippedEquipmentIds(), skins);
    int hidden = 0, better = 0;
    for (const auto& [slot, worn] : looting().GetLootingEquipmentsDictionaryData()) {
        hidden += worn->TurnOffVisual;
        better += worn->Hp > 1;
    }
    // All six are still hidden, and exactly one has more than 1 health: the find was put on and
    // took the look of its slot.
    EXPECT_EQ(std::pair(hidden, better), std::pair(6, 1));
}

TEST_F(LootingWindows, ATapOnABossIsNotUndoneByOneOnACrate) {
    enterLooting();
    setOwned(MoneyType::LootingTicket, 1);
    // The second tap follows before the boss window has settled. The fight button can be pressed
    // afterwards only if the crate didn't push that window away.
    tap("_fightEnemyButton");
    tap("_lootButton");
    settle();
    press("_fightButton");
    EXPECT_EQ(Get<LootingPVPArenaEntitiesManager>().LootingStateType, LootingStateType::Fight);
}

TEST_F(LootingWindows, CoinsDontFlyOverTheWindowThatCoversTheRoad) {
    enterLooting();
    // Declared before the subscription, whose handler writes to it.
    int flights = 0;
    engine::Subscriptions heard;
    heard += WorldMessenger::Subscribe<DisplayCurrencyParticleMessage>(UIScope{}, [&] { ++flights; });
    setOwned(MoneyType::LootingTicket, 2);
    for (const char* above : {"", "_openStatsPanelButton"}) {
        press("_lootButton");
        if (*above) press(above);
        waitFor("_equipNewEquipmentButton");
        press("_equipNewEquipmentButton");
        // The same 1 holds after both passes: the coins fly while the road can be seen, and the
        // pass with the stats panel open adds no second flight.
        EXPECT_EQ(flights, 1);
    }
}

TEST_F(LootingWindows, AnAdShortensTheWaitForTheBoss) {
    // Starts the wait as a lost fight would, without playing one.
    looting().DefeatedByEnemy();
    open(ModalIds::LOOTING_FIGHT_ENEMY_LOSE_RESULT);
    run(1.5f);
    fit.savePictures("looting-lost");
    press("_confirmButton");

    open(ModalIds::LOOTING_FIGHT_BOSS_INFO);
    EXPECT_EQ(text("_enemyNameText"), "Rotter");
    EXPECT_FALSE(find("_fightButton"));
    const double wait = looting().GetRemainTimeToFightBoss();
    skip(engine::TimeSpan::fromSeconds(wait));
    waitFor("_fightButton");
    // Going back by the same amount must take the button away again, so the window has to keep
    // looking at the time even after the wait was over once.
    skip(engine::TimeSpan::fromSeconds(-wait));  // the clock had run ahead
    run(1);
    EXPECT_FALSE(find("_fightButton"));
    watchAd("_adsButton");
    // Some time has passed since `wait` was read, so what remains is less than the difference and
    // not equal to it.
    EXPECT_LT(looting().GetRemainTimeToFightBoss(), wait - looting().GetCurrentEnemyConfigItem().adsMinusTime);
    skip(engine::TimeSpan::fromSeconds(wait));
    waitFor("_fightButton");
}

TEST_F(LootingWindows, AWinPaysOneChest) {
    const ResourceId better(ResourceType::GachaBox, 108);
    // The win puts the free chest among the player's things at once. It is exchanged for the
    // better one if he watches the ad.
    FightPrize::Keep(false);
    const ResourceId free(ResourceType::GachaBox, uint16_t(FightPrize::Chests().bossFightFreeChestId));
    EXPECT_EQ(owned(free), 1) << "in case that the game ends now";
    int64_t granted = 0;
    engine::Subscriptions heard;
    // Subscribed after the free chest was given, so that grant isn't counted. Removals and other
    // resources are ignored, which leaves the chest from the ad as the one expected message.
    heard += WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [&](const UpdatedResourceMessage& message) {
        if (!message.IsAdded || message.ResourceId.ResourceType() != ResourceType::GachaBox) return;
        EXPECT_EQ(message.ResourceId, better);
        ++granted;
    });
    open(ModalIds::FIGHT_SELECT_REWARD, engine::make<FightSelectRewardModalData>(false));
    fit.savePictures("looting-won");
    // Neither a tap beside the window nor the back key may close it while the choice is open.
    tap("20 20");
    pressBack();
    // The ad is broken off, so the window stays and nothing is granted. The next attempt has to
    // wait until another ad is ready.
    watchAd("_adsClaimButton", false);
    EXPECT_TRUE(isOpen(ModalIds::FIGHT_SELECT_REWARD));
    EXPECT_EQ(granted, 0);
    runUntil([] { return Get<IAAManager>().IsRewardedAdsReady(); });
    watchAd("_adsClaimButton");
    EXPECT_FALSE(isOpen(ModalIds::FIGHT_SELECT_REWARD));
    EXPECT_EQ(granted, 1);
    // The free chest is taken back when the better one arrives, so a win pays one chest and not
    // both.
    EXPECT_EQ(owned(free), 0);
}

TEST_F(LootingWindows, TheOfferAfterAnAdWaitsUntilTheChestIsSeen) {
    enterLooting();
    const UIManager& windows = Get<UIManager>();
    open(ModalIds::FIGHT_SELECT_REWARD, engine::make<FightSelectRewardModalData>(false));
    watchAd("_adsClaimButton");
    run(2);
    // An assertion, because the next line closes whatever is on top. After two seconds that must
    // still be the chest and not the offer.
    ASSERT_EQ(windows.CurrentModal()->path(), ModalIds::GACHA_PRESENTING);
    BaseModal<>::Close();
    waitFor(ModalIds::FLASH_SALE);
}

TEST_F(LootingWindows, TheOfferAfterAutoLootWaitsForThePlayersReturn) {
    enterLooting();
    for (const int id : {1001, 2008, 3003, 4001, 5001, 6001})
        looting().AddLootingEquipment(gear(id, 9e5f, RarityType::Ultimate));  // no find is worth a stop
    looting().UpdateAutoLootSettings({.matchPowerAndAllSelectedSettings = true});
    player().PlayerData->General()->DaysOfPlaying = 3;
    setOwned(MoneyType::LootingTicket, 3);
    // The three tickets are used up while the player is away from the looting screen, and the
    // offer must not open over whatever he is doing.
    press("_autoLootButton");
    press("_startButton");
    press("modes/looting/_closeBtn");
    runUntil([] { return Get<LootingPVPArenaEntitiesManager>().LootingStateType == LootingStateType::None; }, 60);
    run(3);
    EXPECT_EQ(owned(MoneyType::LootingTicket), 0);
    // The run is over and some seconds have passed, yet no window is open. The offer comes with
    // his return.
    EXPECT_EQ(Get<UIManager>().NumberOfModals(), 0);
    press("modes/looting/_entryBtn");
    waitFor(ModalIds::FLASH_SALE);
}

TEST_F(LootingWindows, AHurriedDefeatEndsInOneOfferAndFreesTheRoad) {
    enterLooting();
    const UIManager& windows = Get<UIManager>();
    LootingPVPArenaEntitiesManager& road = Get<LootingPVPArenaEntitiesManager>();
    player().PlayerData->World()->CurrentWorldId = 2;  // where fights may be hurried
    // An enemy this far on beats a hero with one piece of 100 health, so both rounds end in
    // defeat.
    saved().LootingEnemyIdNumber = 20;
    const std::pair<RarityType, const char*> cases[] = {
        {RarityType::Common, ModalIds::SHOP_OFFER_ARENA_ITEM},
        {RarityType::Ultimate, ModalIds::SHOP_OFFER_LOOTING_BOX_LEVEL_UP}};  // no weapon on sale is rarer
    for (const auto& [rarity, offer] : cases) {
        // The rarity of the worn gun decides which offer follows: a common one leaves room for a
        // better weapon, the rarest one leads to the offer for the box.
        looting().AddLootingEquipment(gear(1001, 100, rarity));
        press("_fightEnemyButton");
        press("_fightButton");
        for (const char* speed : {"x2", "x4", "x8"}) {
            tap("_speedUpButton");
            EXPECT_EQ(text("_speedUpButton/label"), speed);
        }
        runUntil([&] { return road.LootingStateType == LootingStateType::None; });
        settle();
        // One press on back must lead from here to the looting screen, which shows that a single
        // offer was opened and no second one lies beneath it.
        ASSERT_EQ(windows.CurrentModal()->path(), offer);
        pressBack();
        settle();
        EXPECT_EQ(windows.CurrentModal()->path(), ModalIds::LOOTING_GAME);
        EXPECT_FALSE(find("_speedUpButton"));
        // The defeat has started the wait for the boss. The loop after this shortens it until a
        // fight is allowed, because the next round needs one.
        ASSERT_FALSE(looting().CanFightBoss());
        while (!looting().CanFightBoss()) looting().SkipAdsToFightBoss();
    }
}

TEST_F(LootingWindows, TheNoticeOfPowerHidesNothing) {
    enterLooting();
    looting().AddLootingEquipment(gear(1001, 900, RarityType::Rare));
    waitFor("ui-control-toast-power-change");
    run(0.4f);
    savePicture("looting-power");
    const auto seen = engine::the<engine::Canvases>().seenOnTop();
    const auto isNotice = [](const auto& one) {
        return bool(one.graphic->object().template findAbove<ToastChangePowerControl>());
    };
    // Counts what a player reads or presses: text that isn't empty and anything that belongs to a
    // button. Plain backgrounds may lie under the notice.
    const auto isInUse = [](const auto& one) {
        const auto text = one.graphic->object().template get<engine::Text>();
        return (text && !text->text().empty()) || one.graphic->object().template findAbove<engine::Button>();
    };
    // Compares the parts of the notice with all others and reports overlapping rectangles. The
    // comparisons are strict, so edges that merely touch are allowed: a part from 0 to 10 doesn't
    // collide with one from 10 to 20.
    for (const auto& notice : seen)
        for (const auto& other : seen)
            if (isNotice(notice) && !isNotice(other) && isInUse(other))
                EXPECT_FALSE(notice.low.x < other.high.x && other.low.x < notice.high.x &&
                             notice.low.y < other.high.y && other.low.y < notice.high.y)
                    << other.graphic->object().name();
}

TEST_F(LootingWindows, ANewLevelFliesFromItsBannerToTheStar) {
    enterLooting();
    // The result says whether a level was gained. Without one the banner would have nothing to
    // show, so the test ends here.
    ASSERT_TRUE(looting().AddPlayerExp(100));
    engine::run(WorldMessenger::PublishAsync(UIScope{}, ShowActivityMessage(ActivityIds::CHARACTER_LEVEL_UP)));
    run(1);
    EXPECT_EQ(text("ui-activity-character-level-up/_levelText"), "2");
    fit.savePictures("looting-level-up");
    // The star starts to move when the flight arrives, and by then the banner must have gone.
    runUntil([] { return find("_starContainer")->get<engine::TweenAnimation>()->isPlaying(); });
    EXPECT_FALSE(find("ui-activity-character-level-up"));
}

TEST_F(LootingWindows, TheBackKeyIsHeardUnderTheBannerOfANewLevel) {
    enterLooting();
    // Shows the banner without a real gain of a level, since only its effect on the back key
    // matters.
    engine::run(WorldMessenger::PublishAsync(UIScope{}, ShowActivityMessage(ActivityIds::CHARACTER_LEVEL_UP)));
    run(1);
    pressBack();
    run(1);
    // The key has closed the looting window beneath, so the banner didn't swallow it. The banner
    // then goes away in its own time.
    EXPECT_FALSE(find(ModalIds::LOOTING_GAME));
    runUntil([] { return !find(ActivityIds::CHARACTER_LEVEL_UP); });
}

}  // namespace
}  // namespace Runtime
