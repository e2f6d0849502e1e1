// The two tabs that earn and spend the coins of the pass, and the quests as a window.
#include "engine/text/Culture.h"
#include "events/mini_events/tabs/MiniEventQuestModal.h"
#include "events/mini_events/ui/MiniEventWindow.h"
#include "features/quests/MilestoneBar.h"
#include "features/quests/QuestList.h"
#include "features/quests/TrackList.h"
#include "ui/common/money/MoneyDisplayControl.h"

namespace Runtime {
namespace {

// The list outlives this call, so its callbacks capture only the event id and look the season up
// again each time they run. The local reference serves just to read the quest rows once, here.
Task<> ShowMiniEventQuests(QuestList& list, EventId eventId, std::string cell) {
    const MiniEventSeason& event = MiniEventClaims::Season(eventId);
    // MiniEventClaims::Quest does the granting and returns what was granted. ShowClaimed shows
    // nothing for an empty result, so a tap on a quest that isn't due has no visible effect.
    const auto claim = [eventId](const QuestConfigItem& quest, engine::vec3 place) {
        ShowClaimed(MiniEventClaims::Quest(eventId, quest), place);
    };
    return list.Show({.book = [eventId] { return MiniEventClaims::Season(eventId).GetQuests(); },
                      .quests = event.QuestRows(),
                      .claim = claim,
                      .cell = std::move(cell)});
}

/// The level of the pass and the way to the next.
struct MiniEventPassHeader : BaseWidget {
    Ref<StepBar> _step;
    Ref<Text> _stepText;
    Ref<MoneyDisplayControl> _coins;

    void Show(EventId eventId) {
        BeginLife();
        const MoneyType coin = MiniEventClaims::Board(eventId).BattlePassMoneyType();
        _coins->InitMoneyType(coin);
        // The first fill passes atOnce as true and each later change of the coin balance passes
        // false, so the bar can tell the state at opening from a gain.
        ListenToMoney(*this, coin, [=, this] { UpdateCurrentProgress(eventId, false); });
        UpdateCurrentProgress(eventId, true);
    }

    void UpdateCurrentProgress(EventId eventId, bool atOnce) {
        const PlayerMiniGameEventOperationBase& event = MiniEventClaims::Board(eventId);
        const auto [previous, current] = event.GetCurrentMileStoneId();
        const MilestoneStep step(event.BattlePassCoins(), previous.battlePassRequired, current.battlePassRequired);
        _step->Show(previous.battlePassMilestoneId, step, atOnce);
        // A span of zero means there is no further step, and the text says so instead of showing a
        // fraction. Otherwise the numerator is capped at the span: 130 done of a span of 100 reads
        // 100/100.
        _stepText->setText(step.span == 0 ? Words("max")
                                          : formatText("{0}/{1}", std::min(step.done, step.span), step.span));
    }

    FIELDS(MiniEventPassHeader, _step, _stepText, _coins)
};
COMPONENT(MiniEventPassHeader);

struct MiniEventBattlePassSheet : BaseSheet<MiniEventData> {
    Ref<Button> _infoButton;
    Ref<MiniEventPassHeader> _header;
    Ref<TrackHead> _proHead;
    Ref<TrackList> _tracks;
    EventId _eventId{};

    PlayerMiniGameEventOperationBase& Event() const { return MiniEventClaims::Board(_eventId); }

    Task<> BaseInitialize(Ref<MiniEventData> data) override {
        // This has to be set first, because Event() and every call below that takes _eventId
        // depend on it.
        _eventId = data->eventId;
        UIExtensions::SetClickListener(_infoButton, [this] {
            ShowToast(Words(LocalizeKeys::GetMiniEventBattlePassDescription(_eventId, Event().VisualId())),
                      ToastType::Warning);
        });
        _header->Show(_eventId);
        // A purchase can finish after the sheet has closed, so its callback is wrapped in
        // IfStillOpen before it touches the cells.
        _proHead->Sell(Event().BattlePassIAPProductId(), IfStillOpen([this] { UpdateCurrentCellStates(); }));
        _proHead->ShowHeld(Event().HasBoughtBattlePass());
        ListenToMoney(*this, Event().BattlePassMoneyType(), [this] { UpdateCurrentCellStates(); });
        // The track list is started without being awaited: this method returns a finished task at
        // once, and the rows may still be filling when the sheet counts as initialized.
        run(_tracks->Show(ControlIds::GetMiniGameBattlePassItem(_eventId, Event().VisualId()), PassOf(_eventId)));
        return {};
    }

    void UpdateCurrentCellStates() {
        _proHead->ShowHeld(Event().HasBoughtBattlePass());
        _tracks->UpdateCurrentCellStates();
    }

