#pragma once
#include <string>
#include <utility>
#include <vector>

#include "core/time/IUpdateTime.h"
#include "core/types/Events.h"
#include "core/types/Features.h"
#include "core/types/Quests.h"
#include "engine/task/Task.h"
#include "engine/time/DateTime.h"

namespace Runtime {

class IPlayerMiniGameEventOperation;
class PlayerAuthOperation;
class PlayerBoatBreakerEventOperation;
class PlayerCostumeOperation;
class PlayerDailyRewardsOperation;
class PlayerData;
class PlayerEasterEggEventOperation;
class PlayerEventCurrencyRushEventOperation;
class PlayerEventOfferOperation;
class PlayerEventRushOperation;
class PlayerEventRushShopOperation;
class PlayerFeedPetRushEventOperation;
class PlayerGeneralOperation;
class PlayerGeneralRankOperation;
class PlayerHelperOperation;
class PlayerIntervalActivityEventOperation;
class PlayerIntervalTournamentEventOperation;
class PlayerLifeTimeAchievementOperation;
class PlayerLifeTimeBattlePassOperation;
class PlayerLocalTestOperation;
class PlayerLootingOperation;
class PlayerLootingRushEventOperation;
class PlayerOnboardEventOperation;
class PlayerOnboardQuestOperation;
class PlayerPVPArenaOperation;
class PlayerPetOperation;
class PlayerResourceOperation;
class PlayerReturnRewardOperation;
class PlayerSettingsOperation;
class PlayerShopOperation;
class PlayerSlotMachineEventOperation;
class PlayerSpecialOfferEventOperation;
class PlayerStarRushEventOperation;
class PlayerSurvivalFamilyOperation;
class PlayerTacticalRushEventOperation;
class PlayerTrackingOperation;
class PlayerVaultOperation;
class PlayerVipOperation;
class PlayerWinArenaRushEventOperation;
class PlayerWorldOperation;
class PlayerZombieHuntEventOperation;
class SaveLoadService;

/// Owns the saved player for the whole run: the eleven documents, the device's own settings, and one operation object
/// per domain, through which every feature reads and changes saved state. A reload replaces documents and operations:
/// ask for them each time. Those before stay in memory, for windows and routines that were underway may still use them.
class SaveLoadManager : public engine::Shared, public IUpdateTime {
public:
    SaveLoadManager();
    ~SaveLoadManager() override;

    void Initialize();
    /// True as long as no player was saved on this device.
    bool CreateOrInitPlayer();
    void SetUserId(const std::string& playerId);
    /// Wipes the device: documents, settings and everything else of the game.
    void ClearData();
    /// After it there is no player until one is loaded. False when a document stays: the whole player is saved again.
    engine::Task<bool> DeletePlayer();
    void InitOperations();

    struct LoadAnswer {
        SaveLoadStateType State = SaveLoadStateType::None;
        std::string PreviousDeviceModel;  ///< when another device saved the player last
        int64_t Serial = 0;               ///< of the look at the cloud that told so
        engine::DateTime SavedAt;         ///< there, then
    };
    /// Makes a player current. On any answer but Success the one before stays.
    engine::Task<LoadAnswer> LoadPlayer(std::string playerId, bool fromDevice, bool initQuests,
                                        bool ignoreRequestChangeDevice, bool shouldRequestToConfirmLogin);
    engine::Task<LoadAnswer> LoadAuthPlayerCloud(std::string playerId);
    /// Whether the cloud has this player, and when it was saved.
    engine::Task<std::pair<bool, engine::DateTime>> GetCloudSnapshotTime();

    /// Features call this after a change. Every document is written within ten seconds if it has changed; `forceSave`
    /// writes at once. With `toCloud` it is uploaded, too, without waiting; whoever wants to know asks TryToSaveCloud.
    void Save(bool forceSave = false, bool toCloud = false);
    /// Writes when this frame is over, without waiting for the disk.
    void SaveAtEndOfFrame() { _isSnapshotDue = true; }
    // No document is ever written alone: the others go along, on the device at the end of the frame.
    void SaveForResourceOnly(bool forceSave = false, bool toCloud = false) { SaveWithOthers(forceSave, toCloud); }
    void SaveForDailyRewardOnly(bool forceSave = false, bool toCloud = false) { SaveWithOthers(forceSave, toCloud); }
    void SaveForEventOfferDataOnly(bool forceSave = false, bool toCloud = false) { SaveWithOthers(forceSave, toCloud); }
    void SaveForGeneralDataOnly(bool forceSave = false, bool toCloud = false) { SaveWithOthers(forceSave, toCloud); }
    void SaveForWorldDataOnly(bool forceSave = false, bool toCloud = false) { SaveWithOthers(forceSave, toCloud); }
    void SaveDataByQuestGroupType(QuestGroupType groupType, bool forceSave = false, bool toCloud = false);
    /// Success only when every document has reached the cloud.
    engine::Task<SaveLoadStateType> TryToSaveCloud(bool shouldCheckValidData, bool isManual);
    void UpdateTime(float deltaTime) override;

    // Bring the timed events in line with their current seasons.
    engine::Task<> LoadEventsOffer();
    engine::Task<> LoadEvents();
    bool LoadZombieHuntEvent();
    bool LoadTournamentEvent();
    bool LoadEventRush(engine::Ref<PlayerEventRushOperation> rushOperation);

