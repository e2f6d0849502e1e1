/*
 * Habits for the looting collections: when to open chests, feed, equip and make room. A row can
 * have two tests, one for the moment and one for the very object that would be tapped. Swapping
 * takes two taps: the equip button when it shows a better mark, and then, while the window asks
 * for a place, the one that holds what is worth least. The tests keep no state; they read the save
 * and the screen each time.
 */
#include "core/config/DataConfigManager.h"
#include "core/tables/looting/LootingRarityPetConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/tables/looting/LootingZombieRarityConfig.h"
#include "core/util/CharacterLootingConstant.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "looting/ui/collections/pets/LootingPetParts.h"
#include "play/player/habits/Habit.h"

namespace Runtime {

/// One at its top level takes no food.
static bool CanPetGrow() {
    // No pet at all counts as room to grow. At a top level of 10, a pet at 9 still passes and one
    // at 10 doesn't.
    const auto pet = Get<SaveLoadManager>().PlayerLootingOperation->GetEquippedLootingPetData();
    return !pet || pet->Level < StepOf(*pet).maxLevel;
}

/// Can grow, or is better than one in use.
static bool IsZombieWanted(const engine::Object& cell) {
    // One of the two marks is enough, and the first one found ends the search.
    return cell.visitBelow(false, [&](const engine::Object& part) {
        return part.name() == "_levelUpBadge" || part.name() == "_betterMark";
    });
}

static PlayerLootingOperation& Collected() { return *Get<SaveLoadManager>().PlayerLootingOperation; }

/// Whether this place, the n-th of its row, holds what is worth least. That makes room for something better.
static bool IsLeast(const engine::Object& place, int places, float (*worthAt)(uint8_t place)) {
    // The place is the index among its siblings, so the row must hold its places from index 0 on.
    // Equals don't beat each other: with worths of 30, 10 and 10, both the second and the third
    // pass, and the first doesn't.
    for (int other = 0; other < places; ++other)
        if (worthAt(uint8_t(other)) < worthAt(uint8_t(place.siblingIndex()))) return false;
    return true;
}

static bool IsWeakestTactical(const engine::Object& slot) {
    return IsLeast(slot, CharacterLootingConstant::TACTICAL_EQUIPMENT_SLOTS_COUNT, [](uint8_t place) {
        // An empty place is worth 0, so it is filled before an item with any positive effect is
        // given up.
        const auto item = Collected().TryGetEquippedLootingTacticalEquipmentData(place);
        const auto table = Get<DataConfigManager>().GetData<LootingTacticalEquipmentConfig>();
        return item ? table->GetData(item->Id).GetInUsedStatEffect(item->Level) : 0;
    });
}

static bool IsWeakestZombie(const engine::Object& slot) {
    // The number of places comes from the save, so only those that can be used are compared.
    return IsLeast(slot, Collected().GetMaxZombieSlotCanEquipped(), [](uint8_t place) {
        const auto zombie = Collected().TryGetEquippedLootingZombiePetData(place);
        const auto table = Get<DataConfigManager>().GetData<LootingZombieRarityConfig>();
        // Zombies are compared by the health that their rarity has at their level, not by the
        // level alone: a low one of a better kind can be worth more.
        return zombie ? table->GetData(zombie->RarityType).GetHealth(zombie->Level) : 0;
    });
}

/// The best come first.
static bool IsBestPetAndIdle(const engine::Object& cell) {
    // If the best pet is already in use or selected, no other is tapped in its stead.
    return cell.siblingIndex() == 0 && !cell.visitBelow(false, [](const engine::Object& part) {
        return part.name() == "_inUseMark" || part.name() == "_selectedMark";
    });
}

// The chests' buy buttons are pressed only while there are fewer tickets than the number beside
// them, 5 or 15. Never on the sell button keeps it from being tapped, however inviting it looks.
static const Habits collections{
    {ModalIds::LOOTING_GAME, "_openPetButton", [] { return Owns(MoneyType::PetBone, 100) && CanPetGrow(); }},
    {ModalIds::LOOTING_PET, "ui-control-looting-pet", Habit::Always, IsBestPetAndIdle},
    {ModalIds::LOOTING_PET_CHEST, "_chestCards[0]/_buyBtn", [] { return !Owns(MoneyType::PetTicket, 5); }},
    {ModalIds::LOOTING_PET_CHEST, "_chestCards[1]/_buyBtn", [] { return !Owns(MoneyType::PetTicket, 15); }},
    {ModalIds::LOOTING_TACTICAL_EQUIPMENT, "_equipButton", [] { return Sees("_equipButton/_betterMark"); }},
    {ModalIds::LOOTING_TACTICAL_EQUIPMENT, "_equipmentInUsedControls",
     [] { return Sees("_stopSwitchingItemSupportedButton"); }, IsWeakestTactical},
    {ModalIds::LOOTING_ZOMBIE_COLLECTION, "_listEquippedCharacter", [] { return Sees("_switchBackground"); },
     IsWeakestZombie},
    {ModalIds::LOOTING_ZOMBIE_COLLECTION, "_scroller/ui-control-looting-zombie-character-item", Habit::Always,
     IsZombieWanted},
    {ModalIds::LOOTING_ZOMBIE_INFO, "_equipButton", [] { return Sees("_equipButton/_betterMark"); }},
    {ModalIds::LOOTING_ZOMBIE_INFO, "_sellButton", Habit::Never},
    {ModalIds::LOOTING_FLAG_INFO, "_unlockButton"},
};

}  // namespace Runtime
