/*
 * Checks that the stage tables describe stages that can be played to the end, and that the
 * features, helpers and guides around them refer to rows that exist. For each stage of each world
 * the main test picks one of two paths, own tables or shared templates. Both paths end in the same
 * helpers for stars, stalls, upgrades and quests, which receive counts and the top level from the
 * tables already read. The other tests look at the first world's unlock conditions and at the
 * remaining tables.
 */
#include <set>

#include "Tables.h"
#include "core/config/DataConfigKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/DummyHelperConfig.h"
#include "core/tables/characters/StageChestConfig.h"
#include "core/tables/features/InvestorConfig.h"
#include "core/tables/world/ConversationTutConfig.h"
#include "core/tables/world/CurrencyGuideConfig.h"
#include "core/tables/world/DefaultConfig.h"
#include "core/tables/world/RatingTriggerConfig.h"
#include "core/tables/world/ReceiveStageRewardModeConfig.h"
#include "core/tables/world/TemplateInfoWorldConfig.h"
#include "core/tables/world/TemplateStallsWorldConfig.h"
#include "core/tables/world/TemplateUpgradesWorldConfig.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "core/tables/world/VaultConfig.h"
#include "core/tables/world/WorldInfoConfig.h"
#include "core/tables/world/WorldStageQuestConfig.h"
#include "core/tables/world/WorldStallConfig.h"
#include "core/tables/world/WorldWithTemplateConfig.h"
#include "core/util/Constants.h"
#include "core/util/MathHelper.h"

namespace Runtime {
namespace {

// The helpers are static and keep no state; what one check needs from another table arrives as a
// parameter. A failed ASSERT inside a helper leaves that helper only, so its caller carries on.
class StageTables : public Tables {
protected:
    // Required levels must rise strictly, while machine numbers may stay level. Levels 1, 25, 60
    // with machines 1, 1, 2 pass; levels 1, 25, 25 fail. Because of this order the last star holds
    // the highest level, which the callers rely on when they pass stars.back() as the top level
    // for quests.
    static void CheckStars(const std::vector<StallStarConfig>& stars) {
        ASSERT_FALSE(stars.empty());
        EXPECT_LE(stars[0].starLevelRequired, 1) << "a stall that was just bought needs a machine";
        EXPECT_GE(stars[0].starMachineNumber, 1);
        for (size_t i = 1; i < stars.size(); ++i) {
            EXPECT_GT(stars[i].starLevelRequired, stars[i - 1].starLevelRequired);
            EXPECT_GE(stars[i].starMachineNumber, stars[i - 1].starMachineNumber);
        }
    }

    // A template, so that any row type with these members can be checked, whether it comes from a
    // stage's own table or from a shared one.
    template <class Stall>
    static void CheckStalls(const std::vector<Stall>& stalls) {
        ASSERT_FALSE(stalls.empty());
        ExpectNumbered("stalls", stalls, &Stall::stallId);
        for (const Stall& stall : stalls) {
            SCOPED_TRACE("stall " + std::to_string(stall.stallId));
            // A stall may wait only for one with a lower id: stall 3 may depend on stall 2, but
            // not on itself or on stall 4. This keeps the unlock conditions from forming a circle.
            EXPECT_LT(stall.unlockConditionStallId, stall.stallId);
            EXPECT_GT(stall.orderProduceTime, 0);
            EXPECT_GT(stall.baseGoldProfitBigInt, 0);
            EXPECT_GT(stall.unlockGoldRequiredBigInt, 0);
            EXPECT_GT(stall.baseGoldUpgradeRequiredBigInt, 0);
        }
    }

