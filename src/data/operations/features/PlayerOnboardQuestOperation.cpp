/*
 * Runs a programme of quests by day, with milestones paid for the points that quests bring.
 * Starting it resets the stored state and sets up the quests of all configured days at once, while
 * the login streak decides which days can be claimed. Progress and claims live in the segment
 * document, and a quest book made on demand for one day works on them. The Pay methods check,
 * record and then grant, whereas the Claim methods for a single quest or milestone leave the check
 * of progress to their caller. InitOnboardQuests is needed in each run of a programme that was
 * started earlier.
 */
#include "data/operations/features/PlayerOnboardQuestOperation.h"

#include "core/tables/features/OnboardQuestConfig.h"
#include "core/util/Constants.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/operations/features/FeatureRules.h"

namespace Runtime {

using namespace FeatureRules;

namespace {

const OnboardQuestConfigItem& Programme() { return RowOf<OnboardQuestConfig>(); }

const OnboardQuestMilestoneConfigItem& OnboardMilestone(int id) {
    return FirstRow(Programme().milestones, &OnboardQuestMilestoneConfigItem::questMilestoneId, id);
}

// Tells whether the looting progress already meets a quest. The box level may equal the target,
// but the enemy number must have passed it: with a boss target of 10, the number 10 is not enough
// and 11 is.
bool IsDoneAlready(const QuestConfigItem& quest, const PlayerLootingData& looting) {
    if (quest.questType == QuestType::LevelUpLootingBoxToLevel)
        return looting.LootingEquipmentBoxLevel >= quest.questTargetId;
    // Without a target it counts any bosses.
    return quest.questType == QuestType::KillBoss && quest.questTargetId > 0 &&
           quest.questTargetId < looting.LootingEnemyIdNumber;
}

}  // namespace

PlayerOnboardQuestOperation::PlayerOnboardQuestOperation(engine::Ref<PlayerSegmentData> data,
                                                         engine::Ref<PlayerLootingData> lootingData)
    : _data(std::move(data)), _lootingData(std::move(lootingData)) {
    Complete(_data->OnboardQuestClaimedMilestone, _data->OnboardQuestClaimedRewardsByDaysWithSavedIds,
             _data->OnboardQuestDataByDays);
}

// ---- Days

bool PlayerOnboardQuestOperation::IsInitedOnboardQuest() const { return _data->OnBoardQuestInited; }
int PlayerOnboardQuestOperation::CurrentLoginStreak() const { return _data->OnboardQuestOnlineStreak; }

bool PlayerOnboardQuestOperation::CheckAndInit() {
    // The exchange sets the flag and returns its old value, so a second call leaves the running
    // programme untouched.
    if (std::exchange(_data->OnBoardQuestInited, true)) return false;
    _data->OnboardQuestOnlineStreak = 1;
    _data->OnboardTriggeredTime = _data->OnboardLastTimeRecordLogin = Clock().Now();
    _data->OnboardQuestClaimedMilestone.clear();
    _data->OnboardQuestClaimedRewardsByDaysWithSavedIds.clear();
    _data->OnboardQuestDataByDays.clear();
    // The days are set up before the login is counted, so that this first login finds their quests
    // in place.
    SetUpDays();
    CountLogin(Constants::ONBOARD_QUEST_LOGIN_TARGET_ID);
    return true;
}

engine::Task<> PlayerOnboardQuestOperation::InitOnboardQuests() {
    // After CheckAndInit has started the programme in this run the days are set up already, and
    // doing it again is skipped.
    if (!_isInitedTask && _data->OnBoardQuestInited) SetUpDays();
    co_return;
}

void PlayerOnboardQuestOperation::SetUpDays() {
    _isInitedTask = true;
    for (const OnboardQuestByDays& day : Programme().questByDays) {
        QuestBook::OpenDay(day.questDayId, _data->OnboardQuestDataByDays,
                           _data->OnboardQuestClaimedRewardsByDaysWithSavedIds);
        GetQuestsOfDay(day.questDayId).SetUp(day.questConfigItem);
    }
}

// Adds one day at most per call, however many intervals have passed: after three intervals away, a
// streak of 2 becomes 3. The next interval is measured from this login, not from the end of the
// previous one.
void PlayerOnboardQuestOperation::CheckAndInitNextDay() {
    if (!_data->OnBoardQuestInited || IntervalsSince(_data->OnboardLastTimeRecordLogin, Programme().dayDuration) < 1)
        return;
    _data->OnboardLastTimeRecordLogin = Clock().Now();
    ++_data->OnboardQuestOnlineStreak;
    CountLogin(Constants::ONBOARD_QUEST_LOGIN_TARGET_ID);
    Announce(UpdatedOnboardQuestRewardMessage{});
}

// In seconds. With a duration of 604800 and a start 86400 seconds ago, it gives -86400 + 604800 =
// 518400.
double PlayerOnboardQuestOperation::GetRemainTimeToEnd() const {
    return (_data->OnboardTriggeredTime - Clock().Now()).totalSeconds() + Programme().duration;
}

void PlayerOnboardQuestOperation::CheatNextDay() {
    const auto day = engine::TimeSpan::fromSeconds(Programme().dayDuration);
    // Both times move, so the programme's end comes closer by a day as well, and the last login
    // looks old enough for the next day to open.
    _data->OnboardTriggeredTime -= day;
    _data->OnboardLastTimeRecordLogin -= day;
    CheckAndInitNextDay();
}

// ---- Quests

QuestBook PlayerOnboardQuestOperation::GetQuestsOfDay(int dayId) const {
    // The looting data is captured by its own reference instead of through this, so the seed does
    // not depend on this object still being alive. It marks quests whose goal was reached before
    // they were given out.
    const auto seed = [looting = _lootingData](const QuestConfigItem& quest, PlayerQuestData& record) {
        if (IsDoneAlready(quest, *looting)) record.CurrentValue = 1;
    };
    return QuestBook::OfDay(dayId, QuestGroupType::OnboardQuest, _data->OnboardQuestDataByDays,
                            _data->OnboardQuestClaimedRewardsByDaysWithSavedIds, {.seed = seed});
}

// Does not check that the day is open or the quest complete; PayQuest does so before it calls
// this.
void PlayerOnboardQuestOperation::ClaimOnboardQuest(int dayId, const QuestConfigItem& item, int level) {
    const QuestBook book = GetQuestsOfDay(dayId);
    // Has to be asked before book.Claim records the claim. A repeated call then pays no second
    // point.
    if (!book.IsClaimed(item.GetSavedId(level)))
        Purse().AddResource(MoneyType::Z_OnboardPoint, 1, ResourceEarnSourceType::None, "", true);
    book.Claim(item, level);
}

ResourceRows PlayerOnboardQuestOperation::PayQuest(int dayId, const QuestConfigItem& item) {
    // The streak is checked here because the quests of later days are set up and counting too, so
    // one of them may be complete before its day opens.
    if (dayId > CurrentLoginStreak() || !GetQuestsOfDay(dayId).CanClaim(item)) return {};
    ClaimOnboardQuest(dayId, item, 0);
    // The point is not part of the answer, which holds just the quest's own rewards. The detail
    // text joins day and quest: day 2 and quest 15 give "2_15".
    return Purse().AddResources(item.DefaultLevel().rewards, ResourceEarnSourceType::OnboardQuest,
                                std::to_string(dayId) + "_" + std::to_string(item.questId));
}

bool PlayerOnboardQuestOperation::CanClaimOnboardQuestByDay(int dayId) const {
    return dayId <= CurrentLoginStreak() && GetQuestsOfDay(dayId).CanClaimAny();
}

bool PlayerOnboardQuestOperation::CanClaimAnyOnboardQuest() const {
    // Looking at one day is enough: the displayed day is the first open one with something to
    // claim, if there is one. The 1 turns the index back into a day id.
    return CanClaimOnboardQuestByDay(GetTheDayIndexShouldDisplay() + 1);
}

// With a streak of 3 and something to claim on day 2, the loop stops there and the answer is 1.
// With nothing to claim it ends on day 3 and answers 2. A streak beyond the table stays on the
// last configured day.
int PlayerOnboardQuestOperation::GetTheDayIndexShouldDisplay() const {
    int newest = 1;
    for (const OnboardQuestByDays& day : Programme().questByDays) {
        if (day.questDayId > CurrentLoginStreak()) continue;
        newest = day.questDayId;
        if (CanClaimOnboardQuestByDay(newest)) break;
    }
    return newest - 1;
}

// Counts the quests of the open days, claimed or not.
int PlayerOnboardQuestOperation::GetTotalNumberOfTasksAvailable() const {
    size_t count = 0;
    for (const OnboardQuestByDays& day : Programme().questByDays)
        if (day.questDayId <= CurrentLoginStreak()) count += day.questConfigItem.size();
    return int(count);
}

// ---- Milestones

bool PlayerOnboardQuestOperation::IsClaimedQuestMilestone(int rewardId) const {
    return _data->OnboardQuestClaimedMilestone.contains(rewardId);
}

// Points are compared and not spent, here or on claiming: 10 points satisfy a milestone that
// requires 5 and another that requires 10. A row with id 0 is refused.
bool PlayerOnboardQuestOperation::CanClaimQuestMilestone(int id) const {
    const OnboardQuestMilestoneConfigItem& row = OnboardMilestone(id);
    return row.questMilestoneId != 0 && !IsClaimedQuestMilestone(id) &&
           Purse().IsEnoughResource(MoneyType::Z_OnboardPoint, row.questMilestoneRequired);
}

bool PlayerOnboardQuestOperation::CanClaimAnyQuestMilestone() const {
    return std::ranges::any_of(Programme().milestones,
                               [this](const auto& step) { return CanClaimQuestMilestone(step.questMilestoneId); });
}

void PlayerOnboardQuestOperation::ClaimQuestMilestone(int rewardId) {
    if (IsClaimedQuestMilestone(rewardId)) return;
    _data->OnboardQuestClaimedMilestone.add(rewardId);
    Announce(UpdatedOnboardQuestRewardMessage{});
}

ResourceRows PlayerOnboardQuestOperation::PayMilestone(int id) {
    if (!CanClaimQuestMilestone(id)) return {};
    // Recorded before the reward is added, so a second call is refused by the check above.
    ClaimQuestMilestone(id);
    return Purse().AddResource(OnboardMilestone(id).questMilestoneReward, ResourceEarnSourceType::OnboardQuestMilestone,
                               std::to_string(id));
}

// Tries the whole table, since PayQuest and PayMilestone answer with no rows for whatever is
// locked, incomplete or claimed. The final message goes out even when nothing was granted.
ResourceRows PlayerOnboardQuestOperation::ClaimAllRewards() {
    ResourceRows granted;
    const auto add = [&](const ResourceRows& rows) { granted.insert(granted.end(), rows.begin(), rows.end()); };
    for (const OnboardQuestByDays& day : Programme().questByDays)
        for (const QuestConfigItem& quest : day.questConfigItem) add(PayQuest(day.questDayId, quest));
    for (const OnboardQuestMilestoneConfigItem& row : Programme().milestones) add(PayMilestone(row.questMilestoneId));
    Announce(UpdatedOnboardQuestRewardMessage{});
    return granted;
}

}  // namespace Runtime
