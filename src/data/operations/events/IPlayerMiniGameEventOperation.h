/*
 * Gives callers one interface to events that differ widely in what they offer. Only the season's
 * identity and times and the purchase counts must be supplied; the other virtual methods default
 * to zero, empty, false or no action, apart from a few that build on other getters. The
 * non-virtual helpers combine those getters, so an event changes their results by overriding what
 * they read. Getters and the methods that record changes go in pairs: overriding one side alone
 * leaves counts or claims that never move.
 */
#pragma once
#include <span>
#include <string>

#include "core/resources/QuestConfigItem.h"
#include "core/tables/events/MiniEventLuckyWheelConfig.h"
#include "core/tables/events/MiniEventRows.h"
#include "core/tables/events/RushEventRankReward.h"
#include "core/types/Events.h"
#include "core/types/Products.h"
#include "core/types/Tracking.h"
#include "data/operations/MilestonePair.h"
#include "data/operations/events/Ranking.h"

namespace Runtime {

struct PlayerQuestData;

/// What windows, timers and dots know of any mini event. An event keeps the neutral answers of what it lacks.
/// Claims are only recorded here: MiniEventClaims checks and pays them.
class IPlayerMiniGameEventOperation {
public:
    using Thresholds = std::span<const EventsOfferRankThresholdConfigItem>;
    using RankRewards = std::span<const RushEventRankRewardConfigItem>;
    using Milestones = std::span<const MiniEventGameMilestoneConfigItem>;
    using PassRows = std::span<const MiniEventBattlePassMilestoneConfigItem>;
    using PassStep = MilestonePair<MiniEventBattlePassMilestoneConfigItem>;

    // Lets an event be destroyed through a pointer to this interface.
    virtual ~IPlayerMiniGameEventOperation() = default;

    // The season
    virtual Runtime::EventId EventId() const = 0;
    virtual int DataId() const = 0;    ///< picks the table's row
    virtual int VisualId() const = 0;  ///< picks the look
    virtual int64_t CurrentSeasonId() const { return 0; }
    virtual engine::DateTime StartTime() const = 0;
    virtual engine::DateTime EndTime() const = 0;
    // Tests the event's own times. A subclass that overrides this hides the static overload below,
    // unless it brings that in with a using declaration.
    virtual bool IsCanShow() const;
    // Needs no event object, so it can test any pair of times.
    static bool IsCanShow(engine::DateTime startTime, engine::DateTime endTime);
    // Turns negative once the end has passed; callers that display it must allow for that.
    double GetRemainTime() const;  ///< seconds
    // Negative as soon as the season has begun.
    double GetRemainTimeToStart() const;

    // Its ranking
    virtual engine::BigInt GetCurrentRankResourceValue() const { return GetCurrentMilestonePoint(); }
    virtual std::string CurrentDocumentId() const { return {}; }  ///< of the joined table
    // The default drops the id, so CurrentDocumentId stays empty unless both are overridden.
    virtual void SetCurrentDocumentId(const std::string&) {}
    // A span only points at rows owned elsewhere, so an override must return rows that outlive the
    // call, not a local vector.
    virtual Thresholds GetRankThresholds() const { return {}; }
    virtual RankRewards GetRankRewardConfigs() const { return {}; }
    virtual int CachedRankOrder() const { return 0; }
    virtual RankRows RankMembers() const { return RankRows::make(); }
    // Discards both values by default, which leaves CachedRankOrder at 0.
    virtual void CacheRankOrder(int /*rankOrder*/, RankRows /*members*/) {}

    // The ranking of the season before
    virtual int64_t PreviousSeasonId() const { return 0; }
    virtual int PreviousDataId() const { return 0; }
    virtual int PreviousVisualId() const { return 0; }
    virtual std::string PreviousDocumentId() const { return {}; }
    virtual engine::BigInt PreviousValue() const { return {}; }
    // True by default, so an event without an earlier season never appears to owe rewards.
    virtual bool PreviousSeasonClaimedRewards() const { return true; }
    virtual Thresholds GetPreviousRankThresholds() const { return {}; }
    virtual RankRewards GetPreviousRankRewardConfigs() const { return {}; }
    virtual int RankOrder() const { return 0; }         ///< 0 until it is known
    virtual void SetPreviousData(int /*rankOrder*/) {}  ///< no place drops the rewards
    virtual void ClaimRankRewards() {}
    virtual void UnClaimRankrewards() {}

    // Milestones
    virtual int MilestoneType() const { return 0; }
    virtual Milestones GetMilestones() const { return {}; }
    // Also serves as the ranking value unless GetCurrentRankResourceValue is overridden.
    virtual engine::BigInt GetCurrentMilestonePoint() const { return {}; }
    int CurrentTargetMilestoneId() const;  ///< the first that isn't claimed, or the last
    // An event that has milestones must override this too, or CurrentTargetMilestoneId stays on
    // the first one.
    virtual bool IsClaimedMilestone(int /*milestoneId*/) const { return false; }
    virtual void ClaimMilestoneRewards(int /*milestoneId*/) {}
    virtual ResourceEarnSourceType GetMilestoneResourceEarnSourceType() const { return {}; }

