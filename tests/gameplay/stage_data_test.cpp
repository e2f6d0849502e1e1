/*
 * Checks the numbers that a stage ends up with when its templates are scaled for its world and
 * stage. Small tables stand in for the game's own and are handed to the base fixture, so each
 * expected value can be worked out by hand. A test first goes to a stage, then starts it, and only
 * then reads prices, rewards and limits from the game. World 5 has two stages on the same
 * template: the second follows the general factors, the first has a row of factors for itself.
 */
#include "StageTest.h"

using namespace Runtime;

namespace {

// Two stalls from the template of two machines; prices grow with worlds and stages.
const std::map<std::string, std::string> STAGE_TABLES = {
    {"DefaultConfig", R"({"items": [{}]})"},
    {"TemplateInfoWorldConfig", R"({"items": [{
        "stageFactors": [{"worldMinApply": 1, "previousScaleValue": 1, "stageFactor": 1},
                         {"worldMinApply": 4, "previousScaleValue": 2, "stageFactor": 0.5,
                          "previousFirstMachineStageScale": 1, "firstMachineStageFactor": 1}],
        "customStageFactors": [{"customWorldId": 5, "customStageId": 1, "customMultiplyValue": 3,
                                "customFirstMachineFactor": 7, "customOverrideCrowbar": 9}],
        "stages": [{"stageId": 1, "startGold": 100}, {"stageId": 2, "startGold": 100}],
        "stations": [{"numberStation": 2, "completeStageGoldRequired": "1K",
                      "completeRewards": [{"resourceType": "Money", "resourceId": 2, "resourceNumber": 5}]}]}]})"},
    {"TemplateUpgradesWorldConfig201", R"({"items": [{"templateId": 201,
        "upgrades": [{"upgradeId": 1, "upgradeType": "BonusProfit", "target": 1, "buffValue": 2, "goldRequired": "10"}],
        "mainQuests": [{"questId": 1, "questType": "SellFood", "items": [{"questLevel": 1, "questRequireNumber": "5",
            "rewards": [{"resourceType": "Money", "resourceId": 7, "resourceNumber": 1}]}]}]}]})"},
    {"TemplateStallsWorldConfig2", R"({"_items": [{"numberStation": 2,
        "stars": [{"star": 0, "starLevelRequired": 1, "starMachineNumber": 1},
                  {"star": 1, "starLevelRequired": 50, "starMachineNumber": 2}],
        "stalls": [{"stallId": 1, "baseGoldProfit": "5", "unlockGoldRequired": "100", "baseGoldUpgradeRequired": "10"},
                   {"stallId": 2, "baseGoldProfit": "9", "unlockGoldRequired": "100", "baseGoldUpgradeRequired": "10"}]}]})"},
    {"WorldWithTemplateConfig5", R"({"items": [{"worldId": 5, "stages": [
        {"stageId": 1, "templateConfigId": 201, "stalls": [{"stallId": 1, "foodType": "Taco"}, {"stallId": 2, "foodType": "Tea"}]},
        {"stageId": 2, "templateConfigId": 201, "stalls": [{"stallId": 1, "foodType": "Pie"}, {"stallId": 2, "foodType": "Tea"}]}]}]})"}};

struct StageData : StageNumbersTest {
    StageData() : StageNumbersTest(STAGE_TABLES) {}

    // Collects one price of every stall in the order of the stage's config. The price is chosen by
    // a pointer to member, so one helper serves all the fields that StallConfigItem takes from
    // StallPrices.
    static std::vector<engine::BigInt> prices(engine::BigInt StallPrices::* price) {
        std::vector<engine::BigInt> found;
        for (const StallConfigItem& stall : game().CurrentStallsConfig()) found.push_back(stall.*price);
        return found;
    }
    using Prices = std::vector<engine::BigInt>;
};

TEST_F(StageData, PricesGrowWithWorldAndStage) {
    // World 5 has no row of its own among the stage factors, so the row that applies from world 4
    // is used, one world further on.
    goTo(5, 2);
    EXPECT_TRUE(start()) << "nothing is built yet";
    // Prices: 2 + 0.5 x (stage 2 + 7 stages of one more world); the first stall: 1 + 1 more world.
    EXPECT_EQ(prices(&StallPrices::unlockGoldRequiredBigInt), (Prices{200, 650}));
    // Upgrade prices take the general factor for both stalls: 10 x 6.5 = 65. The lower factor of
    // the first stall touches only its unlock price.
    EXPECT_EQ(prices(&StallPrices::baseGoldUpgradeRequiredBigInt), (Prices{65, 65}));
    EXPECT_EQ(prices(&StallPrices::baseGoldProfitBigInt), (Prices{5, 9})) << "profits don't grow";
    // Start gold follows the first stall's factor, 100 x 2, and so exactly covers that stall's
    // unlock price of 200.
    EXPECT_EQ(game().CurrentStartGold(), 200);
    EXPECT_EQ(game().UpgradeConfigItems()[0].goldRequiredBigInt, 65);
    // 1K x 6.5, from the station entry whose number matches the two stalls of the stage.
    EXPECT_EQ(game().CurrentCompleteStageGoldRequired(), 6500);
    EXPECT_EQ(game().CurrentStallsConfig()[0].foodType, FoodType::Pie);
    // The level asked for by the last star in the stall template.
    EXPECT_EQ(game().CurrentStallMaxLevel(), 50);
    EXPECT_EQ(game().CurrentStageQuestsConfig()[0].items[0].rewards[0].resourceNumber, 7);
    EXPECT_TRUE(game().CurrentStageIsFinal());
    EXPECT_EQ(game().CurrentStagesInWorldConfig().size(), 2);
    EXPECT_EQ(CurrentStage::UpgradeIds(), std::vector{1});
}

TEST_F(StageData, AStageMayHaveItsOwnFactors) {
    goTo(5, 1);
    start();
    // The row for this stage replaces the general rule: the first stall costs 100 x 7 and the
    // second 100 x 3. By the rule of the test above they would cost 200 and 100 x (2 + 0.5 x 8) =
    // 600.
    EXPECT_EQ(prices(&StallPrices::unlockGoldRequiredBigInt), (Prices{700, 300}));
    // The override is taken as it stands: the table's 1 becomes 9, and the stage's factor of 3 is
    // not applied to it.
    EXPECT_EQ(game().CurrentStageQuestsConfig()[0].items[0].rewards[0].resourceNumber, 9);
    EXPECT_FALSE(game().CurrentStageIsFinal());
}

}  // namespace
