#include "play/player/habits/Habit.h"

namespace Runtime {

static const Habits miniEvents{
    {"ui-modal-easter-egg", "_skipAnimation"},
    {"ui-modal-slot-machine", "_claimBlackMaskButton"},
    {"ui-modal-rush-event-gate", "_toggles[2]", [] { return Owns(MoneyType::RushEventCoin, 300); }},
};

}  // namespace Runtime
