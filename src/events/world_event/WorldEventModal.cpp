/*
 * Gives the windows of a world event their common parts: access to the held event, the close
 * button and the line that counts down.
 */
#include "events/world_event/WorldEventModal.h"

#include <stdexcept>

namespace Runtime {

PlayerWorldEventOperation& HeldEvent() {
    const auto& event = Get<GameplayManager>().WorldEventOperation;
    if (!event) throw std::logic_error("there is no world event");
    return *event;
}

std::string InEventGreen(const std::string& time) { return InColor("countdown", time); }

void WorldEventModal::FollowEvent() {
    // Stands before HeldEvent, which throws when no event is held and so ends this method without
    // a timer.
    UIExtensions::SetClickListener(_closeBtn, [] { Close(); });
    RewardWindow::FollowTimer(this, Get<GameplayManager>().TryGetWorldEventTimer(HeldEvent().EventId()));
}

void WorldEventModal::UpdateWorldEventVisual(double remainTime) {
    _remainTimeText->setText(
        formatText(Words(LocalizeKeys::KEY_EVENT_END_IN), InEventGreen(RewardWindow::TimeLeft(remainTime))));
}

}  // namespace Runtime
