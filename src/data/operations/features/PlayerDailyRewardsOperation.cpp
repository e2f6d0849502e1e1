/*
 * Tracks a daily streak, rewards that refill after a wait, and cycles of daily gifts, in the saved
 * document that the class's other sources use too. Trigger checks set a flag once a stage is
 * reached, and periodic checks move the streak and the gift days on. The CanClaim tests compare
 * progress with what was claimed, and a claim records itself and announces the change. Claims here
 * don't test whether they are allowed, so the matching CanClaim has to come first.
 */
#include "data/operations/features/PlayerDailyRewardsOperation.h"

#include "core/tables/features/ClaimHoursConfig.h"
#include "core/tables/features/OnlineStreakRewardsConfig.h"
#include "core/tables/features/SevenDaysRewardsConfig.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/features/FeatureRules.h"

namespace Runtime {

using namespace FeatureRules;

PlayerDailyRewardsOperation::PlayerDailyRewardsOperation(engine::Ref<PlayerDailyRewardsData> data,
                                                         engine::Ref<PlayerTrackingOperation> trackingOperation)
    : _data(std::move(data)), _trackingOperation(std::move(trackingOperation)) {
    // The methods call find, contains, add and clear on these without testing for null, so
    // whatever the document lacks has to be made before the first call. A collection added to the
    // document belongs here too.
    Complete(_data->ClaimedOnlineStreakRewards, _data->DailyBattlePassClaimedMilestoneEliteRewards,
             _data->DailyBattlePassClaimedMilestoneNormalRewards, _data->DailyBattlePassClaimedMilestoneProRewards,
             _data->DailyBattlePassPlayerQuests, _data->DailyBattlePassClaimedRewardsWithSavedIds,
             _data->DailyBattlePassPurchasedProductId, _data->ClaimHoursDisableNotifications,
             _data->NextTimeClaimHoursRewards, _data->DailyTasksPlayerQuests, _data->DailyTasksClaimedMilestoneRewards,
             _data->WeeklyTasksClaimedMilestoneRewards, _data->DailyTasksQuestClaimedRewardsWithSavedIds);
}

// ---- The streak

TriggerAnswer PlayerDailyRewardsOperation::CheckAndTriggerOnlineStreak() {
    return Trigger(*_trackingOperation, UnlockFeatureType::OnlineStreak, _data->IsTriggeredOnlineStreak);
}

bool PlayerDailyRewardsOperation::IsTriggeredOnlineStreak() const { return _data->IsTriggeredOnlineStreak; }
int PlayerDailyRewardsOperation::CurrentDailyStreak() const { return _data->CurrentOnlineStreak; }

bool PlayerDailyRewardsOperation::CheckOnlineStreak() {
    const OnlineStreakRewardsConfigItem& row = RowOf<OnlineStreakRewardsConfig>();
    const int64_t passed = IntervalsSince(_data->LastTimeUpdateDailyStreak, row.streakInterval);
    if (row.days.empty()) return false;
    const int64_t today = Clock().NowInInterval(row.streakInterval);
    const SeasonShelf streak = SeasonShelf("streak")
                                   .Value("days", _data->CurrentOnlineStreak)
                                   .Value("claimed", _data->ClaimedOnlineStreakRewards)
                                   .Value("updated", _data->LastTimeUpdateDailyStreak);
    // Only a clock that ran ahead can have broken one that was alive yesterday.
    if (const auto broken = SeasonShelf::FirstSince("streak", today - 1)) {
        streak.ReturnTo(*broken);
        // A restored time later than now would keep passed at or below 0 and hold the streak still
        // until the clock caught up. This call doesn't count today; a later one measures from the
        // restored time.
        _data->LastTimeUpdateDailyStreak = std::min(_data->LastTimeUpdateDailyStreak, Clock().Now());
        Announce(UpdatedOnlineStreakMessage{});
        return true;
    }
    if (passed <= 0) return false;  // a clock that went back breaks no streak
    const int top = row.days.back().dayStreakRequired;
    // With a top of 7 unclaimed, the streak stays at 7 however many days go by. Once that is
    // claimed, the next day begins at 1.
    if (CanClaimDailyStreakReward(top)) {
        _data->CurrentOnlineStreak = top;
    } else if (_data->CurrentOnlineStreak >= top || passed != 1) {
        // Filed under the day of its last update: today 20 with 3 passed gives 17. It must be
        // shelved before the lines below overwrite it. A finished streak, with passed at 1, is not
        // shelved.
        if (passed != 1) streak.Leave(today - passed);
        _data->CurrentOnlineStreak = 1;
        _data->ClaimedOnlineStreakRewards.clear();
    } else {
        ++_data->CurrentOnlineStreak;
    }
    // Set after each branch above, the waiting one too, so a further call on the same day finds
    // passed at 0.
    _data->LastTimeUpdateDailyStreak = Clock().Now();
    Announce(UpdatedOnlineStreakMessage{});
    return true;
}

bool PlayerDailyRewardsOperation::CanClaimDailyStreakReward(int streak) const {
    // Lower days stay open: at a streak of 5, an unclaimed reward for day 3 can still be taken.
    return _data->CurrentOnlineStreak >= streak && !_data->ClaimedOnlineStreakRewards.contains(streak);
}

bool PlayerDailyRewardsOperation::CanClaimAnyDailyStreakReward() const {
    return std::ranges::any_of(RowOf<OnlineStreakRewardsConfig>().days,
                               [this](const auto& day) { return CanClaimDailyStreakReward(day.dayStreakRequired); });
}

void PlayerDailyRewardsOperation::ClaimDailyStreakReward(int streak) {
    _data->ClaimedOnlineStreakRewards.add(streak);
    Announce(UpdatedOnlineStreakMessage{});
}

int64_t PlayerDailyRewardsOperation::GetRemainTimeToNextStreak() const {
    return Clock().RemainTimeToNextInterval(RowOf<OnlineStreakRewardsConfig>().streakInterval);
}

// ---- Rewards that refill

TriggerAnswer PlayerDailyRewardsOperation::CheckAndTriggerClaimHours() {
    return Trigger(*_trackingOperation, UnlockFeatureType::ClaimHours, _data->IsTriggeredClaimHours);
}

bool PlayerDailyRewardsOperation::IsTriggeredClaimHours() const { return _data->IsTriggeredClaimHours; }

double PlayerDailyRewardsOperation::GetRemainTimeToTheNextClaimHoursReward(int id) const {
    const engine::DateTime* next = _data->NextTimeClaimHoursRewards.find(id);
    // An id that was never claimed has no entry and counts as ready.
    return next ? (*next - Clock().Now()).totalSeconds() : 0;
}

bool PlayerDailyRewardsOperation::CanClaimClaimHoursBasedOnTime(int id) const {
    return GetRemainTimeToTheNextClaimHoursReward(id) <= 0;
}

bool PlayerDailyRewardsOperation::CanClaimAnyClaimHours(int worldId, int stageId) const {
    return std::ranges::any_of(RowsOf<ClaimHoursConfig>(), [&](const ClaimHoursConfigItem& row) {
        return row.GetSuitableLevel(worldId, stageId).waitingDuration >= 1 && CanClaimClaimHoursBasedOnTime(row.id);
    });
}

void PlayerDailyRewardsOperation::ClaimHourRewards(int id, int worldId, int stageId) {
    const int wait = RowAt(RowsOf<ClaimHoursConfig>(), id).GetSuitableLevel(worldId, stageId).waitingDuration;
    // Counted from the claim, not from when the reward was due: due at 10:00 and claimed at 10:20,
    // a wait of 3600 gives 11:20.
    _data->NextTimeClaimHoursRewards[id] = Clock().Now() + engine::TimeSpan::fromSeconds(wait);
    Announce(UpdatedClaimHourRewardMessage{id});
}

void PlayerDailyRewardsOperation::ToggleNotiClaimHour(int id) {
    // The list holds ids that are switched off, so an id not in it notifies. Nothing erased means
    // it was on, and adding it turns it off.
    if (std::erase(_data->ClaimHoursDisableNotifications.items(), id) == 0)
        _data->ClaimHoursDisableNotifications.add(id);
}

bool PlayerDailyRewardsOperation::CanNotiClaimHour(int id) const {
    return !_data->ClaimHoursDisableNotifications.contains(id);
}

// ---- Seven days of gifts

bool PlayerDailyRewardsOperation::IsSevenDaysRewardTriggered() const { return _data->SevenDaysRewardsTriggered; }

int PlayerDailyRewardsOperation::SevenDaysRewardType() const {
    // A saved cycle beyond the table is drawn back: 5 with 3 rows gives 2. With no rows the inner
    // minimum is at most -1 and the result is 0.
    return std::max(0, std::min(_data->SevenDaysRewardType, int(RowsOf<SevenDaysRewardsConfig>().size()) - 1));
}

const SevenDaysRewardDataConfigItem& PlayerDailyRewardsOperation::SevenDaysCycle() const {
    const auto& cycles = RowsOf<SevenDaysRewardsConfig>();
    // Cycles count from 0 but RowAt is given one more, so cycle 0 asks for 1.
    return cycles.empty() ? EmptyRow<SevenDaysRewardDataConfigItem>() : RowAt(cycles, SevenDaysRewardType() + 1);
}

int64_t PlayerDailyRewardsOperation::SevenDaysRewardsClaimed() const {
    return _data->SevenDaysRewardsHighestClaimedMilestone;
}

int64_t PlayerDailyRewardsOperation::SevenDaysRewardsCurrentMilestone() const {
    const int64_t today = _data->SevenDaysRewardCurrentMielstone;  // goes on while the last gifts wait
    const auto& days = SevenDaysCycle().days;
    return days.empty() ? today : std::min<int64_t>(today, days.back().dayId);
}

bool PlayerDailyRewardsOperation::CanShowSevenDaysReward() const {
    const auto& days = SevenDaysCycle().days;
    return _data->SevenDaysRewardsTriggered && !days.empty() && SevenDaysRewardsClaimed() < days.back().dayId;
}

bool PlayerDailyRewardsOperation::CanClaimSevenDaysRewards() const {
    return CanShowSevenDaysReward() && SevenDaysRewardsClaimed() < SevenDaysRewardsCurrentMilestone();
}

bool PlayerDailyRewardsOperation::CheckAndTriggerSevenDayRewards() {
    int next = 0;
    if (_data->SevenDaysRewardsTriggered) {
        const auto& cycles = RowsOf<SevenDaysRewardsConfig>();
        next = SevenDaysRewardType() + 1;
        // next is at least 1, so an empty table stops at the first test and back() is not reached.
        // A cycle whose last day is still unclaimed blocks the next one.
        if (next >= int(cycles.size()) || next > cycles.back().dataId || CanShowSevenDaysReward()) return false;
        const SevenDaysRewardDataConfigItem& cycle = cycles[size_t(next)];
        if (!_trackingOperation->IsReachedWorldDataForUnlock(cycle.triggerWorldId, cycle.triggerStageId, 0, 0))
            return false;
    } else if (!_trackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::SevenDaysReward)) {
        return false;
    }
    _data->SevenDaysRewardsTriggered = true;
    _data->SevenDaysRewardType = next;
    _data->SevenDaysRewardTriggeredTime = _data->SevenDaysRewardLastTimeOnline = Clock().Now();
    _data->SevenDaysRewardsHighestClaimedMilestone = 0;
    // The first day is open at once, with 0 claimed. Both times start at now, so the next day
    // comes one full day later.
    _data->SevenDaysRewardCurrentMielstone = 1;
    Announce(UpdatedSevenDaysRewardMessage{});
    Announce(TriggeredFeatureMessage{UnlockFeatureType::SevenDaysReward});
    return true;
}

