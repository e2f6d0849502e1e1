/*
 * Habits for the arena's windows: which buttons to press there, and against whom. A fight is
 * picked only where the opponent's power is shown in a colour with more green than red.
 */
#include "engine/graphics/Text.h"
#include "play/player/habits/Habit.h"
#include "pvp/ui/PVPPlayerCells.h"

namespace Runtime {

/// His power stands there in green.
static bool IsWeaker(const engine::Object& fightButton) {
    // Without an opponent's block beside the button there is no fight.
    const engine::Ref<PVPPlayerBlock> opponent = fightButton.parent()->findBelow<PVPPlayerBlock>();
    return opponent && opponent->_combatPowerText->colour().g > opponent->_combatPowerText->colour().r;
}

static const Habits arena{
    {ModalIds::PVP_ARENA_GAME, "_fightButton", Habit::Always, IsWeaker},
    {ModalIds::PVP_ARENA_FIGHT_PLAYER_INFO, "_fightButton"},
    {ModalIds::PVP_ARENA_BATTLE, ""},
};

}  // namespace Runtime
