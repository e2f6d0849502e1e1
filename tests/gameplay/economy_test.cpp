/*
 * Checks the money, stars and times of a stage against small tables whose results can be worked
 * out by hand. The tables describe one stage with two stalls and two upgrades; the fixture loads
 * them and starts the game. The tests then add levels, upgrades or clock time and read the results
 * back from the stall data or the game.
 */
#include "StageTest.h"
#include "core/messages/DataMessages.h"

using namespace Runtime;

namespace {

const std::map<std::string, std::string> ECONOMY_TABLES = {
    {"DefaultConfig",
     R"({"items": [{"bonusProfitScaleMachineStar": 2, "goldProfitFactor": 1.1, "goldUpgradeFactor": 1.5,
        "favoriteFoodDuration": 200, "favoriteFoodDelay": 80, "givingCoinProfitFactor": 10}]})"},
    {"TemplateInfoWorldConfig", R"({"items": [{}]})"},
    {"WorldWithTemplateConfig1", R"({"items": [{"worldId": 1, "stages": [{"stageId": 1, "useCustom": true}]}]})"},
    {"WorldInfoConfig1", R"({"items": [{"worldId": 1, "stageId": 1, "startGold": 20, "optimalPlay": 3}]})"},
    {"WorldStageQuestConfig1", R"({"items": []})"},
    {"WorldStallConfig1", R"({"_items": [{"stageId": 1,
        "stars": [{"star": 0, "starLevelRequired": 1, "starMachineNumber": 1},
                  {"star": 1, "starLevelRequired": 3, "starMachineNumber": 2}],
        "stalls": [{"stallId": 1, "orderProduceTime": 2, "baseGoldProfit": "100", "baseGoldUpgradeRequired": "10"},
                   {"stallId": 2, "unlockConditionStallId": 1, "orderProduceTime": 4, "baseGoldProfit": "500",
                    "baseGoldUpgradeRequired": "40"}]}]})"},
    {"WorldUpgradeConfig1", R"({"items": [{"stageId": 1, "upgrades": [
        {"upgradeId": 1, "upgradeType": "BonusProfit", "target": 1, "buffValue": 3, "goldRequired": "5"},
        {"upgradeId": 2, "upgradeType": "DecreaseProduceTimeAll", "buffValue": 0.5, "goldRequired": "5"}]}]})"}};

struct Economy : StageNumbersTest {
    Economy() : StageNumbersTest(ECONOMY_TABLES) { start(); }

    GameplayManager::StallChange level(int stallId, int levels) {
        return game().AddLevelToStall(stallId, game().GetStallConfig(stallId), levels);
    }
    // The data must have been added before, by CheckAndAddStalls() or AddStall(), as the pointer
    // is followed without a check.
    static const PlayerStallData& stall(int id) { return *game().TryGetStallData(id); }
};

