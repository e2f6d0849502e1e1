/*
 * Runs the achievements page, where a milestone bar fed by achievement points sits beside a list
 * of open quests. The two halves do not call each other: a claimed quest pays into the wallet, and
 * the bar redraws when a resource message reports a change in achievement points. Milestones have
 * their own button, which claims, pays out and redraws directly. Both kinds of claim change the
 * player's data first and end in SaveAndShow.
 */
#include "core/tables/features/AchievementConfig.h"
#include "data/operations/features/PlayerLifeTimeAchievementOperation.h"
#include "engine/input/EventSystem.h"
#include "features/quests/MilestoneBar.h"
#include "features/quests/QuestList.h"
#include "features/quests/RewardWindow.h"

namespace Runtime {
namespace {

using namespace RewardWindow;

struct LifeTimeAchievementSheet : BaseSheet<EmptySheetData> {
    using Entry = LifettimeAchievementQuestConfigItem;

    Ref<QuestList> _quests;
    Ref<StepBar> _step;
    Ref<Text> _nextText;
    Ref<Object> _canClaim, _allClaimed;
    Ref<Button> _claimMilestoneRewardButton;
    Ref<ResourceItemControl> _currentMilestoneRewardControl;

    static PlayerLifeTimeAchievementOperation& Achievements() { return *Saved().PlayerLifeTimeAchievementOperation; }
    static const auto& Entries() { return Get<DataConfigManager>().GetData<AchievementConfig>()->GetData().quests; }

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            // With false the bar and its texts are redrawn but the reward icon stays; it is loaded
            // only at opening and after a milestone claim.
            if (message.ResourceId == MoneyType::AchievementPoint) UpdateProgressState(false);
        });
        UIExtensions::SetClickListener(_claimMilestoneRewardButton, [this] { OnClaimMilestone(); });
        UpdateProgressState(true);
        std::vector<QuestConfigItem> quests;
        // The list takes plain quest rows, so vipPoint and claimedQuestRequired are left behind
        // here and looked up again through EntryOf.
        for (const Entry& entry : Entries()) quests.push_back(entry.questConfigItem);
        return _quests->Show({.book = [] { return Achievements().GetQuests(); },
                              .quests = quests,
                              .claim = OnClaim,
                              .cell = ControlIds::LIFETIME_QUEST_ITEM,
                              .adjust = KeepOpenOnes});
    }

    // ---- Milestones

    void UpdateProgressState(bool loadRewards) {
        const auto [previous, current] = Achievements().GetCurrentMilestoneProgress();
        const MilestoneStep step(Achievements().GetAchievementPoints(), previous.milestoneRequired,
                                 current.milestoneRequired);
        _step->Show(previous.milestoneId, step, true);
        _canClaim->setActive(Achievements().CanClaimMilestone(current.milestoneId));
        // Equal ids on both sides mean that no further milestone follows, so the page switches to
        // its finished state.
        const bool isAllClaimed = previous.milestoneId == current.milestoneId;
        _allClaimed->setActive(isAllClaimed);
        _nextText->setText(Words(isAllClaimed ? "all_is_reached" : "achievement_next_reward"));
        // The test for empty guards the index 0. Only the first reward is pictured, while a claim
        // grants whatever rows ClaimMilestone returns.
        if (loadRewards && !current.rewards.empty())
            run(ShowReward(_currentMilestoneRewardControl, current.rewards[0]));
    }

    void OnClaimMilestone() {
        // Read before the claim, because the claim can move the current milestone on. The same id
        // then names the source of the earning.
        const int id = Achievements().GetCurrentMilestoneProgress().current.milestoneId;
        const std::optional<ResourceRows> rewards = Achievements().ClaimMilestone(id);
        // When the claim yields nothing, the press is handed to the reward icon as if that had
        // been tapped.
        if (!rewards) return _currentMilestoneRewardControl->OnClick();
        SaveAndShow(Wallet().AddResources(*rewards, ResourceEarnSourceType::AchievementMilestone, std::to_string(id)),
                    _claimMilestoneRewardButton->object().position());
        UpdateProgressState(true);
        // It stands for the next reward now, and explains that.
        engine::the<engine::EventSystem>().renew(_claimMilestoneRewardButton->object());
    }

    // ---- Quests

    static const Entry& EntryOf(const QuestConfigItem& quest) {
        // The quest must stem from Entries(), as those given to the list do, because the search
        // result is dereferenced directly.
        return *std::ranges::find(Entries(), quest.questId,
                                  [](const Entry& row) { return row.questConfigItem.questId; });
    }

    static ResourceRows RewardsOf(const QuestConfigItem& quest) {
        // A copy, so that adding the VIP coins leaves the shared config untouched.
        ResourceRows rewards = quest.DefaultLevel().rewards;
        rewards.emplace_back(MoneyType::VipCoin, EntryOf(quest).vipPoint);
        return rewards;
    }

    /// Those that aren't over and wait for no other, the nearest to their goal first.
    static void KeepOpenOnes(QuestList::Rows& rows) {
        // A 0 in claimedQuestRequired means that the quest waits for none. With 12 there, the row
        // stays out until quest 12 has been claimed.
        std::erase_if(rows, [](const Ref<QuestRow>& row) {
            const int before = EntryOf(row->questConfigItem).claimedQuestRequired;
            return row->playerQuestData->QuestStateType == QuestStateType::Claimed ||
                   (before != 0 && !row->book.IsClaimed(QuestIdExtenstions::GetQuestSavedId(before, 0)));
        });
        // Sorts by the share reached, highest first: 30 of 40 gives 0.75 and comes before 5 of 10
        // with 0.5, while 12 of 10 gives 1.2 and leads both. The stable sort keeps equal shares in
        // their former order, and the lower bound of 1 prevents a division by zero.
        std::ranges::stable_sort(rows, std::greater(), [](const Ref<QuestRow>& row) {
            const double required = row->questConfigItem.DefaultLevel().questRequireNumberBigInt.toDouble();
            return row->playerQuestData->CurrentValue.toDouble() / std::max(required, 1.0);
        });
        // The rows show the same rewards that OnClaim pays, VIP coins included.
        for (const Ref<QuestRow>& row : rows) row->rewards = RewardsOf(row->questConfigItem);
    }

    static void OnClaim(const QuestConfigItem& quest, engine::vec3 place) {
        const ResourceRows granted = Wallet().AddResources(RewardsOf(quest), ResourceEarnSourceType::AchievementQuest,
                                                           std::to_string(quest.questId));
        // The quest is marked before SaveAndShow runs, so the payment and the mark are both in
        // place by then.
        Achievements().ClaimQuest(quest, 0);
        SaveAndShow(granted, place);
    }

    FIELDS_AND_BASE(LifeTimeAchievementSheet, BaseSheet, _quests, _step, _nextText, _canClaim, _allClaimed,
                    _claimMilestoneRewardButton, _currentMilestoneRewardControl)
};
COMPONENT(LifeTimeAchievementSheet);

}  // namespace
}  // namespace Runtime
