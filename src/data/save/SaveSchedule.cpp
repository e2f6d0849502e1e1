// When the player's documents are written to the device and to the cloud.
#include <bitset>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/ClockMessages.h"
#include "core/time/TimeManager.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/cloud/FirestoreSaveLoadService.h"
#include "data/documents/PlayerData.h"
#include "data/operations/PlayerAuthOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/save/DeviceStore.h"
#include "data/save/SaveDialogs.h"
#include "data/save/SaveLoadManager.h"
#include "data/save/SaveLoadService.h"
#include "data/save/SaveRecovery.h"
#include "data/save/SavedTimes.h"

namespace Runtime {

using engine::Task;

// The cloud path needs no device branch, since SaveToCloud writes and flushes the device first.
// When uploading isn't allowed, `toCloud` is ignored: a forced save still reaches the device at
// once, an unforced one does nothing.
void SaveLoadManager::Save(bool forceSave, bool toCloud) {
    if (!PlayerData) return;
    if (toCloud && MayUpload()) {
        engine::run(SaveToCloud(engine::cloud::Client::NextSerial));
    } else if (forceSave) {
        SaveToDevice(false);
        DeviceStore::Flush();
    }
}

// A forced save without the cloud is left to the end of the frame, where Save would write and
// flush at once.
void SaveLoadManager::SaveWithOthers(bool forceSave, bool toCloud) {
    if (toCloud)
        Save(forceSave, true);
    else if (forceSave)
        SaveAtEndOfFrame();
}

void SaveLoadManager::SaveDataByQuestGroupType(QuestGroupType groupType, bool forceSave, bool toCloud) {
    switch (groupType) {
        case QuestGroupType::StageQuests:
        case QuestGroupType::Arena:
        case QuestGroupType::DailyBattlePass:
        case QuestGroupType::EventOffer:
        case QuestGroupType::BoatBreaker:
        case QuestGroupType::EasterEgg:
        case QuestGroupType::SlotMachine:
        case QuestGroupType::Achievement:
            return SaveWithOthers(forceSave, toCloud);
        default:
            return;
    }
}

void SaveLoadManager::SaveToDevice(bool ignoreCheckHash) {
    for (size_t i = 0; i < _services.size(); ++i)
        _services[i].SaveToDevice(PlayerData->Document(DocumentType(i)), ignoreCheckHash);
    SaveAtEndOfFrame();  // the caller may be in the middle of a change
}

/// Events may have begun, or run again that the clock saw end. Their own clocks go first and close what is over.
static Task<> LoadEventsAfterJump() {
    co_await engine::delay(5);
    // The player may have gone during the wait. The message follows only when the events are
    // loaded.
    if (!Get<SaveLoadManager>().PlayerData) co_return;
    co_await Get<SaveLoadManager>().LoadEvents();
    WorldMessenger::Publish(DataScope{}, ClockJumpedMessage{});
}

void SaveLoadManager::UpdateTime(float deltaTime) {
    _currentDeltaTime -= deltaTime;
    if (PlayerData && Get<SavedTimes>().Follow(*PlayerData)) {
        // Follow also corrects times in the device's settings, which aren't among the documents
        // that EndFrame writes.
        PlayerSettingsOperation->SaveData();
        engine::run(LoadEventsAfterJump());
    }
    Get<SaveRecovery>().Update(deltaTime);
}

// A document that is written takes along all that have changed: what lies on the device is the game of one moment.
void SaveLoadManager::EndFrame() {
    // Acts when the countdown of UpdateTime has run out, or earlier when a snapshot is due; both
    // start the countdown afresh.
    if (!PlayerData || (_currentDeltaTime > 0 && !_isSnapshotDue)) return;
    _currentDeltaTime = TimeConstant::SAVE_LOAD_TIME_STEP;
    std::bitset<DocumentKind::Count> written;
    for (size_t i = 0; i < _services.size(); ++i)
        written[i] = _services[i].Update(PlayerData->Document(DocumentType(i)));
    // The exchange must stand on the left: after `written.any()` it would be skipped whenever
    // something was written, and the snapshot would stay due. If only the third service wrote in
    // its Update, the others are written here.
    if (std::exchange(_isSnapshotDue, false) || written.any())
        for (size_t i = 0; i < _services.size(); ++i)
            if (!written[i]) _services[i].Write(PlayerData->Document(DocumentType(i)), false);
    DeviceStore::FlushInBackground();
}

void SaveLoadManager::StaggerSaveSchedules() {
    // Service 0 gets no offset, service 2 gets two steps, so their schedules don't all fall due
    // together.
    for (size_t i = 0; i < _services.size(); ++i)
        _services[i].ResetSaveSchedule(double(i) * SaveLoadConstant::SAVE_STAGGER_STEP);
}

bool SaveLoadManager::IsCloudAllowed() const {
    return Get<AuthenticationManager>().OwnsCloudPlayer(PlayerSettingsOperation->PlayerId());
}

bool SaveLoadManager::MayUpload() const { return PlayerData && IsCloudAllowed() && !SaveRecovery::HoldsUploads(); }

// Needs a player; both callers check MayUpload first. This isn't a coroutine: device and cloud
// documents are taken before it returns, so no change can slip in between two of them. `serial` is
// handed on to SaveDocuments.
Task<bool> SaveLoadManager::SaveToCloud(int64_t serial) {
    SaveToDevice(true);
    DeviceStore::Flush();
    std::map<std::string, engine::json::Value> documents;
    for (size_t i = 0; i < _services.size(); ++i)
        documents[_services[i].Collection()] = _services[i].ToCloud(PlayerData->Document(DocumentType(i)));
    return Get<FirestoreSaveLoadService>().SaveDocuments(std::move(documents), PlayerSettingsOperation->PlayerId(),
                                                         serial);
}

Task<SaveLoadStateType> SaveLoadManager::TryToSaveCloud(bool, bool isManual) {
    bool isSaved = false;
    const std::string playerId = PlayerSettingsOperation->PlayerId();
    // Only a save by hand may lift the hold. If the player declines, MayUpload stays false and the
    // save ends on the device as Failed.
    if (isManual && IsCloudAllowed() && SaveRecovery::HoldsUploads()) {
        if (co_await SaveDialogs::Current.ConfirmUpload()) SaveRecovery::AllowUploads();
    }
    if (MayUpload()) {
        // Kept to compare after the wait, as is `playerId`: another player may be loaded by then.
        const auto player = PlayerData;
        const Task<LoadAnswer> look = LoadAuthPlayerCloud(playerId);
        const LoadAnswer last = co_await (isManual ? SaveDialogs::Await(look) : look);
        // He has logged out, or takes the cloud's progress: what the question would say is no longer so.
        if (PlayerSettingsOperation->PlayerId() != playerId || PlayerData != player ||
            Get<AuthenticationManager>().IsLoadingFromCloud())
            co_return SaveLoadStateType::Failed;
        // Who saves by hand has agreed to replace it.
        const auto replaced = isManual ? std::nullopt : std::optional(last.SavedAt);
        const auto state = co_await Get<AuthenticationManager>().ProcessToFinalState(
            last.State, last.PreviousDeviceModel, false, false, replaced);
        // MayUpload is asked again, since sign-in or the hold may have changed during the wait.
        if (state == SaveLoadStateType::Success && MayUpload()) {
            // Comes before SaveToCloud gathers the documents, so that what it changes in them is
            // uploaded, too.
            PlayerAuthOperation->UpdateCurrentDeviceState();
            const Task<bool> save = SaveToCloud(last.Serial);
            isSaved = co_await (isManual ? SaveDialogs::Await(save) : save);
        }
    }
    // An automatic save reports failure as well as success; one by hand is noted only when it
    // succeeded.
    if (!isManual)
        PlayerSettingsOperation->SetSaveToCloudTime(isSaved);
    else if (isSaved)
        PlayerSettingsOperation->SetSaveToClouTimeManual();
    if (!isSaved) Save(true, false);  // what was bought counts on the device, too
    co_return isSaved ? SaveLoadStateType::Success : SaveLoadStateType::Failed;
}

}  // namespace Runtime