TEST_F(Economy, LevelsRaiseProfitPriceAndStars) {
    game().CheckAndAddStalls(true);
    std::vector<int> opened;
    // Subscribed after CheckAndAddStalls(), so what is heard comes from the new level and not from
    // adding the stalls.
    subscriptions += WorldMessenger::Subscribe<AddedStallMessage>(
        DataScope{}, [&](const AddedStallMessage& message) { opened.push_back(message.StallId); });
    const auto stars = count(QuestType::GetStar);
    EXPECT_FALSE(stall(2).IsUnlocked);
    level(1, 1);
    EXPECT_EQ(opened, std::vector{2}) << "the first stall opens the second";
    EXPECT_EQ(stall(1).CurrentGoldGain, 100);
    EXPECT_EQ(stall(1).MachineNumber, 1);

    // Goes from level 1 to 4 and passes level 3, where star 1 brings the second machine and a
    // ratio of 2. The ratio isn't part of CurrentGoldGain, which holds the growth by level: 100 x
    // 1.1^3 = 133.1. The price, 33.75, is rounded up as well.
    const auto change = level(1, 3);
    EXPECT_EQ(stall(1).CurrentGoldGain, 134) << "110, 121, then 133.1 rounded up";
    EXPECT_EQ(stall(1).CurrentGoldUpgrade, 34) << "10 x 1.5^3";
    EXPECT_TRUE(change.starChanged);
    EXPECT_EQ(change.addedMachines, 1);
    EXPECT_FLOAT_EQ(change.bonusRatio, 2);
    EXPECT_EQ(stars->CurrentValue, 1);

    const auto before = std::pair(stall(1).CurrentGoldGain, stall(1).CurrentGoldUpgrade);
    // Works the numbers out from the level at one go, which must give the same as adding levels
    // did.
    game().CalculateProfitAndUpgradeGoldRequired(1, game().GetStallConfig(1));
    EXPECT_EQ(std::pair(stall(1).CurrentGoldGain, stall(1).CurrentGoldUpgrade), before) << "as when built anew";
    EXPECT_FLOAT_EQ(game().AddLevelToStall(9, {}, 1).bonusRatio, 1) << "no such stall";
}

TEST_F(Economy, UpgradesCountForTheirStalls) {
    game().CheckAndAddStalls(true);
    level(1, 1);
    level(2, 1);
    EXPECT_EQ(game().CalculateGoldGainInSecond(), 100 / 2 + 500 / 4);
    EXPECT_EQ(game().GetHighestProfitPerSecondStallId(), 2);
    game().CompleteUpgrade(1);
    game().CompleteUpgrade(2);
    // Upgrade 1 triples the profit of stall 1; upgrade 2 names no target and halves both times,
    // from 2 to 1 and from 4 to 2 seconds. Stall 1 now earns 300 a second and stall 2 earns 250,
    // so the lead changes. Giving gold is ten times their sum of 550.
    for (const int id : {1, 2}) game().Calculate(id, game().GetStallConfig(id));
    EXPECT_FLOAT_EQ(stall(1).BonusProfit, 3);
    EXPECT_FLOAT_EQ(stall(2).BonusProfit, 1);
    EXPECT_EQ(game().CalculateGoldGainInSecond(), 300 / 1 + 500 / 2);
    EXPECT_EQ(CurrentStage::UnitToGivingGold(), 5500);
    EXPECT_EQ(game().GetHighestProfitPerSecondStallId(), 1);
    EXPECT_FLOAT_EQ(game().GetOptimalPercent(), 3);
}

// No stall has been added, so there is nothing to sum up; the floor of 1 keeps amounts that are
// multiplied from it above zero.
TEST_F(Economy, AStageThatEarnsNothingStillRewards) { EXPECT_EQ(game().CalculateGoldGainInSecond(), 1); }

TEST_F(Economy, AFavoriteFoodRunsThenWaits) {
    const auto time = [] { return game().TryGetRemainSelectedFoodFavoriteTime(); };
    EXPECT_TRUE(time().isOver);
    // The start is kept although the time reads as over while the stall is missing: once the stall
    // is there, the 200 seconds turn out to have run from here.
    game().StartSelectFavoriteFood(1);
    EXPECT_TRUE(time().isOver) << "the stage has no such stall";
    game().AddStall(1);
    phone.run(100);
    EXPECT_TRUE(game().IsActivateFavoriteFood());
    EXPECT_NEAR(time().remainSeconds, 100, 0.1);
    // Now 210 seconds have passed since the start: 200 of the food and 10 of the 80 seconds of
    // delay.
    phone.run(110);
    EXPECT_FALSE(game().IsActivateFavoriteFood());
    EXPECT_TRUE(time().isInDelay);
    EXPECT_NEAR(time().remainSeconds, 70, 0.1);
    game().SkipDelaySelectFavoriteFood();
    EXPECT_TRUE(time().isOver);
}

}  // namespace
