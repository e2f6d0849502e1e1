#pragma once
#include "app/ui/WindowData.h"
#include "core/types/Events.h"

namespace Runtime {

/// The tab that a mini event's window opens on: 0 game, 1 lucky wheel, 2 pass, 3 quests, 4 rewards.
struct MiniEventSheetContainerModalData : IModalData {
    explicit MiniEventSheetContainerModalData(int showIndex) : showIndex(showIndex) {}
    int showIndex;
};

/// The event whose last season still owes its rank rewards.
struct MiniGameLeaderboardReceiveRewardsModalData : IModalData {
    explicit MiniGameLeaderboardReceiveRewardsModalData(EventId eventId) : eventId(eventId) {}
    EventId eventId;
};

}  // namespace Runtime
