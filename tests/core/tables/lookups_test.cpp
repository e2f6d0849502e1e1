/*
 * Tries the lookup methods of the tables on small rows made by hand, so that each expected number
 * can be worked out from the row above it. Most tests fill a table or a single row, ask for values
 * on both sides of a limit and compare. The remote balance test also swaps a global function and
 * has to put it back before it ends. Only the last test installs the catalogue and the strings,
 * which its texts are made from.
 */
#include <gtest/gtest.h>

#include "core/config/DataConfigKeys.h"
#include "core/tables/characters/CharacterLevelUpConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "core/tables/characters/PetRarityConfig.h"
#include "core/tables/looting/AutoLootNumberConfig.h"
#include "core/tables/looting/FightRewardsConfig.h"
#include "core/tables/looting/LootingEnemyConfig.h"
#include "core/tables/looting/LootingRarityPetConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/tables/shop/SubscriptionIAPConfig.h"
#include "core/tables/world/VaultConfig.h"
#include "core/tables/world/WorldBalance.h"
#include "core/tables/world/WorldInfoConfig.h"
#include "core/tables/world/WorldStallConfig.h"
#include "core/types/ProductExtensions.h"
#include "core/util/EventExtensions.h"
#include "engine/assets/Catalogue.h"
#include "engine/localize/Strings.h"

