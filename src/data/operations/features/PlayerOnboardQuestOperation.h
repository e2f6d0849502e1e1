#pragma once
#include "data/operations/QuestBook.h"
#include "engine/task/Task.h"

namespace Runtime {

struct PlayerLootingData;
struct PlayerSegmentData;

/// Quests of the first days. Each day on which the player is seen opens one more; all of them count from the start.
/// It never saves.
class PlayerOnboardQuestOperation : public engine::Shared {
public:
    PlayerOnboardQuestOperation(engine::Ref<PlayerSegmentData> data, engine::Ref<PlayerLootingData> lootingData);

    bool CheckAndInit();                 ///< true when this call has started them
    engine::Task<> InitOnboardQuests();  ///< once a run
    bool IsInitedOnboardQuest() const;
    void CheckAndInitNextDay();
    int CurrentLoginStreak() const;     ///< it grows beyond the last day
    double GetRemainTimeToEnd() const;  ///< negative after it

    QuestBook GetQuestsOfDay(int dayId) const;
    /// Records the claim and pays its point. The quest's own rewards are the caller's matter.
    void ClaimOnboardQuest(int dayId, const QuestConfigItem& item, int level);
    bool CanClaimOnboardQuestByDay(int dayId) const;
    bool CanClaimAnyOnboardQuest() const;
    int GetTheDayIndexShouldDisplay() const;  ///< from 0: the first with something to claim, else the newest
    int GetTotalNumberOfTasksAvailable() const;

    bool IsClaimedQuestMilestone(int rewardId) const;
    bool CanClaimQuestMilestone(int id) const;
    bool CanClaimAnyQuestMilestone() const;
    void ClaimQuestMilestone(int rewardId);  ///< only records it

    // Each checks, records and grants, and answers what the player got.
    ResourceRows PayQuest(int dayId, const QuestConfigItem& item);
    ResourceRows PayMilestone(int id);
    ResourceRows ClaimAllRewards();  ///< the quests first, so that their points count

    void CheatNextDay();

private:
    void SetUpDays();

    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerLootingData> _lootingData;
    bool _isInitedTask = false;  ///< in this run
};

}  // namespace Runtime
