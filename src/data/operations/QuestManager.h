#pragma once
#include <map>
#include <vector>

#include "core/types/Quests.h"
#include "engine/bus/Hub.h"
#include "engine/number/BigInt.h"
#include "engine/task/Task.h"

namespace Runtime {

struct PlayerQuestData;
struct QuestConfigItem;

/// Counts for the quests of all features. Features register their records; whoever does something countable reports it.
class QuestManager : public engine::Shared {
public:
    void Initialize();
    void DeInitialize();
    /// Has every feature register its quests.
    engine::Task<> CheckAndInitQuests();

    void AddQuest(const QuestConfigItem& configItem, engine::Ref<PlayerQuestData> record);

    struct Report {
        bool setValue = false;          ///< the highest value wins
        bool overrideValue = false;     ///< the value replaces the progress
        bool force = false;             ///< quests that can be claimed count on
        int previousValueTargetId = 0;  ///< the level before, for quests that count levels
    };
    /// Advances every record of this type and target, then tells what changed.
    void UpdateQuests(QuestType type, int targetId, const engine::BigInt& value, Report report);
    void UpdateQuests(QuestType type, int targetId, const engine::BigInt& value) {
        UpdateQuests(type, targetId, value, Report());
    }
    /// Fulfils quests of which nothing is left to do, for who has bought everything.
    void CheckWhatIsLeft();
    void ClearQuestsInGroup(QuestGroupType groupType);

    void CheckBoatBreakerEventQuests();
    void CheckEasterEggEventQuests();
    void CheckSlotMachineEventQuests();
    void CheckArenaQuests();
    void CheckDailyBattlePassQuests();
    void CheckDailyTasksQuests();

private:
    /// Not the identity number of a quest: two types can share one when a target is above 99.
    using Key = std::pair<QuestType, int>;  ///< with the target
    using Records = std::vector<engine::Ref<PlayerQuestData>>;

    std::vector<Records> FindRecords(QuestType type, int targetId, int previousValueTargetId) const;

    std::map<Key, Records> _quests;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
