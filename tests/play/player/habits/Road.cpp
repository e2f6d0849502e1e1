#include "play/player/habits/Habit.h"

namespace Runtime {

// From stage to stage, and on to the next world.
static const Habits road{
    {ScreenIds::HOME, "_nextMapItemControl/_clickButton", Habit::Never},  // when nothing else is left to do
    {ScreenIds::HOME, "_upgradesBtn", Habit::Never},                      // for what pays back soonest
    {ModalIds::CURRENT_WORLD, "_goldButton"},
    {ModalIds::CURRENT_WORLD, "_freeButton"},
    {ActivityIds::NEXT_WORLD, "_openButton"},
    {ActivityIds::NEXT_WORLD, "_tapToContinueButton"},
};

}  // namespace Runtime
