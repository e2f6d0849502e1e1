// The season's leaderboard, and what each range of places gets.
#include "data/documents/EventRankRecords.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/leaderboards/LoadingPanel.h"
#include "events/leaderboards/RankCells.h"
#include "ui/common/Showing.h"

namespace Runtime {

// Hands the leaderboard's own view over, so that the rewards window takes the player's row from it
// instead of building a second one.
struct EventOffersRankRewardsModalData : IModalData {
    explicit EventOffersRankRewardsModalData(RankView view) : view(std::move(view)) {}
    RankView view;
};

struct EventOffersLeaderboardModal : BaseModal<EmptyModalData> {
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<EventOffersLeaderboardItemControl> _currentItemControl;
    Ref<Button> _rankRewardsButton;
    Ref<LoadingPanel> _loading;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        PlayerEventOfferOperation& rules = RunningEvent();
        // Braces evaluate from left to right, so the rank states are brought up to date before the
        // score is read.
        RankView view{PlayerEventOfferOperation::RANK_TARGET, rules.CheckAndUpdateRankStates(), rules.Score()};
        view.pointsIcon = UISpriteKeys::GetSpriteMoney(MoneyType::EventRankCurrency);
        // The view is captured by value: the icon has to be set before this point, and
        // clickReward, set afterwards, is not in the copy that the rewards window gets.
        const auto showRewards = [view] {
            OpenModal(ModalIds::EVENT_OFFER_RANK_REWARDS, make<EventOffersRankRewardsModalData>(view));
        };
        view.clickReward = [showRewards](const RankRow&, Object&) { showRewards(); };
        UIExtensions::SetClickListener(_rankRewardsButton, showRewards);
        co_await view.Pin(_currentItemControl);
        // Only the list waits behind the panel; the player's own row is pinned before it. The view
        // is copied into the closure because this method ends before the list is filled.
        _loading->Cover([this, view] { return ShowRanking(view); });
    }

    Task<> ShowRanking(RankView view) {
        co_await StopOnClose();
        co_await view.ShowIn(_scroller, ControlIds::EVENT_OFFER_RANK_ITEM);
        // The jump to the player's place comes after ShowIn, because the scroller needs its rows
        // first.
        _scroller->JumpTo(view.PlayerIndex());
    }

    FIELDS_AND_BASE(EventOffersLeaderboardModal, BaseModal, _scroller, _currentItemControl, _rankRewardsButton,
                    _loading)
};
COMPONENT(EventOffersLeaderboardModal);

struct EventOffersRankRewardsModal : BaseModal<EventOffersRankRewardsModalData> {
    Ref<Button> _closeButton;
    Ref<Countdown> _remainTimeText;
    Ref<EventOffersLeaderboardItemControl> _currentItemControl;
    Ref<BaseUnlimitedScroller> _scroller;

    Task<> BaseInitialize(Ref<EventOffersRankRewardsModalData> data) override {
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        // The event is looked up again at each call, so the countdown holds no reference to it.
        _remainTimeText->Show([] { return RunningEvent().GetRemainTime(); });
        const RankRow player = data->view.Player();
        // A place counts for a reward only with a score above zero. Someone listed third with 0
        // points gets paidPlace 0, as does a player without a row; with 5 points it is 3.
        const int paidPlace = player && RunningEvent().Score() > 0 ? player->RankOrder : 0;
        std::vector<Ref<RankRewardData>> rows;
        // Each band becomes one row, and its first argument tells whether the player's paid place
        // falls into it.
        for (const auto& band :
             EventTables().rankRewards.GetSuitableAdaptiveRankItem(RunningEvent().AdaptiveDataId()).ranks)
            rows.push_back(make<RankRewardData>(
                band.Holds(paidPlace),
                RushEventRankRewardConfigItem{band.rewards, band.rankRewardId, band.highestRank, band.lowestRank}));
        co_await data->view.Pin(_currentItemControl);
        co_await ShowRows(*_scroller, ControlIds::EVENT_OFFER_RANK_REWARD_ITEM, rows);
    }

    FIELDS_AND_BASE(EventOffersRankRewardsModal, BaseModal, _closeButton, _remainTimeText, _currentItemControl,
                    _scroller)
};
COMPONENT(EventOffersRankRewardsModal);

}  // namespace Runtime
