#include "data/operations/QuestManager.h"

#include "data/documents/PlayerQuestData.h"

namespace Runtime {

void QuestManager::Initialize() {}
void QuestManager::DeInitialize() {}
engine::Task<> QuestManager::CheckAndInitQuests() { co_return; }
void QuestManager::AddQuest(const QuestConfigItem&, engine::Ref<PlayerQuestData>) {}
void QuestManager::UpdateQuests(QuestType, int, const engine::BigInt&, Report) {}
void QuestManager::ClearQuestsInGroup(QuestGroupType) {}
void QuestManager::CheckBoatBreakerEventQuests() {}
void QuestManager::CheckEasterEggEventQuests() {}
void QuestManager::CheckSlotMachineEventQuests() {}
void QuestManager::CheckArenaQuests() {}
void QuestManager::CheckDailyBattlePassQuests() {}
void QuestManager::CheckDailyTasksQuests() {}

}  // namespace Runtime
