#pragma once
#include "core/tables/events/RushEventRankReward.h"
#include "data/operations/events/Ranking.h"
#include "ui/common/LoadedIcon.h"
#include "ui/lists/Cell.h"

namespace engine {
class Button;
class ControlContainer;
class Text;
}  // namespace engine

namespace Runtime {

class BaseUnlimitedScroller;
class EventOffersLeaderboardItemControl;
class PVPArenaRankItemControl;

/// One event's ranking as a window shows it.
///
///     const RankView view{targetId, rows, score, [this](const RankRow&, Object&) { ChangeSheet(1); }};
///     co_await view.Pin(_currentItemControl);
///     co_await view.ShowIn(_scroller, ControlIds::COMMON_RANK_ITEM);
///     _scroller->JumpTo(view.PlayerIndex());
struct RankView {
    int targetEventId = 0;
    RankRows rows{};                   ///< may be none
    engine::BigInt currentResource{};  ///< the player's score, which unlocks thresholds
    /// Without one the rows have no reward button.
    std::function<void(const RankRow& row, engine::Object& rewardButton)> clickReward{};
    std::string pointsIcon = "rank-points";  ///< stands beside every score

    RankRow Player() const;   ///< or none
    int PlayerIndex() const;  ///< in the list; 0 without the player
    engine::Task<> ShowIn(engine::Ref<BaseUnlimitedScroller> list, std::string cellId) const;
    /// Fills a row outside the list with the player's; without one it is hidden.
    engine::Task<> Pin(engine::Ref<EventOffersLeaderboardItemControl> cell) const;
    /// What each range of places gets, with the player's range marked.
    engine::Task<> ShowRewardsIn(engine::Ref<BaseUnlimitedScroller> list,
                                 std::span<const RushEventRankRewardConfigItem> ranges) const;

    static std::string RangeText(int highestRank, int lowestRank);  ///< "2", "4-10" or "11+"
};

struct RankRowData : CellData {
    RankRowData(RankView view, RankRow row) : CellData(-1), view(std::move(view)), displayData(std::move(row)) {}
    RankView view;
    RankRow displayData;
};

/// A row of any leaderboard: a member, or the score that a range of places asks for. Its usual template is
/// `ui-control-common-rank-item`; one for rankings without thresholds may lack the separator.
class EventOffersLeaderboardItemControl : public BaseCell<RankRowData> {
public:
    using Data = RankRowData;
    static void describe(engine::Fields<EventOffersLeaderboardItemControl>& f);

protected:
    engine::Task<> Fill(engine::Ref<Data> data) override;

private:
    void ShowMember(const Data& data);
    void ShowThreshold(const Data& data);

    engine::Ref<engine::Object> _member, _yourLook, _separator, _locked, _unlocked;
    engine::Ref<PVPArenaRankItemControl> _rankItemControl;
    engine::Ref<engine::Image> _avatarImage;
    std::vector<engine::Ref<engine::Image>> _currencyImages;  ///< get the ranking's sign
    engine::Ref<engine::Text> _nameText, _pointText, _requiredText, _rankRangeText;
    engine::Ref<engine::Button> _rewardButton, _playerInfoButton;
    engine::Colour _yourColor, _otherColor;
    LoadedIcon _avatar, _points;
};

struct RankRewardData : CellData {
    RankRewardData(bool isCurrent, RushEventRankRewardConfigItem range)
        : CellData(-1), isCurrent(isCurrent), rewardConfigItem(std::move(range)) {}
    bool isCurrent;
    RushEventRankRewardConfigItem rewardConfigItem;
};

/// A range of places and what it gets.
class RushEventRankRewardItemControl : public BaseCell<RankRewardData> {
public:
    using Data = RankRewardData;
    static void describe(engine::Fields<RushEventRankRewardItemControl>& f);

protected:
    engine::Task<> Fill(engine::Ref<Data> data) override;

private:
    engine::Ref<engine::ControlContainer> _container;
    std::vector<engine::Ref<engine::Object>> _medals;
    engine::Ref<engine::Object> _yourLook;
    engine::Ref<engine::Text> _rankText;
};

}  // namespace Runtime
