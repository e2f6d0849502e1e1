#include "play/player/habits/Habit.h"

namespace Runtime {

static const Habits miniEvents{
    {"ui-modal-easter-egg", "_skipAnimation"},
};

}  // namespace Runtime
