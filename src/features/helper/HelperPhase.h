#pragma once
#include "gameplay/timers/world/StageTimers.h"

namespace Runtime {

enum class HelperPhase { Available, Working, Asking, Waiting };

/// Follows the invitation for what looks the same during an invitation and during its extension.
class HelperPhaseListener : public IInviteHelperUI {
public:
    void EnableInviteHelper() override {}
    void DisableInviteHelper() override {}
    void SetupInviteHelperWhenAvailableToInvite() final { ShowPhase(HelperPhase::Available); }
    void SetupInviteHelperWhenWaitingToAvailable() final { ShowPhase(HelperPhase::Waiting); }
    void SetupInviteHelperWhenInInviteDuration() final { ShowPhase(HelperPhase::Working); }
    void SetupInviteHelperWhenInExtendDuration() final { ShowPhase(HelperPhase::Working); }
    void SetupInviteHelperWhenInAskForExtendDuration() final { ShowPhase(HelperPhase::Asking); }
    void UpdateCurrentInviteHelperTimeRemain(double seconds, bool, bool, bool, bool) final { ShowTimeLeft(seconds); }

protected:
    virtual void ShowPhase(HelperPhase phase) = 0;
    virtual void ShowTimeLeft(double seconds) = 0;  ///< of the work, else until the next invitation
};

}  // namespace Runtime
