#include "play/player/habits/Habit.h"

namespace Runtime {

static const Habits settings{
    {ModalIds::SAVE_LOAD, "_loginWithGoogleButton", Habit::Never},  // stays a guest
};

}  // namespace Runtime
