#include "play/player/habits/Habit.h"

namespace Runtime {

static bool IsIdle(const engine::Object& zombie) {
    const engine::Ref<engine::Object> mark = zombie.find("_content/_zombieGroup/_marks/_inUseMark");
    return mark && !mark->activeInScene();
}

static const Habits collections{
    {ModalIds::LOOTING_PET_CHEST, "_chestCards[0]/_buyBtn", [] { return !Owns(MoneyType::PetTicket, 5); }},
    {ModalIds::LOOTING_PET_CHEST, "_chestCards[1]/_buyBtn", [] { return !Owns(MoneyType::PetTicket, 15); }},
    {ModalIds::LOOTING_PET_CHEST, "_chestCards[2]/_buyBtn"},
    {ModalIds::LOOTING_TACTICAL_CHEST, "_smallDrawButton"},
    {ModalIds::LOOTING_ZOMBIE_COLLECTION, "_scroller/ui-control-looting-zombie-character-item", Habit::Always, IsIdle},
    {ModalIds::LOOTING_FLAG_INFO, "_unlockButton"},
};

}  // namespace Runtime
