/*
 * Builds the tabbed window that three board events share; they differ in event id, daily popup
 * type and the functions that turn a visual id into sheet ids. The base window initializes first,
 * then the currencies, the tab messages and the start gate are set up, and the first tab is loaded
 * last. Requests to change tab, such as the one the game page sends when coins run short, pass the
 * same check as the opening index. Until the start reward is claimed, that check admits only the
 * tabs before the battle pass.
 */
#include "events/mini_events/ui/MiniEventModal.h"
#include "events/mini_events/ui/MiniEventWindow.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/money/MoneyDisplayControl.h"

namespace Runtime {
namespace {

/// The main window of a board event: its game, the wheel, the pass, the quests and the packs.
class MiniEventSheetContainerModal : public MiniEventModal {
public:
    FIELDS_AND_BASE(MiniEventSheetContainerModal, MiniEventModal, _tabToggles, _startGate, _playMoney, _milestoneMoney)

protected:
    using SheetOfLook = std::string (*)(int visualId);
    // Filled by position in this order. All three share one signature, so swapped functions would
    // compile and open the wrong sheets.
    struct Sheets {
        SheetOfLook game, battlePass, quests;
    };
    MiniEventSheetContainerModal(Runtime::EventId eventId, DailyDisplayPopupType popup, Sheets sheets)
        : MiniEventModal(eventId, popup), _sheets(sheets) {}

private:
    // The game gets no event data because its page takes empty data and knows its own event. The
    // other four pages share one MiniEventData object.
    Pages SheetDictionary() const override {
        using Tabs = MiniEventUIConstants;
        const int look = MiniGameEventOperation().VisualId();
        const auto event = make<MiniEventData>(EventId());
        return {{Tabs::GAME_TAB_INDEX, {_sheets.game(look)}},
                {Tabs::LUCKY_WHEEL_TAB_INDEX, {SheetIds::MINI_EVENT_LUCKY_WHEEL, event}},
                {Tabs::BATTLE_PASS_TAB_INDEX, {_sheets.battlePass(look), event}},
                {Tabs::QUEST_TAB_INDEX, {_sheets.quests(look), event}},
                {Tabs::REWARD_TAB_INDEX, {SheetIds::MINI_GAME_EVENT_BUNDLES, event}}};
    }

    Task<> BaseInitialize(Ref<MiniEventSheetContainerModalData> data) override {
        // The base has to finish first: it sets the season, the timer and the closing steps on
        // which the rest of the window relies.
        co_await MiniEventModal::BaseInitialize(data);
        _playMoney->InitMoneyType(MiniGameEventOperation().PlayGameMoneyType());
        _milestoneMoney->InitMoneyType(MiniEventClaims::Board(EventId()).MilestoneMoneyType());
        Listen<ChangeTabUIMiniEventMessage>(MiniEventScope{}, [this](const ChangeTabUIMiniEventMessage& message) {
            // A request that arrives while the window is locked is dropped and not kept for later,
            // so the sender has to ask again.
            if (IsLocked()) return;
            // CanChoose runs before the toggles are indexed, so a refused index never reaches the
            // vector; the player is asked to claim the start reward instead.
            CanChoose(message.TabIndex) ? _tabToggles[size_t(message.TabIndex)]->setIsOn(true) : AskToStart();
        });
        // The gate is evaluated at opening and again on this message, so it goes away once the
        // start reward is no longer due.
        Listen<UpdateMiniEventDailyRewardMessage>(MiniEventScope{}, [this] { ShowStartGate(); });
        UIExtensions::SetClickListener(_startGate, [] { AskToStart(); });
        ShowStartGate();
        const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
        // An opening index that can't be chosen falls back to the first tab without a message,
        // unlike a refused tab request.
        co_await CharacterTabToggle::InitAll(_tabToggles, CanChoose(data->showIndex) ? data->showIndex : 0, show,
                                             Life());
    }

    static void AskToStart() { ShowToast(Words("mini_event_claim_start_first"), ToastType::Warning); }

    /// The start claim takes all wheel tickets, so the tabs that give some wait for it.
    bool CanChoose(int index) const {
        // With five toggles and the start reward claimed, 0 to 4 are allowed while -1 and 5 are
        // not. Before the claim, the upper bound is the battle pass index, which shuts out that
        // tab and those after it.
        const bool hasStarted = !MiniGameEventOperation().ShouldClaimStartRewards();
        return index >= 0 &&
               index < (hasStarted ? int(_tabToggles.size()) : MiniEventUIConstants::BATTLE_PASS_TAB_INDEX);
    }

    void ShowStartGate() { _startGate->object().setActive(MiniGameEventOperation().ShouldClaimStartRewards()); }

    std::vector<Ref<CharacterTabToggle>> _tabToggles;
    Ref<Button> _startGate;
    Ref<MoneyDisplayControl> _playMoney, _milestoneMoney;
    Sheets _sheets;
};

struct BoatBreakerEventNewModal : MiniEventSheetContainerModal {
    BoatBreakerEventNewModal()
        : MiniEventSheetContainerModal(
              Runtime::EventId::BoatBreaker, DailyDisplayPopupType::BoatBreaker,
              {SheetIds::GetMiniGameBoatBreakerGameplay, SheetIds::GetMiniGameBoatBreakerBattlePass,
               SheetIds::GetMiniGameBoatBreakerQuests}) {}
    FIELDS_AND_BASE(BoatBreakerEventNewModal, MiniEventSheetContainerModal)
};
COMPONENT(BoatBreakerEventNewModal);

struct EasterEggEventNewModal : MiniEventSheetContainerModal {
    EasterEggEventNewModal()
        : MiniEventSheetContainerModal(
              Runtime::EventId::EasterEgg, DailyDisplayPopupType::EasterEgg,
              {SheetIds::GetMiniGameEasterEggGameplay, SheetIds::GetMiniGameEasterEggBattlePass,
               SheetIds::GetMiniGameEasterEggQuests}) {}
    FIELDS_AND_BASE(EasterEggEventNewModal, MiniEventSheetContainerModal)
};
COMPONENT(EasterEggEventNewModal);

// Another board event would need a struct like this one, and also a case in
// MiniEventGameMilestoneContainer::ListenToProgress if its milestones are to follow its own
// message.
struct SlotMachineEventNewModal : MiniEventSheetContainerModal {
    SlotMachineEventNewModal()
        : MiniEventSheetContainerModal(
              Runtime::EventId::SlotMachine, DailyDisplayPopupType::SlotMachine,
              {SheetIds::GetMiniGameSlotMachineGameplay, SheetIds::GetMiniGameSlotMachineBattlePass,
               SheetIds::GetMiniGameSlotMachineQuests}) {}
    FIELDS_AND_BASE(SlotMachineEventNewModal, MiniEventSheetContainerModal)
};
COMPONENT(SlotMachineEventNewModal);

}  // namespace
}  // namespace Runtime
