#pragma once
#include "app/ui/WindowData.h"
#include "core/types/Events.h"

namespace Runtime {

struct MiniEventUIConstants {
    static constexpr int GAME_TAB_INDEX = 0;
    static constexpr int LUCKY_WHEEL_TAB_INDEX = 1;
    static constexpr int BATTLE_PASS_TAB_INDEX = 2;
    static constexpr int QUEST_TAB_INDEX = 3;
    static constexpr int REWARD_TAB_INDEX = 4;
};

/// The tab that a mini event's window opens on.
struct MiniEventSheetContainerModalData : IModalData {
    explicit MiniEventSheetContainerModalData(int showIndex) : showIndex(showIndex) {}
    int showIndex;
};

/// The event whose last season still owes its rank rewards.
struct MiniGameLeaderboardReceiveRewardsModalData : IModalData {
    explicit MiniGameLeaderboardReceiveRewardsModalData(EventId eventId) : eventId(eventId) {}
    EventId eventId;
};

/// The event that a shared tab, the leaderboard or the wheel's chances are shown for.
struct MiniEventData : IModalData {
    explicit MiniEventData(EventId eventId) : eventId(eventId) {}
    EventId eventId;
};

}  // namespace Runtime
