/*
 * Runs limited periods of login gifts, quests and packs for players who were offline for long
 * enough. The trigger check either carries a running period on to its next day or starts a new
 * one, provided that the waiting time after the last period is over. A new day raises the streak
 * up to the last configured gift day, renews the packs and sets up the quests of the days opened
 * so far. All of this state is kept in the daily rewards document, apart from a flag that tells
 * whether the quests were set up in this run. Claims are recorded here, and the caller hands out
 * the rewards.
 */
#include "data/operations/features/PlayerReturnRewardOperation.h"

#include "core/messages/EffectMessages.h"
#include "core/tables/features/ReturnRewardConfig.h"
#include "core/util/Constants.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/features/FeatureRules.h"

namespace Runtime {

using namespace FeatureRules;
using engine::DateTime;
using engine::TimeSpan;

namespace {

const ReturnRewardConfigItem& Comeback() { return RowOf<ReturnRewardConfig>(); }

// The highest day the streak can reach. It takes the last row, so the gift table has to be in
// ascending order of days; an empty table gives 0.
int LastComebackDay() {
    return Comeback().returnLoginResources.empty() ? 0 : Comeback().returnLoginResources.back().returnLoginDayId;
}

}  // namespace

PlayerReturnRewardOperation::PlayerReturnRewardOperation(engine::Ref<PlayerDailyRewardsData> data)
    : _dailyRewardsData(data) {
    Complete(data->ReturnRewardQuestClaimedMilestone, data->ReturnRewardQuestDataByDays,
             data->ReturnRewardQuestClaimedRewardsByDaysWithSavedIds, data->ReturnRewardPackLimitBought,
             data->ReturnRewardClaimedLoginStreakRewards);
}

// ---- Periods and days

/// One that is over stays marked as running: it goes on if only a wrong clock has ended it.
TriggerAnswer PlayerReturnRewardOperation::CheckAndTriggerReturnReward() {
    // Stays false when a period was already running, so the answer tells a fresh start from a
    // continued one.
    bool hasStarted = false;
    if (IsTriggeredLoginStreak()) {
        CheckLoginStreak();
    } else {
        hasStarted = CheckIfUserCameBackAfterCertainOfflineTime() && !CheckIfUserIsInRepeatedWaitTime();
        if (hasStarted) InitAndSaveReturnReward();
    }
    Announce(TriggeredFeatureMessage{UnlockFeatureType::ReturnReward});
    // Asked anew, because the branch above may just have started a period.
    return {IsTriggeredLoginStreak(), hasStarted};
}

bool PlayerReturnRewardOperation::CheckIfUserCameBackAfterCertainOfflineTime() const {
    const DateTime lastSeen = Get<SaveLoadManager>().PlayerGeneralOperation->GeneralLastTimeOnline();
    // A default time means that no last visit is recorded, which does not count as a comeback.
    return lastSeen != DateTime() && (Clock().Now() - lastSeen).totalSeconds() > Comeback().returnAfterTime;
}

bool PlayerReturnRewardOperation::CheckIfUserIsInRepeatedWaitTime() const {
    // The remaining time turns negative after the end, so its negation is the time since then.
    // With a duration of 100 and a delay of 50, a start 120 seconds ago gives 20 and still waits;
    // one 160 seconds ago gives 60 and may start again.
    const double sinceEnd = -GetRemainTimeToEndReturnReward();
    return sinceEnd > 0 && sinceEnd < Comeback().delayAfterTrigger;
}

bool PlayerReturnRewardOperation::IsTriggeredLoginStreak() const {
    // Both parts are needed, since the flag is not taken back when the time runs out.
    return _dailyRewardsData->ReturnRewardIsTriggeredLoginStreak && GetRemainTimeToEndReturnReward() > 0;
}

double PlayerReturnRewardOperation::GetRemainTimeToEndReturnReward() const {
    return (_dailyRewardsData->ReturnRewardFirstTriggeredTime - Clock().Now()).totalSeconds() + Comeback().duration;
}

int PlayerReturnRewardOperation::CurrentLoginStreak() const {
    // Capped on reading too, so a stored streak above the last day of the table is not passed on.
    return std::min(_dailyRewardsData->ReturnRewardCurrentLoginStreak, LastComebackDay());
}

void PlayerReturnRewardOperation::InitAndSaveReturnReward() {
    PlayerDailyRewardsData& data = *_dailyRewardsData;
    data.ReturnRewardIsTriggeredLoginStreak = true;
    data.ReturnRewardFirstTriggeredTime = Clock().Now();
    // The empty time makes CheckLoginStreak take its first-day branch, which sets the streak to 1
    // and clears the claimed gifts. It must be set before that call.
    data.ReturnRewardLastTimeUpdateLoginStreak = {};
    data.ReturnRewardQuestClaimedMilestone.clear();
    data.ReturnRewardQuestDataByDays.clear();
    data.ReturnRewardQuestClaimedRewardsByDaysWithSavedIds.clear();
    CheckLoginStreak();
    // Saved after CheckLoginStreak, so that the first day's state is included.
    Get<SaveLoadManager>().Save();
    WorldMessenger::Publish(UIScope{}, EnableReturnRewardButton{true});
}

// Does not check whether the period still runs; CheckAndTriggerReturnReward asks that first.
// However long the player was away, one call adds a single day.
bool PlayerReturnRewardOperation::CheckLoginStreak() {
    PlayerDailyRewardsData& data = *_dailyRewardsData;
    if (data.ReturnRewardLastTimeUpdateLoginStreak == DateTime()) {
        data.ReturnRewardCurrentLoginStreak = 1;
        data.ReturnRewardClaimedLoginStreakRewards.clear();
    } else if (IntervalsSince(data.ReturnRewardLastTimeUpdateLoginStreak, Comeback().dayDuration) >= 1) {
        // With 7 as the last day, 3 becomes 4 and 7 stays 7. At the cap a new day still renews the
        // packs below.
        data.ReturnRewardCurrentLoginStreak = std::min(CurrentLoginStreak() + 1, LastComebackDay());
    } else {
        // Still the same day, but in a new run the quests have to be set up once more.
        if (!_isInitTaskReturnRewards) InitReturnRewardDayTasks();
        return false;
    }
    data.ReturnRewardLastTimeUpdateLoginStreak = Clock().Now();
    data.ReturnRewardIsClaimedFreePackToday = false;
    data.ReturnRewardPackLimitBought.clear();
    // Opens the new day's quests before the login is counted, so that they can take it in.
    InitReturnRewardDayTasks();
    CountLogin(Constants::RETURN_REWARD_QUEST_LOGIN_TARGET_ID);
    Announce(UpdatedReturnRewardMessage{});
    return true;
}

// ---- Gifts

bool PlayerReturnRewardOperation::CanClaimLoginStreakReward(int streak) const {
    return CurrentLoginStreak() >= streak && !_dailyRewardsData->ReturnRewardClaimedLoginStreakRewards.contains(streak);
}

bool PlayerReturnRewardOperation::CanClaimAnyLoginStreakReward() const {
    return std::ranges::any_of(Comeback().returnLoginResources,
                               [this](const auto& day) { return CanClaimLoginStreakReward(day.returnLoginDayId); });
}

// Records the gift without checking the streak, so callers ask CanClaimLoginStreakReward first.
void PlayerReturnRewardOperation::ClaimLoginStreakReward(int streak) {
    _dailyRewardsData->ReturnRewardClaimedLoginStreakRewards.add(streak);
    Announce(UpdatedReturnRewardMessage{});
}

// ---- Quests

QuestBook PlayerReturnRewardOperation::GetQuestsOfDay(int dayId) const {
    return QuestBook::OfDay(dayId, QuestGroupType::ReturnReward, _dailyRewardsData->ReturnRewardQuestDataByDays,
                            _dailyRewardsData->ReturnRewardQuestClaimedRewardsByDaysWithSavedIds, {});
}

void PlayerReturnRewardOperation::InitReturnRewardDayTasks() {
    if (!_dailyRewardsData->ReturnRewardIsTriggeredLoginStreak) return;
    _isInitTaskReturnRewards = true;
    // This runs again on each new day, so the group is emptied before the quests of the earlier
    // days are set up again along with the new ones.
    Get<QuestManager>().ClearQuestsInGroup(QuestGroupType::ReturnReward);
    for (const ReturnRewardQuestByDays& day : Comeback().questByDays) {
        // Days that are not open yet are left out, so their quests start to count when their day
        // comes.
        if (day.questDayId > CurrentLoginStreak()) continue;
        QuestBook::OpenDay(day.questDayId, _dailyRewardsData->ReturnRewardQuestDataByDays,
                           _dailyRewardsData->ReturnRewardQuestClaimedRewardsByDaysWithSavedIds);
        GetQuestsOfDay(day.questDayId).SetUp(day.questConfigItem);
    }
    GetQuestsOfDay(1).AnnounceAll();  // dots may have looked before the records were whole
}

void PlayerReturnRewardOperation::ClaimReturnRewardQuest(int dayId, const QuestConfigItem& item, int level) {
    GetQuestsOfDay(dayId).Claim(item, level);
}

bool PlayerReturnRewardOperation::CanClaimAnyReturnRewardQuest() const {
    // The index counts from 0 and day ids from 1.
    return CanClaimReturnRewardQuest(GetTheDayIndexShouldDisplay() + 1);
}

// Stops at the current day without asking about it: with a streak of 3 and claims open on day 2
// the answer is 1, with none before day 3 it is 2. A streak of 0 gives 0.
int PlayerReturnRewardOperation::GetTheDayIndexShouldDisplay() const {
    int day = 1;
    while (day < CurrentLoginStreak() && !CanClaimReturnRewardQuest(day)) ++day;
    return day - 1;
}

bool PlayerReturnRewardOperation::IsClaimedQuestMilestone(int rewardId) const {
    return _dailyRewardsData->ReturnRewardQuestClaimedMilestone.contains(rewardId);
}

// Coins are compared and not taken, so one balance can satisfy several milestones.
bool PlayerReturnRewardOperation::CanClaimQuestMilestone(int id) const {
    const auto& row = FirstRow(Comeback().questMilestones, &ReturnRewardQuestMilestones::questMilestoneId, id);
    return row.questMilestoneId != 0 && !IsClaimedQuestMilestone(id) &&
           Purse().IsEnoughResource(MoneyType::ReturnRewardQuestCoin, row.questMilestoneRequired);
}

bool PlayerReturnRewardOperation::CanClaimAnyQuestMilestone() const {
    return std::ranges::any_of(Comeback().questMilestones,
                               [this](const auto& row) { return CanClaimQuestMilestone(row.questMilestoneId); });
}

void PlayerReturnRewardOperation::ClaimQuestMilestone(int rewardId) {
    if (IsClaimedQuestMilestone(rewardId)) return;
    _dailyRewardsData->ReturnRewardQuestClaimedMilestone.add(rewardId);
    Announce(UpdatedReturnRewardMessage{});
}

int PlayerReturnRewardOperation::CheckOpenSheetPriority() const {
    // Gifts win over quests, and milestones count as part of the quests.
    if (CanClaimAnyLoginStreakReward()) return 0;
    return CanClaimAnyReturnRewardQuest() || CanClaimAnyQuestMilestone() ? 1 : 2;
}

// ---- Packs

bool PlayerReturnRewardOperation::ReturnRewardIsClaimedFreePackToday() const {
    return _dailyRewardsData->ReturnRewardIsClaimedFreePackToday;
}

bool PlayerReturnRewardOperation::ClaimFreePack() {
    // The exchange marks the pack as taken and returns the old mark, so the first call of a day
    // answers true and later ones false until CheckLoginStreak resets it.
    if (std::exchange(_dailyRewardsData->ReturnRewardIsClaimedFreePackToday, true)) return false;
    Announce(UpdatedReturnRewardMessage{});
    return true;
}

bool PlayerReturnRewardOperation::CheckIfThePackIsBoughtToday(IAPProductId productId) const {
    return _dailyRewardsData->ReturnRewardPackLimitBought[productId];
}

bool PlayerReturnRewardOperation::BuyLimitedPack(IAPProductId productId) {
    // True for the first purchase of this product since the last new day, which clears the list.
    return !std::exchange(_dailyRewardsData->ReturnRewardPackLimitBought[productId], true);
}

// ---- For developers

void PlayerReturnRewardOperation::MoveBack(int days) {
    // Moving the start along with the last update also shortens the time left, as if the days had
    // really passed.
    _dailyRewardsData->ReturnRewardFirstTriggeredTime -= TimeSpan::fromDays(days);
    _dailyRewardsData->ReturnRewardLastTimeUpdateLoginStreak -= TimeSpan::fromDays(days);
    CheckLoginStreak();
}

void PlayerReturnRewardOperation::EnableReturnReward() {
    // Starts over without asking for the offline or waiting time, even while a period is running.
    InitAndSaveReturnReward();
    Announce(TriggeredFeatureMessage{UnlockFeatureType::ReturnReward});
}

}  // namespace Runtime
