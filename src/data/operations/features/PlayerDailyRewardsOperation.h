#pragma once
#include "core/types/Events.h"
#include "core/types/Products.h"
#include "data/operations/MilestonePair.h"
#include "data/operations/QuestBook.h"
#include "data/operations/TriggerAnswer.h"
#include "engine/task/Task.h"

namespace Runtime {

class PlayerTrackingOperation;
struct LoopBattlePassMilestoneConfigItem;
struct LuckyDrawNewConfigMilestoneTierItem;
struct LuckyDrawNewConfigTierRewardItem;
struct PlayerDailyRewardsData;
struct SevenDaysRewardDataConfigItem;

/// Streaks, claims, tasks and the other daily rewards. It grants nothing: a window asks, grants, records and saves.
/// Times are seconds that are left. A check that begins the next day or round when it is due answers whether it has.
class PlayerDailyRewardsOperation : public engine::Shared {
public:
    PlayerDailyRewardsOperation(engine::Ref<PlayerDailyRewardsData> data,
                                engine::Ref<PlayerTrackingOperation> trackingOperation);

    // ---- The streak: PlayerDailyRewardsOperation.cpp

    TriggerAnswer CheckAndTriggerOnlineStreak();
    virtual bool IsTriggeredOnlineStreak() const;
    /// A missed day begins it anew. At its top it waits until that reward is claimed.
    virtual bool CheckOnlineStreak();
    int CurrentDailyStreak() const;
    bool CanClaimDailyStreakReward(int streak) const;
    bool CanClaimAnyDailyStreakReward() const;
    void ClaimDailyStreakReward(int streak);
    virtual int64_t GetRemainTimeToNextStreak() const;

    // ---- Rewards that refill

    virtual TriggerAnswer CheckAndTriggerClaimHours();
    bool IsTriggeredClaimHours() const;
    virtual double GetRemainTimeToTheNextClaimHoursReward(int id) const;  ///< negative once it has passed
    virtual bool CanClaimClaimHoursBasedOnTime(int id) const;
    bool CanClaimAnyClaimHours(int worldId, int stageId) const;
    void ClaimHourRewards(int id, int worldId, int stageId);
    void ToggleNotiClaimHour(int id);
    bool CanNotiClaimHour(int id) const;

    // ---- Seven days of gifts

    virtual bool CheckAndTriggerSevenDayRewards();  ///< the first cycle, or the next one
    bool IsSevenDaysRewardTriggered() const;
    virtual int SevenDaysRewardType() const;  ///< the cycle, from 0
    const SevenDaysRewardDataConfigItem& SevenDaysCycle() const;
    int64_t SevenDaysRewardsClaimed() const;  ///< the highest day; ads take it beyond the current one
    int64_t SevenDaysRewardsCurrentMilestone() const;
    virtual bool CanShowSevenDaysReward() const;
    virtual bool CanClaimSevenDaysRewards() const;
    bool CanWatchAdsSevenDaysRewards() const { return CanShowSevenDaysReward(); }
    virtual bool CheckAndIncreaseCurrentSevenDaysMilestone();
    void ClaimSevenDaysRewards();  ///< all days that are open
    void WatchAdsSevenDaysRewards(int milestoneId);
    void DecreaseStartTriggerTime();  ///< for developers: a day passes
    virtual double GetRemainTimeToNextDaySevenDaysReward() const;

    // ---- Daily and weekly tasks: DailyTasks.cpp

    virtual TriggerAnswer CheckAndTriggerDailyTasks();
    virtual bool IsTriggeredDailyTasks() const;
    engine::Task<> InitDailyTaskQuests();  ///< once a run; counts a login
    QuestBook GetDailyTaskQuests() const;
    void ClaimedDailyTaskQuest(const QuestConfigItem& item, int level);
    bool IsCanClaimAnyDailyTaskQuest(bool byAds) const;
    virtual bool CheckAndResetDailyTasks();  ///< the week turns only with a day
    virtual double GetRemainTimeToResetDailyTasks() const;
    virtual double GetRemainTimeToResetWeeklyTasks() const;
    bool IsClaimedDailyTaskMilestone(int rewardId, bool isWeekly) const;
    bool CanClaimDailyTaskMilestone(int rewardId, bool isWeekly) const;
    bool CanClaimAnyDailyTaskRewardMilestone() const;
    void ClaimDailyTaskMilestone(int rewardId, bool isWeekly);

