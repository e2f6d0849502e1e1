/*
 * Runs the window of daily tasks: a list of quests whose coins fill a daily and a weekly bar, each
 * with milestones to claim. Claiming a quest adds its rewards to the wallet, marks it, saves, and
 * then the list's change callback moves the bars. The bars claim through rules built here, which
 * check and mark a milestone in the same operation that holds the quests. Claims are static and
 * keep no window, since an ad may finish after it has closed. The timer supplies the remaining
 * times and asks for a redraw of the bars.
 */
#include "app/launch/GameManager.h"
#include "core/tables/features/DailyTasksConfig.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "features/quests/MilestoneBar.h"
#include "features/quests/QuestList.h"
#include "features/quests/RewardWindow.h"
#include "gameplay/timers/features/DailyRewardTimers.h"
#include "shop/ads/IAAManager.h"

namespace Runtime {
namespace {

using namespace RewardWindow;

struct DailyTasksModal : BaseModal<EmptyModalData>, IDailyTasksUI {
    Ref<Button> _closeButton;
    Ref<Text> _dailyRemainTimeText, _weeklyRemainTimeText;
    Ref<MilestoneBar> _dailyBar, _weeklyBar;
    Ref<QuestList> _quests;

    static PlayerDailyRewardsOperation& Tasks() { return *Saved().PlayerDailyRewardsOperation; }
    static const DailyTasksConfigItem& Row() { return Get<DataConfigManager>().GetData<DailyTasksConfig>()->GetData(); }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        NoteFirstOpening(TutorialSoftId::INTRODUCE_DAILY_TASKS);
        std::vector<MilestoneBar::Milestone> weekly, daily;
        for (const auto& row : Row().weeklyRewards)
            weekly.push_back({row.weeklyRewardId, row.weeklyRequired, row.reward});
        for (const auto& row : Row().dailyRewards) daily.push_back({row.dailyRewardId, row.dailyRequired, row.reward});
        co_await _weeklyBar->Show(weekly, MilestoneRules(true));
        co_await _dailyBar->Show(daily, MilestoneRules(false));
        // Comes after both bars are filled, because SetupDailyTasks redraws them and may be called
        // from here on.
        FollowTimer(this, Get<GameManager>().DailyTasksTimer);
        co_await ShowTasks();
    }

    // Sets the bars without a tween, unlike the change callback of the list, which lets them
    // glide.
    void SetupDailyTasks() override { UpdateBars(true); }
    void UpdateCurrentDailyTasksToReset(double time) override { _dailyRemainTimeText->setText(ResetIn(time)); }
    void UpdateCurrentWeeklyTasksToReset(double time) override { _weeklyRemainTimeText->setText(ResetIn(time)); }

    void UpdateBars(bool atOnce) {
        _dailyBar->UpdateProgress(atOnce);
        _weeklyBar->UpdateProgress(atOnce);
    }

    static MilestoneBar::Rules MilestoneRules(bool isWeekly) {
        const auto claim = [isWeekly](const MilestoneBar::Milestone& milestone, engine::vec3 place) {
            // The cell's button may have been drawn before the state changed, so the right to
            // claim is asked again at the click; without it a milestone could pay twice.
            if (!Tasks().CanClaimDailyTaskMilestone(milestone.id, isWeekly)) return;
            Tasks().ClaimDailyTaskMilestone(milestone.id, isWeekly);
            const auto source =
                isWeekly ? ResourceEarnSourceType::WeeklyTaskMilestone : ResourceEarnSourceType::DailyTaskMilestone;
            // The milestone is already marked as claimed and the reward added when this saves, so
            // both land in the same save.
            SaveAndShow(Wallet().AddResource(milestone.reward, source, std::to_string(milestone.id)), place);
        };
        return {[isWeekly](int id) { return Tasks().IsClaimedDailyTaskMilestone(id, isWeekly); }, claim};
    }

    Task<> ShowTasks() {
        const auto markAds = [](QuestList::Rows& rows) {
            for (const Ref<QuestRow>& row : rows) row->claimByAds = NeedsAd(row->questConfigItem);
        };
        // The book is passed as a function and not as a value, so the list can ask for the current
        // quests each time.
        return _quests->Show({.book = [] { return Tasks().GetDailyTaskQuests(); },
                              .quests = Row().Quests(),
                              .claim = OnClaim,
                              .adjust = markAds,
                              .changed = [this] { UpdateBars(false); }});
    }

    // The ad flag belongs to the task row around a quest and not to the quest itself, so the row
    // is looked up by quest id. A quest without a row needs no ad.
    static bool NeedsAd(const QuestConfigItem& quest) {
        return std::ranges::any_of(Row().quests, [&](const DailyTasksQuestItem& task) {
            return task.claimByAds && task.questConfigItem.questId == quest.questId;
        });
    }

    static void OnClaim(const QuestConfigItem& quest, engine::vec3 place) {
        if (!NeedsAd(quest)) return OfficialClaim(quest, place);
        // Quest and place are captured by copy, because the references passed in may be gone when
        // the ad ends.
        Get<IAAManager>().WatchFor(RewardAdsType::DailyTaskQuest,
                                   [quest, place](auto&) { OfficialClaim(quest, place); });
    }

    /// Needs no window, and asks again: an ad may end after the close, or after midnight.
    static void OfficialClaim(const QuestConfigItem& quest, engine::vec3 place) {
        if (!Tasks().GetDailyTaskQuests().CanClaim(quest)) return;
        constexpr auto source = ResourceEarnSourceType::DailyTaskQuest;
        const ResourceRows& rewards = quest.DefaultLevel().rewards;
        const ResourceRows granted = Wallet().AddResources(rewards, source, std::to_string(quest.questId));
        // Daily coins also count for the week: a quest whose first reward is 20 daily coins grants
        // 20 weekly ones too. Only the first reward is looked at, so the coins must lead the list
        // in the config.
        if (!rewards.empty() && rewards.front().ResourceId() == MoneyType::DailyTaskCoin)
            GrantCoins(MoneyType::WeeklyTaskCoin, rewards.front().resourceNumber, source, quest.questId, place);
        // Marked before SaveAndShow, so that the save made there can't hold the rewards without
        // the mark.
        Tasks().ClaimedDailyTaskQuest(quest, 0);
        SaveAndShow(granted, place);
    }

    FIELDS_AND_BASE(DailyTasksModal, BaseModal, _closeButton, _dailyRemainTimeText, _weeklyRemainTimeText, _dailyBar,
                    _weeklyBar, _quests)
};
COMPONENT(DailyTasksModal);

}  // namespace
}  // namespace Runtime
