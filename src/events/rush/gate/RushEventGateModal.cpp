/*
 * Opens the common window of the rushes, with pages for the current ones, the calendar and the
 * shop. It first loads the ranks of every rush type behind a loading panel, then sets up the tabs
 * and a panel of rewards still owed. Each owed reward gets a card that claims it through
 * RushWindow::Present. Messages drive the rest: changed rank rewards rebuild the cards, and a
 * season that starts or ends brings up a panel that asks to close the window.
 */
#include "app/ui/SheetContainerModal.h"
#include "core/messages/EventMessages.h"
#include "events/leaderboards/LoadingPanel.h"
#include "events/rush/RushWindow.h"
#include "ui/common/CharacterTabToggle.h"

namespace Runtime {

/// What the place in a rush that is over gets.
struct RushEventReceiveRewardsItemControl : DataControl<RushEventItemGateModalData> {
    Ref<Text> _titleText;
    Ref<ControlContainer> _rewardContainer;
    Ref<Button> _claimButton;

    Task<> BaseInitialize(Ref<RushEventItemGateModalData> data) override {
        const Ref<PlayerEventRushOperation> rush = RushWindow::Rush(data->rushEventType);
        _titleText->setText(RushWindow::Title(data->rushEventType) + " - " +
                            formatText(Words("event_offer_reached_rank"), rush->RankOrder()));
        UIExtensions::SetClickListener(_claimButton, [this, rush] {
            // Read before the claim, so the starting point of the rewards does not depend on what
            // the claim does to this card.
            const engine::vec3 place = _claimButton->object().position();
            RushWindow::Present(rush->ClaimRankRewards(), place);
        });
        // If nothing is owed any more when the card is filled, a default item takes its place, so
        // an empty optional is never read.
        return RushWindow::ShowPrizes(_rewardContainer,
                                      rush->OwedRankReward().value_or(RushEventRankRewardConfigItem()).rankRewards);
    }

    FIELDS_AND_BASE(RushEventReceiveRewardsItemControl, DataControl, _titleText, _rewardContainer, _claimButton)
};
COMPONENT(RushEventReceiveRewardsItemControl);

/// Leads to all rushes. Opening it is what joins their tables and finds the places of those that are over.
struct RushEventGateModal : SheetContainerModal<EmptyModalData> {
    Ref<LoadingPanel> _loading;
    Ref<Object> _rewardsPanel, _closePanel;
    Ref<ControlContainer> _rewardsContainer;
    Ref<Text> _closePanelTitleText;
    Ref<Button> _closeButton, _closePanelButton;
    std::vector<Ref<CharacterTabToggle>> _toggles;

    // The keys are the tab indices that the toggles pass to LoadSheetByIndex, so they must match
    // the order of _toggles.
    Pages SheetDictionary() const override {
        return {{0, {SheetIds::RUSH_EVENT_GATE_CURRENT}},
                {1, {SheetIds::RUSH_EVENT_GATE_CALENDAR}},
                {2, {SheetIds::RUSH_EVENT_GATE_SHOP}}};
    }

    Task<> BaseInitialize(Ref<EmptyModalData> data) override {
        co_await SheetContainerModal::BaseInitialize(data);
        for (const Ref<Button>& button : {_closeButton, _closePanelButton})
            UIExtensions::SetClickListener(button, [this] { CloseOnceOpen(); });
        _rewardsPanel->setActive(false);
        _closePanel->setActive(false);
        // Registered before the loading begins, so a season that changes while the ranks are still
        // being fetched is noticed too.
        Listen<UpdateEventRushSeasonMessage>(EventRushScope{}, [this](const UpdateEventRushSeasonMessage& change) {
            _closePanel->setActive(true);
            _closePanelTitleText->setText(
                Words(change.IsFinished ? "event_was_finish_close_popup" : "event_was_start_close_popup"));
        });
        _loading->Load(LoadAllRanks, [this] { return DisplayMainContentAsync(); });
    }

    static Task<bool> LoadAllRanks() {
        for (const RushEventType type : engine::enumValues<RushEventType>()) {
            // One rush after another, and the first failure ends the whole load: if the second
            // type fails, the third is not asked and the result is false.
            const bool isLoaded = co_await RushWindow::Rush(type)->LoadRanks();
            if (!isLoaded) co_return false;
        }
        co_return true;
    }

    Task<> DisplayMainContentAsync() {
        // Listens before the first fill, so a change that comes while the cards are being built
        // starts another one.
        Listen<UpdatedEventRushRankRewardsMessage>(EventRushScope{}, [this] { run(LoadRankRewardsAsync()); });
        // Not awaited, so the tabs need not wait for the reward cards.
        run(LoadRankRewardsAsync());
        return CharacterTabToggle::InitAll(
            _toggles, 0, [this](int index) { return LoadSheetByIndex(index, true); }, Life());
    }

    Task<> LoadRankRewardsAsync() {
        co_await Newest();
        // Gathered in full before the first card is shown, so the panel can be switched on or off
        // at once and the loop below works on a fixed list.
        std::vector<RushEventType> owing;
        for (const RushEventType type : engine::enumValues<RushEventType>())
            if (RushWindow::Rush(type)->OwedRankReward()) owing.push_back(type);
        _rewardsPanel->setActive(!owing.empty());
        // Runs even if nothing is owed, so that the card of the last claimed reward goes away as
        // well.
        co_await _rewardsContainer->cleanup();
        for (const RushEventType type : owing) {
            const Args args{make<RushEventItemGateModalData>(type)};
            co_await _rewardsContainer->show({ControlIds::RUSH_EVENT_RECEIVE_REWARDS, false}, args);
        }
    }

    FIELDS_AND_BASE(RushEventGateModal, SheetContainerModal, _loading, _rewardsPanel, _closePanel, _rewardsContainer,
                    _closePanelTitleText, _closeButton, _closePanelButton, _toggles)
};
COMPONENT(RushEventGateModal);

}  // namespace Runtime
