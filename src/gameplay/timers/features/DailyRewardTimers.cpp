/*
 * Runs the countdowns of the daily, streak, claim-hour, comeback and tactical rewards. A tick
 * typically reads the remaining times, lets the operation renew what is due, and pushes the times
 * to the windows, with a fresh setup when something was renewed. Where the times are read before
 * the renewal, the windows first get the old count and see the new one a tick later. The
 * claim-hour and tactical clocks also remember the state last told, so that they publish a message
 * only when it flips.
 */
#include "gameplay/timers/features/DailyRewardTimers.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/LootingMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/features/ClaimHoursConfig.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

// The operations are looked up on each call, so no timer here holds a reference to one.
PlayerDailyRewardsOperation& Rewards() { return *Get<SaveLoadManager>().PlayerDailyRewardsOperation; }
PlayerReturnRewardOperation& Comeback() { return *Get<SaveLoadManager>().PlayerReturnRewardOperation; }
PlayerLootingOperation& LootingOperation() { return *Get<SaveLoadManager>().PlayerLootingOperation; }

// Each of these reads the times of a feature when it is made, and tells them to a window when it is called. With
// `isNew` the window is set up first.

struct TasksNews {
    // True by default, which suits a first push and a welcome; a tick replaces it with whether
    // something was renewed.
    bool isNew = true;
    double daily = Rewards().GetRemainTimeToResetDailyTasks(), weekly = Rewards().GetRemainTimeToResetWeeklyTasks();

    void operator()(IDailyTasksUI& ui) const {
        if (isNew) ui.SetupDailyTasks();
        ui.UpdateCurrentDailyTasksToReset(daily);
        ui.UpdateCurrentWeeklyTasksToReset(weekly);
    }
};

// There is no isNew here, because this one is only used for a full setup; the tick pushes its two
// times separately.
struct PassNews {
    double rewards = Rewards().GetRemainTimeToResetDailyBattlePassRewards();
    double quests = Rewards().GetRemainTimeToResetDailyBattlePassQuests();

    void operator()(IDailyBattlePassUI& ui) const {
        ui.SetupDailyBattlePass();
        ui.UpdateCurrentDailyBattlePassToResetRewards(rewards);
        ui.UpdateCurrentDailyBattlePassToResetQuests(quests);
    }
};

struct WheelNews {
    bool isNew = true;
    double ads = Rewards().GetRemainTimeToResetLuckyDrawAds(), draw = Rewards().GetRemainTimeToResetLuckyDraw();

    void operator()(ILuckyDrawNewUI& ui) const {
        if (isNew) ui.SetUpVisualLuckyDrawNew();
        ui.UpdateCurrentLuckyDrawNewAds(ads);
        ui.UpdateCurrentLuckyDrawNew(draw);
    }
};

struct StreakNews {
    bool isNew = true;
    double time = double(Rewards().GetRemainTimeToNextStreak());

    void operator()(IOnlineStreakUI& ui) const {
        if (isNew) ui.SetUpVisualOnlineStreak();
        ui.UpdateCurrentOnlineStreak(time);
    }
};

struct SevenDaysNews {
    // Set by name in Tick, so the struct has to stay an aggregate without constructors of its own.
    bool isNew = true;
    double time = Rewards().GetRemainTimeToNextDaySevenDaysReward();

    void operator()(ISevenDaysRewardUI& ui) const {
        if (isNew) ui.SetupSevenDaysReward();
        ui.UpdateCurrentSevenDaysReward(time);
    }
};

struct TacticalNews {
    bool isNew = true;
    double time = LootingOperation().GetRemainTimeToWatchAdsTacticalDaily();

    void operator()(ITacticalUI& ui) const {
        if (isNew) ui.SetUpTacticalWatchAds();
        ui.UpdateTacticalWatchAds(time);
    }
};

/// True when a new day has brought new ads.
bool RenewTacticalAds() {
    // The save hangs on a reported renewal, so a tick without one does not ask for a save from
    // here.
    if (!LootingOperation().CheckAndUpdateWatchAdsTactical()) return false;
    Get<SaveLoadManager>().Save();
    return true;
}

}  // namespace

void DailyTasksTimer::CheckAndInitialize() {
    // A clock that may not run still sets its windows up, but gives them no times.
    if (!RunIf(Rewards().IsTriggeredDailyTasks())) return PushToAll([](IDailyTasksUI& ui) { ui.SetupDailyTasks(); });
    const TasksNews news;
    Rewards().CheckAndResetDailyTasks();
    PushToAll(news);
}

