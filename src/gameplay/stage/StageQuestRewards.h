#pragma once
#include <optional>

#include "core/resources/QuestConfigItem.h"
#include "core/resources/ResourceData.h"

namespace Runtime {

/// What the stage's quests pay. Whoever claims saves, and shows what was granted.
struct StageQuestRewards {
    /// None when the quest isn't done or was claimed before.
    static std::optional<ResourceRows> Claim(const QuestConfigItem& quest);
    /// Each claim also counts for the weekly tournament.
    static ResourceRows GrantTournamentCoins(int questId);
    /// For a player who leaves the stage: every quest that is done, whether its turn had come or not.
    static ResourceRows ClaimAll();
};

}  // namespace Runtime
