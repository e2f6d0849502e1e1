// What places earn: each day, each season, and in each of the arenas.
#include "app/ui/BaseSheet.h"
#include "app/ui/SheetContainerModal.h"
#include "core/messages/ArenaMessages.h"
#include "core/tables/pvp/DailyRewardsBattleRankConfig.h"
#include "core/tables/pvp/SeasonalRewardsBattleRankConfig.h"
#include "core/time/TimeManager.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "engine/controls/ScrollView.h"
#include "pvp/ui/ArenaWindow.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/ScrollToCard.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

using RankRewardRow = RewardsBattleRankConfigItem;

// The reference points into the config table, not to a copy. The claim callbacks further down keep
// references to single rows, so they rely on the table staying in place.
template <class Table>
const std::vector<RankRewardRow>& RankRewardsOf(int rank) {
    return Get<DataConfigManager>().GetData<Table>()->GetData(rank).items;
}

/// 0 until the season's first load: nobody stands alone in a table.
int LivePlace() {
    const auto standing = Arena().GetPlayerCurrentRank(Arena().GetMyCurrentPlayer());
    return standing.players.size() > 1 ? standing.rankOrder : 0;
}

/// A title with rewards, marked when they are the player's.
struct PVPArenaRewardItemControl : engine::Component {
    Ref<Text> _titleText;
    Ref<ControlContainer> _container;
    Ref<Object> _youAreHere;
    Ref<Button> _claimButton;

    // Not a coroutine: title, mark and button are set during the call itself, and the returned
    // task covers just the resource items. A caller can therefore set up several rows first and
    // wait afterwards.
    Task<> Show(const std::string& titleKey, const ResourceRows& rewards, bool isOwn,
                std::function<void()> onClaim = {}) {
        _titleText->setText(Words(titleKey));
        _youAreHere->setActive(isOwn);
        // Rows are filled again on refresh, so a button from an earlier filling has to be hidden
        // when there is nothing to claim any more.
        _claimButton->object().setActive(bool(onClaim));
        if (onClaim) UIExtensions::SetClickListener(_claimButton, std::move(onClaim));
        return ResourceItemControl::ShowAll(_container, rewards);
    }

    FIELDS(PVPArenaRewardItemControl, _titleText, _container, _youAreHere, _claimButton)
};
COMPONENT(PVPArenaRewardItemControl);

/// Such rows on a scroll view, which finds the player's once each time that they were filled.
struct PVPArenaRewardList : engine::Component {
    std::vector<Ref<PVPArenaRewardItemControl>> _itemControls;
    Ref<PVPArenaRewardItemControl> _ownRow;
    bool _isFirstTime = true;

    /// `onClaim` gives the row of the place a button.
    Task<> ShowPlaces(const std::vector<RankRewardRow>& rows, int place,
                      std::function<void(const RankRewardRow&)> onClaim = {}) {
        // Cleared first, so that a filling in which no row holds the place leaves no old row to
        // scroll to.
        _ownRow = nullptr;
        std::vector<Task<>> fillings;
        // The controls are a fixed set. With 10 controls and 7 rows, the last 3 are hidden; rows
        // beyond the number of controls aren't shown.
        for (size_t i = 0; i < _itemControls.size(); ++i) {
            _itemControls[i]->object().setActive(i < rows.size());
            if (i >= rows.size()) continue;
            const RankRewardRow& row = rows[i];
            std::function<void()> claim;
            if (row.Holds(place)) _ownRow = _itemControls[i];
            // The row is captured by reference, so `rows` must outlive this call, as the config
            // tables' lists do. `onClaim` is copied, since the button may be pressed long after
            // this method has ended.
            if (row.Holds(place) && onClaim) claim = [onClaim, &row] { onClaim(row); };
            fillings.push_back(
                _itemControls[i]->Show(LocalizeKeys::GetTopRewardsTitle(row.id), row.rewards, row.Holds(place), claim));
        }
        for (const Task<>& filling : fillings) co_await filling;
    }

