#pragma once
#include <optional>

#include "data/operations/MilestonePair.h"
#include "data/operations/QuestBook.h"
#include "data/operations/TriggerAnswer.h"
#include "engine/task/Task.h"

namespace Runtime {

class PlayerResourceOperation;
class PlayerTrackingOperation;
struct AchievementMilestoneConfigItem;
struct PlayerSegmentData;

/// Achievements that never end. They count from the first run; each pays a point, and points reach milestones, which
/// are claimed in their order. Rewards are granted by the caller.
class PlayerLifeTimeAchievementOperation : public engine::Shared {
public:
    PlayerLifeTimeAchievementOperation(engine::Ref<PlayerSegmentData> data,
                                       engine::Ref<PlayerResourceOperation> resourceOperation,
                                       engine::Ref<PlayerTrackingOperation> trackingOperation);

    engine::Task<> InitQuests();  ///< once a run
    TriggerAnswer CheckAndTriggerAchievement();

    QuestBook GetQuests() const;
    bool CanClaimAnyQuest() const { return GetQuests().CanClaimAny(); }
    void ClaimQuest(const QuestConfigItem& questConfig, int level);  ///< ask the book first

    void AddAchievementPoint(int amount);
    int64_t GetAchievementPoints() const;

    const std::vector<AchievementMilestoneConfigItem>& GetMilestones() const;
    int GetCurrentClaimedMilestone() const;
    MilestonePair<AchievementMilestoneConfigItem> GetCurrentMilestoneProgress() const;  ///< by claims, not by points
    bool CanClaimMilestone(int milestoneId) const;
    bool CanClaimAnyMilestone() const { return CanClaimMilestone(GetCurrentClaimedMilestone() + 1); }
    std::optional<ResourceRows> ClaimMilestone(int milestoneId);  ///< what to grant; none when it is refused

    bool HasAnyNotification() const { return CanClaimAnyQuest() || CanClaimAnyMilestone(); }

private:
    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerResourceOperation> _resourceOperation;
    engine::Ref<PlayerTrackingOperation> _trackingOperation;
    bool _isInitedQuests = false;  ///< in this run
};

}  // namespace Runtime
