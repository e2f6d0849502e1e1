#include "data/operations/characters/PlayerPetOperation.h"
#include "play/player/habits/Habit.h"

namespace Runtime {

/// The best of a kind comes first.
static bool IsBestAndNotWorn(const engine::Object& cellButton) {
    const engine::Object& cell = *cellButton.parent();
    return cell.siblingIndex() == 0 && !cell.find("_inUseMark")->active();
}

static bool IsFirst(const engine::Object& cellButton) { return cellButton.parent()->siblingIndex() == 0; }

static bool HasPetsToMerge() { return Get<SaveLoadManager>().PlayerPetOperation->GetPets().size() >= 3; }

/// The commonest come last; others of its kind follow the first one that was chosen.
static bool IsForMerging(const engine::Object& cellButton) {
    const engine::Object& cell = *cellButton.parent();
    const bool isLast = cell.siblingIndex() + 1 == int(cell.parent()->childCount());
    return Sees("ui-modal-pet-merge/_noMainGroup") ? isLast : !cell.find("_selectedObject")->active();
}

// His costumes, and the pets that walk beside him.
static const Habits chef{
    {ScreenIds::HOME, "character/_entryBtn", [] { return Owns(MoneyType::PetFood, 50); }},
    {ModalIds::CHARACTER, "_equipmentButton", Habit::Always, IsBestAndNotWorn},
    {ModalIds::CHARACTER, "_petsButton", [] { return Owns(MoneyType::PetFood); }},
    {"ui-modal-pets", "ui-sheet-pet/_clickButton", [] { return Owns(MoneyType::PetFood); }, IsFirst},
    {"ui-modal-pets", "_mergeButton", HasPetsToMerge},
    {"ui-modal-pet-merge", "_mergeButton"},
    {"ui-modal-pet-merge", "pick", Habit::Always, IsForMerging},
    {"ui-modal-pet-info", "_feedButton", Habit::Never},  // bite by bite
    {"ui-modal-pet-info", "_maxFeedButton"},
};

}  // namespace Runtime
