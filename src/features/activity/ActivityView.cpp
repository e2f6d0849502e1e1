/*
 * Keeps a widget up to date with one of the two activity events. Follow subscribes to the coin's
 * balance, to claims and to premium, then attaches to the timer of the chosen event. Whatever
 * arrives ends in one of the three Drawing callbacks, so the owner only has to say how it draws.
 */
#include "features/activity/ActivityView.h"

#include "app/launch/GameManager.h"
#include "core/messages/ProgressMessages.h"
#include "core/tables/features/IntervalActivityEventConfig.h"
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "features/quests/RewardWindow.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

PlayerIntervalActivityEventOperation& ActivityEvents() {
    return *Get<SaveLoadManager>().PlayerIntervalActivityEventOperation;
}

COMPONENT(ActivityView);

void ActivityView::Follow(bool isTycoon, Drawing drawing) {
    BeginLife();
    _isTycoon = isTycoon;
    // Stored before any subscription or timer can use it. All three functions must be set, as they
    // are called without a check.
    _drawing = std::move(drawing);
    Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
        if (message.ResourceId == ActivityEvents().GetConfig(_isTycoon).milestoneMoneyType) _drawing.changed();
    });
    Listen<IntervalActivityEventMilestoneClaimedMessage>(DataScope{}, [this] { _drawing.changed(); });
    Listen<IntervalActivityEventPremiumUnlockedMessage>(DataScope{}, [this] { _drawing.changed(); });
    if (isTycoon)
        RewardWindow::FollowTimer(this, Get<GameManager>().IntervalActivityTimer);
    else
        RewardWindow::FollowTimer(this, Get<GameplayManager>().EventOfferTimer());
}

// With 130 points, 20 of them in flight, and milestones at 100 and 200, the step stands at 110
// between 100 and 200.
MilestoneStep ActivityView::Step(int64_t inFlight) const {
    const auto [previous, current] = ActivityEvents().GetCurrentMileStoneId(_isTycoon);
    return {ActivityEvents().GetCurrentPoints(_isTycoon) - inFlight, previous.milestoneRequired,
            current.milestoneRequired};
}

}  // namespace Runtime