namespace Runtime {
namespace {

// A stage is added to the table's address as a number, an event as its name in small letters with
// underscores.
TEST(TableLookups, Addresses) {
    EXPECT_EQ(DataConfigKeys::GetStageStallConfig(3), "Runtime.DataConfig.WorldStallConfig3");
    EXPECT_EQ(DataConfigKeys::GetEventWorldMode(EventId::BoatBreaker),
              "Runtime.DataConfig.EventModeConfigboat_breaker");
}

// A remote entry maps a stage to the dataId of another row, and the lookup then answers with that
// row. Stage 3 has entries for 7 and for 3, and the first one wins. Stage 7 points to row 9, which
// is not in the table, so it keeps its own row.
TEST(TableLookups, RemoteBalancePutsAnotherRowInPlace) {
    WorldInfoConfig table;
    table.items.resize(2);
    table.items[0].stageId = 3;
    table.items[1].stageId = 7;
    // The function is global, so the old one is kept and set again below; otherwise later tests in
    // this process would see these entries.
    const auto fetched = RemoteBalance::Get;
    RemoteBalance::Get = [] {
        WorldBalanceRemoteConfigCollection all;
        all.infos = {{.worldId = 1, .stageId = 3, .dataId = 7, .targetValue = {}},
                     {.worldId = 2, .stageId = 3, .dataId = 3, .targetValue = {}},
                     {.worldId = 1, .stageId = 7, .dataId = 9, .targetValue = {}}};
        all.stalls = {{.stageId = 1, .dataId = 2, .targetValue = {}}, {.stageId = 2, .dataId = 3, .targetValue = {}}};
        return all;
    };
    WorldStallConfig stalls;
    stalls._items = {{.stageId = 1, .stalls = std::vector<StallConfigItem>(4)},
                     {.stageId = 2, .stalls = std::vector<StallConfigItem>(4)},
                     {.stageId = 3, .stalls = std::vector<StallConfigItem>(5)}};
    // The rows were put straight into _items, so the index is built after them.
    stalls.buildIndex();
    // Stages 1 and 2 both have four stalls, so the swap goes through. Stage 3 has five, so stage 2
    // stays as it is.
    EXPECT_EQ(stalls.TryGetStallsMachines(1)->stageId, 2);
    EXPECT_EQ(stalls.TryGetStallsMachines(2)->stageId, 2) << "its map has no place for five";
    EXPECT_EQ(table.GetInfo(3).stageId, 7);  // the first entry of a stage counts
    EXPECT_EQ(table.GetInfo(7).stageId, 7);  // there is no row 9
    // A stage without a row gives an empty item with stageId 0.
    EXPECT_EQ(table.GetInfo(5).stageId, 0);
    RemoteBalance::Get = fetched;
    // The same table answers with its own row again, so the swap happens during the lookup and
    // leaves the items alone.
    EXPECT_EQ(table.GetInfo(3).stageId, 3);
}

// Level 0 gives the initial 0.5, and level 1 adds the base: 1.5. Level 9 is held at the top level
// 3: 0.5 + 1 + 2 * 2 = 5.5. When the step multiplies, level 3 gives 0.5 + 1 * 2 * 2 = 4.5.
TEST(TableLookups, VaultsGrowUpToTheirTop) {
    VaultConfigItem item{.maxLevel = 3, .baseBuffValue = 1, .initBuffValue = 0.5f, .buffValueStep = 2};
    EXPECT_EQ(item.GetBuffValue(0), 0.5f);
    EXPECT_EQ(item.GetBuffValue(1), 1.5f);
    EXPECT_EQ(item.GetBuffValue(9), 5.5f);
    item.isMultiplyStep = true;
    EXPECT_EQ(item.GetBuffValue(3), 4.5f);
    const VaultConfigItems vault{.upgradePriceFactor = 10, .items = {}};
    // In units of the factor 10 these are 0, 1, 2, 4 and 6: the rise from level to level gets
    // bigger after every second one.
    const int64_t prices[] = {0, 10, 20, 40, 60};
    for (int level = 1; level <= 5; ++level) EXPECT_EQ(vault.GetUpgradePrice(level), prices[level - 1]);
}

// The profit is brought to whole percents on each level, not once at the end: 0.05 * 1.1 becomes
// 0.06, then 0.07, then 0.08. Rounding only the last product, 0.0666, would give 0.07.
TEST(TableLookups, PetsGrowByWholePercents) {
    const PetRarityConfigItem row{
        .expRequiredUnlock = 20, .baseBuffProfit = 0.05f, .buffProfitStep = 1.1f, .baseExp = 100, .expStep = 1.5f};
    const float profit[] = {0.05f, 0.06f, 0.07f, 0.08f};
    for (int level = 1; level <= 4; ++level) EXPECT_FLOAT_EQ(row.GetBuffProfit(level), profit[level - 1]);
    EXPECT_EQ(row.GetRequiredExpUpgradeToNext(0), 20);
    // 100 * 1.5 * 1.5 * 1.5 = 337.5, cut to 337. The sum below covers the levels before 4: 100 +
    // 150 + 225 = 475.
    EXPECT_EQ(row.GetRequiredExpUpgradeToNext(4), 337);
    EXPECT_EQ(row.GetPreviousMileStoneUpgrade(4), 475);
}

// Without a list, level 3 needs 10 + 2 * 5 = 20. With one, level 2 takes its 7 from the list, and
// level 4 goes on from the last entry: 7 + 2 * 5 = 17.
TEST(TableLookups, CardsFollowTheListAndThenTheStep) {
    CharacterLevelUpConfigItem row{.baseCardRequired = 10, .cardRequiredStep = 5};
    EXPECT_EQ(row.GetCardRequired(3), 20);
    row.customLevelRequireds = {{1, 2}, {2, 7}};
    EXPECT_EQ(row.GetCardRequired(2), 7);
    EXPECT_EQ(row.GetCardRequired(4), 17);
}

// World counts before stage: (2, 2) is past (1, 4) though its stage is lower, and (3, 1) is past
// (2, 3). Before the first row is reached, that row is given anyway.
TEST(TableLookups, TheLastReachedRowCounts) {
    FightRewardsConfig rewards;
    rewards.items = {{.id = 1, .unlockWorldId = 1, .unlockStageId = 4},
                     {.id = 2, .unlockWorldId = 2, .unlockStageId = 3}};
    EXPECT_EQ(rewards.GetData(1, 1).id, 1);
    EXPECT_EQ(rewards.GetData(2, 2).id, 1);
    EXPECT_EQ(rewards.GetData(3, 1).id, 2);
    AutoLootNumberConfig loot;
    loot.items = {{2, 5}, {3, 10}};
    // 4 is still below the first limit of 5, so one is looted; 9 has passed 5 but not 10.
    EXPECT_EQ(loot.GetUnlockedNumberLoot(4), 1);
    EXPECT_EQ(loot.GetUnlockedNumberLoot(9), 2);
}

// Boss 102 is the second behind a list of 100, so it takes id and visual from row 2. Its hp comes
// from the loop row: 1000 + 2 * 10 = 1020, and its dodge from the stats with id 2.
TEST(TableLookups, BossesBehindTheListRepeatAndGrow) {
    LootingEnemyConfig table;
    for (int id = 1; id <= 100; ++id) table.lootingEnemyConfigItems.push_back({.id = id, .visual = id + 500});
    LootingEnemyLoopBattleData stage{.startUsedIndex = 1};
    for (int id = 1; id <= 5; ++id) stage.loopBattleStatsData.push_back({id, {.dodge = float(id)}});
    table.lootingEnemyLoopConfigItems = {
        {.hp = 1000, .hpStep = 10, .atk = 100, .atkStep = 1, .loopBattlesData = {stage}}};
    const LootingEnemyConfigItem boss = table.GetLootingEnemyConfigItem(102);
    EXPECT_EQ(boss.id, 2);
    EXPECT_EQ(boss.visual, 502);
    EXPECT_EQ(boss.hp, 1020);
    EXPECT_EQ(boss.battleStatData.dodge, 2);
}

// Level 3 gives 100 + 3 * 5 = 115. Level 12 takes the full 50 of the first step and two levels of
// the second: 100 + 50 + 2 * 7 = 164.
TEST(TableLookups, BattlePetsAndTacticalGearGrow) {
    const LootingRarityPetConfigItem pet{.hp = 100};
    const LootingRarityPetConfigItem::Steps steps = {
        {.levelApply = 1, .hpStep = 5, .maxLevelApply = 10, .maxHpInLevel = 50},
        {.levelApply = 11, .hpStep = 7, .maxLevelApply = 20, .maxHpInLevel = 120}};
    EXPECT_EQ(pet.GetHpStatValue(3, steps), 115);
    EXPECT_EQ(pet.GetHpStatValue(12, steps), 164);
    const LootingTacticalEquipmentConfigItem gear{.minInUsedStatValue = 0.1f, .maxInUsedStatValue = 0.3f};
    EXPECT_FLOAT_EQ(gear.GetInUsedStatEffect(1), 0.1f);
    // The effect runs from the minimum at level 1 to the maximum at level 100; the tolerance is
    // for float steps.
    EXPECT_NEAR(gear.GetInUsedStatEffect(100), 0.3f, 1e-5);
}

TEST(TableLookups, SubscriptionsAndTheirPacks) {
    using enum IAPProductId;
    using Products = IAPProductIdExtensions;
    EXPECT_TRUE(Products::IsSubscription("BunkerClub"));
    EXPECT_FALSE(Products::IsSubscription("Nothing") || Products::IsSubscription(None));
    EXPECT_EQ(Products::GetSubscriptionPackId(BunkerClub), BunkerClubPack);
    EXPECT_EQ(Products::GetSubscriptionBenefitId(SkipAdsSubPackPermanent), SkipAdsSub);
    // A product that belongs to no subscription comes back unchanged, so callers need not ask
    // first.
    EXPECT_EQ(Products::GetSubscriptionBenefitId(BuyGem1), BuyGem1);
    EXPECT_FALSE(Products::IsSubscriptionPack(BunkerClubPackPermanent));
    EXPECT_TRUE(Products::IsPermanentSubscriptionPack(BunkerClubPackPermanent));
    SubscriptionIAPConfig table;
    table.items = {{.productId = BunkerClub}};
    EXPECT_EQ(table.GetSellingData(BunkerClub).productId, BunkerClub) << "its pack has no row";
}

// Map points carry the world in the hundreds: 305 is 3-5. Zombie points go in tens that end with
// 10, not 0: 20 is still 2-10, and 21 begins 3-1.
TEST(TableLookups, PassMilestonesInShort) {
    const engine::Installed<engine::Catalogue> catalogue{engine::Catalogue::findFolder()};
    const engine::Installed<engine::Strings> strings;
    EXPECT_EQ(BattlePassTypeExtensions::GetMilestoneDisplay(BattlePassType::MapTycoon, 305), "3-5");
    EXPECT_EQ(BattlePassTypeExtensions::GetMilestoneDisplay(BattlePassType::KillZombie, 20), "2-10");
    EXPECT_EQ(BattlePassTypeExtensions::GetMilestoneDisplay(BattlePassType::KillZombie, 21), "3-1");
    EXPECT_EQ(BattlePassTypeExtensions::GetMilestoneDisplay(BattlePassType::LevelUpCrowbar, 12), "Lv.12");
}

}  // namespace
}  // namespace Runtime
