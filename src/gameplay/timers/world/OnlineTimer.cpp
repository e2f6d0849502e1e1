#include "gameplay/timers/world/OnlineTimer.h"

#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "core/time/TimeManager.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/operations/OfflineEarnings.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

void OnlineTimer::CheckAndInitialize() {
    _delayAutoSave = float(Get<RemoteConfigManager>().GetAutoSaveDelay());
    Start(UPDATE_INTERVAL);
}

/// No look comes early, for they count the time of playing. But if the device slept with the game open, also behind
/// other windows, the next one would take the night for that.
void OnlineTimer::OnClockJumped() {
    constexpr double SECONDS_OF_SLEEP = 60;
    const engine::DateTime last = Get<SaveLoadManager>().PlayerGeneralOperation->GeneralLastTimeOnline();
    if ((Get<TimeManager>().Now() - last).totalSeconds() > SECONDS_OF_SLEEP) CountAbsence();
}

void OnlineTimer::Tick() {
    Get<QuestManager>().UpdateQuests(QuestType::PlayTime, 0, int(UPDATE_INTERVAL));
    CountInThisMode();
    SaveLoadManager& save = Get<SaveLoadManager>();
    // Before the last time is forgotten: no home screen has looked at it when the player returns to the event's map, or
    // when the device slept with the game behind other windows.
    save.PlayerReturnRewardOperation->CheckAndTriggerReturnReward();
    save.PlayerGeneralOperation->SetGeneralLastOnlineTime(Get<TimeManager>().Now());
    save.PlayerGeneralOperation->AddSecondsOfPlaying(UPDATE_INTERVAL);
    save.SaveForGeneralDataOnly();
    if (ShouldSaveToCloud()) engine::run(AutoSaveAsync());
}

void OnlineTimer::CountInThisMode() const {
    SaveLoadManager& save = Get<SaveLoadManager>();
    const engine::DateTime now = Get<TimeManager>().Now();
    if (Get<GameplayManager>().IsInEventOffer()) {
        save.PlayerEventOfferOperation->UpdateTimeplay(UPDATE_INTERVAL);
        save.PlayerEventOfferOperation->SetLastOnlineTime(now);
        save.SaveForEventOfferDataOnly();
    } else if (Get<GameplayManager>().IsInEventWorld()) {
        save.PlayerGeneralOperation->SetLastOnlineTimeWorldEvent(now);
    } else {
        save.PlayerWorldOperation->UpdateTimeplay(UPDATE_INTERVAL);
        save.PlayerGeneralOperation->SetLastOnlineTime(now);
        save.SaveForWorldDataOnly();
    }
}

bool OnlineTimer::ShouldSaveToCloud() const {
    return _delayAutoSave > 0 &&
           Get<SaveLoadManager>().PlayerSettingsOperation->ShouldAutoSaveToCloud(_delayAutoSave) &&
           Get<AuthenticationManager>().IsAuthenticated();
}

engine::Task<> OnlineTimer::AutoSaveAsync() {
    Get<SaveLoadManager>().PlayerSettingsOperation->SetSaveToCloudTime(false);
    const SaveLoadStateType answer = co_await Get<SaveLoadManager>().TryToSaveCloud(true, false);
    if (answer == SaveLoadStateType::Success) Get<SaveLoadManager>().PlayerSettingsOperation->SetSaveToCloudTime(true);
}

}  // namespace Runtime
