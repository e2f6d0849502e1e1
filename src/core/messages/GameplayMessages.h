#pragma once
#include <cstdint>

#include "core/types/Actors.h"
#include "core/types/Resources.h"
#include "engine/base/Ref.h"

namespace Runtime {

class Character;
class EventOfferStall;
class NewBox;
class PetMergeControl;
class PetMergeControlData;
class Stall;
class TipPoint;

// On GameplayScope.

/// The player's data is initialised: when it is loaded, and again once his language and settings apply.
struct FinishedInitPlayerDataMessage {};

/// The stage is prepared.
struct FinishedPrepareStageMessage {};

/// The event-offer map is prepared.
struct FinishedPrepareEventOfferMessage {};

/// A stage transition is prepared.
struct FinishedPrepareStageTransitionMessage {};

/// Start the stage.
struct StartStageMessage {};

/// The stage starts after the set-up tutorial.
struct StartStageAfterFinishedSetupTut {};

/// Move to world WorldId, stage StageId from world CurrentWorldId.
struct ChangeStageMessage {
    int32_t CurrentWorldId = 0;
    int32_t WorldId = 0;
    int32_t StageId = 0;
    bool ChangeWorld = false;
    bool ShouldApplyStartData = false;
};

/// Enter (Entering true) or leave the event-offer mode.
struct ChangeToEventOfferMessage {
    bool Entering = false;
};

/// The stage-reward mode starts.
struct StartGameplayReceiveStageRewardModeMessage {};

/// Present the end-of-map tutorial.
struct ShouldPresentEndMapTutMessage {};

/// The favourite food changed.
struct UpdateSelectFavoriteFoodMessage {};

/// The stage's kill target changed (IsFinished when defeated).
struct UpdatedCurrentKillTargetMessage {
    bool IsFinished = false;
};

/// A tip appeared at TipPoint.
struct GenerateTipMessage {
    engine::Ref<Runtime::TipPoint> TipPoint;
};

// On StallScope.

/// A stall was tapped.
struct StallClickMessage {
    engine::Ref<Runtime::Stall> Stall;
};

/// An event-offer stall was tapped.
struct EventOfferStallClikcMessage {
    engine::Ref<EventOfferStall> Stall;
};

/// A new machine box was placed.
struct InitializedNewBoxMessage {
    engine::Ref<Runtime::NewBox> NewBox;
};

/// A staff member (or the invited helper, an extra worker) appeared, with Priority.
struct NewStaffMessage {
    engine::Ref<Character> Staff;
    bool Priority = false;
};

/// A tycoon pet changed (hatched, merged, equipped, unequipped).
struct UpdatedPetMessage {
    int64_t Uid = 0;
    int32_t Id = 0;
    bool Equipped = false;
    bool Unequipped = false;
    bool Hatched = false;
    bool Merged = false;
    Runtime::RarityType RarityType{};
    PetPositionType PositionType{};
};

/// A pet was selected or deselected for merging.
struct OnToggleSelectPetMergeMessage {
    engine::Ref<PetMergeControlData> Data;
    engine::Ref<Runtime::PetMergeControl> PetMergeControl;
};

/// The number of pets changed.
struct ChangePetsNumberMessage {};

// On LoopOfferAdsScope.

struct TriggeredExtraWorkerMessage {};

struct FinishedExtraWorkerMessage {};

struct TriggeredProductiveMessage {};

// On InviteHelperScope.

struct TriggeredInviteHelperMessage {};

struct InviteHelperStartInviteMessage {};

struct InviteHelperStartExtendInviteMessage {};

struct InviteHelperDeclineExtendInviteMessage {};

struct RemoveHelperMessage {};

}  // namespace Runtime
