/*
 * Runs a battle pass that renews itself on two intervals, one for its quests and one for its
 * coins, claims and purchases. Both count from the moment the pass was triggered, not from
 * calendar days. Quests go through a QuestBook over lists in _data, while the balance of
 * BattlePassCoin opens milestones on the reward tracks. The resets compare stored times with the
 * clock and so happen only when their check is called; the one for rewards can also bring a
 * season's values back from the SeasonShelf.
 */
#include "core/tables/features/LoopBattlePassConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/features/FeatureRules.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"

namespace Runtime {

using namespace FeatureRules;

namespace {

constexpr int PASS_LOGIN_TARGET = 1;
// 4 * 3600 = 14400 seconds. The gap has to be longer than this, so a login exactly four hours
// after the last one doesn't count.
constexpr double SECONDS_BETWEEN_PASS_LOGINS = 4 * 3600;

const LoopBattlePassConfigItem& DailyPass() { return RowOf<LoopBattlePassConfig>(); }

}  // namespace

TriggerAnswer PlayerDailyRewardsOperation::CheckAndTriggerDailyBattlePass() {
    // The time handed over here is the start point of the intervals below, so changing it later
    // would move the quest and season resets alike.
    return Trigger(*_trackingOperation, UnlockFeatureType::BattlePass, _data->IsTriggeredDailyRewardsBattlePass,
                   &_data->TriggeredTimeDailyBattlePass);
}

bool PlayerDailyRewardsOperation::IsTriggeredDailyBattlePass() const {
    return _data->IsTriggeredDailyRewardsBattlePass;
}

// ---- Quests

QuestBook PlayerDailyRewardsOperation::GetDailyBattlePassQuests() const {
    return {QuestGroupType::DailyBattlePass, _data->DailyBattlePassPlayerQuests,
            _data->DailyBattlePassClaimedRewardsWithSavedIds};
}

engine::Task<> PlayerDailyRewardsOperation::InitDailyBattlePassQuests() {
    // Before the pass is triggered SetUpBattlePassQuests leaves _isInitQuest false, so a later
    // call tries again.
    if (!_isInitQuest) SetUpBattlePassQuests();
    co_return;
}

// Both resets call this directly, past the _isInitQuest check, because they need the quests set up
// again even if that was done before.
void PlayerDailyRewardsOperation::SetUpBattlePassQuests() {
    if (!_data->IsTriggeredDailyRewardsBattlePass) return;
    _isInitQuest = true;
    GetDailyBattlePassQuests().SetUp(DailyPass().quests);
}

void PlayerDailyRewardsOperation::ClaimedDailyBattlePassQuest(const QuestConfigItem& item, int level) {
    const QuestBook book = GetDailyBattlePassQuests();
    book.Claim(item, level);
    // Counted after Claim, so that the claim just made is included.
    if (book.ClaimedCount() >= DailyPass().quests.size())
        Get<FirebaseManager>().LogEvent("completed_all_quest_daily_battle_pass");
}

bool PlayerDailyRewardsOperation::IsCanClaimAnyDailyBattlePassQuest() const {
    return IsTriggeredDailyBattlePass() && GetDailyBattlePassQuests().CanClaimAny();
}

void PlayerDailyRewardsOperation::CheckAndRecordDailyBattlePassLoginQuest() {
    const double away = (Clock().Now() - _data->DailyBattlePassLastTimeLogin).totalSeconds();
    if (!IsTriggeredDailyBattlePass() || away <= SECONDS_BETWEEN_PASS_LOGINS) return;
    _data->DailyBattlePassLastTimeLogin = Clock().Now();
    CountLogin(PASS_LOGIN_TARGET);
    Get<SaveLoadManager>().Save();
}

// ---- Days and seasons, which count from the pass's start

bool PlayerDailyRewardsOperation::CheckAndResetDailyBattlePassQuests() {
    if (IntervalsSince(_data->LastTimeResetDailyBattlePassQuests, DailyPass().intervalTimeQuestReset,
                       _data->TriggeredTimeDailyBattlePass) < 1)
        return false;
    // The login time moves as well, because CountLogin below already counts this visit. Otherwise
    // CheckAndRecordDailyBattlePassLoginQuest could count it a second time.
    _data->LastTimeResetDailyBattlePassQuests = _data->DailyBattlePassLastTimeLogin = Clock().Now();
    // The order matters: the old records go, the new ones are set up, and only then is the login
    // counted, so that it falls on the new quests. The announcement comes last and shows the
    // finished state.
    GetDailyBattlePassQuests().Clear();
    SetUpBattlePassQuests();
    CountLogin(PASS_LOGIN_TARGET);
    GetDailyBattlePassQuests().AnnounceAll();
    return true;
}

bool PlayerDailyRewardsOperation::CheckAndResetDailyBattlePassRewards() {
    const int length = DailyPass().intervalTimeReset;
    const int64_t season = Clock().NowInIntervalWithStartPoint(length, _data->TriggeredTimeDailyBattlePass);
    const int64_t passed =
        IntervalsSince(_data->LastTimeResetDailyBattlePassRewards, length, _data->TriggeredTimeDailyBattlePass);
    const auto idOf = [&](int64_t number) {
        return SeasonShelf::IdOfPeriod(number, length, _data->TriggeredTimeDailyBattlePass);
    };
    // Goes on even within the same season if the shelf holds values for it, so that they can be
    // put back.
    if (passed < 1 && !SeasonShelf::Holds("battle_pass", idOf(season))) return false;
    _data->LastTimeResetDailyBattlePassRewards = Clock().Now();
    // The two ids name the present season and the one of the last reset. In season 7 with 2 passed
    // they are those of 7 and 5, and the values now in _data belong to 5.
    const bool isBack = SeasonShelf("battle_pass")
                            .Value("free", _data->DailyBattlePassClaimedMilestoneNormalRewards)
                            .Value("premium", _data->DailyBattlePassClaimedMilestoneProRewards)
                            .Value("elite", _data->DailyBattlePassClaimedMilestoneEliteRewards)
                            .Value("bought", _data->DailyBattlePassPurchasedProductId)
                            .Balances({MoneyType::BattlePassCoin})
                            .ChangePeriodTo(idOf(season), idOf(season - passed));
    // Values that were brought back must survive, so only a season without them starts empty: no
    // claims, no bought tracks and no coins.
    if (!isBack) {
        _data->DailyBattlePassClaimedMilestoneNormalRewards.clear();
        _data->DailyBattlePassClaimedMilestoneProRewards.clear();
        _data->DailyBattlePassClaimedMilestoneEliteRewards.clear();
        _data->DailyBattlePassPurchasedProductId.clear();
        Purse().SetResource(MoneyType::BattlePassCoin, 0, true);
    }
    SetUpBattlePassQuests();
    Get<SaveLoadManager>().Save();  // claims and coins go together
    GetDailyBattlePassQuests().AnnounceAll();
    return true;
}

// Takes the same interval and start point as CheckAndResetDailyBattlePassQuests, so a countdown
// fed from here runs out when that reset falls due.
double PlayerDailyRewardsOperation::GetRemainTimeToResetDailyBattlePassQuests() const {
    return double(Clock().RemainTimeToNextIntervalWithStartPoint(DailyPass().intervalTimeQuestReset,
                                                                 _data->TriggeredTimeDailyBattlePass));
}

double PlayerDailyRewardsOperation::GetRemainTimeToResetDailyBattlePassRewards() const {
    return double(Clock().RemainTimeToNextIntervalWithStartPoint(DailyPass().intervalTimeReset,
                                                                 _data->TriggeredTimeDailyBattlePass));
}

// ---- Tracks

void PlayerDailyRewardsOperation::BoughtIAPDailyBattlePass(IAPProductId productId) {
    // A purchase lasts for its season only, as CheckAndResetDailyBattlePassRewards changes this
    // list together with the claims.
    _data->DailyBattlePassPurchasedProductId.add(int32_t(productId));
    Announce(UpdatedDailyBattlePassMessage{});
}

bool PlayerDailyRewardsOperation::IsBoughtDailyBattlePass(IAPProductId productId) const {
    return _data->DailyBattlePassPurchasedProductId.contains(int32_t(productId));
}

bool PlayerDailyRewardsOperation::HasBattlePassTrack(BattlePassRewardType track) const {
    if (track == BattlePassRewardType::Free) return true;
    // Whatever is neither Free nor Elite asks for the Pro product. Each product is looked up by
    // itself, so buying Elite alone doesn't open the Premium track here.
    return IsBoughtDailyBattlePass(track == BattlePassRewardType::Elite ? IAPProductId::LoopBattlePassElite
                                                                        : IAPProductId::LoopBattlePassPro);
}

// ClaimBattlePass adds through the returned list, so it has to be the stored one and not a copy.
engine::List<int32_t> PlayerDailyRewardsOperation::ClaimedOnTrack(BattlePassRewardType track) const {
    return track == BattlePassRewardType::Free    ? _data->DailyBattlePassClaimedMilestoneNormalRewards
           : track == BattlePassRewardType::Elite ? _data->DailyBattlePassClaimedMilestoneEliteRewards
                                                  : _data->DailyBattlePassClaimedMilestoneProRewards;
}

bool PlayerDailyRewardsOperation::IsClaimedBattlePass(BattlePassRewardType track, int rewardId) const {
    return ClaimedOnTrack(track).contains(rewardId);
}

bool PlayerDailyRewardsOperation::CanClaimBattlePass(BattlePassRewardType track, int rewardId) const {
    const auto& milestone = FirstRow(DailyPass().milestones, &LoopBattlePassMilestoneConfigItem::mileStoneId, rewardId);
    // A mileStoneId of 0 stands for no such milestone, so no real one may use it. Coins are a
    // threshold and aren't spent by claiming: 30 coins are enough for milestones at 10 and at 30.
    return milestone.mileStoneId != 0 && HasBattlePassTrack(track) && !IsClaimedBattlePass(track, rewardId) &&
           Purse().IsEnoughResource(MoneyType::BattlePassCoin, milestone.required);
}

// Neither checks the claim nor grants the reward; it only marks the milestone as taken on this one
// track. CanClaimBattlePass has to be asked beforehand.
void PlayerDailyRewardsOperation::ClaimBattlePass(BattlePassRewardType track, int rewardId) {
    ClaimedOnTrack(track).add(rewardId);
    Announce(UpdatedDailyBattlePassMessage{});
}

bool PlayerDailyRewardsOperation::IsCanClaimAnyRewardBattlePass() const {
    using enum BattlePassRewardType;
    // Tracks that weren't bought drop out inside CanClaimBattlePass, so all three can be tried for
    // each milestone.
    return IsTriggeredDailyBattlePass() && std::ranges::any_of(DailyPass().milestones, [this](const auto& milestone) {
               const int id = milestone.mileStoneId;
               return CanClaimBattlePass(Free, id) || CanClaimBattlePass(Premium, id) || CanClaimBattlePass(Elite, id);
           });
}

MilestonePair<LoopBattlePassMilestoneConfigItem> PlayerDailyRewardsOperation::GetCurrentMileStoneId() const {
    return MilestonesAround(DailyPass().milestones, &LoopBattlePassMilestoneConfigItem::required,
                            Purse().GetResource(MoneyType::BattlePassCoin).toInt64());
}

}  // namespace Runtime
