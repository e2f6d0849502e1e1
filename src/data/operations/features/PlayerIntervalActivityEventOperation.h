#pragma once
#include <optional>

#include "core/resources/ResourceData.h"
#include "core/types/Products.h"
#include "data/operations/MilestonePair.h"
#include "engine/base/Ref.h"
#include "engine/time/DateTime.h"

namespace Runtime {

class PlayerTrackingOperation;
struct IntervalActivityEventConfigItem;
struct IntervalActivityMilestoneEventConfigItem;
struct PlayerIntervalActivityEventData;
struct PlayerSegmentData;
struct PlayerWorldData;

/// Short events in which stalls drop coins. The main game (`isTycoon`) and the event world each have their own. It
/// neither grants nor saves, and what it refuses goes to the log. Times are seconds, never below 0.
class PlayerIntervalActivityEventOperation : public engine::Shared {
public:
    using Milestone = IntervalActivityMilestoneEventConfigItem;
    struct Start {
        bool isTriggered = false;  ///< by this call
        bool isActive = false;
    };

    PlayerIntervalActivityEventOperation(engine::Ref<PlayerSegmentData> data, engine::Ref<PlayerWorldData> worldData,
                                         engine::Ref<PlayerTrackingOperation> trackingOperation);

    /// The very first one starts while the feature is still locked, and may run out unseen. One that belongs to a
    /// season which is still waited for runs from that one's `start` on.
    Start TryTriggerEvent(int dataId, bool isTycoon, engine::DateTime start = {});
    void ClearEventData(bool isTycoon);
    engine::Ref<PlayerIntervalActivityEventData> GetEventData(bool isTycoon) const;  ///< none before the first
    const IntervalActivityEventConfigItem& GetConfig(bool isTycoon) const;           ///< of that one, else zeros
    bool IsEventActive(bool isTycoon) const;
    double GetRemainingTime(bool isTycoon) const;
    double GetCooldownRemainingTime(bool isTycoon) const;

    bool CanUnlockPremium(bool isTycoon) const { return IsEventActive(isTycoon) && !IsPremiumUnlocked(isTycoon); }
    bool UnlockPremium(bool isTycoon);  ///< true for the event that runs; else it is kept for the next
    bool IsPremiumUnlocked(bool isTycoon) const;
    IAPProductId GetPremiumIAPProductId(bool isTycoon) const;

    int64_t GetCurrentPoints(bool isTycoon) const;
    const std::vector<Milestone>& GetMilestones(bool isTycoon) const;
    MilestonePair<Milestone> GetCurrentMileStoneId(bool isTycoon) const;
    bool IsMilestoneClaimed(bool isTycoon, int milestoneId, bool isPremium) const;
    bool CanClaimMilestone(bool isTycoon, int milestoneId, bool isPremium) const;
    /// Records the claim and answers what to grant; none when it is refused.
    std::optional<ResourceRows> ClaimMilestone(bool isTycoon, int milestoneId, bool isPremium);
    bool CanClaimAnyReward(bool isTycoon) const;

private:
    engine::Ref<PlayerIntervalActivityEventData>& Record(bool isTycoon) const;
    double SecondsToEnd(bool isTycoon) const;  ///< negative after it
    bool IsUnlocked() const;
    int GetTypeId(const IntervalActivityEventConfigItem& row) const;

    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerWorldData> _worldData;
    engine::Ref<PlayerTrackingOperation> _trackingOperation;
};

}  // namespace Runtime
