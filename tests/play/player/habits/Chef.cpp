#include "play/player/habits/Habit.h"

namespace Runtime {

/// The best of a kind comes first.
static bool IsBestAndNotWorn(const engine::Object& cellButton) {
    const engine::Object& cell = *cellButton.parent();
    return cell.siblingIndex() == 0 && !cell.find("_inUseMark")->active();
}

static bool IsFirst(const engine::Object& cellButton) { return cellButton.parent()->siblingIndex() == 0; }

// His costumes, and the pets that walk beside him.
static const Habits chef{
    {ScreenIds::HOME, "character/_entryBtn", [] { return Owns(MoneyType::PetFood, 50); }},
    {ModalIds::CHARACTER, "_equipmentButton", Habit::Always, IsBestAndNotWorn},
    {ModalIds::CHARACTER, "_petsButton", [] { return Owns(MoneyType::PetFood); }},
    {"ui-modal-pets", "ui-sheet-pet/_clickButton", Habit::Always, IsFirst},
    {"ui-modal-pet-info", "_feedButton", Habit::Never},  // bite by bite
    {"ui-modal-pet-info", "_maxFeedButton"},
};

}  // namespace Runtime
