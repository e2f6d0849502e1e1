/*
 * Builds the piece that a pack describes and weighs it against what its slot wears, by the change
 * in the hero's whole combat power.
 */
#include "data/operations/looting/GearPacks.h"

#include <algorithm>

#include "core/Get.h"
#include "core/util/CostumeIds.h"
#include "data/documents/LootingRecords.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

bool GearPacks::IsWorthWearing(int packId) {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    const auto piece = player.PlayerResourceOperation->CreateNewEquipmentByArenaItemPack(packId);
    const PlayerLootingOperation& looting = *player.PlayerLootingOperation;
    const auto worn =
        looting.GetLootingEquipmentData(uint8_t(CostumeConfigExtensions::GetLootingCostumeType(piece->Id)));
    // An empty slot makes the piece worth wearing without further sums. Otherwise the gain must be
    // above 0, so a piece of equal power answers false.
    return !worn || looting.CalculateNewEquipmentCombatPowerDelta(worn, piece) > 0;
}

bool GearPacks::AreWorthWearing(const ResourceRows& rewards) {
    return std::ranges::all_of(rewards, [](const ResourceData& reward) {
        return reward.resourceType != ResourceType::LootingItemPack || IsWorthWearing(reward.resourceId);
    });
}

}  // namespace Runtime
