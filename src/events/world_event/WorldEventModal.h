#pragma once
// What the windows of a world event share. For sources only.
#include "app/ui/Window.h"
#include "events/world_event/WorldEventWindowData.h"
#include "features/quests/RewardWindow.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/timers/events/WorldEventTimer.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {

PlayerWorldEventOperation& HeldEvent();  ///< fails without one, so that no window opens
std::string InEventGreen(const std::string& time);

/// A window that tells how long the event still runs.
struct WorldEventModal : BaseModal<EmptyModalData>, IWorldEventUI {
    Ref<Text> _remainTimeText;
    Ref<Button> _closeBtn;

    void FollowEvent();
    void SetupWorldEventVisual(bool, bool) override {}
    void UpdateWorldEventVisual(double remainTime) override;
    void UpdateWorldEventVisualWaitingNextEvent(double) override {}

    FIELDS_AND_BASE(WorldEventModal, BaseModal, _remainTimeText, _closeBtn)
};

}  // namespace Runtime
