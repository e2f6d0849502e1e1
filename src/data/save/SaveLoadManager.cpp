#include "data/save/SaveLoadManager.h"

namespace Runtime {

SaveLoadManager::SaveLoadManager() = default;
SaveLoadManager::~SaveLoadManager() = default;

void SaveLoadManager::Initialize() { _isInitialized = true; }
bool SaveLoadManager::CreateOrInitPlayer() { return false; }
void SaveLoadManager::SetUserId(const std::string&) {}
void SaveLoadManager::ClearData() {}
engine::Task<> SaveLoadManager::DeletePlayer() { co_return; }

engine::Task<SaveLoadManager::LoadAnswer> SaveLoadManager::LoadPlayer(std::string, bool, bool, bool, bool) {
    co_return LoadAnswer{SaveLoadStateType::Failed, {}};
}
engine::Task<SaveLoadManager::LoadAnswer> SaveLoadManager::LoadAuthPlayerCloud(std::string) {
    co_return LoadAnswer{SaveLoadStateType::Failed, {}};
}
engine::Task<std::pair<bool, engine::DateTime>> SaveLoadManager::GetCloudSnapshotTime() {
    co_return std::pair(false, engine::DateTime());
}

void SaveLoadManager::Save(bool, bool) {}
void SaveLoadManager::SaveForResourceOnly(bool, bool) {}
void SaveLoadManager::SaveForDailyRewardOnly(bool, bool) {}
void SaveLoadManager::SaveForEventOfferDataOnly(bool, bool) {}
void SaveLoadManager::SaveForGeneralDataOnly(bool, bool) {}
void SaveLoadManager::SaveForWorldDataOnly(bool, bool) {}
void SaveLoadManager::SaveDataByQuestGroupType(QuestGroupType, bool, bool) {}
engine::Task<SaveLoadStateType> SaveLoadManager::TryToSaveCloud(bool, bool) { co_return SaveLoadStateType::Failed; }
void SaveLoadManager::UpdateTime(float) {}

engine::Task<> SaveLoadManager::LoadEventsOffer() { co_return; }
engine::Task<> SaveLoadManager::LoadEvents() { co_return; }
bool SaveLoadManager::LoadZombieHuntEvent() { return false; }
bool SaveLoadManager::LoadTournamentEvent() { return false; }
bool SaveLoadManager::LoadEventRush(engine::Ref<PlayerEventRushOperation>) { return false; }

}  // namespace Runtime
