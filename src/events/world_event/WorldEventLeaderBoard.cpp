/*
 * Shows the race of the world event and the rewards for its places. The leaderboard takes the rows
 * from Ranking() once, keeps them for the list and hands the same rows to the rewards window, so
 * both agree on the player's place. That place isn't stored but found by PlayersPlaceIn from the
 * order of the rows, which must therefore run from the first place on. The player's time is
 * refreshed apart from the list, in UpdateWorldEventVisual.
 */
#include <algorithm>
#include <cmath>

#include "core/tables/events/RankRewardConfig.h"
#include "data/operations/PlayerAuthOperation.h"
#include "events/world_event/WorldEventModal.h"
#include "ui/common/PVPArenaRankItemControl.h"

namespace Runtime {
namespace {

std::string NameInRace(const PlayerWorldEventDisplayBotData& row) {
    // The player's name comes from the saved account, whatever the row itself carries.
    return row.IsPlayer ? RewardWindow::Saved().PlayerAuthOperation->PlayerName() : row.Name;
}

/// From 1; 0 when the player isn't among them.
int PlayersPlaceIn(const PlayerWorldEventOperation::Rows& rows) {
    // A player at index 6 is in place 7. The order of the rows decides, not a rank stored in them.
    const auto player = std::ranges::find(rows, true, &PlayerWorldEventDisplayBotData::IsPlayer);
    return player == rows.end() ? 0 : int(player - rows.begin()) + 1;
}

}  // namespace

struct WorldEventRaceCell : CellData {
    explicit WorldEventRaceCell(PlayerWorldEventDisplayBotData row) : CellData(0), row(std::move(row)) {}
    PlayerWorldEventDisplayBotData row;
};

struct WorldEventLeaderBoardItemControl : BaseCell<WorldEventRaceCell> {
    Ref<Text> _nameText, _percentText, _timeCompleteText;
    Ref<Object> _yourLook;
    Ref<PVPArenaRankItemControl> _badgeControl;

    Task<> Fill(Ref<WorldEventRaceCell> data) override {
        const PlayerWorldEventDisplayBotData& row = data->row;
        // Index counts from 0 and places from 1.
        _badgeControl->UpdateUI(data->Index + 1);
        _yourLook->setActive(row.IsPlayer);
        _nameText->setText(NameInRace(row));
        // Rounded to two decimals: 0.45678 becomes 4567.8, then 4568, and reads 45.68%.
        _percentText->setText(formatText("{0}%", std::nearbyint(row.CurrentPercent * 10000) / 100));
        _timeCompleteText->object().setActive(row.CurrentPercent >= 1);
        // Written even while hidden, so a negative time is raised to 0 before it is formatted.
        _timeCompleteText->setText(StringExtensions::GetFormatedTimeFull(std::max(row.TimeToFinishedInSecond, 0.0)));
        co_return;
    }

    FIELDS(WorldEventLeaderBoardItemControl, _nameText, _percentText, _timeCompleteText, _yourLook, _badgeControl)
};
COMPONENT(WorldEventLeaderBoardItemControl);

struct WorldEventLeaderBoardModal : WorldEventModal {
    Ref<Object> _fakeLoading;
    Ref<Button> _rewardButton;
    Ref<Text> _serverNameText, _yourTimeText, _descriptionText;
    Ref<VerticalUnlimitedScroller> _scroller;
    PlayerWorldEventOperation::Rows _itemsData;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        const PlayerWorldEventOperation& event = HeldEvent();
        // Reads the rows at the click. Before LoadItems has filled them they are empty, and the
        // rewards window then marks no range as the player's.
        UIExtensions::SetClickListener(_rewardButton, [this] {
            OpenModal(ModalIds::WORLD_EVENT_LEADERBOARD_REWARDS,
                      make<WorldEventLeaderBoardRewardModalData>(_itemsData));
        });
        // A player who hasn't entered a mode sees the ranking as Normal. This relies on None being
        // ordered below Normal in the enum.
        const EventMode mode = std::max(event.CurrentEventMode(), EventMode::Normal);
        _serverNameText->setText(Words(LocalizeKeys::GetWorldEventDifficult(mode)) + "-" + event.RankingServerName());
        _descriptionText->setText(formatText(Words(LocalizeKeys::KEY_WORLD_EVENT_LEADERBOARD_DESCRIPTION),
                                             Words(LocalizeKeys::GetWorldEventName(event.EventId()))));
        _fakeLoading->setActive(true);
        run(LoadItems());
        FollowEvent();
        co_return;
    }

    void DidPushEnter(Args args) override {
        WorldEventModal::DidPushEnter(args);
        // The loading look goes half a second after the window has entered. It is on a timer of
        // its own and isn't tied to LoadItems.
        run(TurnOffLoading());
    }

    Task<> TurnOffLoading() {
        co_await engine::delay(0.5f, Life());
        _fakeLoading->setActive(false);
    }

