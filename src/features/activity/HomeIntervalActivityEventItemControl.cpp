/*
 * Shows an activity event on a home screen with its time, progress and claim mark, and opens its
 * window on a tap. Points may already include coins that are still flying, so a starting flight
 * adds to a waiting amount that the progress text leaves out, and each landing takes its part off
 * again. Initialize resets that count before it follows the view, and Deinitialize stops
 * following.
 */
#include "features/activity/HomeIntervalActivityEventItemControl.h"

#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/TweenAnimation.h"
#include "features/activity/ActivityView.h"
#include "features/activity/IntervalActivityModalData.h"
#include "features/quests/RewardWindow.h"
#include "ui/effects/ButtonMarks.h"

namespace Runtime {

COMPONENT(HomeIntervalActivityEventItemControl);

void HomeIntervalActivityEventItemControl::describe(engine::Fields<HomeIntervalActivityEventItemControl>& f) {
    FIELD_LIST(HomeIntervalActivityEventItemControl, _isTycoon, _moneyType, _view, _clickButton, _remainTimeText,
               _currentProgressText, _targetTransform, _visual, _canClaim, _bonusAnimation)
}

void HomeIntervalActivityEventItemControl::Initialize() {
    _waitingValue = _flights = 0;
    UIExtensions::SetClickListener(_clickButton, [this] {
        OpenModal(ModalIds::INTERVAL_ACTIVITY_EVENT, make<IntervalActivityModalData>(_isTycoon));
    });
    const auto redraw = [this] { UpdateUI(); };
    const auto time = [this](double left) { Deadline::Show(*_remainTimeText, std::max(left, 0.0)); };
    _view->Follow(_isTycoon, {redraw, redraw, time});
}

void HomeIntervalActivityEventItemControl::Deinitialize() { _view->Stop(); }

void HomeIntervalActivityEventItemControl::UpdateUI() {
    _visual->setActive(ActivityEvents().IsEventActive(_isTycoon));
    _canClaim->setActive(ActivityEvents().CanClaimAnyReward(_isTycoon));
    _currentProgressText->setText(_view->Step(_waitingValue).Text());
}

void HomeIntervalActivityEventItemControl::StartWaitingParticle(const BigInt& value) {
    ++_flights;
    _waitingValue += value.toInt64();
    UpdateUI();
}

void HomeIntervalActivityEventItemControl::TriggerWhenAnyParticleFinished(const BigInt& bonusValue) {
    _bonusAnimation->restart();
    // Held at 0 or above: a landing after the reset, or one larger than announced, would otherwise
    // push the text above the real points.
    _waitingValue = std::max<int64_t>(_waitingValue - bonusValue.toInt64(), 0);
    UpdateUI();
}

/// A flight may stop before all of it has landed.
void HomeIntervalActivityEventItemControl::TriggerWhenParticleStop() {
    // With flights of 30 and 20 under way, the first stop only lowers the count to 1. The second
    // clears what is left, even if just 40 have landed, so no remainder holds the progress back
    // for good.
    if (--_flights > 0) return;
    _waitingValue = _flights = 0;
    UpdateUI();
}

}  // namespace Runtime
