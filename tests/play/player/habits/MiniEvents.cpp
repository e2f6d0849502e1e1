/*
 * Names what to tap in the small events and when to wait in them. Several entries depend on the
 * event's own currency, so that the player doesn't tap what he can't pay for.
 */
#include "play/player/habits/Habit.h"

namespace Runtime {

// One piece of either currency will do, as Owns asks for 1 by default.
static bool HasArrow() { return Owns(MoneyType::ValentineArrow) || Owns(MoneyType::HarvestPlayCoin); }
static bool IsCovered(const engine::Object& slot) { return slot.find("_questionGameObject")->active(); }

static bool HasDice() { return Owns(MoneyType::PatrickDaySpin) || Owns(MoneyType::IndependenceDaySpin); }
static bool IsDieRolling() { return Sees("_dicePresentingGameObject"); }

// The entries without a control hold the player in the window: in the first event while a die is
// shown, in the zombie gameplay unconditionally.
static const Habits miniEvents{
    {"ui-modal-easter-egg", "_skipAnimation"},
    {"ui-modal-easter-egg", "_tabToggles[0]", HasDice},  // the other tabs are looked at between two rolls
    {"ui-modal-easter-egg", "", IsDieRolling},
    {"ui-modal-easter-egg", "_drawOneButton"},
    {"ui-modal-boat-breaker", "_drawOneButton"},
    {"ui-modal-slot-machine", "_drawOneButton"},
    {"ui-modal-slot-machine", "_claimBlackMaskButton"},
    {"ui-modal-boat-breaker", "_boats"},  // takes what a boat that was found has loaded
    {"ui-modal-boat-breaker", "_slots", HasArrow, IsCovered},
    {ModalIds::ZOMBIE_HUNT_EVENT, "_zoneButtons", [] { return Owns(MoneyType::ZombieHuntTicket, 5); }},
    {ModalIds::ZOMBIE_HUNT_EVENT_ZONE, "_catchButtons"},
    {ModalIds::ZOMBIE_HUNT_GAMEPLAY, "_pauseButton"},
    {ModalIds::ZOMBIE_HUNT_GAMEPLAY, ""},
    {"ui-modal-rush-event-gate", "_toggles[2]", [] { return Owns(MoneyType::RushEventCoin, 300); }},
    {"ui-modal-rush-event-gate", "_buyButton"},
};

}  // namespace Runtime
