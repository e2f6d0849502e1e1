/*
 * Runs the developers' commands inside the whole game and checks what each one changes, refuses or
 * logs. Most tests go through cheat(), which fills a page's inputs, clears the last toast and the
 * collected log, calls the command and lets the game run briefly, so later checks speak of that
 * command alone. Inputs keep their values between calls, so the order of calls matters and later
 * ones often give just what differs. Other tests drive the tools' own windows, and the last ones
 * check the balance model, mini games, event map, test scripts, made-up names and ad type names.
 */
#include <fstream>

#include "DevTools.h"
#include "app/ui/UIManager.h"
#include "core/ids/WindowIds.h"
#include "core/util/StringExtensions.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerLocalTestOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "devtools/balance/BalanceModel.h"
#include "devtools/utilities/NamingGenerator.h"
#include "devtools/utilities/RewardAdsTypeExtensions.h"
#include "devtools/utilities/SaveLoadHelper.h"
#include "engine/physics/BoxCollider.h"
#include "event_offer/EventMapTest.h"
#include "events/MiniEventTest.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "pvp/service/PVPSeasonStore.h"
#include "support/FailingCloud.h"

namespace Runtime {
namespace {

// Puts the tools on the whole-game fixture and adds the steps that several tests share: reading
// the stored documents, signing in, and waiting out a reload.
class DevTools : public WithTools<FeatureTest> {
protected:
    static engine::KeyValueStore::Texts saved() {
        // Saving comes first because the texts are read from the preferences; a change held just
        // in memory would be missed.
        player().Save(true);
        return engine::the<engine::Preferences>().texts();
    }
    void signIn() {
        open(ModalIds::SAVE_LOAD);
        press("_loginWithGoogleButton");
        tap("accounts[0]");
        waitFor(ModalIds::RECEIVED_ITEMS);
        closeWindows();
    }
    // Commands that reload the game return before the reload is over. This waits until the loading
    // screen is gone and home is shown, then closes whatever windows home has opened.
    void awaitReload() {
        runUntil([&] { return !find(ActivityIds::LOADING) && isAtHome(); }, 30);
        closeWindows();
    }
};

// Hiding the UI comes in two strengths: HideUI leaves the panel usable, while TurnOffUI takes the
// console away too and needs the restore button to bring everything back.
TEST_F(DevTools, F1ShowsThePagesAndATapRunsACommand) {
    engine::input().keyDown(engine::Key::F1);
    run(0.2f);
    // Asserted rather than expected, because the indexes 0 and 18 below would reach past the end
    // of a shorter list.
    ASSERT_EQ(pages().size(), 25u);
    EXPECT_EQ(pages()[0].title, "Cheat Arena");
    EXPECT_EQ(pages()[18].title, "Zombie pet");
    savePicture("cheats-index");
    tap("Cheat Stage");
    tap("HideUI");
    EXPECT_FALSE(find("ui-screen-home"));
    tap("panel/close");
    cheat("Quick Cheat", "TurnOffUI");
    EXPECT_FALSE(find("console"));
    tap("restore");
    EXPECT_TRUE(find("ui-screen-home") && find("console") && find("cheats"));

    // From here on the game no longer counts as a developers' build, so ordinary windows must
    // still open and close while the live-ops window must refuse to appear.
    developer.reset();
    open(ModalIds::SETTINGS);
    closeWindows();
    engine::run(UIManager::ShowWhenIdle(ModalIds::LIVE_OPS, engine::make<EmptyModalData>()));
    run(1);
    EXPECT_FALSE(find(ModalIds::LIVE_OPS));
}

// The rows share one running game and build on each other: a refused row may leave behind the
// input that the next one needs, so moving a row can change its result.
TEST_F(DevTools, CommandsChangeTheirDocumentAndBadInputNothing) {
    // An empty name in the last field accepts a change in whichever document, and "log" expects a
    // logged complaint in place of the toast.
    struct Case {
        const char *page, *command;
        Inputs inputs;
        const char* changes;  ///< none: refused
    };
    const char *resources = "player_resource", *looting = "player_looting", *loot = "Looting Equipment";
    const std::vector<Case> cases = {
        {"Quick Cheat", "AddAllResource", {}, resources},
        {"Quick Cheat", "AddMoney10baGoldEvent", {}, resources},
        {"Quick Cheat", "IncreaseHiddenStashType", {}, "player_shop"},
        {"Resource", "AddMoney", {}, nullptr},
        {"Resource", "AddMoney", {{"Money Type", "Gem"}, {"Value", "-5"}}, nullptr},
        {"Resource", "AddMoney", {{"Value", "much"}}, nullptr},
        {"Resource", "AddMoney", {{"Value", "5gems"}}, nullptr},
        {"Resource", "AddMoney", {{"Value", "2K"}}, resources},
        {"GachaBox", "AddBox", {{"Box Id", "999"}, {"Value", "2"}}, nullptr},
        {"GachaBox", "AddBox", {{"Box Id", "4"}}, ""},
        {"GachaBox", "AddCharacterChest", {}, ""},
        {"GachaBox", "AddPetChest", {{"Box Id", "1"}}, ""},
        {"GachaBox", "AddStageChest", {}, ""},
        {"Cheat Stage", "StepToStage", {{"WorldId", "-1x"}}, "log"},
        {"Equipment", "AddEquipment", {{"Equipment Id", "9"}}, nullptr},
        {"Equipment", "AddEquipment", {{"Equipment Id", "3004"}, {"Level", "999"}}, nullptr},
        {"Equipment", "AddEquipment", {{"Level", "7"}}, ""},
        {"Equipment", "AddBluePrintEquipment", {}, ""},
        {"Equipment", "AddCharacter", {{"Character Id", "9999"}, {"Number", "3"}}, nullptr},
        {"Equipment", "AddCharacter", {{"Character Id", "2"}}, ""},
        {"Pet", "AddPet", {}, nullptr},
        {"Pet", "AddPet", {{"RarityType", "Rare"}}, ""},
        {"Pet", "AddPet", {{"Pet Id", "-1"}}, nullptr},
        {"Pet", "AddPet", {{"Pet Id", "1"}}, ""},
        {loot, "SetEnemyId", {}, nullptr},
        {loot, "AddFullSkinWithGeneralId", {}, nullptr},
        {loot, "AddFullSkinWithGeneralId", {{"general id", "1"}}, looting},
        {loot, "AddPet", {{"general rarity", "Rare"}, {"general star", "77"}}, nullptr},
        {loot, "AddPet", {{"general star", "1"}}, looting},
        {loot, "AddLootingEquipment", {{"general level", "3"}}, nullptr},
        {loot, "AddLootingEquipment", {{"general id", "1012"}}, looting},
        {loot, "SetEnemyId", {{"general id", "5"}}, looting},
        {loot, "AddTactical", {{"Tactical Id", "9999"}, {"Tactical Number", "3"}}, nullptr},
        {loot, "AddTactical", {{"Tactical Id", "1"}}, looting},
        {loot, "AddAllSkins", {}, looting},
        {loot, "AddCharacterExp", {{"CharacterExp", "-9"}}, looting},
        {loot, "AddCharacterExp", {{"CharacterExp", "1"}}, looting},
        {"Zombie pet", "AddZombie", {}, nullptr},
        {"Zombie pet", "AddZombie", {{"Zombie Id", "1"}, {"Level", "999"}}, nullptr},
        {"Zombie pet", "AddZombie", {{"Level", "1"}}, looting},
        {"Return Reward", "EnableReturnReward", {}, ""},
        {"Return Reward", "CheatMoveBack1Day", {}, ""},
        {"WorldEvent", "AddBadge", {{"Badge Id", "1"}}, "player_general"},
        {"Tool Show Package", "TriggerFlashSale", {}, nullptr},
        {"Cheat Event Offer", "AddCardManager", {}, nullptr},
    };
    for (const Case& c : cases) {
        // Adds the page and command to each failure message, since all rows fail at the same
        // lines.
        SCOPED_TRACE(std::string(c.page) + " " + c.command);
        auto before = saved();
        cheat(c.page, c.command, c.inputs);
        auto after = saved();
        const std::string changes = c.changes ? c.changes : "";
        if (!c.changes || changes == "log") {
            EXPECT_TRUE(c.changes ? !troubles.empty() : lastToast == "Wrong Input") << lastToast;
            // A refusal must also leave no half-made change, so the two documents touched most
            // often by the table are compared as well.
            for (const char* document : {resources, looting}) EXPECT_EQ(before[document], after[document]);
            continue;
        }
        EXPECT_NE(lastToast, "Wrong Input");
        EXPECT_EQ(troubles, "");
        // With no document named, a difference anywhere in the saved texts is enough; otherwise
        // the named one itself must differ.
        EXPECT_TRUE(changes.empty() ? before != after : before[changes] != after[changes]);
    }
    // The row with -9 took the experience to 0 and not below it, so adding 1 afterwards gives
    // exactly 1.
    EXPECT_EQ(player().PlayerData->Looting()->CurrentLevelLootingExp, 1);
    // The money type is still Gem from the table. Taking far more than is owned must stop at zero
    // instead of going into debt.
    cheat("Resource", "RemoveMoney", {{"Value", "10ba"}});
    EXPECT_EQ(owned(MoneyType::Gem), 0);
    restart();
    // Box 4 was added with the value 2 left over from the refused row for box 999. Reading it
    // after a restart proves that it was stored, not just held in memory.
    EXPECT_EQ(owned(ResourceId(ResourceType::GachaBox, 4)), 2);
    EXPECT_EQ(owned(MoneyType::GoldEventOffer), StringExtensions::ParseToBigInteger("10ba"));
}

// Follows one game through a snapshot, a jump to another stage, a custom event time and back to
// the snapshot, so each step starts from what the previous one left.
TEST_F(DevTools, StagesAreJumpedRaisedRestoredAndDeleted) {
    const auto stage = [] { return Get<GameplayManager>().CurrentStageId(); };
    setOwned(MoneyType::Gem, 77);
    // An id that climbs out of the snapshot folder is refused with a log line.
    cheat("Snapshots", "SaveGame", {{"Saved Id", "../first"}});
    EXPECT_TRUE(logged("Save ID"));
    // Taken at stage 1 with 77 gems, the two values checked after it is loaded again.
    cheat("Snapshots", "SaveGame", {{"Saved Id", "first"}});

    cheat("Cheat Stage", "StepToStage", {{"WorldId", "1"}, {"StageId", "90"}});
    // The one before didn't go, for it names no stage.
    cheat("Cheat Stage", "StepToStage", {{"WorldId", "1"}, {"StageId", "2"}});
    // Asked while the jump to stage 2 is still under way, so it is turned down and the wait below
    // ends at stage 2, not 3.
    cheat("Cheat Stage", "StepToStage", {{"StageId", "3"}});
    EXPECT_EQ(lastToast, "The stage is changing");
    runUntil(
        [&] { return stage() == 2 && find(ModalIds::NEW_STAGE_RECEIVE_REWARDS) && !find(ActivityIds::NEXT_STAGE); },
        40);
    closeWindows();
    run(3);
    // Closed a second time because more windows may open during the three seconds after the first
    // ones are gone.
    closeWindows();
    raiseStall(1, 1);
    cheat("Quick Cheat", "AddMoney10baGold");
    cheat("Quick Cheat", "UpdateAllStallToLevelMaxMinus5");
    EXPECT_GT(Get<GameplayManager>().TryGetStallData(1)->Level, 5);

    cheat("Set Event Time", "SetEvent");
    awaitReload();
    EXPECT_TRUE(player().PlayerLocalTestOperation->IsUsingCustomEventTime());

    // The file ends inside an open key tag, so parsing must fail. The temporary stream is
    // destroyed at the end of this statement, which writes and closes the file before it is
    // loaded.
    std::ofstream(SaveLoadHelper::GetSavePath("cut")) << "<plist><dict><key>a</key><string>b</string><key>";
    cheat("Snapshots", "LoadGame", {{"Saved Id", "cut"}});
    EXPECT_TRUE(logged("Failed to parse plist"));
    // Loading the good snapshot directly after the broken one shows that the failure left the game
    // able to load.
    cheat("Snapshots", "LoadGame", {{"Saved Id", "first"}});
    awaitReload();
    EXPECT_EQ(stage(), 1);
    EXPECT_EQ(owned(MoneyType::Gem), 77);

    cheat("Cheat Onboard Event", "ApplyOnboardEventsNow");
    awaitReload();
    cheat("Cheat Onboard Event", "LogOnboardEvents");
    EXPECT_TRUE(logged("\n  id "));
    cheat("Cheat Onboard Event", "ResetOnboardEvents");
    awaitReload();
    cheat("Cheat Onboard Event", "LogOnboardEvents");
    // After the reset the heading is logged without a single event row. An exact comparison is
    // used, since a search would also accept leftover rows.
    EXPECT_EQ(troubles, "[OnboardEvent]\n");
}

// Deletion touches several stored collections. If one can't be removed the account must come
// through whole, and once the cloud works again the same command must succeed.
TEST_F(DevTools, AnAccountIsDeletedWhollyOrNotAtAll) {
    signIn();
    setOwned(MoneyType::Gem, 77);
    {
        // Refuses to remove the shop data and lets every other request pass. The block ends its
        // life before the restart, so the second deletion meets a working cloud.
        FailingCloud cloud;
        cloud.fails = [](FailingCloud::Request request, const std::string& path) {
            return request == FailingCloud::Request::Remove && path.starts_with("player_shop");
        };
        cheat("Quick Cheat", "DeleteAccount");
        runUntil([&] { return lastToast == "The account could not be deleted"; });
        run(1);
    }
    // Restarting makes the check read stored data, not what the running game still remembers.
    killAndRestart();
    closeWindows();
    EXPECT_EQ(owned(MoneyType::Gem), 77);

    cheat("Quick Cheat", "DeleteAccount");
    awaitReload();
    EXPECT_EQ(troubles, "");
    // The gems no longer equal the 77 set by hand, so the game has begun anew.
    EXPECT_NE(owned(MoneyType::Gem), 77);
}

// Fills an arena table with bots, then stages a fight between two players and follows it until the
// game is back home.
TEST_F(DevTools, BotsFillATableAndTwoRowsFight) {
    unlock(UnlockFeatureType::Arena);
    const Inputs bots = {{"Number Of Bots", "3"}, {"Season Id", "4"}, {"Rank Id", "2"}, {"Min Elo", "1200"}};
    cheat("Cheat Arena", "CreateBotsForArena", bots);
    // The lowest Elo is 1200 but no highest one has been given, so the range is invalid. The next
    // call supplies 1500 and reuses the other inputs.
    EXPECT_EQ(lastToast, "Elo invalid");
    cheat("Cheat Arena", "CreateBotsForArena", {{"Max Elo", "1500"}});
    const PVPTable table{1, 2, player().PlayerPVPArenaOperation->SeasonPlatform()};
    // The toast isn't proof enough, so the season store itself is polled until it counts the three
    // bots in the table.
    runUntil([&] { return finish(PVPSeasonStore(4).Count(table)) == 3; }, 60);

    closeWindows();
    cheat("SimulateBattle", "StartBattle");
    EXPECT_EQ(lastToast, "First player data not found!");
    cheat("SimulateBattle", "StartBattle", {{"First Player Id", "1"}, {"Second Player Id", "2"}});
    runUntil([] { return Get<UIManager>().CurrentGameSceneType == GameSceneType::PVPArenaBattle; });
    run(3);
    EXPECT_EQ(troubles, "");
    // Jumping to a stage would pull the scene away from under the battle, so it is refused until
    // the player is home.
    cheat("Cheat Stage", "StepToStage");
    EXPECT_EQ(lastToast, "Go home first");

    // Speeds up the fight so that it ends within the wait below.
    Get<LootingPVPArenaEntitiesManager>().PVPFightManager().SpeedUp = 8;
    runUntil([] { return bool(find(ModalIds::CONFIRM_ACTION_CUSTOM)); }, 120);
    settle();
    pressBack();
    // One press of back must both close the closing window and leave the arena, or the next scene
    // check fails.
    EXPECT_TRUE(runUntil([] { return !Get<UIManager>().IsOpenedAModal(); }));
    EXPECT_EQ(Get<UIManager>().CurrentGameSceneType, GameSceneType::DefaultGame);
}

// Follows one gift code from its creation to the viewer, with a refusal before the steps that can
// go wrong.
TEST_F(DevTools, ACodeIsCreatedCheckedRedeemedAndViewed) {
    // Needed while codes are created. It is unset before the code is checked and redeemed, so
    // those steps run without it.
    setenv("GRAVELOT_GIFT_VALID_STR", "only-for-this-test", 1);
    cheat("LiveOps", "OpenPopup");
    waitFor("_setButton");
    fill("_codeIdInputField", "Hello<color=red>");
    tap("_createGiftCodeButton");
    EXPECT_EQ(lastToast, "No rewards added");
    // Two rewards are added to the same code: 100 + 50 = 150, the sum by which the gems must grow
    // when it is redeemed.
    for (const char* amount : {"100", "50"}) {
        fill("_numberInputField", amount);
        tap("_setButton");
    }
    tap("_hasExpiredTimeToggle");
    tap("_giveBackPurchaseToggle");
    // 31 February doesn't exist and must be refused, not rolled over into March. Changing just the
    // month to 3 makes the date valid, as the info text confirms.
    fill("_expiredTimeDayInputField", "31");
    fill("_expiredTimeMonthInputField", "2");
    fill("_expiredTimeYearInputField", "2030");
    tap("_createGiftCodeButton");
    EXPECT_EQ(lastToast, "Expired Time is Invalid");
    fill("_expiredTimeMonthInputField", "3");
    fill("_codeIdInputField", "Hello");
    tap("_createGiftCodeButton");
    runUntil([&] { return lastToast == "Created Success"; });
    // Creating the same code again must not report success a second time.
    tap("_createGiftCodeButton");
    runUntil([&] { return lastToast != "Created Success"; });
    unsetenv("GRAVELOT_GIFT_VALID_STR");
    tap("_checkGiftCodeButton");
    runUntil([] { return !text("_infoText").empty(); });
    EXPECT_EQ(text("_infoText"),
              "Limit: Unlimited___ExpiredTime: 2030-03-31T00:00:00___ExactClientId: All___Used Number: 0___");
    savePicture("live-ops");
    // Another tab hides the fields of this one, so the code input must be gone.
    press("_toggles[2]");
    EXPECT_FALSE(find("_codeIdInputField"));
    closeWindows();

    signIn();
    const engine::BigInt gems = owned(MoneyType::Gem);
    open(ModalIds::GIFT_CODE);
    // Typed in lower case although it was created as "Hello": redeeming ignores the case, and the
    // viewer below finds the code under the lower-case id.
    fill("_codeInputField", "hello");
    tap("_redeemButton");
    runUntil([&] { return owned(MoneyType::Gem) == gems + 150; });
    run(1);
    closeWindows();

    cheat("LiveOps", "OpenPopupRevertData");
    waitFor("_playerIdInputField");
    fill("_playerDataCollectionInputField", "gift_code");
    // An id with a path in it must count as not found and not reach another document.
    fill("_playerIdInputField", "../hello");
    tap("_getPlayerWorldDataButton");
    runUntil([&] { return lastToast == "Player Not Found!"; });
    fill("_playerIdInputField", "hello");
    tap("_getPlayerWorldDataButton");
    runUntil([&] { return lastToast == "Copied Info"; });
    // One redemption has happened, so the stored counter must read 1.
    EXPECT_NE(text("_infoText").find(R"("used_number":1)"), std::string::npos);
    savePicture("live-ops-viewer");
}

// A failed start must leave the window usable, so the same simulator is started again after each
// failure without being reopened.
TEST_F(DevTools, TheSimulatorPlaysAStageAndSurvivesAFailedStart) {
    // Compared at the end: the simulator plays with its own gold and must not touch the player's.
    const engine::BigInt gold = owned(MoneyType::Gold);
    cheat("Economy Simulator", "OpenSimulator");
    fill("_stageIdInputField", "99");
    tap("_startButton");
    runUntil([&] { return logged("StartAsync Exception"); });
    fill("_stageIdInputField", "3");
    // Each number still fits a float, whose limit is about 3.4e38, but their product doesn't. The
    // start must report this instead of simulating with infinity.
    fill("_multiplyValueInputField", "3e38");
    fill("_equipmentBuffValueInputField", "3e38");
    tap("_startButton");
    runUntil([&] { return logged("infinite"); });
    fill("_multiplyValueInputField", "");
    fill("_equipmentBuffValueInputField", "");
    fill("_timeOneSecondInputField", "0.03");
    tap("_startButton");
    runUntil([&] { return bool(find("_upgradeIdText")); });
    const std::string first = text("_upgradeIdText");
    runUntil([&] { return text("_upgradeIdText") != first && logged("Level up Stall 1"); }, 30);
    savePicture("economy-simulator");
    tap("_pauseButton");
    // New settings applied during a pause must not resume the run: the clock text stays as it is
    // until the pause button is tapped again.
    fill("_timeOneSecondInputField", "0.01");
    tap("_updateSettingsButton");
    const std::string time = text("_currentTimeText");
    run(0.2f);
    EXPECT_EQ(text("_currentTimeText"), time);
    tap("_pauseButton");
    EXPECT_NE(text("_currentTimeText"), time);
    tap("balance-simulator/_closeButton");
    EXPECT_EQ(owned(MoneyType::Gold), gold);

    // Plays the model without its window, once for each way of choosing purchases, for 1000
    // simulated seconds that pass without waiting.
    for (const bool byPayback : {false, true}) {  // a stage from templates, whose upgrades also hire
        BalanceModel model;
        model.Settings = {.WorldId = 2, .VisualWorldId = 2, .EnableOptimizeBuy = byPayback, .OptimizeBuyTime = 60};
        model.Start(finish(BalanceStage::Load(model.Settings)));
        for (int second = 0; second < 1000; ++second) model.RunUpdate(1);
        EXPECT_GT(model.Stalls[0].Level, 5);
        EXPECT_FALSE(model.ClaimedUpgrades.empty());
    }
}

// A small stage made by hand, so that the result can be worked out on paper and the loop ends by
// the model's own time limit.
TEST(BalanceModel, PaysByWholeCyclesAndRoundsPricesUp) {
    BalanceStage stage;
    StallConfigItem& row = stage.stalls.emplace_back();
    row.stallId = 1;
    row.orderProduceTime = 2.5f;
    row.baseGoldProfitBigInt = 10;
    row.baseGoldUpgradeRequiredBigInt = 100;
    // Level 50 is far above the level reached here, so no star affects the result.
    stage.stars.emplace_back().starLevelRequired = 50;
    stage.defaults.goldProfitFactor = 1;
    stage.defaults.goldUpgradeFactor = 1.15f;
    // Pays for exactly two upgrades, 100 and then 100 x 1.15 = 115, which leaves 0 gold at level
    // 3. The next price is 132.25, rounded up to 133. In 7 seconds a cycle of 2.5 completes twice,
    // so 2 x 10 = 20 gold is left; the unfinished third cycle pays nothing.
    stage.startGold = 215;
    BalanceModel model;
    model.Settings.TimeToAutoStop = 7;
    model.Start(stage);
    while (model.RunUpdate(1)) {
    }
    EXPECT_EQ(model.Stalls[0].Level, 3);
    EXPECT_EQ(model.Stalls[0].CurrentGoldUpgrade, 133);
    EXPECT_EQ(model.Gold, 20);
    EXPECT_TRUE(model.Summary().ends_with("Claimed Upgrades: None"));
}

using DevToolsMiniGames = WithTools<MiniEventTest>;

// Both games refuse to simulate until their tab is open, then play on their own until the log
// reports the first try. The log is cleared by each command, so the first game's line can't pass
// for the second's.
TEST_F(DevToolsMiniGames, DiceAndReelsPlayThemselves) {
    for (const auto& [event, page] : {std::pair(EventId::EasterEgg, "Dice Run"), {EventId::SlotMachine, "Slot Run"}}) {
        cheat(page, "StartSimulate");
        EXPECT_EQ(lastToast, "Open the game's tab first");
        enterGame(event);
        cheat(page, "StartSimulate", {{"Target Point", "1"}, {"Target Tryout", "1"}});
        EXPECT_TRUE(runUntil([&] { return logged(": try out 1 with "); }, 90)) << page << troubles;
    }
}

using DevToolsEventMap = WithTools<EventMapTest>;

TEST_F(DevToolsEventMap, ItPlaysItselfUntilStopped) {
    standOnMap();
    cheat("SimulateBattle", "StartBattle", {{"First Player Id", "1"}, {"Second Player Id", "2"}});
    EXPECT_EQ(lastToast, "Leave the event's map first");
    buildStall(1);
    const char* page = "Cheat Event Offer";
    cheat(page, "AddCardManager", {{"Id", "999"}, {"Card Number", "5"}});
    EXPECT_FALSE(event().TryGetPlayerManagerData(999));
    // The id 999 is still in the input from the call before. An unknown id must create no entry,
    // for either kind of card.
    cheat(page, "AddCardRenovate");
    EXPECT_FALSE(event().TryGetPlayerRenovateData(999));
    cheat(page, "AddCardManager", {{"Id", "1"}});
    EXPECT_TRUE(event().TryGetPlayerManagerData(1));
    cheat(page, "UpdateLevelStallEvent", {{"Level Stall", "-1"}});
    EXPECT_EQ(lastToast, "Wrong Input");
    cheat(page, "UpdateLevelStallEvent", {{"Level Stall", "3"}});
    EXPECT_EQ(event().StallLevel(1), 3);

    // Started twice, yet the single stop below must end it, and the log must stay empty.
    for (int i = 0; i < 2; ++i) cheat("Event Map Run", "Start Running Collect");
    // The level was set to 3, so passing 4 means that the runner has bought upgrades itself. It
    // must also have scored and claimed the daily rewards.
    runUntil([] { return event().StallLevel(1) > 4 && event().Score() > 0; }, 60);
    EXPECT_FALSE(event().CanClaimDailyRewards());
    EXPECT_EQ(troubles, "");
    cheat("Event Map Run", "Finished Collect");
    const int level = event().StallLevel(1);
    // With this much money a runner that was still active could buy upgrades, so an unchanged
    // level shows that it has stopped.
    cheat("Quick Cheat", "AddMoney10baGoldEvent");
    EXPECT_EQ(event().StallLevel(1), level);

    closeWindows();
    // The product id is taken from the event's own tables, so the test follows them when the packs
    // change.
    const std::string product = std::to_string(int(event().Tables().packs.at(0).iapProductId));
    cheat("Tool Show Package", "ShowEventOfferPackage", {{"IAP Type", product}});
    waitFor(ModalIds::EVENT_OFFER_SINGLE_PACK);
}

// Holding Right for half a second must move the object by about 1 and turn it to face the same
// way; the tolerances allow for the length of a frame.
TEST_F(DevTools, TestScriptsWork) {
    const auto scripts = engine.load("test-scripts");
    engine::input().holdKey(engine::Key::Right, true);
    engine::input().keyDown(engine::Key::A);
    run(0.5f);
    engine::input().holdKey(engine::Key::Right, false);
    EXPECT_NEAR(find("steered")->position().x, 1, 0.1);
    EXPECT_NEAR(find("steered")->forward().x, 1, 0.01);
    EXPECT_TRUE(logged("Overlapsed"));
    EXPECT_TRUE(find("pictures/test_image"));
    tap("raise");
    EXPECT_FALSE(find("controls/figures"));
    tap("spawn");
    runUntil([] { return bool(find("spawned/stage_1_1")); });
}

using DevToolsWords = engine::EngineTest;

// Names must not repeat until the cache is cleared, and the word lists must load completely,
// including entries that are blank.
TEST_F(DevToolsWords, NamesAreMadeUpAndNeverRepeat) {
    EXPECT_EQ(NamingGenerator::List("surnames").size(), 828u);
    // A blank entry is a valid choice, so loading must not drop it; doing so would also shift the
    // entries after it.
    EXPECT_EQ(NamingGenerator::List("scifi-second-vowels").at(3), "");
    std::set<std::string> names;
    for (int i = 0; i < 2000; ++i) EXPECT_TRUE(names.insert(NamingGenerator::GetNameRandomly()).second);
    NamingGenerator::ClearCachedNames();
    // The comparison yields 0 or 1, so science-fiction names must have no space and all other
    // kinds exactly one.
    for (const NameType kind : engine::enumValues<NameType>())
        EXPECT_EQ(std::ranges::count(NamingGenerator::GetNameByType(kind), ' '), kind != NameType::SciFiName);
    EXPECT_EQ(NamingGenerator::GetNameByType(NameType(0)), "No Name");
    // The first letter takes two bytes in UTF-8, so raising a single byte would not do. The second
    // word stays in lower case.
    EXPECT_EQ(NamingGenerator::UppercaseName("élan vital"), "Élan vital");
    EXPECT_EQ(NamingGenerator::UppercaseName(""), "");
}

// Checks the conversions between ad types and text, including numbers that have no name and
// buffers that are just too short.
TEST_F(DevToolsWords, AdTypesAreNamedAndParsed) {
    using Types = RewardAdsTypeExtensions;
    EXPECT_EQ(Types::Names::AsMemory().size(), size_t(Types::Length));
    // A value without a name is written as its number.
    EXPECT_EQ(Types::ToStringFast(RewardAdsType(13)), "13");
    EXPECT_EQ(Types::FixedNames::AsNativeArray().back().View(), Types::Names::SlowZombieHunt);
    RewardAdsType value{};
    // Parsing respects case unless the third argument says otherwise.
    EXPECT_FALSE(Types::TryParse("luckywheel", value));
    EXPECT_TRUE(Types::TryParse("luckywheel", value, true) && value == RewardAdsType::LuckyWheel);
    // Numbers are accepted with blanks around them, even when no ad type has that value, so a
    // successful parse doesn't prove that the type exists; IsDefined must be asked as well.
    EXPECT_TRUE(Types::TryParse(" 16 ", value) && !Types::IsDefined(value));
    char16_t letters[8];
    int written = 0;
    EXPECT_TRUE(Types::TryFormat(RewardAdsType::BoostAds, letters, written) && written == 8);
    // Eight letters fit a buffer of eight, with no room needed for a terminator. With seven the
    // call fails and reports 0 written, not a partial count.
    EXPECT_FALSE(Types::TryFormat(RewardAdsType::BoostAds, {letters, 7}, written) || written);
}

}  // namespace
}  // namespace Runtime
