#pragma once
#include <cstdint>

#include "engine/base/List.h"
#include "engine/base/Ref.h"
#include "engine/number/BigInt.h"

namespace Runtime {

class EventOfferStall;

// On EventOfferScope.

/// A manager was added, levelled (LevelUp) or automated (Automated).
struct EventOfferUpdatedManagerMessage {
    int32_t ManagerId = 0;
    bool LevelUp = false;
    bool Automated = false;
};

/// A renovation was added or levelled.
struct EventOfferUpdatedRenovateMessage {
    int32_t RenovateId = 0;
};

/// A stall was automated.
struct EventOfferUpdatedAutomateMessage {
    int32_t StallId = 0;
};

/// A stall's held gold was collected.
struct FinishedEventOfferProcessingMessage {
    engine::Ref<EventOfferStall> Stall;
};

/// Start the boost-profit tutorial for the stalls TargetIds with the multiplier MultiplyValue.
struct EventOfferTriggerTutBoostProfitMessage {
    engine::BigInt MultiplyValue;
    engine::List<int32_t> TargetIds;
};

/// Start the automate tutorial for TargetId.
struct EventOfferTriggerTutAutomateMessage {
    int32_t TargetId = 0;
};

/// The mode was entered.
struct EnterEventOfferMessage {};

/// The mode was left.
struct ExitEventOffMessage {};

/// The event-offer stage changed.
struct ChangeStageEventOfferMessage {};

/// New stage rewards.
struct EventOfferHaveNewStageRewardsMessage {};

/// The mini-game discount changed.
struct EventOfferMiniGameDiscountUpdateMessage {};

/// The mini-game rank changed.
struct EventOfferMiniGameRankUpdateMessage {};

/// The next-stage icon arrived.
struct EventOfferNextStageFlyIconReachedTargetMessage {};

/// Fly the next-stage icon.
struct EventOfferTriggerFlyIconMessage {};

/// The unlock-stalls pack changed.
struct EventOfferUnlockStallsPackUpdateMessage {};

/// The previous event's rewards changed.
struct EventOfferUpdatePreviousEventRewardStateMessage {};

/// The watched-ads currency changed (also from its timer).
struct EventOfferUpdateWatchedAdsCurrencyMessage {};

/// The rank order changed.
struct EventOfferUpdatedRankOrderMessage {};

}  // namespace Runtime
