#pragma once
#include <cstdint>

#include "core/types/Events.h"

namespace Runtime {

// On EventRushScope.

/// A rush season of RushType started or finished.
struct UpdateEventRushSeasonMessage {
    RushEventType RushType{};
    bool IsFinished = false;
    bool IsStarted = false;
};

/// The rush shop was reset.
struct ResetEventRushShopMessage {};

/// Rush rank rewards changed.
struct UpdatedEventRushRankRewardsMessage {};

/// The tournament rank order changed.
struct IntervalTournamentUpdatedRankOrderMessage {};

/// The previous tournament's rewards changed.
struct TournamentUpdatePreviousEventRewardStateMessage {};

/// The current world event changed.
struct UpdatedCurrentWorldEventMessage {};

/// A mini event's daily or start rewards changed.
struct UpdateMiniEventDailyRewardMessage {
    Runtime::EventId EventId{};
};

/// A mini event's rank rewards changed.
struct UpdateMiniEventRankRewardsMessage {
    Runtime::EventId EventId{};
};

/// A mini event's watch-ads state changed.
struct UpdateMiniEventWatchAdsStateMessage {
    Runtime::EventId EventId{};
};

/// A lucky-wheel milestone changed.
struct UpdatedMiniEventLuckyWheelMilestoneMessage {
    Runtime::EventId EventId{};
};

/// Switch the mini-event window to tab TabIndex.
struct ChangeTabUIMiniEventMessage {
    int32_t TabIndex = 0;
};

/// The mini-game battle pass changed.
struct UpdatedMiniGameBattlePassMessage {};

/// Show the level-up of slot set SetId.
struct DisplaySlotMachineLevelUpMessage {
    int32_t SetId = 0;
};

struct UpdateSlotMachineProgressStateMessage {};

struct UpdateSlotMachineClaimSetStateMessage {};

struct FinishSlotMachineClaimRewardAfterRolling {};

struct UpdateBoatBreakerProgressStateMessage {};

struct UpdateBoatClaimStateMessage {};

struct UpdateBoatBreakerUIMessage {};

struct UpdateEasterEggProgressStateMessage {};

struct UpdateEasterEggClaimSetStateMessage {};

struct UpdateEasterEggRollTypeMessage {};

struct FinishEasterEggJumpMessage {};

struct UpdateZombieHuntProgressStateMessage {};

struct UpdateZombieHuntBuffMessage {};

}  // namespace Runtime
