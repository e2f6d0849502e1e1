/*
 * Ties the event's entrances, on the home screen and at the gate, to EventMap::IsRested, and both
 * its exits to EventMap::HasWorkedEnough.
 */
#include "play/player/EventMap.h"

#include "play/player/habits/Habit.h"

namespace Runtime {

static const Habits eventMap{
    {ScreenIds::HOME, "_eventOfferItemControl/_clickButton", EventMap::IsRested},
    {ScreenIds::HOME_EVENT_OFFER, "_eventOfferExitButton", EventMap::HasWorkedEnough},
    {ModalIds::EVENT_OFFER_GATE, "_enterButton", EventMap::IsRested},
    {ModalIds::EVENT_OFFER_GATE, "_exitButton", EventMap::HasWorkedEnough},
};

}  // namespace Runtime
