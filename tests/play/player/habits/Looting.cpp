#include "play/player/habits/Habit.h"

namespace Runtime {

static const Habits looting{
    {ModalIds::LOOTING_GAME, "_lootButton", [] { return Owns(MoneyType::LootingTicket); }},
    {ModalIds::LOOTING_EQUIPMENT_REWARD, "_equipNewEquipmentButton",
     [] { return Sees("_combatPowerIncreaseIconGameObject"); }},
};

}  // namespace Runtime
