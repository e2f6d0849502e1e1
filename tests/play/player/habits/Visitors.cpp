#include "engine/controls/Clickable.h"
#include "play/player/habits/Habit.h"

namespace Runtime {

/// Opened last, it pays most.
static bool IsBestFood(const engine::Object& cell) {
    const auto isOpen = [](const engine::Ref<engine::Object>& food) {
        return food->get<engine::Clickable>()->interactable;
    };
    const std::vector<engine::Ref<engine::Object>>& foods = cell.parent()->children();
    return &cell == std::find_if(foods.rbegin(), foods.rend(), isOpen)->raw();
}

static bool IsFoodWanted() {
    return Sees("ui-modal-select-favorite-item/_inactiveGroup") &&
           !Sees("ui-modal-select-favorite-item/_selectedObject");
}

// What comes and goes on the home screen, and what guests should like best.
static const Habits visitors{
    {ScreenIds::HOME, "_investorItemControl/_visual", WantsAd},
    {ScreenIds::HOME, "_loopAdsOfferItemControl/_visual", WantsAd},
    {ScreenIds::HOME, "_tournamentItemControl/_clickButton"},
    {ModalIds::INTERVAL_ACTIVITY_EVENT, "_activateButton", Habit::Never},  // sells its pass
    {ModalIds::HIDDEN_STASH, "_selectOptionButtons",
     [] { return Sees("ui-modal-hidden-stash/_selectOptionEmptyObject"); }},
    {ModalIds::INVITE_HELPER_SELECTION, "_freeButton", [] { return !WantsAd(); }},  // better ones come for an ad
    {ModalIds::SELECT_FAVORITE_ITEM, ControlIds::SELECT_FAVORITE_ITEM, IsFoodWanted, IsBestFood},
};

}  // namespace Runtime