    // Free coins
    virtual MoneyType PlayGameMoneyType() const { return {}; }
    virtual int StartPlayCoin() const { return 0; }
    virtual int DailyFreeCoin() const { return 0; }
    // False by default, so an event without a starting gift offers none; the same holds for the
    // daily one.
    virtual bool ShouldClaimStartRewards() const { return false; }
    virtual bool ShouldClaimDailyRewards() const { return false; }
    virtual void ClaimStartRewards() {}
    virtual void ClaimDailyRewards() {}
    virtual ResourceEarnSourceType GetStartResourceEarnSourceType() const { return {}; }
    virtual ResourceEarnSourceType GetDailyResourceEarnSourceType() const { return {}; }

    // Coins for ads and gems. Both allowances return with the daily claim.
    virtual int AdsCoin() const { return 0; }
    virtual int LimitWatchAds() const { return 0; }
    virtual int CurrentWatchAds() const { return 0; }
    // With a limit of 3, the third ad is allowed at a count of 2 and a fourth is refused at 3. The
    // default limit of 0 refuses all.
    bool CanWatchAds() const { return CurrentWatchAds() < LimitWatchAds(); }
    // An override must raise CurrentWatchAds, because CanWatchAds looks at nothing else but the
    // limit.
    virtual void WatchAds() {}
    virtual Runtime::RewardAdsType RewardAdsType() const { return {}; }
    virtual int BuyGemCost() const { return 0; }
    virtual int BuyGemRewardAmount() const { return 0; }
    virtual int LimitBuyGem() const { return 0; }
    virtual int CurrentBuyGem() const { return 0; }
    // Compares counts only; whether the player can afford BuyGemCost is not tested here.
    bool CanBuyByGem() const { return CurrentBuyGem() < LimitBuyGem(); }
    virtual void BuyByGem() {}
    virtual ResourceEarnSourceType GetWatchAdsResourceEarnSourceType() const { return {}; }
    virtual ResourceSpendSourceType GetResourceSpendBuyCoinSourceType() const { return {}; }

    // Purchases of this season
    virtual std::span<const BoughtIAPProductIdEventLimit> GetIAPProductIds() const { return {}; }
    // Has no default: the count that GetCurrentBoughtTime reports must rise with it, or the
    // purchase limit never takes effect.
    virtual void BuyIAPProduct(IAPProductId productId) = 0;
    virtual int GetCurrentBoughtTime(IAPProductId productId) const = 0;
    virtual int GetProductBuyTimeLimit(IAPProductId productId) const;  ///< 0 for what isn't sold
    // Compares the bought count with the limit and records nothing itself.
    virtual bool CanBoughtProductId(IAPProductId productId) const;

    // The pass
    virtual IAPProductId BattlePassIAPProductId() const { return {}; }
    virtual MoneyType BattlePassMoneyType() const { return {}; }
    virtual PassRows GetBattlePassMilestones() const { return {}; }
    // By default both halves of the pair are the same empty row, so an event with a pass has to
    // override it.
    virtual PassStep GetCurrentMileStoneId() const;
    // Normal and pro claims are asked for and recorded separately, so one rewardId can be claimed
    // on one side and still be open on the other.
    virtual bool IsClaimedBattlePassNormal(int /*rewardId*/) const { return false; }
    virtual bool IsClaimedBattlePassPro(int /*rewardId*/) const { return false; }
    virtual void ClaimBattlePassNormal(int /*rewardId*/) {}
    virtual void ClaimBattlePassPro(int /*rewardId*/) {}
    virtual bool IsCanClaimAnyRewardBattlePass() const { return false; }

    // Quests
    virtual QuestGroupType GetQuestGroupType() const { return {}; }
    virtual std::span<const QuestConfigItem> GetListQuest() const { return {}; }
    // The default is null, so callers must test the result before using it.
    virtual engine::Ref<PlayerQuestData> TryGetPlayerQuestData(int questId) const;  ///< or none
    virtual bool IsClaimedQuest(int /*savedId*/) const { return false; }
    virtual void ClaimedQuest(const QuestConfigItem&, int /*level*/) {}
    virtual ResourceEarnSourceType GetQuestResourceEarnSourceType() const { return {}; }

    // The wheel
    virtual const MiniEventLuckyWheelConfigItem& GetLuckyWheelConfigItem() const;
    virtual int CurrentLuckyWheelSpin() const { return 0; }
    virtual int CurrentLuckyWheelSpinToCalculateFinalReward() const { return 0; }
    // Not const, since an override may count the spins as it draws; the default draws nothing.
    virtual std::vector<MiniEventLuckyWheelRewardConfigItem> RollLuckyWheelSpin(int /*numberSpin*/) { return {}; }
    // Claimed rewards are refused on this answer alone, so it must turn true after
    // ClaimLuckyWheelMilestoneReward.
    virtual bool IsClaimedLuckyWheelMilestoneReward(int /*milestoneId*/) const { return false; }
    virtual void ClaimLuckyWheelMilestoneReward(int /*milestoneId*/) {}
    // Needs a wheel, an unclaimed milestone and enough spins: a milestone that requires 10 opens
    // at exactly 10.
    bool CanClaimLuckyWheelMilestoneReward(int milestoneId) const;
    // Applies the single test to each milestone of the wheel and stops at the first that passes; a
    // wheel without milestones gives false.
    bool CanClaimAnyLuckyWheelMilestoneReward() const;
};

}  // namespace Runtime
