#include <algorithm>
#include <utility>

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/Scopes.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseManager.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/services/Tracking.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"
#include "tutorial/TutorialManager.h"
#include "ui/home/HomeScreen.h"

namespace Runtime {

using engine::Task;

namespace {

constexpr double SECONDS_BETWEEN_VISITS = 180;

PlayerGeneralOperation& General() { return *Get<SaveLoadManager>().PlayerGeneralOperation; }

void CountVisit() {
    const engine::TimeSpan away = Get<TimeManager>().Now() - General().GeneralLastTimeOnline();
    if (away.totalSeconds() <= SECONDS_BETWEEN_VISITS) return;
    Get<FirebaseManager>().LogEvent(FirebaseEvents::START_GAME);
    engine::the<engine::Attribution>().send("af_app_opened", {});
    General().IncreaseEnteredGame();
    Get<SaveLoadManager>().SaveForGeneralDataOnly();
}

bool HasOfflineEarnings() {
    const GameplayManager& game = Get<GameplayManager>();
    const auto& stalls = game.CurrentStalls();
    const bool hasGrown = std::any_of(stalls.begin(), stalls.end(), [&](const engine::Ref<Stall>& stall) {
        const engine::Ref<PlayerStallData> data = game.TryGetStallData(stall->StallId());
        return data && data->Level > 1;
    });
    return hasGrown && General().IsEnoughTimeToShowOffline(game.IsInEventWorld());
}

constexpr auto NO_WINDOW = [] {
    const UIManager& windows = Get<UIManager>();
    return !windows.IsOpenedAModal() && !windows.IsTransitioning();
};

/// While earnings wait to be collected, a short look at another app must not shorten the time they are paid for.
void UpdateOfflineTime(bool isWaiting) {
    if (Get<GameplayManager>().IsInEventWorld()) return General().UpdateCurrentOfflineTimeWorldEvent();
    const engine::TimeSpan away = Get<TimeManager>().Now() - General().LastedTimeOnline();
    const bool isShorter = away.totalSeconds() < General().GetOfflineTimeInSeconds(false);
    if (!isWaiting || !isShorter) General().UpdateCurrentOfflineTime();
}

}  // namespace

void HomeScreen::onFocus(bool hasFocus) {
    const bool isBack = hasFocus && _losedFocus;
    _losedFocus = !isBack;
    if (!isBack) return;
    UpdateOfflineTime(_isPresentingPopups && HasOfflineEarnings());
    CheckPopupsAndDisplay();
}

void HomeScreen::CheckPopupsAndDisplay() {
    CountVisit();
    if (_isPresentingPopups)
        _hasMissedReturn = true;
    else
        run(PresentPopups());
}

/// One popup at a time, each when no window is open.
Task<> HomeScreen::PresentPopups() {
    if (Get<TutorialManager>().IsShowing()) co_return;
    std::vector<const char*> popups;
    if (HasOfflineEarnings()) popups.push_back(ModalIds::OFFLINE_REWARDS);

    _isPresentingPopups = true;
    const engine::Token token = _cancellPopupSource.token();
    for (const char* popup : popups) {
        co_await engine::waitUntil(NO_WINDOW, token);
        WorldMessenger::Publish(UIScope{}, ShowModalMessage(popup, engine::make<EmptyModalData>()));
    }
    co_await engine::waitUntil(NO_WINDOW, token);
    _isPresentingPopups = false;
    if (std::exchange(_hasMissedReturn, false)) run(PresentPopups());
}

void HomeScreen::StopPopups() {
    _cancellPopupSource.cancel();
    _cancellPopupSource = {};
    _isPresentingPopups = _hasMissedReturn = false;
}

}  // namespace Runtime
