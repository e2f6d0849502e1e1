/*
 * Prepares a stage: loads its tables into the manager's _current fields, generates the map and
 * greets the player. PrepareStage leads, and LoadStageData picks the source: event tables, the
 * world's own tables, or templates scaled by factors. The two world loaders fill the same fields,
 * so the steps after them need not know which one ran. Those fields are shared state, so loading
 * has to end before the start data is decided and the map is generated.
 */
#include <algorithm>

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigKeys.h"
#include "core/config/DataConfigManager.h"
#include "core/config/RemoteConfigManager.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/world/TemplateStallsWorldConfig.h"
#include "core/tables/world/TemplateUpgradesWorldConfig.h"
#include "core/tables/world/WorldInfoConfig.h"
#include "core/tables/world/WorldStageQuestConfig.h"
#include "core/util/Constants.h"
#include "core/util/MathHelper.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageTemplates.h"
#include "ui/home/road/NewStageModals.h"

namespace Runtime {
namespace {

using engine::Ref;

/// Quests whose first reward are looting tickets give as many as the stage wants.
std::vector<QuestConfigItem> SetLootingTickets(std::vector<QuestConfigItem> quests, int number) {
    // The list was taken by value, so the loaded table keeps its amounts. Just the first reward of
    // the first item is looked at: with number 12, a quest that opens with 5 tickets gives 12,
    // while one that has 5 tickets as its second reward keeps them.
    for (QuestConfigItem& quest : quests) {
        if (quest.items.empty() || quest.items[0].rewards.empty()) continue;
        ResourceData& reward = quest.items[0].rewards[0];
        if (reward.ResourceId() == ResourceId(MoneyType::LootingTicket))
            reward = ResourceData(MoneyType::LootingTicket, number);
    }
    return quests;
}

}  // namespace

engine::Task<bool> GameplayManager::PrepareStage(bool shouldApplyStartData, ResourceRows previousStageRewards) {
    // The old lifetime is cancelled before a new one replaces it, and the token is taken after
    // that. Work that still waits for the previous stage then ends at its next token check, while
    // this preparation goes on.
    _lifeTimeStage.cancel();
    _lifeTimeStage = {};
    const engine::Token token = StageToken();
    co_await LoadStageData();
    // Another preparation may have begun during the load. This one then stops before it generates
    // a map.
    token.throwIfCancelled();
    // Decided after the load, which sets both the world operation and the start gold used here. A
    // true from the caller settles it without asking.
    const bool isNew = shouldApplyStartData || _currentWorldOperation->ShouldApplyStartData(_currentStartGold);
    co_await GenerateMap(isNew);
    // Not awaited, so the finished message below does not wait for the UI to become idle. The
    // rewards are moved into the coroutine, which can outlast this one.
    if (isNew) run(GreetNewStage(std::move(previousStageRewards)));
    WorldMessenger::Publish(GameplayScope{}, FinishedPrepareStageMessage{});
    co_return isNew;
}

engine::Task<> GameplayManager::GreetNewStage(ResourceRows previousStageRewards) const {
    const engine::Token token = StageToken();
    co_await UIManager::Idle();  // the request must not be dropped: nothing else starts the stage
    token.throwIfCancelled();
    // At most one modal is shown. Rewards take precedence, even on the first stage; without them
    // the first stage shows the plain modal just in locales that skip the cutscene.
    if (!previousStageRewards.empty()) {
        WorldMessenger::Publish(
            UIScope{},
            ShowModalMessage(ModalIds::NEW_STAGE_RECEIVE_REWARDS,
                             engine::make<NewStageReceiveRewardsModalData>(std::move(previousStageRewards))));
    } else if (!IsFirstStage() || LocalizationManager::IsInSkipCutsceneLocale()) {
        // The very first stage begins with a film instead.
        WorldMessenger::Publish(
            UIScope{}, ShowModalMessage(ModalIds::NEW_STAGE,
                                        engine::make<NewStageModalData>(CurrentVisualWorldId(), CurrentStageId())));
    }
}

engine::Task<> GameplayManager::LoadStageData() {
    // An event stage leaves here, so the world tables and InitQuests below are skipped.
    if (WorldEventOperation && IsHeldWorldEvent(WorldEventOperation->CurrentWorldId()))
        co_return co_await LoadEventStageData();
    const Ref<PlayerWorldOperation> world = Get<SaveLoadManager>().PlayerWorldOperation;
    _currentWorldOperation = world;
    // The table goes by the visual world id, which may differ from the current one. This local
    // also keeps the rows in place while the loaders refer to them across their own waits.
    const auto table = co_await Get<DataConfigManager>().Load<WorldWithTemplateConfig>(
        DataConfigKeys::GetWorldWithTemplate(CurrentVisualWorldId()));
    const std::vector<StageWithTemplateConfigItem>& stages = table->Data().stages;
    // The useCustom flag counts up to MAX_WORLD. Beyond it the stage is built from templates,
    // whatever its row says.
    if (RowAt(stages, CurrentStageId()).useCustom && CurrentWorldId() <= Constants::MAX_WORLD)
        co_await LoadFromWorldTables(stages);
    else
        co_await LoadFromTemplates(stages);
    co_await world->InitQuests();
}

// Builds the stage from two templates: templateConfigId picks upgrades, quests and star reward,
// and the number of machines picks the stalls. The factors for the current world and stage then
// scale prices, tickets and start gold.
engine::Task<> GameplayManager::LoadFromTemplates(const std::vector<StageWithTemplateConfigItem>& stages) {
    const int stageId = CurrentStageId();
    const StageWithTemplateConfigItem& stage = RowAt(stages, stageId);
    const TemplateFactors factors(_templateWorldConfig, CurrentWorldId(), stageId);
    DataConfigManager& tables = Get<DataConfigManager>();
    const auto upgrades =
        co_await tables.Load<TemplateUpgradesWorldConfig>(DataConfigKeys::GetTemplateUpgrades(stage.templateConfigId));
    const auto stalls =
        co_await tables.Load<TemplateStallsWorldConfig>(DataConfigKeys::GetTemplateStalls(stage.GetNumberOfMachine()));
    const TemplateStageUpgradesConfigItem& source = upgrades->GetUpgrades();

    _currentUpgradeConfigs = ScaleUpgrades(source.upgrades, factors.price);
    _currentStageQuestConfig = SetLootingTickets(source.mainQuests, factors.lootingTickets);
    _currentStageStarResourceData = source.starReward;
    _currentStartGold =
        MathHelper::MultiplyCeil(_templateWorldConfig.GetStage(stageId).startGold, factors.firstStall).toInt64();
    // Position decides, not the highest id: the last row is the final stage, so the rows must
    // stand in playing order.
    _currentStageIsFinal = stageId == stages.back().stageId;

    _currentStallsConfig.clear();
    if (const auto* entry = stalls->TryGetStallsMachines(stage.GetNumberOfMachine())) {
        // Stars come from the upgrade template if it brings its own, otherwise from the stall
        // template. The highest stall level is then derived from the chosen list.
        _currentStarsConfig = source.useCustomStar ? source.stars : entry->stars;
        for (const TemplateStallConfigItem& stall : entry->stalls)
            _currentStallsConfig.push_back(MakeStall(stall, stage.GetFoodType(stall.stallId), factors));
    }
    _currentStallMaxLevel = HighestLevel(_currentStarsConfig);

    _currentStagesInWorldConfig.clear();
    for (const StageWithTemplateConfigItem& other : stages) {
        // Each stage's cost goes by its own number of machines, so two stages with equal numbers
        // get the same requirement and rewards.
        const TemplateCompleteStageCostConfigItem& cost =
            _templateWorldConfig.GetCompleteCost(other.GetNumberOfMachine());
        StageInfo& info = _currentStagesInWorldConfig.emplace_back();
        info.worldId = CurrentVisualWorldId();
        info.stageId = other.stageId;
        info.optimalPlay = float(CurrentWorldId()) + 0.5f * float(stageId);
        info.completeStageGoldRequired = MathHelper::MultiplyCeil(cost.completeStageGoldRequiredBigInt, factors.price);
        info.completeRewards = cost.completeRewards;
        info.stalls = other.stalls;
        if (other.stageId == stageId) _currentCompleteStageGoldRequired = info.completeStageGoldRequired;
    }
}

// Copies the current stage's rows as they stand; no factors apply here, unlike in
// LoadFromTemplates.
void GameplayManager::TakeStallsAndUpgrades(const WorldStallConfig& stalls, const WorldUpgradeConfig& upgrades) {
    const int stageId = CurrentStageId();
    _currentUpgradeConfigs = upgrades.GetUpgrades(stageId).upgrades;
    _currentStageStarResourceData = upgrades.GetUpgrades(stageId).starReward;
    if (const StageStallConfig* entry = stalls.TryGetStallsMachines(stageId)) {
        _currentStallsConfig = entry->stalls;
        _currentStarsConfig = entry->stars;
        _currentStallMaxLevel = HighestLevel(entry->stars);
    }
    // Ends up as the id of the last row below 10, in table order. Rows 1, 2, 3, 11 give 3, so
    // stage 3 is the final one and row 11 is passed over.
    int lastStageId = 0;
    for (const StageUpgradesConfigItem& row : upgrades.items)
        if (row.stageId < 10) lastStageId = row.stageId;
    _currentStageIsFinal = stageId == lastStageId;
}

engine::Task<> GameplayManager::LoadFromWorldTables(const std::vector<StageWithTemplateConfigItem>& stages) {
    const int visualWorldId = CurrentVisualWorldId();
    const int stageId = CurrentStageId();
    DataConfigManager& tables = Get<DataConfigManager>();
    // Asked for together, they come in one frame.
    const auto loads = std::tuple(tables.Load<WorldStageQuestConfig>(DataConfigKeys::GetStageQuests(visualWorldId)),
                                  tables.Load<WorldUpgradeConfig>(DataConfigKeys::GetStageUpgrade(visualWorldId)),
                                  tables.Load<WorldStallConfig>(DataConfigKeys::GetStageStallConfig(visualWorldId)),
                                  tables.Load<WorldInfoConfig>(DataConfigKeys::GetStageInfo(visualWorldId)));
    const auto quests = co_await std::get<0>(loads);
    const auto upgrades = co_await std::get<1>(loads);
    const auto stalls = co_await std::get<2>(loads);
    const auto infos = co_await std::get<3>(loads);

    _currentStageQuestConfig = quests->GetData(stageId).quests;
    TakeStallsAndUpgrades(*stalls, *upgrades);
    _currentCompleteStageGoldRequired = infos->GetInfo(stageId).completeStageGoldRequiredBigInt;
    _currentStartGold = infos->GetInfo(stageId).startGold;

    _currentStagesInWorldConfig.clear();
    // The template rows supply just the list of stages here; the figures come from the info table
    // by stage id.
    for (const StageWithTemplateConfigItem& other : stages) {
        const StageConfigItem& source = infos->GetInfo(other.stageId);
        StageInfo& info = _currentStagesInWorldConfig.emplace_back();
        info.worldId = visualWorldId;
        info.stageId = other.stageId;
        info.startGold = source.startGold;
        info.optimalPlay = source.optimalPlay;
        info.completeStageGoldRequired = source.completeStageGoldRequiredBigInt;
        info.completeRewards = source.completeRewards;
        // Added to the copy in info, so the table stays as it was and another load does not add
        // the reward twice. The current world id is tested, not the visual one.
        if (CurrentWorldId() == 1 && other.stageId == 2 && Get<RemoteConfigManager>().GetGiveSkipAdsType() == 1)
            info.completeRewards.emplace_back(MoneyType::SkipAds, 2);
        // A stage without a stall row keeps an empty stall list and stays in the overview of the
        // world.
        if (const StageStallConfig* entry = stalls->TryGetStallsMachines(other.stageId))
            for (const StallConfigItem& stall : entry->stalls) info.stalls.push_back({stall.stallId, stall.foodType});
    }
}

}  // namespace Runtime
