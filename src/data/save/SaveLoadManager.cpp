// Set-up and loading. The rest of the manager: SaveSchedule.cpp, Operations.cpp.
#include "data/save/SaveLoadManager.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/time/TimeManager.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/cloud/FirestoreSaveLoadService.h"
#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerAuthOperation.h"
#include "data/operations/PlayerLocalTestOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/QuestManager.h"
#include "data/save/DeviceStore.h"
#include "data/save/PlayerAnswers.h"
#include "data/save/SaveDialogs.h"
#include "data/save/SaveLoadService.h"
#include "data/save/SaveRecovery.h"
#include "data/save/SavedTimes.h"
#include "engine/base/Log.h"
#include "engine/base/The.h"
#include "engine/frame/FrameLoop.h"
#include "engine/services/Device.h"
#include "engine/store/KeyValueStore.h"

namespace Runtime {
namespace {

using engine::Ref;
using engine::Task;
using LoadResults = std::vector<SaveLoadService::LoadResult>;

// The test settings lie in the device store under this key, apart from the player's documents;
// CreateOrInitPlayer reads them from here and hands the key to their operation for saving.
constexpr const char* LOCAL_TEST_PREF_KEY = "player_local_test";

const std::string& deviceId() { return engine::the<engine::Device>().uniqueId(); }

// One look at the cloud: the results stand in the order of the services that were asked, and the
// serial is that of the look, 0 if it failed.
struct CloudDocuments {
    LoadResults results;
    int64_t serial = 0;
};

// Asks for all collections in one request, so that the documents come from the same look. The
// services are taken by value because the coroutine still needs them after it has waited.
Task<CloudDocuments> loadFromCloud(std::vector<SaveLoadService> services, std::string playerId) {
    std::vector<std::string> names;
    for (const SaveLoadService& service : services) names.emplace_back(service.Collection());
    const auto look = co_await Get<FirestoreSaveLoadService>().GetDocumentSnapshots(names, playerId);
    // A failed look still gives one result per service, each with IsSuccess false, so callers may
    // index the list without checking its length.
    if (!look) co_return CloudDocuments{LoadResults(services.size())};
    CloudDocuments loaded{{}, look->serial};
    for (size_t i = 0; i < services.size(); ++i)
        loaded.results.push_back(services[i].FromCloud(look->documents[i], playerId));
    co_return loaded;
}

// Null when the list holds no such document, which the callers take as a player not known there.
// The index is the document type, so the list must be ordered by type.
Ref<PlayerAuthData> auth(const LoadResults& results) {
    return results[size_t(DocumentType::Auth)].Snapshot.as<PlayerAuthData>();
}

/// One that fails keeps nobody from the others, nor from playing.
Task<> bringUpToDate(Task<> events) {
    try {
        co_await events;
    } catch (const std::exception&) {
        engine::log::exception("events were not brought up to date");
    }
}

/// With such a copy on the device the game could not start any more.
bool isUnplayable(const LoadResults& results) {
    const auto world = results[size_t(DocumentType::World)].Snapshot.as<PlayerWorldData>();
    const std::string obstacle = world ? SaveRecovery::ObstacleIn(*world) : "";
    if (!obstacle.empty()) engine::log::warning("the cloud's player is not loaded: " + obstacle);
    return !obstacle.empty();
}

}  // namespace

// What LoadDocuments found, handed on to MakeCurrent. State starts as Success and is changed only
// for a failure, a new account or another device.
struct SaveLoadManager::LoadedPlayer {
    SaveLoadStateType State = SaveLoadStateType::Success;
    std::string PreviousDeviceModel;
    Runtime::PlayerData::Documents Documents;
    bool IsFromDevice = false;
    int64_t Serial = 0;
};

SaveLoadManager::SaveLoadManager() = default;
SaveLoadManager::~SaveLoadManager() = default;

void SaveLoadManager::Initialize() {
    Get<TimeManager>().RegisterUpdateTime(Ref<SaveLoadManager>(this));
    engine::the<engine::FrameLoop>().add(engine::Phase::Bury, [] {
        try {
            if (engine::has<Singles>()) Get<SaveLoadManager>().EndFrame();  // the frames may outlive this manager
        } catch (const std::exception&) {
            engine::log::exception("the player was not saved");
        }
    });
    AnswerForPlayer();
    // Emptied first, so that a second call doesn't append the services again. Position i must hold
    // the service of DocumentType(i), for results and documents are indexed by it.
    _services.clear();
    for (size_t i = 0; i < DocumentKind::Count; ++i) _services.emplace_back(DocumentType(i));
}

// Reads the device's settings, or makes new ones, and builds the two operations that don't depend
// on a loaded player. The documents themselves are not loaded here; LoadPlayer does that.
bool SaveLoadManager::CreateOrInitPlayer() {
    auto settings = DeviceStore::Read<PlayerSettingsData>(DeviceStore::SETTINGS);
    if (!settings) {
        settings = engine::make<PlayerSettingsData>();
        settings->MusicSettings = settings->SoundSettings = 5;
    }
    auto localTest = DeviceStore::Read<PlayerLocalTestData>(LOCAL_TEST_PREF_KEY);
    if (!localTest) localTest = engine::make<PlayerLocalTestData>();
    Get<SavedTimes>().Device = settings;
    PlayerSettingsOperation = engine::make<Runtime::PlayerSettingsOperation>(settings, DeviceStore::SETTINGS);
    PlayerLocalTestOperation = engine::make<Runtime::PlayerLocalTestOperation>(localTest, LOCAL_TEST_PREF_KEY);
    // The id alone makes no player: the launch may have ended while it waited for the cloud.
    const bool isNew = !DeviceStore::HasPlayer();
    if (settings->PlayerId.empty()) {
        // Settings that were damaged don't make a new player: the documents still know who plays.
        const auto document = DeviceStore::Read<PlayerAuthData>(CollectionName::PLAYER_AUTH);
        // With settings lost but an auth document naming "p7", the id becomes "p7"; without such a
        // document, or with an empty id in it, the device's own id is used.
        settings->PlayerId = document && !document->PlayerId.empty() ? document->PlayerId : deviceId();
        PlayerSettingsOperation->SaveData();
    }
    return isNew;
}

// The id is stored before the message goes out, so a listener that asks the settings gets the new
// one.
void SaveLoadManager::SetUserId(const std::string& playerId) {
    PlayerSettingsOperation->SetPlayerId(playerId);
    PlayerSettingsOperation->SaveData();
    WorldMessenger::Publish(DataScope{}, UpdateUserIdMessage{});
}

void SaveLoadManager::ClearData() {
    PlayerData = nullptr;  // else its next turn would write it into the emptied store
    auto& files = engine::the<engine::FilePreferences>();
    files.deleteAll();
    files.save();
    engine::the<engine::Preferences>().deleteAll();
    DeviceStore::Flush();
    // CreateOrInitPlayer is about to put new operations in place of these two. They are kept here
    // because windows and routines underway may still use them.
    _replaced.insert(_replaced.end(), {PlayerSettingsOperation, PlayerLocalTestOperation});
    CreateOrInitPlayer();
}

// The cloud comes first: the device is emptied only after the cloud has agreed, so a refusal
// leaves the local documents where they are and the player is put back.
Task<bool> SaveLoadManager::DeletePlayer() {
    const auto player = std::exchange(PlayerData, nullptr);  // else its next turn would write it back
    std::map<std::string, engine::json::Value> nothing;
    // Indexing alone creates the entry: each collection name gets an empty value, and all of them
    // go out in one request.
    for (const SaveLoadService& service : _services) nothing[service.Collection()];
    if (IsCloudAllowed() && !co_await Get<FirestoreSaveLoadService>().SaveDocuments(
                                nothing, PlayerSettingsOperation->PlayerId(), engine::cloud::Client::NextSerial)) {
        PlayerData = player;
        Save(true, true);  // the answer alone may have been lost
        co_return false;
    }
    engine::the<engine::Preferences>().removeCopy();
    for (const SaveLoadService& service : _services) engine::the<engine::Preferences>().deleteKey(service.Collection());
    DeviceStore::Flush();
    co_return true;
}

// Gathers a player's documents from one source and judges them, without touching the current
// player. A cloud document that can't be read fails the whole load, whereas a damaged one on the
// device is replaced by an empty one and the load goes on.
Task<SaveLoadManager::LoadedPlayer> SaveLoadManager::LoadDocuments(std::string playerId, bool fromDevice) {
    LoadedPlayer player;
    LoadResults results;
    if (!fromDevice) {
        CloudDocuments loaded = co_await loadFromCloud(_services, playerId);
        results = std::move(loaded.results);
        player.Serial = loaded.serial;
        for (const auto& result : results)
            if (!result.IsSuccess) player.State = SaveLoadStateType::Failed;
        if (isUnplayable(results)) player.State = SaveLoadStateType::Failed;
        if (player.State == SaveLoadStateType::Failed) co_return player;
    }
    // A player whom the cloud doesn't know goes on with what lies on the device; copies are never mixed.
    player.IsFromDevice = fromDevice || !auth(results);
    // If the cloud answers but has no auth document, its other results are dropped and all
    // documents are read from the device. If the auth document is missing there too, the state
    // becomes NewAccount.
    if (player.IsFromDevice) {
        Save(true, false);  // the last seconds are in memory only
        results.clear();
        for (const SaveLoadService& service : _services) results.push_back(service.LoadFromDevice(playerId));
    }
    if (!auth(results)) {
        player.State = SaveLoadStateType::NewAccount;
    } else if (!player.IsFromDevice && auth(results)->DeviceId != deviceId()) {
        player.State = SaveLoadStateType::DifferentDevice;
        player.PreviousDeviceModel = auth(results)->DeviceModel;
    }
    for (size_t i = 0; i < results.size(); ++i) player.Documents[i] = results[i].Snapshot;
    co_return player;
}

// Runs in three stages: load the documents, let the player decide about a cloud copy, then replace
// the current player. Until MakeCurrent nothing has been replaced, so a failure or a refusal
// before it leaves the old player in place.
Task<SaveLoadManager::LoadAnswer> SaveLoadManager::LoadPlayer(std::string playerId, bool fromDevice, bool initQuests,
                                                              bool ignoreRequestChangeDevice,
                                                              bool shouldRequestToConfirmLogin) {
    std::optional<SaveDialogs::Blocked> blocked;
    if (!fromDevice) blocked.emplace();
    LoadedPlayer player = co_await LoadDocuments(playerId, fromDevice);
    // The block is lifted before the questions that may follow, for the player must be able to
    // answer them.
    blocked.reset();
    const bool isTakenOver = player.State == SaveLoadStateType::DifferentDevice;
    // Only a copy that really came from the cloud needs a decision. A new account, or a player
    // read from the device, goes straight on.
    if (isTakenOver || (player.State == SaveLoadStateType::Success && !player.IsFromDevice)) {
        const auto state = co_await Get<AuthenticationManager>().ProcessToFinalState(
            player.State, player.PreviousDeviceModel, ignoreRequestChangeDevice, shouldRequestToConfirmLogin);
        if (state != SaveLoadStateType::Success) player.State = SaveLoadStateType::Failed;
    }
    if (player.State == SaveLoadStateType::Failed)
        co_return LoadAnswer{SaveLoadStateType::Failed, player.PreviousDeviceModel};

    if (!fromDevice) blocked.emplace();  // the stage still shows the player before
    if (!player.IsFromDevice) co_await SaveDialogs::Current.EndWindows();
    MakeCurrent(playerId, player);
    // Must follow MakeCurrent, so that this device is entered in the new player's auth document
    // and not in that of the one before. The upload carries the serial of the look that found the
    // other device, and isn't waited for.
    if (isTakenOver) {
        PlayerAuthOperation->UpdateCurrentDeviceState();
        if (MayUpload()) engine::run(SaveToCloud(player.Serial));
    }
    if (!fromDevice) PlayerSettingsOperation->SetSaveToCloudTime(true);
    co_await bringUpToDate(LoadEventsOffer());
    co_await bringUpToDate(LoadEvents());
    if (initQuests) engine::run(Get<QuestManager>().CheckAndInitQuests());
    // Comes after the events, so that what they changed in the documents is stored as well.
    Save(true, false);
    StaggerSaveSchedules();
    // A new account and a takeover are reported as Success too; the model tells the caller that
    // another device saved last.
    co_return LoadAnswer{SaveLoadStateType::Success, player.PreviousDeviceModel};
}

// Swaps in the new documents, rebuilds the operations on them and stores the result. Runs without
// suspending, so no other task on this thread sees it half done.
void SaveLoadManager::MakeCurrent(const std::string& playerId, const LoadedPlayer& player) {
    Runtime::PlayerData::Documents documents = player.Documents;
    if (player.State == SaveLoadStateType::NewAccount) {  // documents that lost only this one stay
        auto registered = engine::make<PlayerAuthData>();
        registered->PlayerId = playerId;
        registered->OnRegister();
        documents[size_t(DocumentType::Auth)] = registered;
    }
    // The old player is held until the operations stand, so that an exception can put him back.
    const Ref<Runtime::PlayerData> before = std::exchange(PlayerData, engine::make<Runtime::PlayerData>(documents));
    try {
        Get<SavedTimes>().Load(*PlayerData);
        InitOperations();
    } catch (...) {
        PlayerData = before;  // else the next save would write over the one on the device
        throw;
    }
    Get<QuestManager>().Initialize();  // it still counts for the player before
    if (!player.IsFromDevice) SaveRecovery::AllowUploads();
    // The documents, the id under which they belong and the device's own times reach it together or not at all.
    SaveToDevice(false);
    if (PlayerSettingsOperation->PlayerId() != playerId) SetUserId(playerId);
    PlayerSettingsOperation->SaveData();
    DeviceStore::Flush();
    // Sent last, when documents, operations, id and store all belong to the new player.
    WorldMessenger::Publish(GameplayScope{}, FinishedInitPlayerDataMessage{});
}

// Looks at the auth document alone and changes nothing, so a caller can learn who saved last
// before it decides to load.
Task<SaveLoadManager::LoadAnswer> SaveLoadManager::LoadAuthPlayerCloud(std::string playerId) {
    const std::vector services{_services[size_t(DocumentType::Auth)]};
    const CloudDocuments loaded = co_await loadFromCloud(services, playerId);
    if (!loaded.results.front().IsSuccess) co_return LoadAnswer{SaveLoadStateType::Failed, {}};
    // The list has a single entry, so this lookup relies on DocumentType::Auth being 0.
    const auto document = auth(loaded.results);
    if (!document) co_return LoadAnswer{SaveLoadStateType::NewAccount, {}, loaded.serial};
    if (document->DeviceId == deviceId()) co_return LoadAnswer{SaveLoadStateType::Success, {}, loaded.serial};
    co_return LoadAnswer{SaveLoadStateType::DifferentDevice, document->DeviceModel, loaded.serial,
                         document->SnapshotTime.toLocal()};
}

// A failed request throws, so that false means only one thing: the cloud answered and doesn't have
// this player. The time is then a default one and says nothing.
Task<std::pair<bool, engine::DateTime>> SaveLoadManager::GetCloudSnapshotTime() {
    const std::string playerId = PlayerSettingsOperation->PlayerId();
    const std::vector services{_services[size_t(DocumentType::Auth)]};
    const CloudDocuments loaded = co_await loadFromCloud(services, playerId);
    if (!loaded.results.front().IsSuccess) throw std::runtime_error("the cloud could not be asked");
    const auto document = auth(loaded.results);
    co_return std::pair(bool(document), document ? document->SnapshotTime.toLocal() : engine::DateTime());
}

}  // namespace Runtime