    // None for events without such an operation.
    engine::Ref<PlayerEventRushOperation> GetRushOperation(RushEventType rushEventType) const;
    engine::Ref<IPlayerMiniGameEventOperation> GetMiniGameEventOperation(EventId eventId) const;
    std::vector<engine::Ref<IPlayerMiniGameEventOperation>> GetAllNormalMiniGameEventOperation() const;
    std::vector<engine::Ref<PlayerEventRushOperation>> GetAllRushOperation() const;
    bool IsCanShow(EventId eventId, int visualId) const;

    engine::Ref<Runtime::PlayerData> PlayerData;
    engine::Ref<Runtime::PlayerSettingsOperation> PlayerSettingsOperation;
    engine::Ref<Runtime::PlayerLocalTestOperation> PlayerLocalTestOperation;
    engine::Ref<Runtime::PlayerAuthOperation> PlayerAuthOperation;
    engine::Ref<Runtime::PlayerCostumeOperation> PlayerCostumeOperation;
    engine::Ref<Runtime::PlayerPetOperation> PlayerPetOperation;
    engine::Ref<Runtime::PlayerShopOperation> PlayerShopOperation;
    engine::Ref<Runtime::PlayerLootingOperation> PlayerLootingOperation;
    engine::Ref<Runtime::PlayerResourceOperation> PlayerResourceOperation;
    engine::Ref<Runtime::PlayerWorldOperation> PlayerWorldOperation;
    engine::Ref<Runtime::PlayerVaultOperation> PlayerVaultOperation;
    engine::Ref<Runtime::PlayerSurvivalFamilyOperation> PlayerSurvivalFamilyOperation;
    engine::Ref<Runtime::PlayerGeneralOperation> PlayerGeneralOperation;
    engine::Ref<Runtime::PlayerHelperOperation> PlayerHelperOperation;
    engine::Ref<Runtime::PlayerTrackingOperation> PlayerTrackingOperation;
    engine::Ref<Runtime::PlayerGeneralRankOperation> PlayerGeneralRankOperation;
    engine::Ref<Runtime::PlayerPVPArenaOperation> PlayerPVPArenaOperation;
    engine::Ref<Runtime::PlayerDailyRewardsOperation> PlayerDailyRewardsOperation;
    engine::Ref<Runtime::PlayerOnboardQuestOperation> PlayerOnboardQuestOperation;
    engine::Ref<Runtime::PlayerOnboardEventOperation> PlayerOnboardEventOperation;
    engine::Ref<Runtime::PlayerIntervalActivityEventOperation> PlayerIntervalActivityEventOperation;
    engine::Ref<Runtime::PlayerIntervalTournamentEventOperation> PlayerIntervalTournamentEventOperation;
    engine::Ref<Runtime::PlayerLifeTimeAchievementOperation> PlayerLifeTimeAchievementOperation;
    engine::Ref<Runtime::PlayerLifeTimeBattlePassOperation> PlayerLifeTimeBattlePassOperation;
    engine::Ref<Runtime::PlayerVipOperation> PlayerVipOperation;
    engine::Ref<Runtime::PlayerEventOfferOperation> PlayerEventOfferOperation;
    engine::Ref<Runtime::PlayerBoatBreakerEventOperation> PlayerBoatBreakerEventOperation;
    engine::Ref<Runtime::PlayerSlotMachineEventOperation> PlayerSlotMachineEventOperation;
    engine::Ref<Runtime::PlayerEasterEggEventOperation> PlayerEasterEggEventOperation;
    engine::Ref<Runtime::PlayerSpecialOfferEventOperation> PlayerSpecialOfferEventOperation;
    engine::Ref<Runtime::PlayerZombieHuntEventOperation> PlayerZombieHuntEventOperation;
    engine::Ref<Runtime::PlayerReturnRewardOperation> PlayerReturnRewardOperation;
    engine::Ref<Runtime::PlayerEventRushShopOperation> PlayerEventRushShopOperation;
    engine::Ref<Runtime::PlayerStarRushEventOperation> PlayerStarRushEventOperation;
    engine::Ref<Runtime::PlayerFeedPetRushEventOperation> PlayerFeedPetRushEventOperation;
    engine::Ref<Runtime::PlayerLootingRushEventOperation> PlayerLootingRushEventOperation;
    engine::Ref<Runtime::PlayerTacticalRushEventOperation> PlayerTacticalRushEventOperation;
    engine::Ref<Runtime::PlayerWinArenaRushEventOperation> PlayerWinArenaRushEventOperation;
    engine::Ref<Runtime::PlayerEventCurrencyRushEventOperation> PlayerEventCurrencyRushEventOperation;

private:
    struct LoadedPlayer;
    engine::Task<LoadedPlayer> LoadDocuments(std::string playerId, bool fromDevice);
    void MakeCurrent(const std::string& playerId, const LoadedPlayer& player);

    void SaveWithOthers(bool forceSave, bool toCloud);
    void SaveToDevice(bool ignoreCheckHash);
    void EndFrame();
    void StaggerSaveSchedules();
    bool IsCloudAllowed() const;
    bool MayUpload() const;
    engine::Task<bool> SaveToCloud(int64_t serial);

    std::vector<SaveLoadService> _services;  ///< by DocumentType
    std::vector<engine::Ref<engine::Shared>> _replaced;
    float _currentDeltaTime = 0;  ///< until documents are looked at again
    bool _isSnapshotDue = false;
};

}  // namespace Runtime
