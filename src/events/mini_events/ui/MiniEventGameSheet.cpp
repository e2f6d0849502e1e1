/*
 * Prepares the page on which a board event is played and handles its start coins and the payment
 * for turns. Initialization settles what an earlier turn still owes, lets the derived game set
 * itself up, and only then wires buttons, milestones and the start reward. A change in milestone
 * currency makes the operation announce progress, which the milestone container listens for. A
 * prize still being shown is paid early when the page closes, loses focus or quits.
 */
#include "events/mini_events/ui/MiniEventGameSheet.h"

#include "events/mini_events/ui/MiniEventGameMilestoneContainer.h"
#include "events/mini_events/ui/MiniEventWindow.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

void MiniEventGameSheet::describe(engine::Fields<MiniEventGameSheet>& f) {
    f.base<BaseSheet>();
    FIELD_LIST(MiniEventGameSheet, _infoButton, _claimRewardGameObject, _claimStartRewardGameObject,
               _claimStartRewardButton, _congratsParticleSystem, _startReward, _milestoneContainer)
}

PlayerMiniGameEventOperationBase& MiniEventGameSheet::MiniGameEventOperation() const {
    return MiniEventClaims::Board(_eventId);
}

Task<> MiniEventGameSheet::BaseInitialize(Ref<EmptySheetData>) {
    // Registered before the first await, so that closing the page while it still loads settles the
    // prize as well.
    WhenClosed([this] { _prize.SettleEarly(); });
    _congratsParticleSystem->setActive(false);
    if (MiniGameEventOperation().CheckAndInitMilestoneType()) Get<SaveLoadManager>().Save(false, false);
    if (MiniGameEventOperation().SettleOwedTurn()) ShowToast(Words("mini_event_owed_turn_paid"), ToastType::Success);
    co_await BaseInitializeAfterInit();

    UIExtensions::SetClickListener(_claimStartRewardButton, [this] { ClaimStartReward(); });
    UIExtensions::SetClickListener(_infoButton, [this] {
        OpenModal(ModalIds::GetMiniEventGameplayInfo(_eventId, MiniGameEventOperation().VisualId()));
    });
    ListenToMoney(*this, MiniGameEventOperation().MilestoneMoneyType(),
                  [this] { MiniGameEventOperation().AnnounceProgress(); });
    co_await _milestoneContainer->Initialize(_eventId);
    Get<TutorialManager>().DefineButton(_milestonesKey, _infoButton->get<engine::Rect>());
    const ResourceData coins(MiniGameEventOperation().PlayGameMoneyType(), MiniGameEventOperation().StartPlayCoin());
    co_await RewardWindow::ShowReward(_startReward, coins);
    UpdateUIStart();
}

void MiniEventGameSheet::UpdateUIStart() {
    const bool isDue = MiniGameEventOperation().ShouldClaimStartRewards();
    // When nothing is due, hiding this object is enough and the inner one keeps its state; when
    // the reward is due, both have to be active.
    _claimRewardGameObject->setActive(isDue);
    if (isDue) _claimStartRewardGameObject->setActive(true);
}

void MiniEventGameSheet::ClaimStartReward() {
    // A second tap after a successful claim ends here, so the coins aren't shown twice and the
    // tutorial doesn't start again.
    if (!MiniGameEventOperation().ShouldClaimStartRewards()) return;
    ShowClaimed(MiniEventClaims::StartCoins(_eventId), _startReward->object().position());
    UpdateUIStart();
    Get<TutorialManager>().StartQuickTutorial(_lesson);
}

bool MiniEventGameSheet::TryPayCoins(int coins, ResourceSpendSourceType source, const std::string& sourceId) {
    const ResourceData price(MiniGameEventOperation().PlayGameMoneyType(), coins);
    if (RewardWindow::Wallet().IsEnoughResource(price)) {
        RewardWindow::Wallet().RemoveResource(price, source, sourceId);
        return true;
    }
    ShowToast(Words("not_enough_resource"));
    // The way to the packs runs on its own, so the caller gets false at once and must not start
    // the turn.
    run(LeadToPacks());
    return false;
}

/// Once the hand rests: one that still taps fast would land on a price.
Task<> MiniEventGameSheet::LeadToPacks() {
    co_await Newest();
    co_await engine::delay(0.7f, Life());
    // The player may have left this tab during the delay, and then the window must not switch tabs
    // under them.
    if (object().activeInScene())
        WorldMessenger::Publish(MiniEventScope{}, ChangeTabUIMiniEventMessage{MiniEventUIConstants::REWARD_TAB_INDEX});
}

void MiniEventGameSheet::onFocus(bool hasFocus) {
    if (!hasFocus) _prize.SettleEarly();
}

}  // namespace Runtime
