/*
 * Shows a mini event's ranking in a window with two sheets, one for places and one for rewards.
 * The modal turns the event's season into a RankView and hands one data object to both sheets,
 * which fill their own lists from it. The podium and the player's own row are filled apart from
 * that, from a second view made once the newest ranking is in. The season noted at opening decides
 * whether the window may stay open.
 */
#include "app/ui/SheetContainerModal.h"
#include "core/ids/AssetKeys.h"
#include "data/leaderboards/GeneralRankService.h"
#include "events/leaderboards/LoadingPanel.h"
#include "events/leaderboards/Podium.h"
#include "events/leaderboards/RankCells.h"
#include "events/mini_events/ui/MiniEventWindow.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {
namespace {

// Both sheets hold the same instance, so they agree on the event and on the view it was made with.
struct MiniGameLeaderboardSheetData : engine::Shared {
    MiniGameLeaderboardSheetData(EventId eventId, RankView view) : eventId(eventId), view(std::move(view)) {}
    EventId eventId;
    RankView view;
};

/// The ranking that the event's window has cached.
struct MiniGameLeaderboardModal : SheetContainerModal<MiniEventData>, IMiniGameEventUI {
    static constexpr int LEADERBOARD_SHEET_INDEX = 0, LEADERBOARD_REWARD_SHEET_INDEX = 1;

    Ref<LoadingPanel> _loading;
    Ref<Button> _closeButton;
    Ref<Text> _remainTimeText;
    std::vector<Ref<CharacterTabToggle>> _toggles;
    Ref<Podium> _podium;
    Ref<EventOffersLeaderboardItemControl> _currentItemControl;
    EventId _eventId{};
    int64_t _season = 0;  ///< in which it was opened

    // Built anew on each call, so it takes the season's members and resource value as they are
    // then. The callback captures the modal and flips the rewards toggle, which relies on _toggles
    // lying in the order of the sheet indices.
    RankView View() const {
        const MiniEventSeason& event = MiniEventClaims::Season(_eventId);
        const auto showRewards = [this](const RankRow&, Object&) {
            _toggles[LEADERBOARD_REWARD_SHEET_INDEX]->setIsOn(true);
        };
        return {GeneralRankConstants::GetTargetEventId(_eventId), event.RankMembers(),
                event.GetCurrentRankResourceValue(), showRewards, PointsIcon()};
    }

    // Apart from the hunt, the icon follows the money that the event's milestones count.
    std::string PointsIcon() const {
        if (_eventId == EventId::ZombieHunt) return "any-zombie";  // it counts what was caught
        return UISpriteKeys::GetSpriteMoney(MiniEventClaims::Board(_eventId).MilestoneMoneyType());
    }

    Pages SheetDictionary() const override {
        const auto data = make<MiniGameLeaderboardSheetData>(_eventId, View());
        return {{LEADERBOARD_SHEET_INDEX, {SheetIds::MINI_GAME_LEADERBOARD, data}},
                {LEADERBOARD_REWARD_SHEET_INDEX, {SheetIds::MINI_GAME_LEADERBOARD_REWARDS, data}}};
    }

    // _eventId has to be set first, since View and SheetDictionary both read it. _season must be
    // known before FollowMiniEvent, because SetupMiniGameEventVisual compares against it.
    Task<> BaseInitialize(Ref<MiniEventData> data) override {
        _eventId = data->eventId;
        _season = MiniEventClaims::Season(_eventId).CurrentSeasonId();
        co_await SheetContainerModal::BaseInitialize(data);
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        FollowMiniEvent(this, _eventId);
        const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
        co_await CharacterTabToggle::InitAll(_toggles, LEADERBOARD_SHEET_INDEX, show, Life());
    }

    void SetupMiniGameEventVisual() override {
        // A window opened in a season that has ended closes instead of loading a ranking.
        if (IsMiniEventOver(_eventId, _season)) return CloseOnceOpen();
        _loading->Cover([this] { return LoadTopPlayers(); });
    }
    void UpdateMiniGameEventTime(double time) override {
        _remainTimeText->setText(RewardWindow::TimeLeft("end_in", time));
    }
    void UpdateCurrentMiniGameEventToResetQuests(double) override {}

    Task<> LoadTopPlayers() {
        co_await Newest();
        // Taken after the wait, so it doesn't carry rows from before the refresh. It lives in the
        // coroutine until the podium is done, which reads its rows.
        const RankView view = View();
        co_await view.Pin(_currentItemControl);
        co_await _podium->Show(view.targetEventId, view.rows);
    }

    FIELDS_AND_BASE(MiniGameLeaderboardModal, SheetContainerModal, _loading, _closeButton, _remainTimeText, _toggles,
                    _podium, _currentItemControl)
};
COMPONENT(MiniGameLeaderboardModal);

struct MiniGameLeaderboardSheet : BaseSheet<MiniGameLeaderboardSheetData> {
    Ref<BaseUnlimitedScroller> _scroller;

    Task<> BaseInitialize(Ref<MiniGameLeaderboardSheetData> data) override {
        co_await data->view.ShowIn(_scroller, ControlIds::COMMON_RANK_ITEM);
    }
    void DidEnter(Args args) override {
        BaseSheet::DidEnter(args);
        // Each time the sheet is entered, the list starts at its top again.
        _scroller->JumpTo(0);
    }

    FIELDS_AND_BASE(MiniGameLeaderboardSheet, BaseSheet, _scroller)
};
COMPONENT(MiniGameLeaderboardSheet);

struct MiniGameLeaderboardRewardsSheet : BaseSheet<MiniGameLeaderboardSheetData> {
    Ref<BaseUnlimitedScroller> _scroller;

    Task<> BaseInitialize(Ref<MiniGameLeaderboardSheetData> data) override {
        // The reward tiers come from the season itself; the view only supplies the way to show
        // them.
        co_await data->view.ShowRewardsIn(_scroller, MiniEventClaims::Season(data->eventId).GetRankRewardConfigs());
    }

    FIELDS_AND_BASE(MiniGameLeaderboardRewardsSheet, BaseSheet, _scroller)
};
COMPONENT(MiniGameLeaderboardRewardsSheet);

}  // namespace
}  // namespace Runtime
