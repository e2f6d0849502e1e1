#pragma once
#include <cstdint>

namespace Runtime {

// Of achievements and the activity event, on DataScope. `IsTycoon`: the main game's event, not the event world's.

struct LifeTimeAchievementQuestClaimedMessage {
    int32_t QuestId = 0;
    int32_t Level = 0;
};

struct LifeTimeAchievementPointChangedMessage {
    int64_t TotalPoints = 0;
};

struct IntervalActivityEventTriggeredMessage {
    int32_t DataId = 0;
    bool IsTycoon = false;
};

/// Not for one that ended while the game was closed.
struct IntervalActivityEventEndedMessage {
    bool IsTycoon = false;
};

struct IntervalActivityEventPremiumUnlockedMessage {
    int32_t DataId = 0;
    bool IsTycoon = false;
};

struct IntervalActivityEventMilestoneClaimedMessage {
    int32_t DataId = 0;
    int32_t MilestoneId = 0;
    bool IsPremium = false;
    bool IsTycoon = false;
};

}  // namespace Runtime