    // The second parameter is the number of stalls in the same stage, which bounds the targets of
    // upgrades that act on a single stall.
    static void CheckUpgrades(const std::vector<StageUpgradeConfigItem>& upgrades, size_t stalls) {
        ExpectNumbered("upgrades", upgrades, &StageUpgradeConfigItem::upgradeId);
        for (const StageUpgradeConfigItem& upgrade : upgrades) {
            SCOPED_TRACE("upgrade " + std::to_string(upgrade.upgradeId));
            EXPECT_GT(upgrade.goldRequiredBigInt, 0);
            EXPECT_GT(upgrade.buffValue, 0);
            // For these two types the target is a stall id. With 5 stalls, targets 1 to 5 pass and
            // 6 fails.
            if (upgrade.upgradeType == UpgradeType::BonusProfit ||
                upgrade.upgradeType == UpgradeType::DecreaseProduceTime) {
                EXPECT_GE(upgrade.target, 1);
                EXPECT_LE(size_t(upgrade.target), stalls);
            }
            // For staff upgrades the target is a key of CharacterConfig instead, so the number of
            // stalls doesn't bound it. The limit of 100 matches the one CheckQuests sets for quest
            // targets.
            if (upgrade.upgradeType == UpgradeType::BonusCashier || upgrade.upgradeType == UpgradeType::BonusChef ||
                upgrade.upgradeType == UpgradeType::BonusWaiter) {
                EXPECT_TRUE(Read<CharacterConfig>().map.contains(upgrade.target));
                EXPECT_LT(upgrade.target, 100) << "its quests would meet those of other types";
            }
        }
    }

    // Besides the form of each quest this checks that it can be completed within its stage, using
    // the stage's number of stalls, number of upgrades and highest star level.
    static void CheckQuests(const std::vector<QuestConfigItem>& quests, size_t stalls, size_t upgrades, int topLevel) {
        ExpectNumbered("quests", quests, &QuestConfigItem::questId);
        for (const QuestConfigItem& quest : quests) {
            SCOPED_TRACE("quest " + std::to_string(quest.questId));
            // Stops before DefaultLevel is asked for a level of an empty list. Being fatal, it
            // also skips the remaining quests of this stage.
            ASSERT_FALSE(quest.items.empty());
            const QuestLevelConfigItem& level = quest.DefaultLevel();
            EXPECT_EQ(level.questLevel, 0);
            EXPECT_GT(level.questRequireNumberBigInt, 0);
            EXPECT_FALSE(level.rewards.empty());
            EXPECT_LT(quest.questTargetId, 100);
            // A quest can't ask for more upgrades than the stage offers: with 10 upgrades, a
            // demand for 11 could never be met.
            if (quest.questType == QuestType::UnlockUpgrade) {
                EXPECT_LE(level.questRequireNumberBigInt, int(upgrades));
            }
            if (quest.questType == QuestType::UpgradeStallToLevel) {
                EXPECT_LE(level.questRequireNumberBigInt, topLevel);
            }
            // Both types point at a stall, so the target must lie between 1 and the number of
            // stalls.
            if (quest.questType == QuestType::UpgradeStallToLevel || quest.questType == QuestType::UnlockStall) {
                EXPECT_GE(quest.questTargetId, 1);
                EXPECT_LE(size_t(quest.questTargetId), stalls);
            }
        }
    }

    // Handles a stage with useCustom set. Its stalls, upgrades, info and quests come from four
    // tables chosen by world, each then searched by stage id.
    static void CheckOwnStage(int world, const StageWithTemplateConfigItem& stage) {
        const auto* stalls =
            Read<WorldStallConfig>(DataConfigKeys::GetStageStallConfig(world)).TryGetStallsMachines(stage.stageId);
        const auto& upgrades =
            Read<WorldUpgradeConfig>(DataConfigKeys::GetStageUpgrade(world)).GetUpgrades(stage.stageId);
        const auto& info = Read<WorldInfoConfig>(DataConfigKeys::GetStageInfo(world)).GetInfo(stage.stageId);
        const auto& quests = Read<WorldStageQuestConfig>(DataConfigKeys::GetStageQuests(world)).GetData(stage.stageId);
        // The stalls come back as a pointer that may be null, so this must stand before the first
        // use of it.
        ASSERT_TRUE(stalls);
        CheckStars(stalls->stars);
        CheckStalls(stalls->stalls);
        // The food of a stall is written both in the stage row and in the stall table; the two
        // must agree.
        for (const StallConfigItem& stall : stalls->stalls)
            EXPECT_EQ(stage.GetFoodType(stall.stallId), stall.foodType) << "stall " << stall.stallId;
        CheckUpgrades(upgrades.upgrades, stalls->stalls.size());
        CheckQuests(quests.quests, stalls->stalls.size(), upgrades.upgrades.size(),
                    stalls->stars.back().starLevelRequired);
        EXPECT_GE(info.startGold, stalls->stalls[0].unlockGoldRequiredBigInt) << "the first stall can't be bought";
        EXPECT_GT(info.completeStageGoldRequiredBigInt, 0);
        for (const ResourceData& reward : info.completeRewards)
            EXPECT_NE(reward.ResourceId(), ResourceId(MoneyType::Gold)) << "the next stage sets the gold anew";
    }