void DailyTasksTimer::Tick() {
    // Made before the reset, so it holds the times from before it. If 0 is read here and the reset
    // then leaves 86400, this push says 0 with a new setup, and the next tick tells the new count.
    TasksNews news;
    news.isNew = Rewards().CheckAndResetDailyTasks();
    PushToAll(news);
}

void DailyTasksTimer::Welcome(IDailyTasksUI& ui) { TasksNews()(ui); }

void DailyBattlePassTimer::CheckAndInitialize() {
    if (!RunIf(Rewards().IsTriggeredDailyBattlePass()))
        return PushToAll([](IDailyBattlePassUI& ui) { ui.SetupDailyBattlePass(); });
    const PassNews news;
    Rewards().CheckAndResetDailyBattlePassQuests();
    Rewards().CheckAndResetDailyBattlePassRewards();
    PushToAll(news);
}

void DailyBattlePassTimer::Tick() {
    // Tells one of the two times, chosen by the member pointer, so that each count is read, reset
    // and pushed by itself. If only the rewards are reset, the first push sets the windows up and
    // the second just updates the quests' time.
    const auto push = [this](double time, bool isNew, void (IDailyBattlePassUI::*update)(double)) {
        PushToAll([&](IDailyBattlePassUI& ui) {
            if (isNew) ui.SetupDailyBattlePass();
            (ui.*update)(time);
        });
    };
    // Read in a statement of its own: the order in which a call's arguments are evaluated is
    // unspecified, so inside the call below the reset could come first.
    const double rewards = Rewards().GetRemainTimeToResetDailyBattlePassRewards();
    push(rewards, Rewards().CheckAndResetDailyBattlePassRewards(),
         &IDailyBattlePassUI::UpdateCurrentDailyBattlePassToResetRewards);
    const double quests = Rewards().GetRemainTimeToResetDailyBattlePassQuests();
    push(quests, Rewards().CheckAndResetDailyBattlePassQuests(),
         &IDailyBattlePassUI::UpdateCurrentDailyBattlePassToResetQuests);
}

void DailyBattlePassTimer::Welcome(IDailyBattlePassUI& ui) { PassNews()(ui); }

void LuckyDrawNewTimer::CheckAndInitialize() {
    if (!RunIf(Rewards().IsTriggeredLuckyDraw()))
        return PushToAll([](ILuckyDrawNewUI& ui) { ui.SetUpVisualLuckyDrawNew(); });
    // No reset is looked for here; the first tick does that, and sets the windows up again if one
    // was due.
    PushToAll(WheelNews());
}

void LuckyDrawNewTimer::Tick() {
    WheelNews news;
    news.isNew = Rewards().CheckAndResetLuckyDraw();
    PushToAll(news);
}

void LuckyDrawNewTimer::Welcome(ILuckyDrawNewUI& ui) { WheelNews()(ui); }

void OnlineStreakTimer::CheckAndInitialize() {
    if (!RunIf(Rewards().IsTriggeredOnlineStreak()))
        return PushToAll([](IOnlineStreakUI& ui) { ui.SetUpVisualOnlineStreak(); });
    const StreakNews news;
    Rewards().CheckOnlineStreak();
    PushToAll(news);
}

void OnlineStreakTimer::Tick() {
    StreakNews news;
    news.isNew = Rewards().CheckOnlineStreak();
    PushToAll(news);
}

// Tells all the windows and not just the new one, so the others are set up again too. The new one
// is reached only if it is already among those that PushToAll visits.
void OnlineStreakTimer::Welcome(IOnlineStreakUI&) { PushToAll(StreakNews()); }

void SevenDaysRewardTimer::CheckAndInitialize() {
    if (!RunIf(Rewards().CanShowSevenDaysReward()))
        return PushToAll([](ISevenDaysRewardUI& ui) { ui.SetupSevenDaysReward(); });
    PushToAll(SevenDaysNews());
}

