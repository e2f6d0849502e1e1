#include "play/player/habits/Habit.h"

namespace Runtime {

// What lasts comes first; more boxes than those that were earned are for what is left.
static const Habits gems{
    {ScreenIds::HOME, "_homeGachaItemControl/_clickButton"},
    {ModalIds::CHEST_STORAGE, "_openAllButton"},
    {ModalIds::CHEST_STORAGE, "_openOnceButton"},
    {ModalIds::VAULT, "_upgradeButton"},
    {ModalIds::LIFETIME_BATTLE_PASS, "_claimMilestoneRewardButton",
     [] { return Sees("ui-sheet-lifetime-achievement/_canClaim"); }},
    {ModalIds::LOOTING_BOX_LEVEL_INFO, "_upgradeButton"},
    {ModalIds::SHOP, "ui-sheet-shop-gacha/_buyBtn", [] { return Owns(MoneyType::Gem, 600); }},
};

}  // namespace Runtime
