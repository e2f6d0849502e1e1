/*
 * Guides the player through looting: whether to fight the boss, loot by hand or by itself, and
 * what to do with the gear that is found. The conditions are asked anew at each call, so they
 * follow the hero's present state.
 */
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "play/player/habits/Habit.h"

namespace Runtime {

static PlayerLootingOperation& Hero() { return *Get<SaveLoadManager>().PlayerLootingOperation; }
static bool IsHeroBusy() { return Get<LootingPVPArenaEntitiesManager>().LootingStateType != LootingStateType::None; }
static bool IsFindBetter() { return Sees("_combatPowerIncreaseIconGameObject"); }
static bool LootsByItself() {
    return Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::AutoLoot);
}

// Equip and drop ask for the same icon, so one of them is due and never both. The entry without a
// control keeps the player here while the hero is busy, but not in auto loot mode.
static const Habits looting{
    {ModalIds::LOOTING_GAME, "_fightEnemyButton", [] { return Hero().CanFightBoss(); }},
    {ModalIds::LOOTING_GAME, "_autoLootButton", [] { return Owns(MoneyType::LootingTicket); }},
    {ModalIds::LOOTING_GAME, "_lootButton", [] { return !LootsByItself(); }},
    {ModalIds::LOOTING_GAME, "", [] { return IsHeroBusy() && !Hero().IsInAutoLootMode; }},
    {ModalIds::LOOTING_FIGHT_BOSS_INFO, "_fightButton"},
    {ModalIds::LOOTING_AUTO_LOOT_SETTINGS, "_morePowerAndAllSelectedSettingsToggle"},  // else it stops at each crate
    {ModalIds::LOOTING_EQUIPMENT_REWARD, "_equipNewEquipmentButton", IsFindBetter},
    {ModalIds::LOOTING_EQUIPMENT_REWARD, "_dropNewEquipmentButton", [] { return !IsFindBetter(); }},
};

}  // namespace Runtime