void SevenDaysRewardTimer::Tick() {
    // Asked before the milestone is touched: once the reward can no longer be shown, the clock is
    // taken down and this tick pushes nothing.
    if (!Rewards().CanShowSevenDaysReward()) return DeInitialize();
    if (Rewards().CheckAndIncreaseCurrentSevenDaysMilestone())
        PushToAll([](ISevenDaysRewardUI& ui) { ui.SetupSevenDaysReward(); });
    // Made after the milestone check, unlike the daily tasks' news, so the time already belongs to
    // the new day. The setup, if needed, has been pushed above, hence isNew is false.
    PushToAll(SevenDaysNews{.isNew = false});
}

void SevenDaysRewardTimer::Welcome(ISevenDaysRewardUI&) { PushToAll(SevenDaysNews()); }

ClaimHoursTimer::ClaimHoursTimer(const ClaimHoursConfigItem& configItem) : _id(configItem.id) {}

void ClaimHoursTimer::CheckAndInitialize() {
    Start();
    // Must be stored before Push, which hands this field to the windows. It also keeps the first
    // tick from reporting a change that is none.
    _canClaim = Rewards().CanClaimClaimHoursBasedOnTime(_id);
    Push(true);
}

void ClaimHoursTimer::Tick() {
    const bool canClaim = Rewards().CanClaimClaimHoursBasedOnTime(_id);
    // The exchange stores the new answer and returns the old one. With false stored and true read,
    // hasChanged is true, the windows are set up with true and the message follows; on the next
    // tick true meets true and only the time goes out.
    const bool hasChanged = std::exchange(_canClaim, canClaim) != canClaim;
    Push(hasChanged);
    if (hasChanged) WorldMessenger::Publish(DataScope{}, UpdatedClaimHourRewardMessage{_id});
}

// Uses the claim state of the last look, so a change since then reaches the windows with the next
// tick.
void ClaimHoursTimer::Welcome(IClaimHoursTimerUI&) { Push(true); }

void ClaimHoursTimer::Push(bool isNew) {
    // Read once, so that all windows get the same time.
    const double time = Rewards().GetRemainTimeToTheNextClaimHoursReward(_id);
    PushToAll([&](IClaimHoursTimerUI& ui) {
        if (isNew) ui.SetUpVisualClaimHours(_canClaim);
        ui.UpdateCurrentClaimHours(time);
    });
}

void ReturnRewardTimer::CheckAndInitialize() {
    // The button and the clock follow the same check: what RunIf returns is what is published.
    WorldMessenger::Publish(UIScope{}, EnableReturnRewardButton{RunIf(Comeback().IsTriggeredLoginStreak())});
    Push();
}

void ReturnRewardTimer::Tick() {
    // Goes back through the start, where RunIf now gets the ended streak; the same line that
    // enabled the button thus disables it, and the windows are told once more.
    if (!Comeback().IsTriggeredLoginStreak()) return CheckAndInitialize();
    Comeback().CheckLoginStreak();
    Push();
}

void ReturnRewardTimer::Welcome(IReturnRewardTimerUI& ui) {
    ui.UpdateCurrentReturnRewardTime(Comeback().GetRemainTimeToEndReturnReward());
}

void ReturnRewardTimer::Push() {
    PushToAll([this](IReturnRewardTimerUI& ui) {
        // Runs on each push, and so on each tick of a running streak; implementations have to bear
        // being set up repeatedly.
        ui.SetupReturnRewardVisual();
        Welcome(ui);
    });
}

void TacticalTimer::CheckAndInitialize() {
    Start();
    const TacticalNews news;
    // Read before the renewal. If the renewal alters the condition, the next tick finds the
    // difference and publishes it.
    _isCanWatchByTimeCondition = LootingOperation().ShouldWatchAdsTacticalByTimeCondition();
    RenewTacticalAds();
    PushToAll(news);
}

void TacticalTimer::Tick() {
    const bool canWatch = LootingOperation().ShouldWatchAdsTacticalByTimeCondition();
    TacticalNews news;
    // Here isNew still has its default, so a renewal brings a full setup even when the time
    // condition has not flipped. If both happen in one tick, the windows are set up twice, and the
    // message is sent once.
    if (RenewTacticalAds()) PushToAll(news);
    news.isNew = std::exchange(_isCanWatchByTimeCondition, canWatch) != canWatch;
    PushToAll(news);
    if (news.isNew) WorldMessenger::Publish(LootingScope{}, UpdatedTacticalWatchAdsMessage{});
}

void TacticalTimer::Welcome(ITacticalUI& ui) { TacticalNews()(ui); }

}  // namespace Runtime
