/*
 * Gathers what the simulator needs of a stage from the config tables. The stage's row decides
 * between tables of its own, taken as they are, and templates, which are scaled for the world and
 * stage. Both ways fill the same BalanceStage, and a stage left without stalls fails the load. The
 * helpers write into the caller's object, which must live until they have finished; Load awaits
 * them for that.
 */
#include "core/config/DataConfigKeys.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/world/TemplateUpgradesWorldConfig.h"
#include "core/tables/world/WorldInfoConfig.h"
#include "core/tables/world/WorldWithTemplateConfig.h"
#include "core/util/Constants.h"
#include "core/util/MathHelper.h"
#include "devtools/balance/BalanceModel.h"
#include "gameplay/stage/StageTemplates.h"

namespace Runtime {
namespace {

// Other types have no gain in the model's estimate, so the optimizing buyer would never choose
// them, while the plain one would waste gold on them.
bool ChangesProfit(const StageUpgradeConfigItem& upgrade) {
    using enum UpgradeType;
    const UpgradeType type = upgrade.upgradeType;
    return type == DecreaseProduceTime || type == BonusProfit || type == DecreaseProduceTimeAll ||
           type == BonusProfitAll;
}

engine::Task<> LoadOwnTables(BalanceStage& stage, int visualWorldId, int stageId) {
    DataConfigManager& tables = Get<DataConfigManager>();
    const auto upgrades = co_await tables.Load<WorldUpgradeConfig>(DataConfigKeys::GetStageUpgrade(visualWorldId));
    const auto stalls = co_await tables.Load<WorldStallConfig>(DataConfigKeys::GetStageStallConfig(visualWorldId));
    const auto infos = co_await tables.Load<WorldInfoConfig>(DataConfigKeys::GetStageInfo(visualWorldId));
    std::ranges::copy_if(upgrades->GetUpgrades(stageId).upgrades, std::back_inserter(stage.upgrades), ChangesProfit);
    stage.startGold = infos->GetInfo(stageId).startGold;
    // Without a set for this stage the stalls stay empty, and Load reports that.
    if (const StageStallConfig* set = stalls->TryGetStallsMachines(stageId)) {
        stage.stalls = set->stalls;
        stage.stars = set->stars;
    }
}

engine::Task<> LoadTemplates(BalanceStage& stage, const StageWithTemplateConfigItem& entry, int worldId, int stageId) {
    DataConfigManager& tables = Get<DataConfigManager>();
    // The number of machines selects both the table of stalls and the set within it.
    const int machines = entry.GetNumberOfMachine();
    const auto infos = co_await tables.Load<TemplateInfoWorldConfig>();
    const auto upgrades =
        co_await tables.Load<TemplateUpgradesWorldConfig>(DataConfigKeys::GetTemplateUpgrades(entry.templateConfigId));
    const auto stalls = co_await tables.Load<TemplateStallsWorldConfig>(DataConfigKeys::GetTemplateStalls(machines));
    // An empty table throws here, which ends the load.
    const TemplateInfoWorldConfigItem& info = infos->items.at(0);
    const TemplateFactors factors(info, worldId, stageId);
    const TemplateStageUpgradesConfigItem& source = upgrades->GetUpgrades();
    // Start gold and prices must be scaled along with the stalls, or the stage would open too rich
    // or too poor for its costs. Fractions of gold are rounded up.
    stage.startGold = MathHelper::MultiplyCeil(info.GetStage(stageId).startGold, factors.firstStall).toInt64();
    stage.upgrades = ScaleUpgrades(source.upgrades, factors.price);
    if (const auto* set = stalls->TryGetStallsMachines(machines)) {
        stage.stars = source.useCustomStar ? source.stars : set->stars;
        for (const TemplateStallConfigItem& stall : set->stalls)
            stage.stalls.push_back(MakeStall(stall, entry.GetFoodType(stall.stallId), factors));
    }
}

}  // namespace

engine::Task<BalanceStage> BalanceStage::Load(BalanceSettings settings) {
    DataConfigManager& tables = Get<DataConfigManager>();
    const auto investor = co_await tables.Load<InvestorConfig>();
    const auto defaults = co_await tables.Load<DefaultConfig>();
    const auto world =
        co_await tables.Load<WorldWithTemplateConfig>(DataConfigKeys::GetWorldWithTemplate(settings.VisualWorldId));
    BalanceStage stage;
    stage.investor = investor->Data();
    stage.defaults = defaults->Data();
    const StageWithTemplateConfigItem& entry = RowAt(world->Data().stages, settings.StageId);
    // Beyond the last regular world the templates are used even if the row asks for its own
    // tables. The visual world selects the tables, while the world's own number only enters the
    // scaling.
    if (entry.useCustom && settings.WorldId <= Constants::MAX_WORLD)
        co_await LoadOwnTables(stage, settings.VisualWorldId, settings.StageId);
    else
        co_await LoadTemplates(stage, entry, settings.WorldId, settings.StageId);
    if (stage.stalls.empty()) throw std::runtime_error("the stage has no stalls");
    co_return stage;
}

}  // namespace Runtime
