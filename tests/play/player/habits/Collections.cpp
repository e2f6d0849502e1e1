#include "core/tables/looting/LootingRarityPetConfig.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "looting/ui/collections/pets/LootingPetParts.h"
#include "play/player/habits/Habit.h"

namespace Runtime {

/// One at its top level takes no food.
static bool CanPetGrow() {
    const auto pet = Get<SaveLoadManager>().PlayerLootingOperation->GetEquippedLootingPetData();
    return !pet || pet->Level < StepOf(*pet).maxLevel;
}

static bool HasRoomForZombie() {
    return Sees("ui-modal-looting-zombie-collection/_listEquippedCharacter[0]/_emptyMarker");
}

/// Can grow, or stand in a free slot.
static bool IsZombieWanted(const engine::Object& cell) {
    const auto shows = [&](std::string_view mark) {
        return cell.visitBelow(false, [&](const engine::Object& part) { return part.name() == mark; });
    };
    return shows("_levelUpBadge") || (HasRoomForZombie() && !shows("_inUseMark"));
}

/// The best come first.
static bool IsBestPetAndIdle(const engine::Object& cell) {
    return cell.siblingIndex() == 0 && !cell.visitBelow(false, [](const engine::Object& part) {
        return part.name() == "_inUseMark" || part.name() == "_selectedMark";
    });
}

static const Habits collections{
    {ModalIds::LOOTING_GAME, "_openPetButton", [] { return Owns(MoneyType::PetBone, 100) && CanPetGrow(); }},
    {ModalIds::LOOTING_PET, "ui-control-looting-pet", Habit::Always, IsBestPetAndIdle},
    {ModalIds::LOOTING_PET_CHEST, "_chestCards[0]/_buyBtn", [] { return !Owns(MoneyType::PetTicket, 5); }},
    {ModalIds::LOOTING_PET_CHEST, "_chestCards[1]/_buyBtn", [] { return !Owns(MoneyType::PetTicket, 15); }},
    {ModalIds::LOOTING_ZOMBIE_COLLECTION, "_scroller/ui-control-looting-zombie-character-item", Habit::Always,
     IsZombieWanted},
    {ModalIds::LOOTING_ZOMBIE_INFO, "_sellButton", Habit::Never},
    {ModalIds::LOOTING_FLAG_INFO, "_unlockButton"},
};

}  // namespace Runtime
