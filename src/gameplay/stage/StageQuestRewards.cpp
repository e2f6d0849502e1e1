/*
 * Pays the rewards of finished stage quests and marks those quests as claimed. IsDone decides
 * whether a quest may be paid, and Pay grants and records it without asking again, so each path to
 * Pay goes through IsDone first. Claim handles a single quest and leaves the tournament coins to a
 * separate call, while ClaimAll adds them itself.
 */
#include "gameplay/stage/StageQuestRewards.h"

#include <algorithm>
#include <iterator>

#include "core/Get.h"
#include "data/documents/PlayerQuestData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

PlayerWorldOperation& QuestRecords() { return *Get<SaveLoadManager>().PlayerWorldOperation; }

// A quest without a record counts as not done. The saved id for index 0 must match the index that
// Pay hands to ClaimedQuest, or a paid quest could be paid again.
bool IsDone(const QuestConfigItem& quest) {
    const auto record = QuestRecords().TryGetPlayerQuestData(quest.questId);
    return record && record->QuestStateType == QuestStateType::CanClaim &&
           !QuestRecords().IsClaimedQuest(quest.GetSavedId(0));
}

ResourceRows Pay(const QuestConfigItem& quest) {
    const ResourceRows granted = Get<SaveLoadManager>().PlayerResourceOperation->AddResources(
        quest.DefaultLevel().rewards, ResourceEarnSourceType::StageQuest, std::to_string(quest.questId));
    QuestRecords().ClaimedQuest(quest, 0);
    return granted;
}

}  // namespace

std::optional<ResourceRows> StageQuestRewards::Claim(const QuestConfigItem& quest) {
    return IsDone(quest) ? std::optional(Pay(quest)) : std::nullopt;
}

// Gives empty rows when the player can't access the tournament, so callers can merge the result
// without asking first.
ResourceRows StageQuestRewards::GrantTournamentCoins(int questId) {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    const PlayerIntervalTournamentEventOperation& tournament = *player.PlayerIntervalTournamentEventOperation;
    if (!tournament.CanAccess()) return {};
    const ResourceData coins(MoneyType::IntervalTournamentCoin,
                             tournament.GetEarnCoin(IntervalTournamentActivityType::CompleteTask));
    return player.PlayerResourceOperation->AddResource(coins, ResourceEarnSourceType::StageQuest,
                                                       std::to_string(questId));
}

ResourceRows StageQuestRewards::ClaimAll() {
    const GameplayManager& stage = Get<GameplayManager>();
    if (stage.IsFirstStage()) return {};  // it shows no quests
    std::vector<QuestConfigItem> done;    // chosen first, for each claim begins the others anew
    std::ranges::copy_if(stage.CurrentStageQuestsConfig(), std::back_inserter(done), IsDone);
    std::vector<ResourceRows> granted;
    // Each quest adds two sets of rows, its own rewards and the coins. Two finished quests make
    // four sets, which are merged into one result.
    for (const QuestConfigItem& quest : done)
        granted.insert(granted.end(), {Pay(quest), GrantTournamentCoins(quest.questId)});
    return ResourceDataExtenstions::MergeRewards(granted);
}

}  // namespace Runtime
