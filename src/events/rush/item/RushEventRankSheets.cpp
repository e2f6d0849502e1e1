/*
 * Draws a rush's ranking and the rewards for its places, as two pages. Both build their RankView
 * with RankingOfRush, pin the player's own row from it, then fill their scroller. A click on a
 * reward in the ranking runs the showRewards callback from the sheet's data.
 */
#include "data/leaderboards/GeneralRankConstants.h"
#include "events/leaderboards/RankCells.h"
#include "events/rush/RushWindow.h"
#include "events/rush/item/RushEventItemSheetData.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {
namespace {

RankView RankingOfRush(RushEventType type) {
    const Ref<PlayerEventRushOperation> rush = RushWindow::Rush(type);
    return {rush->Board().targetId, rush->RankMembers(), rush->GetCurrentRankResourceValue()};
}

}  // namespace

/// A row that no page uses, and that shows nothing.
struct RushEventRankItemControl : BaseCell<RankRowData> {
    Task<> Fill(Ref<RankRowData>) override { return {}; }
    FIELDS(RushEventRankItemControl)
};
COMPONENT(RushEventRankItemControl);

/// The ranking, with the player in its middle.
struct RushEventItemRankSheet : BaseSheet<RushEventItemSheetData> {
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<EventOffersLeaderboardItemControl> _currentItemControl;
    int _jumpToIndex = 0;

    Task<> BaseInitialize(Ref<RushEventItemSheetData> data) override {
        RankView view = RankingOfRush(data->rushEventType);
        // Set before Pin and ShowIn get the view. It captures a copy of the callback alone, and
        // ignores which row was clicked.
        view.clickReward = [show = data->showRewards](const RankRow&, Object&) { show(); };
        // Kept in a member because the jump is made later, in DidEnter, and not while the rows are
        // being set up.
        _jumpToIndex = view.PlayerIndex();
        co_await view.Pin(_currentItemControl);
        co_await view.ShowIn(_scroller, ControlIds::COMMON_RANK_ITEM);
    }

    void DidEnter(Args) override { _scroller->JumpTo(_jumpToIndex); }

    FIELDS_AND_BASE(RushEventItemRankSheet, BaseSheet, _scroller, _currentItemControl)
};
COMPONENT(RushEventItemRankSheet);

/// What each range of places gets.
struct RushEventItemRewardsSheet : BaseSheet<RushEventItemSheetData> {
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<EventOffersLeaderboardItemControl> _currentItemControl;

    Task<> BaseInitialize(Ref<RushEventItemSheetData> data) override {
        const RankView view = RankingOfRush(data->rushEventType);
        // This view has no clickReward, since the page it would lead to is this one.
        co_await view.Pin(_currentItemControl);
        co_await view.ShowRewardsIn(_scroller, RushWindow::Rush(data->rushEventType)->GetRankRewardConfigs(false));
    }

    FIELDS_AND_BASE(RushEventItemRewardsSheet, BaseSheet, _scroller, _currentItemControl)
};
COMPONENT(RushEventItemRewardsSheet);

}  // namespace Runtime