    Task<> LoadItems() {
        co_await StopOnClose();
        _itemsData = HeldEvent().Ranking();
        std::vector<Ref<WorldEventRaceCell>> cells;
        for (const PlayerWorldEventDisplayBotData& row : _itemsData) cells.push_back(make<WorldEventRaceCell>(row));
        co_await ShowRows(*_scroller, ControlIds::WORLD_EVENT_LEADER_BOARD_ITEM, cells);
        // Place 7 jumps to index 6. A player who isn't in the rows has place 0, and max turns the
        // resulting -1 into the top of the list.
        _scroller->JumpTo(std::max(PlayersPlaceIn(_itemsData) - 1, 0));
    }

    void UpdateWorldEventVisual(double remainTime) override {
        WorldEventModal::UpdateWorldEventVisual(remainTime);
        PlayerWorldEventOperation& event = HeldEvent();
        // Without a mode there is no time to show, so the line invites the player to compete
        // instead.
        if (event.CurrentEventMode() == EventMode::None)
            return _yourTimeText->setText(Words(LocalizeKeys::KEY_COMPETE_TO_GET_AWESOME_REWARDS));
        // A finishing time above 0 is final and stays as it is. Until then the time spent in the
        // event so far is shown.
        const double finished = double(event.PlayerTimeToFinishedEvent());
        const std::string time =
            StringExtensions::GetFormatedTimeFull(finished > 0 ? finished : event.GetTimeLastInEvent());
        _yourTimeText->setText(formatText(Words(LocalizeKeys::KEY_YOUR_TIME), InEventGreen(time)));
    }

    FIELDS_AND_BASE(WorldEventLeaderBoardModal, WorldEventModal, _fakeLoading, _rewardButton, _serverNameText,
                    _yourTimeText, _descriptionText, _scroller)
};
COMPONENT(WorldEventLeaderBoardModal);

// ---- What the places get

struct WorldEventLeaderBoardRewardItemControl : engine::Component {
    Ref<Text> _rangeText, _nameText;
    Ref<Object> _yourLook;
    Ref<PVPArenaRankItemControl> _badgeControl;
    Ref<ControlContainer> _rewardContainer;

    Task<> Initialize(const RankRewardRangeConfigItem& range, EventMode mode,
                      const PlayerWorldEventOperation::Rows& rows) {
        const int place = PlayersPlaceIn(rows);
        // maxRank is the better end of the range and minRank the worse one: a range from 4 to 10
        // holds place 7. Place 0, for a player not in the rows, falls outside ranges that start at
        // 1.
        const bool isPlayers = range.maxRank <= place && place <= range.minRank;
        // Only ranges that end within the first three places get a medal and a name; the others
        // show their limits, such as "4-10".
        const bool hasMedal = range.minRank < 4;
        _yourLook->setActive(isPlayers);
        _badgeControl->object().setActive(hasMedal);
        _badgeControl->UpdateUI(range.minRank);
        _rangeText->object().setActive(!hasMedal);
        _rangeText->setText(formatText("{0}-{1}", range.maxRank, range.minRank));
        // For a range from 1 to 3, a player in place 2 gives index 1 and sees their own name.
        // Otherwise the last place of the range is named, at index 2.
        const size_t holder = size_t((isPlayers ? place : range.minRank) - 1);
        // The name stays blank if the race has fewer rows than the place, which also catches a
        // minRank of 0, whose index wraps to a huge number.
        _nameText->setText(hasMedal && holder < rows.size() ? NameInRace(rows[holder]) : "");
        return ResourceItemControl::ShowAll(_rewardContainer, range.GetMode(mode).rewards);
    }

    FIELDS(WorldEventLeaderBoardRewardItemControl, _rangeText, _nameText, _yourLook, _badgeControl, _rewardContainer)
};
COMPONENT(WorldEventLeaderBoardRewardItemControl);

struct WorldEventLeaderBoardRewardModal : BaseModal<WorldEventLeaderBoardRewardModalData> {
    std::vector<Ref<WorldEventLeaderBoardRewardItemControl>> _controls;
    Ref<Button> _closeBtn;

    Task<> BaseInitialize(Ref<WorldEventLeaderBoardRewardModalData> data) override {
        UIExtensions::SetClickListener(_closeBtn, [] { Close(); });
        PlayerWorldEventOperation& event = HeldEvent();
        // Marked and saved at the first opening only, so later ones don't write the save again.
        if (!event.IsIntroduceRank()) {
            event.SetIntroduceRank();
            RewardWindow::Saved().Save();
        }
        const auto& ranges = Get<DataConfigManager>().GetData<RankRewardConfig>()->GetData(event.EventId()).ranges;
        const EventMode mode = std::max(event.CurrentEventMode(), EventMode::Normal);
        for (size_t place = 0; place < _controls.size(); ++place) {
            // The controls are fixed in number. With 8 controls and 6 ranges the last two are
            // hidden; ranges beyond the last control aren't shown.
            _controls[place]->object().setActive(place < ranges.size());
            if (place < ranges.size()) co_await _controls[place]->Initialize(ranges[place], mode, data->itemsData);
        }
    }

    FIELDS_AND_BASE(WorldEventLeaderBoardRewardModal, BaseModal, _controls, _closeBtn)
};
COMPONENT(WorldEventLeaderBoardRewardModal);

}  // namespace Runtime
