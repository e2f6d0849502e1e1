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
        bool setValue = false;       ///< the highest value wins
        bool overrideValue = false;  ///< the value replaces the progress
        bool force = false;          ///< quests that can be claimed count on
        int previousValueTargetId = 0;
    };
    void UpdateQuests(QuestType type, int targetId, const engine::BigInt& value, Report report);
    void UpdateQuests(QuestType type, int targetId, const engine::BigInt& value) {
        UpdateQuests(type, targetId, value, Report());
    }
    void ClearQuestsInGroup(QuestGroupType groupType);

    void CheckBoatBreakerEventQuests();
    void CheckEasterEggEventQuests();
    void CheckSlotMachineEventQuests();
    void CheckArenaQuests();
    void CheckDailyBattlePassQuests();
    void CheckDailyTasksQuests();

private:
    struct Registered {
        engine::Ref<PlayerQuestData> record;
        QuestType type;
        int targetId;
    };
    std::map<int, std::vector<Registered>> _quests;  ///< by identity
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