    // Translates the event's pass into the general TrackPass that TrackList works with. The
    // callbacks capture the event id and not the sheet, so they stay valid whatever happens to the
    // sheet, and they read the board's current state at each call.
    static Ref<TrackPass> PassOf(EventId eventId) {
        using Track = TrackPass::Track;
        const auto event = [eventId] { return &MiniEventClaims::Board(eventId); };
        const auto pass = make<TrackPass>();
        for (const MiniEventBattlePassMilestoneConfigItem& row : event()->GetBattlePassMilestones()) {
            // An index past the end gives an empty list instead of reading outside the row. The
            // two rewards are handed over in reverse order, so a row with a single reward gets an
            // empty first slot and its one reward in the second.
            const auto reward = [&](size_t i) {
                return i < row.rewards.size() ? ResourceRows{row.rewards[i]} : ResourceRows();
            };
            const int id = row.battlePassMilestoneId;
            pass->milestones.push_back({id, row.battlePassRequired, std::to_string(id), {reward(1), reward(0)}});
        }
        pass->points = [=] { return event()->BattlePassCoins(); };
        // The free track is open to everybody; the other one depends on the purchase, which is
        // asked for anew at each call.
        pass->hasTrack = [=](Track track) { return track == Track::Free || event()->HasBoughtBattlePass(); };
        pass->isClaimed = [=](Track track, int id) {
            return track == Track::Free ? event()->IsClaimedBattlePassNormal(id) : event()->IsClaimedBattlePassPro(id);
        };
        // The track picks the claim function, and the config row is searched again by milestone
        // id, since the claim needs the row itself. An id that matches no row grants nothing and
        // shows nothing.
        pass->claim = [=](Track track, const TrackPass::Milestone& milestone, engine::vec3 place) {
            const auto claim = track == Track::Free ? MiniEventClaims::PassNormal : MiniEventClaims::PassPro;
            for (const MiniEventBattlePassMilestoneConfigItem& row : event()->GetBattlePassMilestones())
                if (row.battlePassMilestoneId == milestone.id) return ShowClaimed(claim(eventId, row), place);
        };
        return pass;
    }

    FIELDS_AND_BASE(MiniEventBattlePassSheet, BaseSheet, _infoButton, _header, _proHead, _tracks)
};
COMPONENT(MiniEventBattlePassSheet);

/// Nothing opens it.
struct MiniGameBattlePassEventModal : BaseModal<EmptyModalData> {
    FIELDS_AND_BASE(MiniGameBattlePassEventModal, BaseModal)
};
COMPONENT(MiniGameBattlePassEventModal);

struct MiniEventQuestSheet : BaseSheet<MiniEventData>, IMiniGameEventUI {
    Ref<MiniEventPassHeader> _header;
    Ref<Text> _resetTimeText;
    Ref<QuestList> _quests;
    // UpdateMiniGameEventTime fills this and the reset text reads it. While it is still zero, a
    // reset update takes the branch that shows the end of the event.
    double _timeToEnd = 0;

    Task<> BaseInitialize(Ref<MiniEventData> data) override {
        _header->Show(data->eventId);
        FollowMiniEvent(this, data->eventId);
        return ShowMiniEventQuests(*_quests, data->eventId, "ui-control-common-quest-item-extend");
    }

    void SetupMiniGameEventVisual() override {}
    void UpdateMiniGameEventTime(double time) override { _timeToEnd = time; }
    /// After the last day's quests no others come.
    void UpdateCurrentMiniGameEventToResetQuests(double time) override {
        // A reset that falls together with the end of the event brings no new quests. With 3600
        // left to both, 3601 < 3600 is false and the text counts down to the end; with 90000 left
        // to the end, it counts down to the reset.
        const bool hasNextDay = time + 1 < _timeToEnd;
        _resetTimeText->setText(hasNextDay ? RewardWindow::ResetIn(time)
                                           : RewardWindow::TimeLeft("end_in", _timeToEnd));
    }

    FIELDS_AND_BASE(MiniEventQuestSheet, BaseSheet, _header, _resetTimeText, _quests)
};
COMPONENT(MiniEventQuestSheet);

}  // namespace

void MiniEventQuestModal::describe(engine::Fields<MiniEventQuestModal>& f) {
    f.base<BaseModal>();
    FIELD_LIST(MiniEventQuestModal, _closeButton, _remainTimeText, _quests)
    OPTIONAL_LIST(MiniEventQuestModal, _titleText);
}

Task<> MiniEventQuestModal::BaseInitialize(Ref<EmptyModalData>) {
    UIExtensions::SetClickListener(_closeButton, [] { Close(); });
    // The title is an optional field, so a layout may leave it out.
    if (_titleText) {
        const int look = MiniEventClaims::Season(_eventId).VisualId();
        _titleText->setText(engine::upper(Words(LocalizeKeys::GetEventQuestTitle(_eventId, look))));
    }
    // The season must be stored before the timer is followed: SetupMiniGameEventVisual compares
    // against it, and the initial 0 could pass for a season that has ended.
    _season = MiniEventClaims::Season(_eventId).CurrentSeasonId();
    FollowMiniEvent(this, _eventId);
    return ShowMiniEventQuests(*_quests, _eventId, _cell);
}

// A new season counts as an end too: a window opened in season 7 closes once the current id is 8,
// even if the event can still be shown.
void MiniEventQuestModal::SetupMiniGameEventVisual() {
    if (IsMiniEventOver(_eventId, _season)) CloseOnceOpen();
}

void MiniEventQuestModal::UpdateMiniGameEventTime(double time) {
    _remainTimeText->setText(RewardWindow::TimeLeft("end_in", time));
}

}  // namespace Runtime
