/*
 * Holds the device's settings as one plain document, and wraps it in an operation through which
 * they are read and changed. Simple values are read and set inline on the shared document, without
 * saving, while the rules on time and count are defined in the source file. The daily popups may
 * be named by enum or by int; both end at the same int key of the map.
 */
#pragma once
#include <set>
#include <string>

#include "core/types/Features.h"
#include "engine/base/Map.h"
#include "engine/time/DateTime.h"

namespace Runtime {

/// What belongs to this device and never travels with the player. A time that was never set lies long ago.
struct PlayerSettingsData : engine::Shared {
    int32_t MusicSettings = 0;
    int32_t SoundSettings = 0;
    int32_t AmbienceSettings = 0;
    std::string Language;  ///< by its English name; empty until chosen
    std::string PlayerId;
    engine::Map<int32_t, int64_t> DailyDislayPopups;  ///< the day each popup was last shown on
    engine::DateTime LastTimeWatchAds;
    // Stored the other way round from VibrateSettings(), so that the default false leaves
    // vibration on.
    bool DisableVibrateSettings = false;
    Runtime::GraphicQuality GraphicQuality{};
    // Ads watched in the normal game since LastTimeResetFastUpgradeStall; the event has a count of
    // its own, and both return to 0 together.
    int32_t CurrentNumberFastUpgradeStall = 0;
    engine::DateTime LastTimeResetFastUpgradeStall;
    bool ShouldReceiveLoginRewards = false;
    engine::DateTime LastTimeShowOpenMachineAds;
    int32_t CurrentNumberFastUpgradeStallEvent = 0;
    engine::Map<int32_t, engine::DateTime> LoopAdsOfferMap;  ///< when each LoopAdsOfferType was last shown
    engine::DateTime LastTimeAutoSaveSuccess;
    // Time of the last attempt, whether it worked or not. LastTimeAutoSaveSuccess moves only with
    // one that did, and a manual save moves both.
    engine::DateTime LastTimeAutoSave;
    engine::DateTime LastTimeManualSave;
    int32_t FirstPurchaseSelectedCharacterId = 0;
    std::set<SessionDisplayPopupType> SessionPopupsDisplay;  ///< shown in this run
    // Not listed in describe(), so it starts as false with each new document.
    bool SkipAnimationMiniEventLuckyWheel = false;

    static void describe(engine::Fields<PlayerSettingsData>& f);
};

/// The device's own settings. Most setters leave saving to their caller; what counts or stamps a time saves by itself.
class PlayerSettingsOperation : public engine::Shared {
public:
    // Works on the given document itself and creates its missing maps; `prefKey` is the key
    // SaveData() writes it under.
    PlayerSettingsOperation(engine::Ref<PlayerSettingsData> data, std::string prefKey);

    void SaveData();

    const std::string& PlayerId() const { return _data->PlayerId; }
    void SetPlayerId(const std::string& playerId) { _data->PlayerId = playerId; }
    int MusicSettings() const { return _data->MusicSettings; }
    void SetMusicSettings(int value) { _data->MusicSettings = value; }
    int SoundSettings() const { return _data->SoundSettings; }
    void SetSoundSettings(int value) { _data->SoundSettings = value; }
    bool VibrateSettings() const { return !_data->DisableVibrateSettings; }
    void SetVibrateSettings(bool value) { _data->DisableVibrateSettings = !value; }
    const std::string& Language() const { return _data->Language; }
    void SetLanguage(const std::string& value) { _data->Language = value; }
    Runtime::GraphicQuality GraphicQuality() const { return _data->GraphicQuality; }
    void SetGraphicQuality(Runtime::GraphicQuality value);  ///< takes effect at once, and saves
    bool ShouldReceiveLoginRewards() const { return _data->ShouldReceiveLoginRewards; }
    void SetShouldReceiveLoginRewards(bool value) { _data->ShouldReceiveLoginRewards = value; }

    void SetDisplayPopup(DailyDisplayPopupType type) { SetDisplayPopup(int(type)); }
    // Notes today as the day shown, in memory only; SaveData() has to follow to keep it.
    void SetDisplayPopup(int key);
    bool ShouldDailyDisplay(DailyDisplayPopupType type) const { return ShouldDailyDisplay(int(type)); }
    bool ShouldDailyDisplay(int key) const;
    void AddSessionDisplay(SessionDisplayPopupType type) { _data->SessionPopupsDisplay.insert(type); }
    // Once AddSessionDisplay was called with a type, this stays false for it, as nothing in this
    // class takes a type out again.
    bool ShouldSessionDisplay(SessionDisplayPopupType type) const {
        return !_data->SessionPopupsDisplay.contains(type);
    }

    // Not const, because it may find that a new day has begun, and then resets both counts and
    // saves.
    bool ShouldDisplayFastUpgradeStall(bool isEvent);
    void WatchAdsFastUpgradeStall(bool isEvent);
    bool ShouldShowOpenNewMachineAds(bool isInEvent) const;
    void WatchOpenNewMachineAds();
    bool ShouldOfferAds(LoopAdsOfferType offerType, float intervalTime) const;
    void OfferAds(LoopAdsOfferType offerType);

    void SetSaveToCloudTime(bool result);
    void SetSaveToClouTimeManual();
    // Seconds still to wait; zero or less means that the wait is over.
    double GetRemainTimeToNextSaveToCloudManual() const;
    bool ShouldAutoSaveToCloud(float delay) const;
    double GetLastTimeAutoSaveSuccessToCloud() const;

    int GetFirstPurchaseSelectedCharacterId() const { return _data->FirstPurchaseSelectedCharacterId; }
    void SetFirstPurchaseSelectedCharacterId(int characterId);
    bool IsSkipAnimationMiniEventLuckyWheel() const { return _data->SkipAnimationMiniEventLuckyWheel; }
    void SetSkipAnimationMiniEventLuckyWheel(bool skip) { _data->SkipAnimationMiniEventLuckyWheel = skip; }

private:
    engine::Ref<PlayerSettingsData> _data;
    std::string _prefKey;
};

}  // namespace Runtime