    // The position in _itemControls is the arena's rank, counted from 1: the third control shows
    // arena 3. Each shows the first reward row of its arena, and at(0) throws if an arena has
    // none. _ownRow stays null until the player's own arena is reached, so the comparison marks
    // that row alone.
    Task<> ShowArenas() {
        _ownRow = nullptr;
        for (int rank = 1; const auto& row : _itemControls) {
            if (rank == Arena().Rank()) _ownRow = row;
            co_await row->Show(LocalizeKeys::GetArenaName(rank),
                               RankRewardsOf<SeasonalRewardsBattleRankConfig>(rank).at(0).rewards, _ownRow == row);
            ++rank;
        }
    }

    Task<> ScrollToPosition(engine::Token token) {
        const auto view = get<engine::ScrollView>();
        // Taking the row out makes the scroll happen once per filling: entering again without a
        // new filling just resets the position.
        const Ref<PVPArenaRewardItemControl> row = std::exchange(_ownRow, nullptr);
        view->setVerticalPosition(1);
        if (!row) co_return;
        // The delay applies to the first scroll that has a row to go to. A call that returned
        // above leaves the flag set for a later one.
        if (std::exchange(_isFirstTime, false)) co_await engine::delay(0.3f, token);
        co_await ScrollToCardAndPunch(view, &row->object(), token);
    }

    FIELDS(PVPArenaRewardList, _itemControls)
};
COMPONENT(PVPArenaRewardList);

// Common part of the two reward sheets. They differ in ShowRewards, which runs on opening and
// again whenever the arena reports that its visuals are set up. Each filling notes the player's
// row, and DidEnter then scrolls to it.
struct PVPArenaRewardSheet : BaseSheet<EmptySheetData> {
    Ref<PVPArenaRewardList> _list;

    virtual Task<> ShowRewards() = 0;

    /// A guide opens it while the lobby still loads today's standings.
    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        Listen<FinishedSetupVisualArenaMessage>(PVPArenaScope{}, [this] { run(ShowRewards()); });
        return ShowRewards();
    }

    void DidEnter(Args) override { run(_list->ScrollToPosition(Life())); }

    FIELDS_AND_BASE(PVPArenaRewardSheet, BaseSheet, _list)
};

// Passes no claim callback, so its rows only inform. The season's rewards are granted by the
// end-of-season windows further down.
struct PVPArenaSeasonalRewardsSheet : PVPArenaRewardSheet {
    Task<> ShowRewards() override {
        return _list->ShowPlaces(RankRewardsOf<SeasonalRewardsBattleRankConfig>(Arena().Rank()), LivePlace());
    }

    FIELDS_AND_BASE(PVPArenaSeasonalRewardsSheet, PVPArenaRewardSheet)
};
COMPONENT(PVPArenaSeasonalRewardsSheet);

struct PVPArenaDailyRewardsSheet : PVPArenaRewardSheet, IPVPArenaUI {
    Ref<Text> _remainTimeText;

    Task<> BaseInitialize(Ref<EmptySheetData> data) override {
        FollowArenaTimer(*this, this);
        // Fills the rows anew when the day's rewards change, so that the marked row and the claim
        // button match the arena's state again.
        Listen<UpdatePVPDayRewardsMessage>(PVPArenaScope{}, [this] { run(ShowRewards()); });
        return PVPArenaRewardSheet::BaseInitialize(data);
    }

    // While the day's reward is unclaimed and a row holds the daily place, that row is marked and
    // gets the button. Otherwise the live place is marked, without one. With a daily place of 3
    // and a live place of 5, the row holding 3 is marked until the claim, and the row holding 5 at
    // the next filling after it.
    Task<> ShowRewards() override {
        const auto& rows = RankRewardsOf<DailyRewardsBattleRankConfig>(Arena().Rank());
        const int place = Arena().DailyRankOrder();
        const bool isWaiting = !Arena().ClaimedDailyRankRewards() &&
                               std::ranges::any_of(rows, [place](const auto& row) { return row.Holds(place); });
        if (!isWaiting) return _list->ShowPlaces(rows, LivePlace());
        return _list->ShowPlaces(rows, place, [this](const RankRewardRow& row) { OnClaim(row); });
    }

    void OnClaim(const RankRewardRow& row) {
        const ResourceRows granted = Arena().CollectDailyReward(row);
        // An empty result means that nothing was granted, so there is nothing to save or display.
        if (granted.empty()) return;
        Get<SaveLoadManager>().Save();
        DataUtils::DisplayRewards(granted, object().position());
    }