bool PlayerDailyRewardsOperation::CheckAndIncreaseCurrentSevenDaysMilestone() {
    // Days run from the trigger time, not from midnight. However many have passed, one call opens
    // one: after 3 days away the counter rises by 1, as the time is then set to now.
    if (IntervalsSince(_data->SevenDaysRewardLastTimeOnline, Clock().DayInSeconds(),
                       _data->SevenDaysRewardTriggeredTime) < 1)
        return false;
    _data->SevenDaysRewardLastTimeOnline = Clock().Now();
    ++_data->SevenDaysRewardCurrentMielstone;
    Announce(UpdatedSevenDaysRewardMessage{});
    return true;
}

void PlayerDailyRewardsOperation::ClaimSevenDaysRewards() {
    WatchAdsSevenDaysRewards(int(SevenDaysRewardsCurrentMilestone()));
}

void PlayerDailyRewardsOperation::WatchAdsSevenDaysRewards(int milestoneId) {
    // An ad may claim ahead of the current day, and the maximum keeps a lower day from undoing it:
    // with 5 claimed, a call with 3 leaves 5.
    _data->SevenDaysRewardsHighestClaimedMilestone = std::max<int64_t>(SevenDaysRewardsClaimed(), milestoneId);
    Announce(UpdatedSevenDaysRewardMessage{});
}

void PlayerDailyRewardsOperation::DecreaseStartTriggerTime() {
    // Moving this time alone crosses a day border without shifting the trigger time, so the
    // countdown to the next day stays the same.
    _data->SevenDaysRewardLastTimeOnline -= engine::TimeSpan::fromDays(1);
    CheckAndIncreaseCurrentSevenDaysMilestone();
}

double PlayerDailyRewardsOperation::GetRemainTimeToNextDaySevenDaysReward() const {
    return double(
        Clock().RemainTimeToNextIntervalWithStartPoint(Clock().DayInSeconds(), _data->SevenDaysRewardTriggeredTime));
}

}  // namespace Runtime
