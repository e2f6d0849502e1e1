#pragma once
#include "core/resources/ResourceData.h"
#include "core/types/Quests.h"
#include "data/operations/world/IWorldOperation.h"
#include "engine/task/Task.h"

namespace Runtime {

struct PlayerLootingData;
struct PlayerQuestData;
struct PlayerResourceInventoryData;
struct PlayerWorldData;
struct QuestConfigItem;

/// The player's place in the worlds and the state of the current stage.
class PlayerWorldOperation : public engine::Shared, public IWorldOperation {
public:
    PlayerWorldOperation(engine::Ref<PlayerWorldData> data, engine::Ref<PlayerResourceInventoryData> resourceData,
                         engine::Ref<PlayerLootingData> lootingData);

    int VisualWorldId() const override;
    int CurrentWorldId() const override;
    int CurrentStageId() const override;
    int SelectedFavoriteStallId() const override;
    engine::DateTime TimeStartSelectedFavoriteFood() const override;
    void StartSelectFavoriteFood(int stallId) override;
    void StopSelectFavoriteFood() override;
    void SkipDelaySelectFavoriteFood() override;

    void SetStageId(int worldId, int stageId, bool fromInit) override;
    engine::Map<int32_t, engine::Ref<PlayerStallData>> Stalls() const override;
    engine::List<int32_t> GetUpgrades() const override;
    engine::Ref<PlayerStallData> TryGetStallData(int stallId) const override;
    bool IsCompletedUpgrade(int upgradeId) const override;
    bool CompleteUpgrade(int upgradeId) override;
    bool ShouldApplyStartData(int64_t startGold) const override;

    engine::BigInt CurrentKillTarget() const override;
    void IncreaseKillTarget(const engine::BigInt& value) override;
    void UpdateFinishedTarget(bool isFinished) override;
    bool IsFinishedTarget() const override;

    bool IsNew() const;    ///< before the first stage
    int PlayTime() const;  ///< whole seconds on this stage
    void UpdateTimeplay(float seconds);
    void Begin();  ///< the stage was greeted; until then a new start of the game greets it again
    int CalculateVisualWorldId() const;
    void SetStageIdForCheat(int worldId, int stageId);
    void SetCurrentWorldIdForCheat(int worldId);

    // Both start a boost or add to one that runs.
    void SetEnableProductive(float seconds);
    void SetEnableExtraWorker(float seconds);
    bool IsEnableProductive() const;
    bool IsEnableExtraWorker() const;
    engine::DateTime ProductiveEnd() const;
    engine::DateTime ExtraWorkerEnd() const;

    /// Brings the quests' progress in line with the stage that was loaded, and has them counted.
    engine::Task<> InitQuests();
    engine::Map<int32_t, engine::Ref<PlayerQuestData>> GetQuests() const;
    engine::Ref<PlayerQuestData> TryGetPlayerQuestData(int questId) const;  ///< none when there is no such quest
    bool IsClaimedQuest(int savedId) const;
    /// Records a claim. The stage's other quests begin again.
    void ClaimedQuest(const QuestConfigItem& configItem, int level);

    /// Where the player chose to go next; the windows on the way set and read it. Not saved.
    struct NextMapData {
        int WorldId = 0;
        int StageId = 0;
        ResourceRows Rewards;
    };
    std::optional<NextMapData> CurrentNextMapData;
    bool CurrentNextMapDataIsNextWorld = false;
    ResourceRows CurrentReceivedStageRewardModeRewards;

private:
    void StartStage(int worldId, int stageId);
    void TellOfNewStage() const;

    // Stage quests, in StageQuests.cpp.
    void ReadProgressFromState(const QuestConfigItem& configItem, PlayerQuestData& quest) const;
    void CountAnew(const QuestConfigItem& configItem, PlayerQuestData& quest) const;
    QuestStateType GetClaimState(const PlayerQuestData& quest) const;
    int CountRemainingUpgrades() const;

    engine::Ref<PlayerWorldData> _data;
    engine::Ref<PlayerResourceInventoryData> _resourceData;
    engine::Ref<PlayerLootingData> _lootingData;
};

}  // namespace Runtime