    // ---- The daily pass, which nothing starts: DailyBattlePass.cpp

    TriggerAnswer CheckAndTriggerDailyBattlePass();
    virtual bool IsTriggeredDailyBattlePass() const;
    engine::Task<> InitDailyBattlePassQuests();  ///< once a run
    QuestBook GetDailyBattlePassQuests() const;
    void ClaimedDailyBattlePassQuest(const QuestConfigItem& item, int level);
    bool IsCanClaimAnyDailyBattlePassQuest() const;
    void CheckAndRecordDailyBattlePassLoginQuest();
    virtual bool CheckAndResetDailyBattlePassQuests();
    virtual bool CheckAndResetDailyBattlePassRewards();  ///< coins, claims and bought tracks last one season
    virtual double GetRemainTimeToResetDailyBattlePassQuests() const;
    virtual double GetRemainTimeToResetDailyBattlePassRewards() const;
    void BoughtIAPDailyBattlePass(IAPProductId productId);
    bool IsBoughtDailyBattlePass(IAPProductId productId) const;
    bool HasBattlePassTrack(BattlePassRewardType track) const;  ///< elite doesn't bring pro
    bool IsClaimedBattlePass(BattlePassRewardType track, int rewardId) const;
    bool CanClaimBattlePass(BattlePassRewardType track, int rewardId) const;
    void ClaimBattlePass(BattlePassRewardType track, int rewardId);
    bool IsCanClaimAnyRewardBattlePass() const;
    MilestonePair<LoopBattlePassMilestoneConfigItem> GetCurrentMileStoneId() const;

    // ---- The counters of the lucky wheel: LuckyDraw.cpp

    TriggerAnswer CheckAndTriggerLuckyDraw();
    virtual bool IsTriggeredLuckyDraw() const;
    int CurrentLuckyWheelRewardTierType() const;
    const LuckyDrawNewConfigTierRewardItem& GetCurrentTierRewardLuckyDraw() const;
    void IncreaseLuckyDrawRewardTier();
    void FinishLuckyDrawTier();
    int OwedLuckyDrawSlot() const;  ///< of a spin that was paid for and has not landed; 0 for none
    void SetOwedLuckyDrawSlot(int slotId);
    const LuckyDrawNewConfigMilestoneTierItem& GetCurrentMilestoneRewardLuckyDraw() const;
    int CurrentClaimedLuckyWheelMilestone() const;
    bool CanClaimAnyMilestoneRewardsLuckyDraw() const;
    bool IsClaimedAllMilestoneRewardsLuckyDraw() const;
    /// Records all that are reached. True when that completes them, which spends the coins of the last one.
    bool ClaimMilestoneRewardsLuckyDraw();
    int CurrentWatchedAdsLuckyDrawTime() const;
    bool CanWatchAdsLuckyDraw() const;
    void WatchAdsSpinLuckyDraw();
    virtual bool CheckAndResetLuckyDraw();  ///< renews the ads too, but answers only for the rewards
    virtual double GetRemainTimeToResetLuckyDraw() const;
    virtual double GetRemainTimeToResetLuckyDrawAds() const;

private:
    void SetUpDailyTasks();
    void SetUpBattlePassQuests();
    engine::List<int32_t> ClaimedTaskMilestones(bool isWeekly) const;
    engine::List<int32_t> ClaimedOnTrack(BattlePassRewardType track) const;

    engine::Ref<PlayerDailyRewardsData> _data;
    engine::Ref<PlayerTrackingOperation> _trackingOperation;
    bool _isInitQuest = false, _isDailyTaskInitQuest = false;  ///< in this run: the pass's quests, the tasks
};

}  // namespace Runtime