    // Handles a stage built from shared tables. The upgrades, which also carry the quests, are
    // chosen by the template id, but the stalls by the stage's number of machines, so stages with
    // equal numbers share one stall table.
    static void CheckTemplateStage(const StageWithTemplateConfigItem& stage) {
        const int machines = stage.GetNumberOfMachine();
        const auto& upgrades =
            Read<TemplateUpgradesWorldConfig>(DataConfigKeys::GetTemplateUpgrades(stage.templateConfigId))
                .GetUpgrades();
        const auto* stalls =
            Read<TemplateStallsWorldConfig>(DataConfigKeys::GetTemplateStalls(machines)).TryGetStallsMachines(machines);
        const TemplateInfoWorldConfigItem& info = Read<TemplateInfoWorldConfig>().Data();
        ASSERT_TRUE(stalls);
        // A template may bring its own stars; otherwise those of the stall table apply.
        CheckStars(upgrades.useCustomStar ? upgrades.stars : stalls->stars);
        CheckStalls(stalls->stalls);
        // The stage row supplies the foods and the shared table the stalls, so the two lists must
        // be equally long.
        EXPECT_EQ(stage.stalls.size(), stalls->stalls.size());
        CheckUpgrades(upgrades.upgrades, stalls->stalls.size());
        CheckQuests(upgrades.mainQuests, stalls->stalls.size(), upgrades.upgrades.size(),
                    stalls->stars.back().starLevelRequired);
        // Both grow by the same factor.
        EXPECT_GE(info.GetStage(stage.stageId).startGold, stalls->stalls[0].unlockGoldRequiredBigInt);
        EXPECT_GT(info.GetCompleteCost(machines).completeStageGoldRequiredBigInt, 0);
    }
};

TEST_F(StageTables, EveryStageCanBePlayed) {
    for (int world = 1; world <= Constants::MAX_WORLD; ++world) {
        const auto& stages = Read<WorldWithTemplateConfig>(DataConfigKeys::GetWorldWithTemplate(world)).Data().stages;
        ASSERT_FALSE(stages.empty());
        ExpectNumbered("stages", stages, &StageWithTemplateConfigItem::stageId);
        for (const StageWithTemplateConfigItem& stage : stages) {
            SCOPED_TRACE("world " + std::to_string(world) + ", stage " + std::to_string(stage.stageId));
            ExpectNumbered("stalls", stage.stalls, &StallWithFood::stallId);
            // Created anew for each stage, so the same food may be sold again in another stage.
            std::set<FoodType> foods;
            for (const StallWithFood& stall : stage.stalls) {
                EXPECT_TRUE(foods.insert(stall.foodType).second) << "two stalls sell the same";
                ExpectText(LocalizeKeys::GetFoodKey(stall.foodType));
            }
            ExpectText(LocalizeKeys::GetStageName(world, stage.stageId));
            stage.useCustom ? CheckOwnStage(world, stage) : CheckTemplateStage(stage);
        }
    }
}

TEST_F(StageTables, TheRoadOfTheFirstWorldHolds) {
    const auto& stalls = Read<WorldStallConfig>(DataConfigKeys::GetStageStallConfig(1));
    EXPECT_GE(stalls.TryGetStallsMachines(1)->stars.back().starLevelRequired, 25) << "lessons wait for it";
    // Whoever never asked for a rating because no last stall reaches level 60 never will.
    const int rating = Read<RatingTriggerConfig>().Data().unlockStageId;
    // One stage is enough, but it must not come before the rating stage. If that is stage 5, a
    // last star at level 60 in stage 4 doesn't count, while one in stage 7 does.
    bool canRate = false;
    for (const StageStallConfig& stage : stalls._items)
        canRate |= stage.stageId >= rating && stage.stars.back().starLevelRequired >= 60;
    EXPECT_TRUE(canRate);

    const UnlockFeatureConfig& features = Read<UnlockFeatureConfig>();
    for (const UnlockFeatureType type : engine::enumValues<UnlockFeatureType>()) {
        if (type == UnlockFeatureType::None || type == UnlockFeatureType::IntroduceLootingAgain) continue;
        const UnlockFeatureConfigItem& row = features.GetData(type);
        // A returned row of another type means that the feature has no row of its own.
        EXPECT_EQ(row.featureType, type) << "open from the start: " << engine::enumName(type);
        // Only features unlocked in world 1 can be compared with the stalls read above. Others
        // leave the pointer null and are skipped below, as are rows whose stall id is 0.
        const StageStallConfig* stage =
            row.unlockWorldId == 1 ? stalls.TryGetStallsMachines(row.unlockStageId) : nullptr;
        if (row.unlockStallId == 0 || !stage) continue;
        EXPECT_LE(size_t(row.unlockStallId), stage->stalls.size()) << engine::enumName(type);
        if (type == UnlockFeatureType::Looting || type == UnlockFeatureType::Arena)
            EXPECT_EQ(size_t(row.unlockStallId), stage->stalls.size()) << "its hint speaks of the last stall";
        // A feature must not wait for a level above the last star of its stage: with a last star
        // at 25, a required level of 26 fails.
        EXPECT_LE(row.unlockStallLevel, stage->stars.back().starLevelRequired) << engine::enumName(type);
    }
}

TEST_F(StageTables, OtherTablesOfTheStallWorldHold) {
    const DefaultConfigItem& defaults = Read<DefaultConfig>().Data();
    for (const CharacterSpeedType type : engine::enumValues<CharacterSpeedType>())
        EXPECT_GT(defaults.GetSpeed(type), 0) << engine::enumName(type);
    EXPECT_GE(Read<InvestorConfig>().Data().adsBonusNumberRequired, 2);
    EXPECT_GE(Read<StageChestConfig>().items.size(), 6u);
    ExpectNumbered("StageChestConfig", Read<StageChestConfig>().items, &StageChestConfigItem::id);
    // Equal bounds are allowed and give a fixed number.
    for (const StageChestConfigItem& chest : Read<StageChestConfig>().items)
        for (const StageChestRateConfigItem& row : chest.rates)
            EXPECT_LE(row.minResourceNumber, row.maxResourceNumber) << "chest " << chest.id;
    ExpectNumbered("VaultConfig", Read<VaultConfig>().Data().items, &VaultConfigItem::vaultId);
    EXPECT_EQ(Read<VaultConfig>().Data().items[0].statType, Gameplay::StatType::TipRate) << "its lesson is about tips";
    EXPECT_EQ(Read<ReceiveStageRewardModeConfig>().items.size(), 2u);

    ExpectNumbered("DummyHelperConfig", Read<DummyHelperConfig>().items, &DummyHelperTierConfigItem::tierId);
    for (int tier : {HelperConstants::FREE_TIER, HelperConstants::GEM_TIER, HelperConstants::ADS_TIER}) {
        const auto& helpers = Read<DummyHelperConfig>().GetItems(tier);
        // Reading the world id back from the found row shows whether the tier really has a helper
        // for world 1.
        EXPECT_EQ(FirstRow(helpers, &DummyHelperConfigItem::requireWorldId, 1).requireWorldId, 1) << "tier " << tier;
        // Counts the helpers of each world within this tier. Worlds without helpers don't appear
        // in the map, so the check below concerns only worlds that have at least one, and a single
        // one fails.
        std::map<int, int> ofWorld;
        for (const DummyHelperConfigItem& helper : helpers) ++ofWorld[helper.requireWorldId];
        for (const auto& [worldId, number] : ofWorld)
            EXPECT_GT(number, 1) << "no others to show in world " << worldId << ", tier " << tier;
        for (const DummyHelperConfigItem& helper : helpers)
            for (const DummyHelperEquipmentItem& worn : helper.equipments)
                EXPECT_TRUE(Read<CostumeConfig>().map.contains(worn.equippedEquipmentId)) << helper.name;
    }
    for (const CurrencyGuideConfigItem& guide : Read<CurrencyGuideConfig>().items) {
        // Each flag adds 0 or 1, so the sum is the number of recommended ways. Exactly one is
        // required: none fails just as two do.
        int recommended = 0;
        for (const CurrencyGuideGoToConfigItem& way : guide.items) recommended += way.isRecommend;
        EXPECT_EQ(recommended, 1) << engine::enumName(guide.moneyType);
    }
}

}  // namespace
}  // namespace Runtime