    /// The season's last day ends with the season's reward. The next place is that of the new season's first day.
    void UpdateArenaDailyResetTimer(double time) override {
        // The extra second absorbs a small difference between the two timers. With 3600 seconds
        // left of both day and season, 3600 < 3601 holds, and for a day of 86400 seconds the text
        // counts from 90000. With 90000 seconds left of the season it shows the plain 3600.
        const bool isLastDay = Arena().GetRemainTimeToResetSeason() < time + 1;
        const double day = double(Get<TimeManager>().DayInSeconds());
        _remainTimeText->setText(ArenaCountdown("next_in_with_number", isLastDay ? time + day : time));
    }

    FIELDS_AND_BASE(PVPArenaDailyRewardsSheet, PVPArenaRewardSheet, _remainTimeText)
};
COMPONENT(PVPArenaDailyRewardsSheet);

// Window with a seasonal and a daily tab above the player's own place. The same indices serve
// toggles and sheets, so _toggles must stand in the order of the two constants.
struct PVPArenaRewardsModal : SheetContainerModal<PVPArenaRewardsModalData> {
    static constexpr int SEASONAL_SHEET_INDEX = 0, DAILY_SHEET_INDEX = 1;

    std::vector<Ref<CharacterTabToggle>> _toggles;
    Ref<Button> _closeButton;
    Ref<PVPArenaRankingPlayerControl> _currentItemControl;

    Pages SheetDictionary() const override {
        return {{SEASONAL_SHEET_INDEX, {SheetIds::PVP_ARENA_SEASONAL_REWARDS}},
                {DAILY_SHEET_INDEX, {SheetIds::PVP_ARENA_DAILY_REWARDS}}};
    }

    Task<> BaseInitialize(Ref<PVPArenaRewardsModalData> data) override {
        co_await SheetContainerModal::BaseInitialize(data);
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        // LivePlace gives 0 before the standings are loaded, so the own place is shown again once
        // the arena is set up.
        Listen<FinishedSetupVisualArenaMessage>(PVPArenaScope{}, [this] { run(ShowOwnPlace()); });
        co_await ShowOwnPlace();
        const int first = data->sheetType == PVPArenaRewardSheetType::Daily ? DAILY_SHEET_INDEX : SEASONAL_SHEET_INDEX;
        const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
        co_await CharacterTabToggle::InitAll(_toggles, first, show, Life());
    }

    Task<> ShowOwnPlace() const { return _currentItemControl->Show(LivePlace(), Arena().GetMyCurrentPlayer()); }

    FIELDS_AND_BASE(PVPArenaRewardsModal, SheetContainerModal, _toggles, _closeButton, _currentItemControl)
};
COMPONENT(PVPArenaRewardsModal);

// Lists the arenas with what their seasons pay. Opening it also marks the season's reward as seen.
struct PVPArenaScenaryInfoModal : BaseModal<EmptyModalData> {
    Ref<PVPArenaRewardList> _list;
    Ref<Button> _closeButton, _infoButton;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        // The check keeps later openings from saving again when nothing has changed.
        if (!Arena().IsClickedSeasonReward()) {
            Arena().SeeNewSeasonReward();
            Get<SaveLoadManager>().Save();
        }
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_infoButton, [] { OpenModal(ModalIds::PVP_ARENA_RULES); });
        Listen<FinishedSetupVisualArenaMessage>(PVPArenaScope{}, [this] { run(_list->ShowArenas()); });
        return _list->ShowArenas();
    }

    void DidPushEnter(Args args) override {
        // The scroll relies on _ownRow, which ShowArenas sets while it fills the rows.
        BaseModal::DidPushEnter(args);
        run(_list->ScrollToPosition(Life()));
    }

    FIELDS_AND_BASE(PVPArenaScenaryInfoModal, BaseModal, _list, _closeButton, _infoButton)
};
COMPONENT(PVPArenaScenaryInfoModal);

// ---- A season's end. However the two windows are closed, the one leads to the other, and that grants.

