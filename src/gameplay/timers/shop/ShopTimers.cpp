/*
 * Drives the shop's clocks from the saved shop state: on start, on each tick and when a UI joins,
 * the timers ask the shop operation how things stand and push visuals and seconds left to their
 * UIs. The operation holds the real state; the timers keep at most one flag from the last look, to
 * notice a change. A visual is set before a time is sent, and due resets or pack changes are made
 * before the remaining time is read.
 */
#include "gameplay/timers/shop/ShopTimers.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/Scopes.h"
#include "core/messages/ShopMessages.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

static PlayerShopOperation& Offers() { return *Get<SaveLoadManager>().PlayerShopOperation; }

// Gathers one product's membership from a single place. A cancelled subscription does not count as
// running, even though it was triggered, while expiry is reported separately. The time to the next
// day takes no product id.
MembershipState MembershipState::Of(IAPProductId productId) {
    const PlayerShopOperation& shop = Offers();
    return {.isRunning = shop.IsTriggeredSubscriptions(productId) && !shop.IsCancelledSubscription(productId),
            .canClaimDaily = shop.CanClaimDailyClaimSubscription(productId),
            .isExpired = shop.IsSubscriptionExpired(productId),
            .toNextDay = shop.GetRemainTimeToGetNextDailySubscription(),
            .toExpiry = shop.GetRemainTimeExpiredSubscription(productId)};
}

bool FlashSaleTimer::IsShowing() { return Offers().IsShowingFlashSale(); }
double FlashSaleTimer::Remaining() const { return Offers().GetRemainTimeToStopFlashSale(); }

bool UpsaleTimer::IsShowing() { return Offers().IsShowingUpsale(); }
double UpsaleTimer::Remaining() const { return Offers().GetRemainTimeToEndUpsale(); }

// ---- The exclusive sale

void ExclusiveSaleTimer::CheckAndInitialize() {
    // MoveOn's answer can be dropped here, since Welcome sets the visual anyway, but it must run
    // first because Welcome reads _isShowing.
    if (RunIf(Offers().IsTriggeredExclusiveSale())) MoveOn();
    PushToAll([this](IExclusiveSaleUI& ui) { Welcome(ui); });
}

bool ExclusiveSaleTimer::MoveOn() {
    const bool hasNewPack = Offers().CheckAndTriggerNextPackExclusiveSale();
    if (hasNewPack) Get<SaveLoadManager>().Save();
    // Read after the move to the next pack, so that it tells of the new state. The exchange stores
    // that and returns the old one: false before and true now gives a change, even without a new
    // pack.
    const bool wasShowing = std::exchange(_isShowing, Offers().IsShowingExclusiveSale());
    return hasNewPack || wasShowing != _isShowing;
}

void ExclusiveSaleTimer::Tick() {
    if (!Offers().IsTriggeredExclusiveSale()) return;
    if (MoveOn()) PushToAll([](IExclusiveSaleUI& ui) { ui.SetExclusiveSaleVisual(); });
    const double time = Offers().GetRemainTimeToFinishExclusiveSale();
    // Between two packs the clock goes on looking, but sends no time.
    if (_isShowing) PushToAll([time](IExclusiveSaleUI& ui) { ui.UpdateCurrentExclusiveSaleTime(time); });
}

void ExclusiveSaleTimer::Welcome(IExclusiveSaleUI& ui) {
    ui.SetExclusiveSaleVisual();
    if (_isShowing) ui.UpdateCurrentExclusiveSaleTime(Offers().GetRemainTimeToFinishExclusiveSale());
}

// ---- The hidden stash

void HiddenStashTimer::CheckAndInitialize() {
    if (!RunIf(Offers().IsTriggeredHiddenStash())) return PushToAll([](IHiddenStashUI& ui) { ui.SetUpHiddenStash(); });
    // A due reset comes before Welcome, which then shows the new stash and its time.
    Offers().CheckAndResetHiddenStash();
    PushToAll([this](IHiddenStashUI& ui) { Welcome(ui); });
}

void HiddenStashTimer::Tick() {
    if (!Offers().IsTriggeredHiddenStash()) return;
    if (Offers().CheckAndResetHiddenStash()) PushToAll([](IHiddenStashUI& ui) { ui.SetUpHiddenStash(); });
    const double time = Offers().GetRemainTimeToResetHiddenStash();
    PushToAll([time](IHiddenStashUI& ui) { ui.UpdateCurrentHiddenStashRemainToReset(time); });
}

void HiddenStashTimer::Welcome(IHiddenStashUI& ui) {
    ui.SetUpHiddenStash();
    ui.UpdateCurrentHiddenStashRemainToReset(Offers().GetRemainTimeToResetHiddenStash());
}

// ---- The piggy bank

static void ShowPiggyBankTime(IPiggyBankUI& ui) {
    if (Offers().ShouldDisplayCollectPiggyBank())
        ui.UpdateCurrentPiggyBankTimeToCollect(Offers().GetRemainTimeToFinishCollect());
    else
        ui.UpdateCurrentPiggyBankTimeToReset(Offers().GetRemainTimeToResetPiggyBank());
}

void PiggyBankTimer::CheckAndInitialize() {
    Start();
    // Resetting first makes the flag below describe the bank after the reset.
    if (Offers().ShouldResetPiggyBank()) Offers().ResetPiggyBank();
    _canCollect = Offers().ShouldDisplayCollectPiggyBank();
    PushToAll([this](IPiggyBankUI& ui) { Welcome(ui); });
}

void PiggyBankTimer::Tick() {
    if (!Offers().IsTriggeredPiggyBank()) return;
    const bool canCollect = Offers().ShouldDisplayCollectPiggyBank();
    // Within a phase only the time is sent. If a reset is due, or _canCollect is false and
    // canCollect now true, the whole start runs again; it records the new phase, so the next tick
    // can return here.
    if (!Offers().ShouldResetPiggyBank() && canCollect == _canCollect) return PushToAll(ShowPiggyBankTime);
    CheckAndInitialize();
    WorldMessenger::Publish(ShopScope{}, UpdatePiggyBankMessage{0});  // rows and dots have no clock of their own
}

void PiggyBankTimer::Welcome(IPiggyBankUI& ui) {
    ui.SetupPiggyBankVisual(Offers().ShouldDisplayCollectPiggyBank());
    ShowPiggyBankTime(ui);
}

}  // namespace Runtime
