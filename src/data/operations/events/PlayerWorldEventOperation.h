#pragma once
#include <utility>
#include <vector>

#include "core/resources/ResourceData.h"
#include "core/types/Events.h"
#include "core/types/Products.h"
#include "data/operations/world/IWorldOperation.h"
#include "engine/task/Task.h"

namespace Runtime {

struct EventModeConfigItem;
struct PlayerQuestData;
struct PlayerWorldEventData;
class QuestBook;
struct QuestConfigItem;
struct RewardEventWorldQuestConfigItem;
struct StallsEventWorldConfig;

/// A row of a world event's ranking.
struct PlayerWorldEventDisplayBotData {
    int Id = 0, TierId = 0;
    double TimeToFinishedInSecond = 0;
    double CurrentPercent = 0;  ///< from 0 to 1
    std::string Name;
    bool IsPlayer = false;
};

/// A world of its own for a season, with quests, badges and a race against rivals. These events are retired: only
/// developers start one. Times are seconds. Its tables are there from the first `CheckAndInitEvent` on.
class PlayerWorldEventOperation : public engine::Shared, public IWorldOperation {
public:
    using Rows = std::vector<PlayerWorldEventDisplayBotData>;
    static constexpr size_t RANKED_PLACES = 50;

    explicit PlayerWorldEventOperation(engine::Ref<PlayerWorldEventData> data);
    ~PlayerWorldEventOperation() override;

    // ---- The season: PlayerWorldEventOperation.cpp

    Runtime::EventId EventId() const;
    /// Settles a season that is over and begins a new one. True when only the times of the same one have changed.
    engine::Task<bool> CheckAndInitEvent(int eventId, engine::DateTime start, engine::DateTime end);
    bool IsCanShow(bool ignoreStageCondition) const;
    static bool IsCanShow(engine::DateTime start, engine::DateTime end);
    bool IsWaitingNextEvent() const;
    bool IsFinished(int eventId) const;
    double GetRemainTime() const;
    double GetRemainTimeToStart() const;
    engine::DateTime StartTime() const;
    int64_t CurrentId() const;

    const EventModeConfigItem& ModeConfig() const;
    const StallsEventWorldConfig& StallsConfig() const;
    const std::vector<RewardEventWorldQuestConfigItem>& QuestsConfig(EventMode mode) const;

    EventMode CurrentEventMode() const;
    void SetMode(EventMode mode);
    bool IsInEvent() const { return IsInEventData() && IsCanShow(false); }
    bool IsInEventData() const;
    void EnterEvent();
    void ExitEvent();
    double GetTimeLastInEvent();  ///< since the mode was chosen
    void FinishedEvent();

    /// Records a product of this event, which may be its pass.
    void BoughtIAPPackage(IAPProductId productId);
    bool IsBoughtIAPPackage(IAPProductId productId) const;
    bool IsUnlockedBattlePass() const;
    bool IsEnableBoostProfit(NormalProductId productId) const;

    // ---- Its map: WorldEventStage.cpp

    int VisualWorldId() const override { return CurrentWorldId(); }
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
    engine::BigInt CurrentKillTarget() const override { return 0; }
    void IncreaseKillTarget(const engine::BigInt&) override {}
    void UpdateFinishedTarget(bool) override {}
    bool IsFinishedTarget() const override { return true; }

    void CalculateStars();
    void IncreaseTotalLevelStall(int levels);
    int TotalLevels() const;
    int PlayerStallLevel() const;
    int64_t PlayerTimeToFinishedEvent() const;

    // ---- Quests, and what is owed for them: WorldEventQuests.cpp

    struct Claimed {
        ResourceRows rewards;
        std::vector<EventBadge> newBadges;
    };
    /// Quests name a stall by this number, which no stall of another world has.
    static int QuestTargetOf(int stageId, int stallId) { return stageId * 1000 + stallId; }
    /// None where the table has none.
    static const ResourceData* RewardOf(const QuestConfigItem& quest, bool isPremium, size_t level = 0);
    void InitQuests();
    engine::Ref<PlayerQuestData> TryGetPlayerQuestData(int questId) const;
    bool IsClaimedQuest(int savedId) const;
    bool IsClaimedPremium(int savedId) const;
    bool CanClaimPremium(const QuestConfigItem& quest) const;
    Claimed ClaimReachedQuests();  ///< grants all that waits on both tracks, and saves
    bool ShouldClaimRewardsNotClaimed() const;
    ResourceRows ClaimRewardsNotClaimed();

    // ---- The race: WorldEventRace.cpp

    const std::string& RankingServerName() const;
    bool IsIntroduceRank() const;
    void SetIntroduceRank();
    Rows GetCurrentBotStates() const;
    Rows Ranking() const;  ///< the best, with the player once a mode is chosen
    bool ShouldClaimRewardsRanking() const;
    std::pair<ResourceRows, int> ClaimRewardsRank();  ///< and the place

private:
    engine::Task<> LoadTables() const;
    void BeginSeason(int eventId);
    void CalculateNotClaimQuestAndRankRewards(bool isNewEventAppear);
    QuestBook Quests() const;
    void ClaimedQuestPremium(const QuestConfigItem& quest, int level);
    ResourceRows Grant(const QuestConfigItem& quest, bool isPremium, size_t level) const;
    void SettleQuests();
    void SettlePlace();
    float PlayerShare() const;

    engine::Ref<PlayerWorldEventData> _data;
    bool _isInitedQuest = false;
};

}  // namespace Runtime
