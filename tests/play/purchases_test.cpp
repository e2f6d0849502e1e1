/*
 * Checks what a player without gold can still get, and how boosts and upgrades change the numbers.
 * The fixture prepares a save, restarts the game on it and empties the purse; each test then
 * continues from there. Some tests give back exactly the gold or tickets they need and tap through
 * the windows, the others call the game's objects directly and compare a value before and after.
 */
#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/WindowMessages.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallMachine.h"
#include "gameplay/stalls/StallUI.h"
#include "gameplay/upgrades/UpgradeFactory.h"
#include "support/GameTest.h"
#include "support/SeenOffers.h"
#include "ui/upgrades/UpgradesModal.h"

namespace Runtime {
namespace {

/// On the fourth stage, with one stall and nothing in the purse but tickets that skip ads.
struct WithoutGold : GameTest {
    // The stage is set in the save and takes effect through the restart: without Save before end()
    // the second start would not find it. The purse is set last, so that nothing earned during the
    // start is left in it.
    WithoutGold() {
        start();
        finishSevenDays();
        Get<SaveLoadManager>().PlayerWorldOperation->SetStageIdForCheat(1, 4);
        Get<SaveLoadManager>().Save(true, false);
        end();
        start();
        markOffersAsSeen();
        run(3);
        if (find("_startButton")) tap("_startButton");
        run(1);
        game().AddLevelToStall(1, game().GetStallConfig(1), 1);
        // AddLevelToStall is followed by this message by hand, to tell listeners of the new level.
        WorldMessenger::Publish(DataScope{}, UpdatedStallLevelMessage{1, 1});
        purse().SetResource(MoneyType::Gold, 0, true);
        purse().SetResource(MoneyType::SkipAds, 2, true);
    }
    static GameplayManager& game() { return Get<GameplayManager>(); }
    static PlayerResourceOperation& purse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }
};

TEST_F(WithoutGold, AdsBuyLevelsAndAStarPaysOneGem) {
    game().CurrentStalls().at(0)->Click();
    run(1);
    savePicture("stall-ad");
    const engine::BigInt gems = purse().GetResource(MoneyType::Gem);
    // One ticket covers the first of the two upgrades; the second has to go through the test ad,
    // which is accepted further down.
    purse().SetResource(MoneyType::SkipAds, 1, true);
    tap("_fastUpgradeCommonButton");
    run(0.5f);
    tap("_fastUpgradeCommonButton");
    run(6);
    tap("test-panel/acceptButton");
    run(0.5f);
    EXPECT_TRUE(game().CurrentStalls().at(0)->UI()->IsShowing()) << "the ad's taps aren't meant for the stage";
    const PlayerStallData& stall = *game().TryGetStallData(1);
    // The stall starts at level 1 and each of the two upgrades adds numberLevelFastUpgrade: if
    // that were 10, the level would be 21.
    EXPECT_EQ(stall.Level, 1 + 2 * game().DefaultConfig().numberLevelFastUpgrade);
    EXPECT_EQ(stall.Star, 1);
    EXPECT_EQ(purse().GetResource(MoneyType::Gem), gems + 1);
    EXPECT_TRUE(find("new-box-new-machine"));
}

TEST_F(WithoutGold, WhoSpendsItAllOnTheLastStallIsOfferedMoreProfitOnce) {
    end();
    start();
    markSessionOffersAsSeen(SessionDisplayPopupType::BuffProfit);
    run(3);
    for (int window = 0; window < 3 && Get<UIManager>().IsOpenedAModal(); ++window) {  // what greets the player
        finish(engine::finger::pressBack());
        run(1);
    }
    const int last = int(game().CurrentStalls().size());
    // Stall 1 has its level from before, but the restart leaves the others to be opened here, so
    // that the last one can be upgraded.
    for (int id = 2; id <= last; ++id) game().AddLevelToStall(id, game().GetStallConfig(id), 1);
    for (const bool isOffered : {true, false}) {
        // Exactly the price of the next level, read anew in each round because the first round
        // raises it. The purchase thus empties the purse both times, and only the first time may a
        // window open.
        purse().SetResource(MoneyType::Gold, game().TryGetStallData(last)->GetGoldUpgrade(), true);
        game().CurrentStalls().back()->Click();
        run(1);
        tap("_upgradeButton");
        tap("540 700");
        run(1);
        EXPECT_EQ(Get<UIManager>().IsOpenedAModal(), isOffered);
        finish(engine::finger::pressBack());
        run(1);
    }
}

TEST_F(WithoutGold, TheProductiveBoostHalvesTheWork) {
    StallMachine& machine = *game().CurrentStalls().at(0)->Machines()[0];
    const float usual = machine.GetProcessTime(*game().CharacterMain());
    // Half of nothing is nothing: with a time of 0 the comparison below would hold without any
    // boost.
    ASSERT_GT(usual, 0);
    Get<SaveLoadManager>().PlayerWorldOperation->SetEnableProductive(60);
    EXPECT_FLOAT_EQ(machine.GetProcessTime(*game().CharacterMain()), usual / 2);
}

TEST_F(WithoutGold, SpeedUpgradesAddUpButNoneCountsTwice) {
    const auto speed = [] { return game().CharacterMain()->GetTotalStatValue(Gameplay::StatType::MoveSpeed); };
    const auto apply = [](int id) {
        UpgradeFactory::TryGetUpgrade(UpgradeType::IncreaseChefSpeed)->Execute(0, 0.25f, true, id);
    };
    const float usual = speed();
    // Id 101 is applied twice and must count once: 1 + 0.25 + 0.25 = 1.5. Counted twice it would
    // give 1.75, and multiplied instead of added 1.5625.
    for (const int id : {101, 101, 102}) apply(id);
    EXPECT_FLOAT_EQ(speed(), usual * 1.5f);
}

TEST_F(WithoutGold, AnAdBuysTheFirstUpgradeAndItsOfferMovesNoRow) {
    finish(WorldMessenger::PublishAsync(UIScope{},
                                        ShowModalMessage(ModalIds::UPGRADES, engine::make<UpgradesModalData>())));
    run(0.5f);
    const float firstRow = find("ui-control-upgrade-item")->position().y;
    tap("_upgradeAdsBtn");
    run(0.3f);
    EXPECT_TRUE(game().IsCompletedUpgrade(game().UpgradeConfigItems()[0].upgradeId));
    // Enough gold for the second upgrade takes the ad's offer away, and the rows must stay where
    // they were while it was shown.
    purse().SetResource(MoneyType::Gold, game().UpgradeConfigItems()[1].goldRequiredBigInt, true);
    run(0.3f);
    EXPECT_FALSE(find("_upgradeAdsBtn"));
    EXPECT_NEAR(find("ui-control-upgrade-item")->position().y, firstRow, 0.01f);
}

}  // namespace
}  // namespace Runtime