struct PVPArenaEndSeasonInfoModal : BaseModal<EmptyModalData> {
    Ref<PVPArenaRankingPlayerControl> _yourRankItemControl;
    std::vector<Ref<PVPArenaRankingPlayerControl>> _topRanks;
    Ref<Button> _nextButton;
    Ref<Text> _nextText;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        const SaveLoadManager& player = Get<SaveLoadManager>();
        const std::string ownId = player.PlayerSettingsOperation->PlayerId();
        const auto best = Arena().PreviousSeasonTopPlayers();
        // The last fights may have reached the table later than the device, or the other way round: the table counts.
        int rating = Arena().PreviousSeasonElo();
        // If the device holds 1510 and the table lists the player with 1525, 1525 is shown. A
        // player who isn't among the top keeps the device's value.
        for (const Ref<PVPPlayer>& one : best)
            if (one->PlayerId == ownId) rating = one->Elo;
        co_await _yourRankItemControl->Show(
            Arena().PreviousSeasonRankOrder(),
            PVPProfiles::Light(rating, ownId, player.PlayerCostumeOperation->CurrentSkinId(), Arena().SeasonTableId()));
        // Places count from 1 while the index counts from 0. Controls without a player are hidden,
        // as a season may have had fewer players than there are controls.
        for (size_t i = 0; i < _topRanks.size(); ++i) {
            _topRanks[i]->object().setActive(i < best.size());
            if (i < best.size()) co_await _topRanks[i]->Show(int(i) + 1, best[i]);
        }
        const bool canReceiveRewards = Arena().GetPreviousSeasonReward() != nullptr;
        _nextText->setText(Words(canReceiveRewards ? "claim_rewards" : "ok"));
        UIExtensions::SetClickListener(_nextButton, [this] { CloseOnceOpen(); });
        // Neither the lambda nor the static coroutine touches the window, so both can go on after
        // it is gone.
        WhenClosed([] { engine::run(OpenClaimRewardsAsync()); });
    }

    // Waits for the UI to come to rest and only then looks at the state. An already claimed season
    // ends here, and one with a reward opens the window that grants it. A season without a reward
    // is marked as claimed and saved at once, as no further window would do it.
    static Task<> OpenClaimRewardsAsync() {
        co_await UIManager::Idle();
        if (Arena().ClaimedPreviousSeasonalRankRewards()) co_return;
        if (Arena().GetPreviousSeasonReward()) co_return OpenModal(ModalIds::PVP_ARENA_FINISHED_SEASON_REWARDS);
        Arena().ClaimPreviousSeasonRewards();
        Get<SaveLoadManager>().Save();
    }

    FIELDS_AND_BASE(PVPArenaEndSeasonInfoModal, BaseModal, _yourRankItemControl, _topRanks, _nextButton, _nextText)
};
COMPONENT(PVPArenaEndSeasonInfoModal);

struct PVPArenaEndSeasonRewardsModal : BaseModal<EmptyModalData> {
    Ref<Text> _titleText;
    Ref<ControlContainer> _container;
    Ref<Button> _claimButton;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        const RankRewardRow* row = Arena().GetPreviousSeasonReward();
        // Leaves before WhenClosed is set, so closing without a reward doesn't start a claim.
        if (!row) co_return CloseOnceOpen();
        _titleText->setText(Words(LocalizeKeys::GetTopRewardsTitle(row->id)));
        co_await ResourceItemControl::ShowAll(_container, row->rewards);
        UIExtensions::SetClickListener(_claimButton, [this] { CloseOnceOpen(); });
        // The position is read here and passed by value, so the coroutine needs nothing of the
        // window afterwards.
        WhenClosed([this] { engine::run(ClaimAndDisplayRewardAsync(_claimButton->object().position())); });
    }

    static Task<> ClaimAndDisplayRewardAsync(engine::vec3 from) {
        // Granting and saving come before the wait, so a game that ends while the UI is still busy
        // doesn't lose the reward. Only the display is put off.
        const ResourceRows granted = Arena().CollectPreviousSeasonReward();
        if (granted.empty()) co_return;
        Get<SaveLoadManager>().Save();
        co_await UIManager::Idle();
        DataUtils::DisplayRewards(granted, from);
    }

    FIELDS_AND_BASE(PVPArenaEndSeasonRewardsModal, BaseModal, _titleText, _container, _claimButton)
};
COMPONENT(PVPArenaEndSeasonRewardsModal);

}  // namespace
}  // namespace Runtime
