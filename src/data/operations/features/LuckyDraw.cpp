/*
 * Keeps the counters of a prize wheel: the prize tier, the milestones its coins open, and the
 * spins taken for ads. Rounds are counted from the moment the feature was triggered, while the ad
 * limit renews on the clock's plain intervals. CheckAndResetLuckyDraw either brings a shelved
 * round back or begins a fresh one with the next milestone tier. A claim stores the highest
 * milestone reached, and completing the tier spends coins, so the claimed id and the coins have to
 * stay in step.
 */
#include "core/tables/features/LuckyDrawNewConfig.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/operations/SeasonShelf.h"
#include "data/operations/features/FeatureRules.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"

namespace Runtime {

using namespace FeatureRules;

namespace {

const LuckyDrawNewConfigItem& Wheel() { return RowOf<LuckyDrawNewConfig>(); }

const LuckyDrawNewConfigMilestoneRewardItem& HighestReached(const LuckyDrawNewConfigMilestoneTierItem& tier) {
    // With milestones at 10, 30 and 60 and 40 coins in the purse, this gives the one at 30.
    return MilestonesAround(tier.milestones, &LuckyDrawNewConfigMilestoneRewardItem::milestoneRequired,
                            Purse().GetResource(MoneyType::LuckyWheelMilestoneCoin).toInt64())
        .previous;
}

int64_t IdOf(int64_t round, const PlayerDailyRewardsData& data) {
    // Round numbers count from this player's trigger time, so the shelf gets an id made with that
    // time. Holds and ChangePeriodTo must both use it, or a shelved round would not be found.
    return SeasonShelf::IdOfPeriod(round, Wheel().intervalResetRewards, data.LuckyDrawTriggeredTime);
}

/// True when the round is one that goes on, since the clock was set right.
bool ChangeRound(PlayerDailyRewardsData& data, int64_t round, int64_t before) {
    return SeasonShelf("lucky_wheel")
        .Value("prizes", data.LuckyDrawRewardTierType)
        .Value("milestones", data.LuckyDrawMilestoneTierType)
        .Value("claimed", data.LuckyDrawCurrentClaimedMilestone)
        .Balances({MoneyType::LuckyWheelMilestoneCoin})
        .ChangePeriodTo(IdOf(round, data), IdOf(before, data));
}

void BeginRound(PlayerDailyRewardsData& data) {
    data.LuckyDrawRewardTierType = data.LuckyDrawCurrentClaimedMilestone = 0;
    const int lastTier = Wheel().milestoneRewards.empty() ? 0 : Wheel().milestoneRewards.back().milestoneType;
    // Tiers go round: with a last type of 2 they run 0, 1, 2, 0. An empty list gives a last type
    // of 0, so the tier falls back to 0. The last row must carry the highest type.
    if (++data.LuckyDrawMilestoneTierType > lastTier) data.LuckyDrawMilestoneTierType = 0;
    Purse().SetResource(MoneyType::LuckyWheelMilestoneCoin, 0, false);
}

}  // namespace

TriggerAnswer PlayerDailyRewardsOperation::CheckAndTriggerLuckyDraw() {
    return IntroduceOrTrigger(*_trackingOperation, UnlockFeatureType::LuckyWheel, _data->IsTriggeredLuckyDraw,
                              &_data->LuckyDrawTriggeredTime);
}

bool PlayerDailyRewardsOperation::IsTriggeredLuckyDraw() const { return _data->IsTriggeredLuckyDraw; }

// ---- The wheel's tier

int PlayerDailyRewardsOperation::CurrentLuckyWheelRewardTierType() const { return _data->LuckyDrawRewardTierType; }

const LuckyDrawNewConfigTierRewardItem& PlayerDailyRewardsOperation::GetCurrentTierRewardLuckyDraw() const {
    return Wheel().GetTierReward(_data->LuckyDrawRewardTierType);
}

void PlayerDailyRewardsOperation::IncreaseLuckyDrawRewardTier() {
    ++_data->LuckyDrawRewardTierType;
    Announce(UpdatedLuckyDrawNumberMessage{});
}

void PlayerDailyRewardsOperation::FinishLuckyDrawTier() {
    // The tier is reset in any case, but listeners are told only if it was above 0.
    if (std::exchange(_data->LuckyDrawRewardTierType, 0) >= 1) Announce(UpdatedLuckyDrawNumberMessage{});
}

int PlayerDailyRewardsOperation::OwedLuckyDrawSlot() const { return _data->LuckyDrawOwedSlotId; }
void PlayerDailyRewardsOperation::SetOwedLuckyDrawSlot(int slotId) { _data->LuckyDrawOwedSlotId = slotId; }

// ---- Milestones

const LuckyDrawNewConfigMilestoneTierItem& PlayerDailyRewardsOperation::GetCurrentMilestoneRewardLuckyDraw() const {
    return Wheel().GetMilestoneRewardType(_data->LuckyDrawMilestoneTierType);
}

int PlayerDailyRewardsOperation::CurrentClaimedLuckyWheelMilestone() const {
    return _data->LuckyDrawCurrentClaimedMilestone;
}

bool PlayerDailyRewardsOperation::CanClaimAnyMilestoneRewardsLuckyDraw() const {
    // Ids have to rise with the coins required, as the one stored id stands for its milestone and
    // those below it.
    return HighestReached(GetCurrentMilestoneRewardLuckyDraw()).milestoneId > CurrentClaimedLuckyWheelMilestone();
}

bool PlayerDailyRewardsOperation::IsClaimedAllMilestoneRewardsLuckyDraw() const {
    const auto& milestones = GetCurrentMilestoneRewardLuckyDraw().milestones;
    // A tier without milestones counts as done, which also keeps back() from being called on an
    // empty list.
    return milestones.empty() || CurrentClaimedLuckyWheelMilestone() >= milestones.back().milestoneId;
}

bool PlayerDailyRewardsOperation::ClaimMilestoneRewardsLuckyDraw() {
    // Completing them has spent the coins: to count again would open the milestones a second time.
    if (IsClaimedAllMilestoneRewardsLuckyDraw()) return false;
    const LuckyDrawNewConfigMilestoneRewardItem& reached = HighestReached(GetCurrentMilestoneRewardLuckyDraw());
    _data->LuckyDrawCurrentClaimedMilestone = reached.milestoneId;
    Announce(UpdatedLuckyDrawMessage{});
    if (!IsClaimedAllMilestoneRewardsLuckyDraw()) return false;
    // All are claimed here, so the one reached is the last: with 60 required and 75 held, 15 coins
    // stay. The save follows at once, so the claim and the spent coins are stored together.
    Purse().RemoveResource(MoneyType::LuckyWheelMilestoneCoin, reached.milestoneRequired,
                           ResourceSpendSourceType::None);
    Get<SaveLoadManager>().Save();
    return true;
}

// ---- Ads

int PlayerDailyRewardsOperation::CurrentWatchedAdsLuckyDrawTime() const {
    return _data->CurrentWatchedAdsLuckyDrawTime;
}

bool PlayerDailyRewardsOperation::CanWatchAdsLuckyDraw() const {
    return _data->CurrentWatchedAdsLuckyDrawTime < Wheel().limitAds;
}

void PlayerDailyRewardsOperation::WatchAdsSpinLuckyDraw() {
    ++_data->CurrentWatchedAdsLuckyDrawTime;
    Get<QuestManager>().UpdateQuests(QuestType::SpinWheel, 0, 1);
    Announce(UpdatedLuckyDrawNumberMessage{});
}

// ---- Rounds

bool PlayerDailyRewardsOperation::CheckAndResetLuckyDraw() {
    const LuckyDrawNewConfigItem& wheel = Wheel();
    const int64_t round =
        Clock().NowInIntervalWithStartPoint(wheel.intervalResetRewards, _data->LuckyDrawTriggeredTime);
    // Uses the same start point as the round number. In round 7 with the last reset in round 5
    // this is 2, and the round that is left is 7 - 2 = 5. A negative value is cut to 0 there.
    const int64_t passed =
        IntervalsSince(_data->LastTimeResetLuckyDraw, wheel.intervalResetRewards, _data->LuckyDrawTriggeredTime);
    const bool isNewRound = passed > 0 || SeasonShelf::Holds("lucky_wheel", IdOf(round, *_data));
    if (isNewRound) {
        // BeginRound would empty a returned round and move its milestone tier on, so it runs for a
        // new one only.
        if (!ChangeRound(*_data, round, round - std::max<int64_t>(passed, 0))) BeginRound(*_data);
        _data->LastTimeResetLuckyDraw = Clock().Now();
        Get<SaveLoadManager>().Save();
    }
    // No start point here, so ads renew at borders that don't depend on the trigger time. A clock
    // that went back gives 0 or less and leaves the count alone.
    if (IntervalsSince(_data->LastTimeResetAdsLuckyDraw, wheel.intervalResetAds) > 0) {
        _data->LastTimeResetAdsLuckyDraw = Clock().Now();
        _data->CurrentWatchedAdsLuckyDrawTime = 0;
        Get<SaveLoadManager>().Save();
        Announce(UpdatedLuckyDrawNumberMessage{});
    }
    if (isNewRound) {
        const ResourceId coins = MoneyType::LuckyWheelMilestoneCoin;
        Announce(UpdatedResourceMessage{coins, Purse().GetResource(coins)});
        Announce(UpdatedLuckyDrawMessage{});
    }
    return isNewRound;
}

double PlayerDailyRewardsOperation::GetRemainTimeToResetLuckyDraw() const {
    return double(
        Clock().RemainTimeToNextIntervalWithStartPoint(Wheel().intervalResetRewards, _data->LuckyDrawTriggeredTime));
}

double PlayerDailyRewardsOperation::GetRemainTimeToResetLuckyDrawAds() const {
    return double(Clock().RemainTimeToNextInterval(Wheel().intervalResetAds));
}

}  // namespace Runtime
