/*
 * Shows a rush's quests and the reward for completing them. The claims go to the rush's operation,
 * and what they return goes to RushWindow::Present with a place on the screen. ShowCompletion
 * draws the state of the overall reward, once at the start and again whenever the quest list calls
 * its changed callback.
 */
#include "events/rush/RushWindow.h"
#include "events/rush/item/RushEventItemSheetData.h"
#include "features/quests/QuestList.h"

namespace Runtime {

/// A rush's quests, under the reward for doing them all.
struct RushEventItemQuestsSheet : BaseSheet<RushEventItemSheetData> {
    Ref<QuestList> _quests;
    Ref<ControlContainer> _completeContainer;
    Ref<Button> _claimButton;
    Ref<Text> _currentCompletedQuestText;
    Ref<Object> _completedLook;

    Task<> BaseInitialize(Ref<RushEventItemSheetData> data) override {
        const Ref<PlayerEventRushOperation> rush = RushWindow::Rush(data->rushEventType);
        // Read once and copied into both claims, so a page left open over a change of season still
        // claims for the season it was opened in.
        const int64_t season = rush->CurrentSeasonId();
        UIExtensions::SetClickListener(_claimButton, [=, this] {
            RushWindow::Present(rush->ClaimCompletedRewards(season), _claimButton->object().position());
        });
        ShowCompletion(*rush);
        const auto claim = [=](const QuestConfigItem& quest, engine::vec3 place) {
            RushWindow::Present(rush->ClaimQuest(season, quest), place);
        };
        // The book is a function, so the quests' state can be read anew, while the configured
        // quests are handed over once.
        const QuestList::Listing listing{.book = [=] { return rush->Quests(); },
                                         .quests = rush->GetQuestConfigs(),
                                         .claim = claim,
                                         .cell = ControlIds::RUSH_EVENT_QUEST_ITEM,
                                         .changed = [=, this] { ShowCompletion(*rush); }};
        co_await RushWindow::ShowPrizes(_completeContainer, rush->GetCompletedRewards());
        co_await _quests->Show(listing);
    }

    void ShowCompletion(const PlayerEventRushOperation& rush) {
        const bool isClaimed = rush.IsClaimedCompletedRewards(), canClaim = rush.CanClaimCompleteRewards();
        const auto [done, total] = rush.QuestsDone();
        _completedLook->setActive(isClaimed);
        _claimButton->object().setActive(canClaim);
        // Progress such as "3/5" is visible only while the reward is neither claimed nor ready to
        // claim.
        _currentCompletedQuestText->object().setActive(!isClaimed && !canClaim);
        _currentCompletedQuestText->setText(formatText("{0}/{1}", done, total));
    }

    FIELDS_AND_BASE(RushEventItemQuestsSheet, BaseSheet, _quests, _completeContainer, _claimButton,
                    _currentCompletedQuestText, _completedLook)
};
COMPONENT(RushEventItemQuestsSheet);

}  // namespace Runtime
