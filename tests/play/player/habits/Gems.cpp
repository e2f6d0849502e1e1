#include "play/player/habits/Habit.h"

namespace Runtime {

// What lasts comes first; boxes are for what is left.
static const Habits gems{
    {ModalIds::VAULT, "_upgradeButton"},
    {ModalIds::LOOTING_BOX_LEVEL_INFO, "_upgradeButton"},
    {ModalIds::SHOP, "ui-sheet-shop-gacha/_buyBtn", [] { return Owns(MoneyType::Gem, 600); }},
};

}  // namespace Runtime
