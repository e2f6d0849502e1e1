/*
 * Shows a card for each rush and for the zombie hunt, with the player's rank, the time left and a
 * way in. The sheet sorts the cards once by their state, places them and then initializes them.
 * Each card signs up with its event's timer, whose callbacks set the look through ShowState and
 * the countdown through ShowTimeToEnd or ShowTimeToStart. The base card holds the shared look and
 * text; the two derived cards translate their own timer's callbacks and supply the state.
 */
#include "app/launch/GameManager.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "engine/graphics/Effects.h"
#include "events/rush/RushWindow.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/timers/events/EventTimers.h"
#include "gameplay/timers/events/RushTimers.h"

namespace Runtime {

/// An event that runs, in colour, or waits, in grey. One without a season is hidden.
struct RushEventGateCard : BaseWidget {
    Ref<Button> _goToButton;
    Ref<Text> _rankText, _remainTimeText;
    Ref<Object> _openLook, _waitingLook;
    std::vector<Ref<engine::ColourAdjust>> _filterEffects;
    // Kept by ShowState and read by both time setters. They write to the same text, so the flag
    // lets through the one that fits the state. ShowState must therefore run before them.
    bool _runs = false;

    virtual bool IsCanShow() const = 0;
    virtual double GetRemainTime() const = 0;
    virtual int CachedRankOrder() const = 0;
    virtual void FollowTimer() = 0;
    virtual void Open() = 0;

    void Initialize() {
        BeginLife();
        UIExtensions::SetClickListener(_goToButton, [this] {
            // Checked at the tap, because the event may have ended since the card was last drawn.
            if (IsCanShow()) Open();
        });
        const int rank = CachedRankOrder();
        // Ranks count from 1. Zero or less means there is no place yet and shows "-".
        _rankText->setText(rank > 0 ? formatText("#{0}", rank) : "-");
        FollowTimer();
    }

    // Running and open are separate. An event that runs but is still locked for the player, so
    // true, false, false, is shown in colour with the waiting look.
    void ShowState(bool runs, bool isWaiting, bool isOpen) {
        _runs = runs;
        object().setActive(runs || isWaiting);
        for (const auto& filter : _filterEffects) filter->setEnabled(!runs);
        _openLook->setActive(isOpen);
        _waitingLook->setActive(!isOpen);
    }

    void ShowTimeToEnd(double seconds) {
        if (_runs)
            _remainTimeText->setText(
                formatText(Words("end_in"), InColor("countdown", RewardWindow::TimeLeft(seconds))));
    }

    void ShowTimeToStart(double seconds) {
        if (!_runs) _remainTimeText->setText(RewardWindow::TimeLeft("next_in_with_number", seconds));
    }

    FIELDS(RushEventGateCard, _goToButton, _rankText, _remainTimeText, _openLook, _waitingLook, _filterEffects)
};

struct RushEventGateCurrentItemControl : RushEventGateCard, IEventRushUI {
    RushEventType _rushEventType{};

    bool IsCanShow() const override { return RushWindow::Rush(_rushEventType)->IsCanShow(); }
    double GetRemainTime() const override { return RushWindow::Rush(_rushEventType)->GetRemainTime(); }
    int CachedRankOrder() const override { return RushWindow::Rush(_rushEventType)->CachedRankOrder(); }
    void Open() override { RushWindow::Open(_rushEventType); }
    void FollowTimer() override {
        RewardWindow::FollowTimer(this, Get<GameplayManager>().TryGetRushEventTimer(_rushEventType));
    }

    void SetupEventRushVisual(bool isShow, bool isWaiting, RushEventType) override {
        // A rush has no unlock condition here, so it is open whenever it runs.
        ShowState(isShow, isWaiting, isShow);
    }
    void UpdateEventRushVisual(double remainTime, RushEventType) override { ShowTimeToEnd(remainTime); }
    void UpdateEventRushVisualWaitingNextEvent(double remainTime, RushEventType) override {
        ShowTimeToStart(remainTime);
    }

    FIELDS_AND_BASE(RushEventGateCurrentItemControl, RushEventGateCard, _rushEventType)
};
COMPONENT(RushEventGateCurrentItemControl);

struct RushEventZombieHuntCurrentItemControl : RushEventGateCard, IZombieHuntEventUI {
    static PlayerZombieHuntEventOperation& Hunt() { return *Get<SaveLoadManager>().PlayerZombieHuntEventOperation; }

    bool IsCanShow() const override { return Hunt().IsCanShow(); }
    double GetRemainTime() const override { return Hunt().GetRemainTime(); }
    /// The place of an earlier season says nothing before this one's table is joined.
    int CachedRankOrder() const override { return Hunt().CurrentDocumentId().empty() ? 0 : Hunt().CachedRankOrder(); }
    void FollowTimer() override {
        RewardWindow::FollowTimer(this, Get<GameManager>().TryGetMiniGameEventTimer(EventId::ZombieHunt));
    }
    void Open() override { RushWindow::OpenZombieHunt(); }

    void SetupMiniGameEventVisual() override {
        const bool runs = IsCanShow();
        // Open needs both a running season and the earliest unlock condition. A hunt that neither
        // runs nor has a start ahead hides the card.
        ShowState(runs, Hunt().GetRemainTimeToStart() > 0, runs && Hunt().IsReachedTheEarliestUnlockCondition());
        // Has no effect while the hunt runs, since ShowState has just set the flag. Before the
        // start it fills in the time at once, without waiting for the next tick.
        ShowTimeToStart(Hunt().GetRemainTimeToStart());
    }
    void UpdateMiniGameEventTime(double time) override { ShowTimeToEnd(time); }
    void UpdateZombieHuntVisualWaitingNextEvent(double remainTime) override { ShowTimeToStart(remainTime); }
    // The card shows no quests, so their reset changes nothing on it.
    void UpdateCurrentMiniGameEventToResetQuests(double) override {}

    FIELDS_AND_BASE(RushEventZombieHuntCurrentItemControl, RushEventGateCard)
};
COMPONENT(RushEventZombieHuntCurrentItemControl);

/// The cards: those that run first, each kind by its end. They keep that order while the page is open.
struct RushEventGateCurrentSheet : BaseSheet<EmptySheetData> {
    std::vector<Ref<RushEventGateCard>> _itemControls;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        // A copy is sorted, so the list set on the component keeps its own order.
        std::vector<Ref<RushEventGateCard>> cards = _itemControls;
        // False sorts before true, so running cards lead. Two that run with 600 and 60 seconds
        // left and one that waits with 30 give 60, 600, then the waiting one. Equal cards keep the
        // order of the list.
        std::ranges::stable_sort(cards, {},
                                 [](const auto& card) { return std::pair(!card->IsCanShow(), card->GetRemainTime()); });
        for (int place = 0; const Ref<RushEventGateCard>& card : cards) {
            // The sibling index sets the place on the page, counted from 0.
            card->object().setSiblingIndex(place++);
            card->Initialize();
        }
        return {};
    }

    FIELDS_AND_BASE(RushEventGateCurrentSheet, BaseSheet, _itemControls)
};
COMPONENT(RushEventGateCurrentSheet);

}  // namespace Runtime
