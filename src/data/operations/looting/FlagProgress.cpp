/*
 * Sets the saved flag level beside the table rows of its present, next and last step. The level is
 * a copy and the rows are references, so OfPlayer has to be called again after a rise.
 */
#include "data/operations/looting/FlagProgress.h"

#include "data/operations/looting/LootingRules.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

FlagProgress FlagProgress::OfPlayer() {
    const auto saved = Get<SaveLoadManager>().PlayerLootingOperation->GetGeneralLootingFlagData();
    const auto& steps = LootingRules::Table<LootingRarityFlagConfig>();
    return {saved->Level, steps.GetData(saved->RarityType, saved->Stars),
            steps.GetNextData(saved->RarityType, saved->Stars), steps.GetMaxItemConfigData()};
}

bool FlagProgress::IsWorldReached() const {
    return Get<SaveLoadManager>().PlayerWorldOperation->CurrentWorldId() >= nextStep.unlockWorldRequired;
}

}  // namespace Runtime
