/*
 * Runs the weekly tournament's window and the window with its rules. Load notes the season, has
 * the loading panel run LoadRanks, and gives it Display to draw the result: a reward still owed,
 * the ranking, or a notice that no season runs. Claiming saves and goes through Load again, and
 * the event timer does so when the season has changed. Once the ranking is drawn, the rules open
 * by themselves until the rules window has recorded its first opening.
 */
#include "app/launch/GameManager.h"
#include "core/ids/AssetKeys.h"
#include "data/leaderboards/GeneralRankConstants.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "events/leaderboards/LoadingPanel.h"
#include "events/leaderboards/RankCells.h"
#include "features/quests/RewardWindow.h"
#include "gameplay/timers/events/EventTimers.h"
#include "ui/common/MayInterrupt.h"
#include "ui/common/ToolTipContainer.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {
namespace {

PlayerIntervalTournamentEventOperation& Tournament() {
    return *Get<SaveLoadManager>().PlayerIntervalTournamentEventOperation;
}

}  // namespace

/// The best ten of the tournament, or first the reward for the season before.
struct IntervalTournamentModal : BaseModal<EmptyModalData>, IMiniGameEventUI {
    // Counts the podium too: with three podium controls the scroller gets at most seven rows.
    static constexpr size_t LISTED_PLACES = 10;

    Ref<LoadingPanel> _loading;
    Ref<Button> _closeButton, _infoButton, _claimRewardButton, _confirmButton;
    Ref<Text> _remainTimeText, _rankDescriptionText, _noRewardRankDescriptionText;
    Ref<Object> _rankingPanel, _lastSeasonPanel, _noSeasonPanel, _withRewards, _noRewards;
    Ref<ControlContainer> _receiveRewardContainer;
    std::vector<Ref<EventOffersLeaderboardItemControl>> _topItemControls;  ///< the podium, from the first place on
    Ref<EventOffersLeaderboardItemControl> _currentPlayerItemControl;
    Ref<BaseUnlimitedScroller> _scroller;
    std::pair<int, bool> _loadedSeason;

