/*
 * Schedules local reminders when the app loses focus and cancels them when it gains focus again,
 * so they are meant only for the time away. Initialize has to run first, and asks for permission
 * if there is none; until that has been answered, nothing is scheduled. ScheduleAll then goes
 * through the kinds of reminder and leaves out those whose feature the player hasn't been
 * introduced to or whose reward is not pending. All of them end in SendNotification.
 */
#include "features/reminders/PushNotificationManager.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/tables/features/ClaimHoursConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/CurrentPlayer.h"
#include "data/operations/OfflineEarnings.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/services/Notifications.h"
#include "engine/text/Format.h"

namespace Runtime {

using engine::Notifications;
using engine::the;

COMPONENT(PushNotificationManager);

namespace {

// These times are delays in seconds from the moment of leaving, not times of day.
constexpr int64_t MONEY_OFFLINE_TIME = 3 * 3600;
constexpr int64_t GET_BACK_TO_WORK_TIME = 24 * 3600;
constexpr int64_t SECONDS_AFTER_REWARD = 300;  ///< so that it is surely there when the player comes

bool IsIntroduced(TutorialSoftId tutorial) {
    // Without a tracking record the feature counts as not introduced, and its reminder is left
    // out.
    const auto tracking = Get<SaveLoadManager>().PlayerTrackingOperation;
    return tracking && tracking->IsCompletedSoftTutorialId(tutorial);
}

}  // namespace

void PushNotificationManager::Initialize() {
    if (the<Notifications>().hasPermission())
        _isInitialized = true;
    else
        engine::run(RequestPermission());
}

engine::Task<> PushNotificationManager::RequestPermission() {
    co_await the<Notifications>().requestPermission();
    // Set whatever the answer was: it only says that the question is settled. onFocus asks for the
    // permission itself.
    _isInitialized = true;
}

void PushNotificationManager::SendNotification(const std::string& title, const std::string& body,
                                               int64_t fireTimeSeconds, bool isRepeat) {
    // A repeated reminder comes every 86400 seconds, which is one day; 0 stands for a single one.
    the<Notifications>().schedule(title, body, double(fireTimeSeconds), isRepeat ? 86400 : 0, "icon_0", "icon_1");
}

void PushNotificationManager::onFocus(bool focused) {
    // Cancelling on each return also keeps reminders from piling up, as every departure schedules
    // the whole set again.
    if (focused)
        CancelAll();
    else if (_isInitialized && the<Notifications>().hasPermission())
        ScheduleAll();
}

void PushNotificationManager::CancelAll() {
    // A failure is logged and reported but goes no further, so the change of focus carries on.
    try {
        the<Notifications>().cancelAll();
    } catch (const std::exception& problem) {
        engine::log::exception("reminders can't be cancelled");
        Get<FirebaseManager>().LogEvent("bug_cancel_noti", {{"error", problem.what()}});
    }
}

void PushNotificationManager::ScheduleAll() {
    const auto send = [this](const char* title, const char* body, int64_t seconds) {
        SendNotification(LocalizationManager::GetLocalize(title), LocalizationManager::GetLocalize(body), seconds);
    };
    if (EarnsWhileAway())
        send(LocalizeKeys::CLAIM_MONEY_OFFLINE_TITLE, LocalizeKeys::CLAIM_MONEY_OFFLINE_DESCRIPTION,
             MONEY_OFFLINE_TIME);
    send(LocalizeKeys::GET_BACK_TO_WORK_TITLE, LocalizeKeys::GET_BACK_TO_WORK_DESCRIPTION, GET_BACK_TO_WORK_TIME);
    if (IsIntroduced(TutorialSoftId::INTRODUCE_CLAIM_HOURS)) ScheduleClaimHours();
    // Leaves the method, so a reminder added below would depend on this tutorial as well.
    if (!IsIntroduced(TutorialSoftId::INTRODUCE_ONLINE_STREAK)) return;
    const int64_t streak = Get<SaveLoadManager>().PlayerDailyRewardsOperation->GetRemainTimeToNextStreak();
    // With nothing left to wait for there is no reminder. With 600 seconds left it comes after 600
    // + 300 = 900.
    if (streak > 0)
        send(LocalizeKeys::NOTI_ONLINE_STREAK_TITLE, LocalizeKeys::NOTI_ONLINE_STREAK_DESCRIPTION,
             streak + SECONDS_AFTER_REWARD);
}

/// One for each reward that isn't ready yet and whose bell is on.
void PushNotificationManager::ScheduleClaimHours() {
    const auto table = Get<DataConfigManager>().GetData<ClaimHoursConfig>();
    // Without the table only these reminders are dropped; ScheduleAll goes on with the streak.
    if (!table) return;
    const PlayerDailyRewardsOperation& daily = *Get<SaveLoadManager>().PlayerDailyRewardsOperation;
    for (const ClaimHoursConfigItem& row : table->items) {
        // Duration and reward depend on the player's present world and stage, so the level is
        // chosen anew at each scheduling.
        const ClaimHoursLevelConfigItem& level =
            row.GetSuitableLevel(CurrentPlayer::WorldId(), CurrentPlayer::StageId());
        const double remain = daily.GetRemainTimeToTheNextClaimHoursReward(row.id);
        // Skips rewards that have no waiting time, are ready already or have their bell off.
        if (level.waitingDuration <= 0 || remain <= 0 || !daily.CanNotiClaimHour(row.id)) continue;
        const std::string name = LocalizationManager::GetLocalize(
            LocalizeKeys::GetResourceName(level.reward.resourceType, level.reward.resourceId));
        // Title and description both get the name of the reward's resource filled in.
        const auto text = [&](const char* key) {
            return engine::formatText(LocalizationManager::GetLocalize(key), name);
        };
        // Fractions of a second are dropped before the margin is added: 90.7 left gives 90 + 300 =
        // 390.
        SendNotification(text(LocalizeKeys::NOTI_CLAIM_HOUR), text(LocalizeKeys::NOTI_CLAIM_HOUR_DESCRIPTION),
                         int64_t(remain) + SECONDS_AFTER_REWARD);
    }
}

}  // namespace Runtime
