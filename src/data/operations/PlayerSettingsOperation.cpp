/*
 * Applies and checks the device's settings, daily limits, ad cooldowns and cloud save times, all
 * kept in one shared document. A check such as ShouldOfferAds compares a stored time, day or count
 * with the present one, and has a counterpart such as OfferAds to be called once the thing has
 * happened. SaveData writes the whole document under one key; the methods that stamp a time or
 * raise a count end with it, except SetDisplayPopup, after which the caller saves.
 */
#include "data/operations/PlayerSettingsOperation.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/config/RemoteConfigManager.h"
#include "core/tables/world/DefaultConfig.h"
#include "core/time/TimeManager.h"
#include "core/util/Constants.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/DeviceStore.h"
#include "data/save/SaveLoadManager.h"
#include "engine/json/Json.h"
#include "engine/render/Drawing.h"

namespace Runtime {
namespace {

using engine::DateTime;
using engine::TimeSpan;

// The stage matters only within the unlock world itself; in a later world any stage will do. For
// world 1 and stage 4, world 1 stage 3 fails, while world 1 stage 4 and world 2 stage 1 pass.
bool isReached(int unlockWorldId, int unlockStageId) {
    const auto world = Get<SaveLoadManager>().PlayerWorldOperation;
    return world->CurrentWorldId() > unlockWorldId ||
           (world->CurrentWorldId() == unlockWorldId && world->CurrentStageId() >= unlockStageId);
}

}  // namespace

void PlayerSettingsData::describe(engine::Fields<PlayerSettingsData>& f) {
    // The number belongs to the field, not to its place in the list: 7 stands before 6, and 5 and
    // 13 do not occur. SessionPopupsDisplay and SkipAnimationMiniEventLuckyWheel are left out, so
    // they are not saved.
    f.saved<&PlayerSettingsData::MusicSettings>("MusicSettings", "0");
    f.saved<&PlayerSettingsData::SoundSettings>("SoundSettings", "1");
    f.saved<&PlayerSettingsData::AmbienceSettings>("AmbienceSettings", "2");
    f.saved<&PlayerSettingsData::Language>("Language", "3");
    f.saved<&PlayerSettingsData::PlayerId>("PlayerId", "4");
    f.saved<&PlayerSettingsData::DailyDislayPopups>("DailyDislayPopups", "7");
    f.saved<&PlayerSettingsData::LastTimeWatchAds>("LastTimeWatchAds", "6");
    f.saved<&PlayerSettingsData::DisableVibrateSettings>("DisableVibrateSettings", "8");
    f.saved<&PlayerSettingsData::GraphicQuality>("GraphicQuality", "9");
    f.saved<&PlayerSettingsData::CurrentNumberFastUpgradeStall>("CurrentNumberFastUpgradeStall", "10");
    f.saved<&PlayerSettingsData::LastTimeResetFastUpgradeStall>("LastTimeResetFastUpgradeStall", "11");
    f.saved<&PlayerSettingsData::ShouldReceiveLoginRewards>("ShouldReceiveLoginRewards", "12");
    f.saved<&PlayerSettingsData::LastTimeShowOpenMachineAds>("LastTimeShowOpenMachineAds", "14");
    f.saved<&PlayerSettingsData::CurrentNumberFastUpgradeStallEvent>("CurrentNumberFastUpgradeStallEvent", "15");
    f.saved<&PlayerSettingsData::LoopAdsOfferMap>("LoopAdsOfferMap", "16");
    f.saved<&PlayerSettingsData::LastTimeAutoSaveSuccess>("LastTimeAutoSaveSuccess", "17");
    f.saved<&PlayerSettingsData::LastTimeAutoSave>("LastTimeAutoSave", "18");
    f.saved<&PlayerSettingsData::LastTimeManualSave>("LastTimeManualSave", "19");
    f.saved<&PlayerSettingsData::FirstPurchaseSelectedCharacterId>("FirstPurchaseSelectedCharacterId", "20");
}

PlayerSettingsOperation::PlayerSettingsOperation(engine::Ref<PlayerSettingsData> data, std::string prefKey)
    : _data(std::move(data)), _prefKey(std::move(prefKey)) {
    // Missing maps are created here, since the methods below use them without checking.
    if (!_data->DailyDislayPopups) _data->DailyDislayPopups = decltype(_data->DailyDislayPopups)::make();
    if (!_data->LoopAdsOfferMap) _data->LoopAdsOfferMap = decltype(_data->LoopAdsOfferMap)::make();
}

void PlayerSettingsOperation::SaveData() {
    DeviceStore::Write(_prefKey, engine::json::write(*_data));
    // What is counted here is paid for in the documents: both go to the disk together, beside the next frames.
    Get<SaveLoadManager>().SaveAtEndOfFrame();
    // Without PlayerData the write is flushed at once and doesn't wait for the end of the frame.
    if (!Get<SaveLoadManager>().PlayerData) DeviceStore::Flush();
}

void PlayerSettingsOperation::SetGraphicQuality(Runtime::GraphicQuality value) {
    using enum Runtime::GraphicQuality;
    // Done before the comparison, so that choosing the stored value again still reaches the engine
    // and only the save is skipped.
    engine::GraphicsQuality::choose(value == High ? 0 : value == Medium ? 2 : engine::GraphicsQuality::Cheapest);
    if (std::exchange(_data->GraphicQuality, value) != value) SaveData();
}

void PlayerSettingsOperation::SetDisplayPopup(int key) {
    _data->DailyDislayPopups[key] = Get<TimeManager>().NowInDay();
}

bool PlayerSettingsOperation::ShouldDailyDisplay(int key) const {
    const int64_t* day = _data->DailyDislayPopups.find(key);
    // A popup without an entry counts as day 0. Testing for inequality also lets a later stored
    // day through: with 105 stored and 100 today, the popup shows.
    return (day ? *day : 0) != Get<TimeManager>().NowInDay();  // it may be one that a wrong clock showed
}

bool PlayerSettingsOperation::ShouldDisplayFastUpgradeStall(bool isEvent) {
    constexpr int UNLOCK_FAST_UPGRADE_STALL_WORLD_ID = 1, UNLOCK_FAST_UPGRADE_STALL_STAGE_ID = 4;
    if (!Get<RemoteConfigManager>().GetEnableFastUpgradeStall()) return false;
    if (!isReached(UNLOCK_FAST_UPGRADE_STALL_WORLD_ID, UNLOCK_FAST_UPGRADE_STALL_STAGE_ID)) return false;
    const TimeManager& time = Get<TimeManager>();
    // A last reset on an earlier day empties both counters, so the normal game and the event start
    // the day together. When the clock was set back, the stored day isn't smaller and the counts
    // stay.
    if (time.GetTimeInInterval(_data->LastTimeResetFastUpgradeStall, time.DayInSeconds()) < time.NowInDay()) {
        _data->LastTimeResetFastUpgradeStall = Get<TimeManager>().Now();
        _data->CurrentNumberFastUpgradeStall = _data->CurrentNumberFastUpgradeStallEvent = 0;
        SaveData();
    }
    const DefaultConfigItem& limits = Get<DataConfigManager>().GetData<DefaultConfig>()->Data();
    // The count must be below the limit: with a limit of 3, counts 0 to 2 pass and 3 doesn't.
    return isEvent ? _data->CurrentNumberFastUpgradeStallEvent < limits.numberFastUpgradeStallInDayEvent
                   : _data->CurrentNumberFastUpgradeStall < limits.numberFastUpgradeStallInDay;
}

void PlayerSettingsOperation::WatchAdsFastUpgradeStall(bool isEvent) {
    // The conditional yields the field itself, so the increment lands in the document. The limit
    // isn't checked here but in ShouldDisplayFastUpgradeStall.
    ++(isEvent ? _data->CurrentNumberFastUpgradeStallEvent : _data->CurrentNumberFastUpgradeStall);
    SaveData();
}

bool PlayerSettingsOperation::ShouldShowOpenNewMachineAds(bool) const {
    constexpr int UNLOCK_ADS_GEM_NEW_MACHINE_WORLD_ID = 1000, UNLOCK_ADS_GEM_NEW_MACHINE_STAGE_ID = 4;
    if (!isReached(UNLOCK_ADS_GEM_NEW_MACHINE_WORLD_ID, UNLOCK_ADS_GEM_NEW_MACHINE_STAGE_ID)) return false;
    const int cooldown = Get<DataConfigManager>().GetData<DefaultConfig>()->Data().openStallAdsCooldown;
    // With a cooldown of 300 seconds, an ad stamped at 12:00:00 allows the next from 12:05:00 on.
    return Get<TimeManager>().Now() >= _data->LastTimeShowOpenMachineAds + TimeSpan::fromSeconds(cooldown);
}

void PlayerSettingsOperation::WatchOpenNewMachineAds() {
    _data->LastTimeShowOpenMachineAds = Get<TimeManager>().Now();
    SaveData();
}

bool PlayerSettingsOperation::ShouldOfferAds(LoopAdsOfferType offerType, float intervalTime) const {
    const DateTime* shown = _data->LoopAdsOfferMap.find(int32_t(offerType));
    return !shown || (Get<TimeManager>().Now() - *shown).totalSeconds() >= intervalTime;
}

void PlayerSettingsOperation::OfferAds(LoopAdsOfferType offerType) {
    _data->LoopAdsOfferMap[int32_t(offerType)] = Get<TimeManager>().Now();
    SaveData();
}

void PlayerSettingsOperation::SetSaveToCloudTime(bool result) {
    // A failed attempt is stamped too, so that ShouldAutoSaveToCloud waits its full delay before
    // the next try.
    _data->LastTimeAutoSave = Get<TimeManager>().Now();
    if (result) _data->LastTimeAutoSaveSuccess = _data->LastTimeAutoSave;
    SaveData();
}

void PlayerSettingsOperation::SetSaveToClouTimeManual() {
    // Set before the call below, which saves both times and also restarts the wait for the
    // automatic save.
    _data->LastTimeManualSave = Get<TimeManager>().Now();
    SetSaveToCloudTime(true);
}

double PlayerSettingsOperation::GetRemainTimeToNextSaveToCloudManual() const {
    // Not cut off at zero: with a delay of 60 seconds it gives 15 after 45 seconds and -40 after
    // 100.
    return Constants::DELAY_TIME_TO_MANUAL_SAVE - (Get<TimeManager>().Now() - _data->LastTimeManualSave).totalSeconds();
}

bool PlayerSettingsOperation::ShouldAutoSaveToCloud(float delay) const {
    return _data->LastTimeAutoSave + TimeSpan::fromSeconds(delay) <= Get<TimeManager>().Now();
}

double PlayerSettingsOperation::GetLastTimeAutoSaveSuccessToCloud() const {
    // Gives the seconds gone by since the last success, not a point in time.
    return (Get<TimeManager>().Now() - _data->LastTimeAutoSaveSuccess).totalSeconds();
}

void PlayerSettingsOperation::SetFirstPurchaseSelectedCharacterId(int characterId) {
    _data->FirstPurchaseSelectedCharacterId = characterId;
    SaveData();
}

}  // namespace Runtime