    // The flag is part of the pair, so a season that ends under the same id also counts as a
    // change and is loaded again.
    static std::pair<int, bool> Season() { return {Tournament().CurrentSeasonId(), Tournament().IsCanShow()}; }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_infoButton, [] { OpenModal(ModalIds::INTERVAL_TOURNAMENT_EVENT_INFO); });
        // Both buttons share OnClaim, which also copes with a place that earned nothing.
        for (const Ref<Button>& button : {_claimRewardButton, _confirmButton})
            UIExtensions::SetClickListener(button, [this] { OnClaim(); });
        // Comes before FollowTimer, so _loadedSeason is already set if the timer calls
        // SetupMiniGameEventVisual at once. Otherwise that call would start a second load.
        Load();
        RewardWindow::FollowTimer(this, Get<GameManager>().TryGetMiniGameEventTimer(EventId::WeeklyTournament));
        return {};
    }

    void SetupMiniGameEventVisual() override {
        if (Season() != _loadedSeason) Load();
    }
    void UpdateMiniGameEventTime(double time) override { _remainTimeText->setText(RewardWindow::TimeLeft(time)); }
    void UpdateCurrentMiniGameEventToResetQuests(double) override {}

    void Load() {
        // Noted before the load starts, so a season that changes meanwhile still differs at the
        // next timer callback.
        _loadedSeason = Season();
        _loading->Load([] { return Tournament().LoadRanks(); }, [this] { return Display(); });
    }

    Task<> Display() {
        // An owed reward goes first even while a new season runs, so at most one of the three
        // panels is active.
        const bool isOwed = !Tournament().ClaimedPreviousRewards(), runs = Tournament().IsCanShow();
        _lastSeasonPanel->setActive(isOwed);
        _rankingPanel->setActive(!isOwed && runs);
        _noSeasonPanel->setActive(!isOwed && !runs);
        return isOwed ? DisplayRewardContentAsync() : runs ? DisplayRankItemsAsync() : Task<>();
    }

    Task<> DisplayRankItemsAsync() {
        co_await Newest();
        const RankView all{Tournament().Board().targetId, Tournament().CheckAndUpdateRankStates(),
                           Tournament().Points(), OnClickReward,
                           UISpriteKeys::GetSpriteMoney(MoneyType::IntervalTournamentCoin)};
        // Pinned from the full view, before the rows are cut to ten, so a player in place 40 is
        // still among them.
        co_await all.Pin(_currentPlayerItemControl);
        const std::vector<RankRow>& rows = all.rows.items();
        // The copy keeps the board, points, callback and icon; only its rows are replaced. The
        // podium loop below still reads the full rows.
        RankView listed = all;
        listed.rows = RankRows::make();
        // With a podium of 3 and 25 rows, i runs from 3 to 9, which is places 4 to 10. With 2 rows
        // the loop doesn't run.
        for (size_t i = _topItemControls.size(); i < std::min(rows.size(), LISTED_PLACES); ++i)
            listed.rows.add(rows[i]);
        for (size_t i = 0; i < _topItemControls.size(); ++i) {
            // Podium places without a row are hidden, and rows[i] is read only after the same
            // check.
            _topItemControls[i]->object().setActive(i < rows.size());
            if (i < rows.size()) co_await _topItemControls[i]->GenerateAsync(make<RankRowData>(all, rows[i]));
        }
        co_await listed.ShowIn(_scroller, ControlIds::TOURNAMENT_RANK_ITEM);
        // Not awaited, because it may wait long for the player, and the display should count as
        // done before that.
        run(ShowRulesOnce());
    }

    /// A prize that was claimed just before comes first.
    Task<> ShowRulesOnce() {
        co_await engine::waitUntil([this] { return IsPlayerFree(this); }, Life());
        // Asked after the wait: if the player opened the rules with the info button meanwhile,
        // they don't open twice.
        const PlayerTrackingOperation& lessons = *Get<SaveLoadManager>().PlayerTrackingOperation;
        if (!lessons.IsCompletedSoftTutorialId(TutorialSoftId::INTRODUCE_INTERVAL_TOURNAMENT))
            OpenModal(ModalIds::INTERVAL_TOURNAMENT_EVENT_INFO);
    }

    static void OnClickReward(const RankRow& row, Object& rewardButton) {
        const ResourceRows rewards = Tournament().RewardsOf(row->RankOrder);
        if (rewards.empty()) return ShowToast(Words("tournament_no_rewards_in_this_rank"));
        Get<ToolTipContainer>().DisplayToolTip(rewards, &rewardButton);
    }

    Task<> DisplayRewardContentAsync() {
        const int place = Tournament().PreviousRankOrder();
        const ResourceRows rewards = Tournament().RewardsOf(place);
        // Both texts are filled whatever the outcome; the two objects below decide which look is
        // seen.
        _rankDescriptionText->setText(formatText(Words("tournament_has_reward_description"), place));
        _noRewardRankDescriptionText->setText(formatText(Words("tournament_no_reward_description"), place));
        _withRewards->setActive(!rewards.empty());
        _noRewards->setActive(rewards.empty());
        return ResourceItemControl::ShowAll(_receiveRewardContainer, rewards);
    }

    void OnClaim() {
        // No value means that nothing was claimed, and the window stays as it is. An empty list is
        // a claim without a prize, which is still saved and reloaded.
        const std::optional<ResourceRows> granted = Tournament().ClaimPreviousRewards();
        if (!granted) return;
        // Saved before the prizes are shown, so the claim doesn't depend on the player staying to
        // watch them.
        Get<SaveLoadManager>().Save(true);
        if (!granted->empty()) DataUtils::DisplayRewards(*granted, _claimRewardButton->object().position());
        Load();
    }

    // _loadedSeason isn't listed, since Load sets it while the window runs.
    FIELDS_AND_BASE(IntervalTournamentModal, BaseModal, _loading, _closeButton, _infoButton, _claimRewardButton,
                    _confirmButton, _remainTimeText, _rankDescriptionText, _noRewardRankDescriptionText, _rankingPanel,
                    _lastSeasonPanel, _noSeasonPanel, _withRewards, _noRewards, _receiveRewardContainer,
                    _topItemControls, _currentPlayerItemControl, _scroller)
};
COMPONENT(IntervalTournamentModal);

/// A line of the rules: what something earns.
struct TournamentRule : engine::Component {
    IntervalTournamentActivityType _activityType{};
    Ref<Text> _pointText;
    FIELDS(TournamentRule, _activityType, _pointText)
};
COMPONENT(TournamentRule);

/// The rules. They open by themselves after the first ranking.
struct IntervalTournamentInfoModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton;
    std::vector<Ref<TournamentRule>> _rules;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        // An activity that earns 5 coins reads "+5".
        for (const Ref<TournamentRule>& rule : _rules)
            rule->_pointText->setText(formatText("+{0}", Tournament().GetEarnCoin(rule->_activityType)));
        // Recorded on opening, whichever way the window was opened, which keeps ShowRulesOnce from
        // opening it again.
        RewardWindow::NoteFirstOpening(TutorialSoftId::INTRODUCE_INTERVAL_TOURNAMENT);
        return {};
    }

    FIELDS_AND_BASE(IntervalTournamentInfoModal, BaseModal, _closeButton, _rules)
};
COMPONENT(IntervalTournamentInfoModal);

}  // namespace Runtime
