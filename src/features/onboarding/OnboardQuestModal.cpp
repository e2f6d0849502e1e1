/*
 * Runs the window of the first days' quests: milestones on top, a tab for each day and the quests
 * of the chosen day. Claims go to PlayerOnboardQuestOperation, which pays, and SaveAndShow then
 * presents the result. The window keeps no progress of its own; UpdateProgress reads it again from
 * the save and the wallet after each change.
 */
#include "app/launch/GameManager.h"
#include "core/tables/features/OnboardQuestConfig.h"
#include "data/operations/features/PlayerOnboardQuestOperation.h"
#include "features/quests/Days.h"
#include "features/quests/MilestoneBar.h"
#include "features/quests/QuestList.h"
#include "features/quests/RewardWindow.h"
#include "gameplay/timers/features/ProgressTimers.h"

namespace Runtime {
namespace {

using namespace RewardWindow;

struct OnboardQuestModal : BaseModal<EmptyModalData>, IOnboardQuestTimerUI {
    Ref<Button> _closeButton;
    Ref<AbstractCommonButton> _claimAllButton;
    Ref<Text> _taskText, _remainTimeText;
    Ref<MilestoneBar> _milestones;
    Ref<DayTabs> _dayTabs;
    Ref<QuestList> _quests;

    static PlayerOnboardQuestOperation& Quests() { return *Saved().PlayerOnboardQuestOperation; }
    static const auto& Row() { return Get<DataConfigManager>().GetData<OnboardQuestConfig>()->GetData(); }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _claimAllButton->SetClickListener([this] {
            // The payout comes before SaveAndShow runs, since it is its argument; the rewards
            // appear from the place of the button.
            SaveAndShow(Quests().ClaimAllRewards(), _claimAllButton->object().position(), {.shouldOpenPopup = true});
        });
        FollowTimer(this, Get<GameManager>().OnboardQuestTimer);
        // Milestones and tabs must be filled before the first UpdateProgress, which refreshes
        // both.
        co_await ShowMilestones();
        // The operation counts days from 0, the tabs and the config from 1: index 0 opens day 1.
        const int firstDay = Quests().GetTheDayIndexShouldDisplay() + 1;
        _dayTabs->Show({.open = [] { return Quests().CurrentLoginStreak(); },
                        .chosen = firstDay,
                        .canClaim = [](int dayId) { return Quests().CanClaimOnboardQuestByDay(dayId); },
                        .show = [this](int dayId) { run(LoadQuestsByDay(dayId)); }});
        // Refreshes come by message from here on, so the call below has to draw the first state
        // itself.
        Listen<UpdatedOnboardQuestRewardMessage>(DataScope{}, [this] { UpdateProgress(); });
        UpdateProgress();
        co_await LoadQuestsByDay(firstDay);
    }

    // Required by the timer's interface; the window sets up its own visuals in BaseInitialize.
    void SetupOnboardQuestVisual() override {}
    void UpdateCurrentOnboardQuestTime(double remainTime) override { _remainTimeText->setText(TimeLeft(remainTime)); }

    Task<> ShowMilestones() {
        std::vector<MilestoneBar::Milestone> milestones;
        for (const OnboardQuestMilestoneConfigItem& row : Row().milestones)
            milestones.push_back({row.questMilestoneId, row.questMilestoneRequired, row.questMilestoneReward});
        const auto claim = [](const MilestoneBar::Milestone& milestone, engine::vec3 place) {
            SaveAndShow(Quests().PayMilestone(milestone.id), place);
        };
        return _milestones->Show(milestones, {[](int id) { return Quests().IsClaimedQuestMilestone(id); }, claim});
    }

    Task<> LoadQuestsByDay(int dayId) {
        // The day is captured by value, so a claim is booked on the day its list was built for,
        // even if the player has switched tabs since.
        const auto claim = [dayId](const QuestConfigItem& quest, engine::vec3 place) {
            SaveAndShow(Quests().PayQuest(dayId, quest), place);
        };
        return _quests->Show({.book = [dayId] { return Quests().GetQuestsOfDay(dayId); },
                              .quests = Row().GetQuestsByDay(dayId).questConfigItem,
                              .claim = claim,
                              .changed = [this] { UpdateProgress(); }});
    }

    /// Each claimed quest is one point.
    void UpdateProgress() {
        // With 3 points and 20 available tasks the line ends in "3/20". The points are read from
        // the wallet, not counted from the quests.
        _taskText->setText(
            formatText("{0}: {1}/{2}", Words("tasks"),
                       NumberExtensions::GetFormatNumber(Wallet().GetResource(MoneyType::Z_OnboardPoint)),
                       Quests().GetTotalNumberOfTasksAvailable()));
        _milestones->UpdateProgress();
        _dayTabs->UpdateNotiUI();
        // The button covers quests and milestones alike, so it stays active while either has
        // something left.
        _claimAllButton->SetInteractable(Quests().CanClaimAnyOnboardQuest() || Quests().CanClaimAnyQuestMilestone());
    }

    FIELDS_AND_BASE(OnboardQuestModal, BaseModal, _closeButton, _claimAllButton, _taskText, _remainTimeText,
                    _milestones, _dayTabs, _quests)
};
COMPONENT(OnboardQuestModal);

}  // namespace
}  // namespace Runtime
