/*
 * Lets EventVisit decide about the event: its IsRested makes the two ways in due, its
 * HasWorkedEnough the two ways out.
 */
#include "play/player/EventVisit.h"

#include "play/player/habits/Habit.h"

namespace Runtime {

static const Habits eventVisit{
    {ScreenIds::HOME, "_eventOfferItemControl/_clickButton", EventVisit::IsRested},
    {ScreenIds::HOME_EVENT_OFFER, "_eventOfferExitButton", EventVisit::HasWorkedEnough},
    {ModalIds::EVENT_OFFER_GATE, "_enterButton", EventVisit::IsRested},
    {ModalIds::EVENT_OFFER_GATE, "_exitButton", EventVisit::HasWorkedEnough},
};

}  // namespace Runtime
