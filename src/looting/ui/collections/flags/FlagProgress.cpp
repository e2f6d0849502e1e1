/*
 * Reads the player's flag tier out of the save and the rarity table, and compares the current
 * world with the one the next step asks for.
 */
#include "looting/ui/collections/flags/FlagProgress.h"

#include "data/operations/world/PlayerWorldOperation.h"
#include "looting/ui/LootingWindow.h"

namespace Runtime {

FlagProgress FlagProgress::OfPlayer() {
    // One record holds the level, rarity and stars; no flag id is involved.
    const Ref<PlayerLootingFlagLevelData> saved = Loot().GetGeneralLootingFlagData();
    const auto& steps = LootTable<LootingRarityFlagConfig>();
    return {saved->Level, steps.GetData(saved->RarityType, saved->Stars),
            steps.GetNextData(saved->RarityType, saved->Stars), steps.GetMaxItemConfigData()};
}

bool FlagProgress::IsWorldReached() const {
    return Get<SaveLoadManager>().PlayerWorldOperation->CurrentWorldId() >= nextStep.unlockWorldRequired;
}

}  // namespace Runtime
