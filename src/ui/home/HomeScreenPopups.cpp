#include <utility>

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/Scopes.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseManager.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/services/Tracking.h"
#include "gameplay/stage/GameplayManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/MayInterrupt.h"
#include "ui/home/HomeScreen.h"
#include "ui/home/OfflineRewardModal.h"

namespace Runtime {

using engine::Task;

namespace {

constexpr double SECONDS_BETWEEN_VISITS = 180;

PlayerGeneralOperation& General() { return *Get<SaveLoadManager>().PlayerGeneralOperation; }

void ShowGrownEarnings() {
    if (const auto window = Get<UIManager>().FindModal(ModalIds::OFFLINE_REWARDS).as<OfflineRewardModal>())
        window->ShowEarnings();
}

constexpr auto NO_WINDOW = [] {
    const UIManager& windows = Get<UIManager>();
    return !windows.IsOpenedAModal() && !windows.IsTransitioning();
};

}  // namespace

void ArrivalPopups::CountVisit() {
    const engine::TimeSpan away = Get<TimeManager>().Now() - General().GeneralLastTimeOnline();
    if (away.totalSeconds() <= SECONDS_BETWEEN_VISITS) return;
    Get<FirebaseManager>().LogEvent(FirebaseEvents::START_GAME);
    engine::the<engine::Attribution>().send("af_app_opened", {});
    General().IncreaseEnteredGame();
    Get<SaveLoadManager>().SaveForGeneralDataOnly();
}

void HomeScreen::onFocus(bool hasFocus) {
    const bool isBack = hasFocus && _losedFocus;
    _losedFocus = !isBack;
    if (!isBack) return;
    ShowGrownEarnings();
    // Who never closes the game gets the next cycle as well, though nothing pops up for it.
    PlayerDailyRewardsOperation& gifts = *Get<SaveLoadManager>().PlayerDailyRewardsOperation;
    if (gifts.IsSevenDaysRewardTriggered()) gifts.CheckAndTriggerSevenDayRewards();
    // Whoever left the game asleep for weeks arrives anew.
    const bool isComeback =
        Get<SaveLoadManager>().PlayerReturnRewardOperation->CheckAndTriggerReturnReward().IsJustTriggered;
    CheckPopupsAndDisplay({isComeback ? PopupOccasion::Arrival : PopupOccasion::Return});
}

void HomeScreen::CheckPopupsAndDisplay(const PopupOccasion& occasion) {
    if (occasion.kind == PopupOccasion::Arrival || occasion.kind == PopupOccasion::Return) {
        ArrivalPopups::CountVisit();
        if (!ArrivalPopups::HasOfflineEarnings())
            OfflineRewardModal::RestartAbsence();  // or stalls that are built later would be paid for it
        else if (Get<TutorialManager>().IsShowing())
            return RequestPass({PopupOccasion::Return});
    }
    RequestPass(occasion);
}

/// A lesson drops the popups. Only the earnings, which are all that a return brings, wait for its end.
void HomeScreen::RequestPass(const PopupOccasion& occasion) {
    if (Get<TutorialManager>().IsShowing() && occasion.kind != PopupOccasion::Return) return;
    if (!_isPresentingPopups)
        run(PresentPopups(occasion));
    else if (occasion.kind == PopupOccasion::Arrival || occasion.kind == PopupOccasion::Return)
        _missedVisit = _missedVisit == PopupOccasion::Arrival ? _missedVisit : occasion.kind;
    else
        _shouldCheckPopups = true;
}

/// One popup at a time, each when no window is open. The pass lasts until the last one is closed.
Task<> HomeScreen::PresentPopups(PopupOccasion occasion) {
    _isPresentingPopups = true;
    const engine::Token token = _cancellPopupSource.token();
    const std::vector<ArrivalPopup> popups = ArrivalPopups::Gather(occasion);
    for (const ArrivalPopup& popup : popups) {
        co_await engine::waitUntil([] { return IsPlayerFree(); }, token);
        try {
            if (popup.IsStillDue()) WorldMessenger::Publish<ShowModalMessage>(UIScope{}, popup);
        } catch (const std::exception&) {
            engine::log::exception("a popup failed");
        }
    }
    // No wait without need: the next level of a stall may follow in this very frame, and be the one that counts.
    if (!popups.empty() || !NO_WINDOW()) co_await engine::waitUntil(NO_WINDOW, token);
    _isPresentingPopups = false;
    if (const auto visit = std::exchange(_missedVisit, PopupOccasion::Progress); visit != PopupOccasion::Progress)
        RequestPass({visit});
    else if (std::exchange(_shouldCheckPopups, false))
        RequestPass({});
}

void HomeScreen::StopPopups() {
    _cancellPopupSource.cancel();
    _cancellPopupSource = {};
    _isPresentingPopups = _shouldCheckPopups = false;
    _missedVisit = PopupOccasion::Progress;
}

}  // namespace Runtime
