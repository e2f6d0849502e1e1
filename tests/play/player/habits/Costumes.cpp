#include "play/player/habits/Habit.h"

namespace Runtime {

/// The best of a kind comes first.
static bool IsBestAndNotWorn(const engine::Object& cellButton) {
    const engine::Object& cell = *cellButton.parent();
    return cell.siblingIndex() == 0 && !cell.find("_inUseMark")->active();
}

static const Habits costumes{
    {ModalIds::CHARACTER, "_equipmentButton", Habit::Always, IsBestAndNotWorn},
};

}  // namespace Runtime
