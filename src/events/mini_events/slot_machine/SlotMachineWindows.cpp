// The windows beside the slot machine: its sets, its rules and what it pays.
#include "app/ui/SheetContainerModal.h"
#include "app/ui/Window.h"
#include "core/tables/events/SlotMachineEventConfig.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "events/mini_events/games/SetRewardsModal.h"
#include "events/mini_events/slot_machine/SlotMachineReel.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

// Supplies SetRewardsModal with the slot machine's rows, sets and claim record, and adds a bonus
// for the complete collection that is claimed together with the rows.
struct SlotMachineSetRewardsModal : SetRewardsModal {
    Ref<AbstractCommonButton> _claimAllSetButton;
    Ref<Object> _canClaimAllGameObject;
    Ref<ControlContainer> _claimAllSetRewardsContainer;

    std::vector<Row> Rows() const override { return RowsOf(SlotMachineOperation().Row().setRewards); }
    MiniEventSets Sets() const override { return SlotMachineOperation().Sets(); }
    ResourceEarnSourceType EarnSource() const override { return ResourceEarnSourceType::ClaimSetSlotMachine; }
    void RecordClaim(int setRequired) override { SlotMachineOperation().ClaimSetReward(setRequired); }

    Task<> Fill() override {
        _claimAllSetButton->SetClickListener([this] { run(OnClaimAllSet()); });
        _claimAllSetButton->SetInteractable(SlotMachineOperation().ShouldClaimSetAll());
        _canClaimAllGameObject->setActive(SlotMachineOperation().ShouldClaimSetAll());
        co_await ResourceItemControl::ShowAll(_claimAllSetRewardsContainer,
                                              SlotMachineOperation().Row().completeAllSetRewards);
        co_await SetRewardsModal::Fill();
    }

    /// Nothing is shown before the window has gone, for a box would open one of its own above it.
    Task<> OnClaimAllSet() {
        // The button got its state when the window was filled, so the condition is asked again at
        // the click.
        if (!SlotMachineOperation().ShouldClaimSetAll()) co_return;
        SaveLoadManager& save = Get<SaveLoadManager>();
        // The bonus and the rows are gathered in one list, so that a single reward display covers
        // them all. Granting, recording and saving come before the first wait, so closing the
        // window can't come between them.
        ResourceRows granted = save.PlayerResourceOperation->AddResources(
            SlotMachineOperation().Row().completeAllSetRewards, ResourceEarnSourceType::ClaimAllSetSlotMachine);
        for (const Row& row : Rows()) std::ranges::copy(Claim(row), std::back_inserter(granted));
        SlotMachineOperation().ClaimAllSetReward();
        save.Save();
        // What follows uses no member of the window, only the local list.
        co_await CloseOnceOpenAsync(false);
        PlaySfx(SoundIds::REWARD_CLAIM);
        DataUtils::DisplayRewards(granted, {});
    }

    FIELDS_AND_BASE(SlotMachineSetRewardsModal, SetRewardsModal, _claimAllSetButton, _canClaimAllGameObject,
                    _claimAllSetRewardsContainer)
};
COMPONENT(SlotMachineSetRewardsModal);

struct SlotMachineInfoModal : MiniEventSideModal {
    Ref<Button> _percentButton;

    Task<> Fill() override {
        // Captures nothing: the visual id is read at the click, not when the window is filled.
        UIExtensions::SetClickListener(_percentButton, [] {
            OpenModal(ModalIds::GetSlotMachineMatchesRewards(SlotMachineOperation().VisualId()));
        });
        return {};
    }

    FIELDS_AND_BASE(SlotMachineInfoModal, MiniEventSideModal, _percentButton)
};
COMPONENT(SlotMachineInfoModal);

struct SlotMachineMatchesRewardsModal : SheetContainerModal<EmptyModalData> {
    // Keys of SheetDictionary. The toggles open sheets by the same numbers, so a new page needs a
    // matching toggle at its index.
    static constexpr int DISH_MATCHES = 0, GEM_PAYOUTS = 1;

    Ref<Button> _closeButton;
    std::vector<Ref<CharacterTabToggle>> _toggles;

    Pages SheetDictionary() const override {
        // The matches sheet depends on the event's visual id; the gem payouts use one sheet for
        // every visual.
        return {{DISH_MATCHES, {SheetIds::GetSlotMachineDisMatches(SlotMachineOperation().VisualId())}},
                {GEM_PAYOUTS, {SheetIds::SLOT_MACHINE_GEM_PAYOUTS}}};
    }

    Task<> BaseInitialize(Ref<EmptyModalData> data) override {
        co_await SheetContainerModal::BaseInitialize(data);
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
        // The toggles come after the base has been initialized, because their callback loads
        // sheets through it. The dish matches are the page passed as the first.
        co_await CharacterTabToggle::InitAll(_toggles, DISH_MATCHES, show, Life());
    }

    FIELDS_AND_BASE(SlotMachineMatchesRewardsModal, SheetContainerModal, _closeButton, _toggles)
};
COMPONENT(SlotMachineMatchesRewardsModal);

/// The cells stand in the order of the table's rows.
template <class Rows>
Task<> ShowRewardsOfRows(std::vector<Ref<ResourceItemControl>> cells, Rows rows) {
    // Cells and rows are taken by value, so the coroutine keeps its own copies across the waits.
    // The cells set the count: surplus rows aren't shown, while the table needs at least as many
    // rows as there are cells, for rows.at is asked for each of them.
    for (size_t i = 0; i < cells.size(); ++i)
        co_await MemoryExtensions::InitializeControl(cells[i], make<ResourceItemControl::Data>(rows.at(i).reward));
}

struct SlotMachineDishMatchesSheet : BaseSheet<EmptySheetData> {
    std::vector<Ref<ResourceItemControl>> _rewards;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        // Started and not awaited: the loop has no end of its own, so awaiting it would keep the
        // sheet from ever finishing its initialization.
        run(StartReplacingIconsAsync());
        return ShowRewardsOfRows(_rewards, SlotMachineOperation().Row().matchTypeItems);
    }

    /// Every dish pays the same, so they take turns.
    Task<> StartReplacingIconsAsync() {
        const engine::Token life = Life();
        // Goes round from 1 to 6: after 5 comes 5 % 6 + 1 = 6, after 6 comes 6 % 6 + 1 = 1. The
        // life token given to the delay is the only thing here that can end it.
        for (int dish = 1;; dish = dish % 6 + 1) {
            // Searched anew in each round, so dishes added below the sheet later take part from
            // the next round on.
            for (const Ref<SlotMachineDishControl>& icon : object().findAllBelow<SlotMachineDishControl>(true)) {
                icon->Show(dish);
                ShowAgain(icon->object());
            }
            co_await engine::delay(2, life);
        }
    }

    FIELDS_AND_BASE(SlotMachineDishMatchesSheet, BaseSheet, _rewards)
};
COMPONENT(SlotMachineDishMatchesSheet);

struct SlotMachineGemPayoutsSheet : BaseSheet<EmptySheetData> {
    std::vector<Ref<ResourceItemControl>> _rewards;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        // The same filling as on the matches sheet, but from the gem table and without dishes that
        // change.
        return ShowRewardsOfRows(_rewards, SlotMachineOperation().Row().gemPayoutItems);
    }

    FIELDS_AND_BASE(SlotMachineGemPayoutsSheet, BaseSheet, _rewards)
};
COMPONENT(SlotMachineGemPayoutsSheet);

}  // namespace
}  // namespace Runtime
