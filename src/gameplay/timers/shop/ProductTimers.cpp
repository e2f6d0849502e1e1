/*
 * Feeds the shop's windows from the shop, event offer and VIP operations. The packs and free
 * rewards only answer the questions of their base templates, which do the ticking. The boosts, the
 * normal shop and the VIP rewards tick by themselves: they read the time left, push it, and stop,
 * reset or announce when the state turns.
 */
#include "gameplay/timers/shop/ProductTimers.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/shop/ShopBoostProfitConfig.h"
#include "core/tables/shop/ShopIntervalRewardsConfig.h"
#include "core/tables/shop/ShopNormalConfig.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/PlayerVipOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"

namespace Runtime {

static PlayerShopOperation& Products() { return *Get<SaveLoadManager>().PlayerShopOperation; }

// ---- Packs for a limited time

IAPPackageTimer::IAPPackageTimer(const IAPConfig& table, IAPProductId productId)
    : _configItem(table.GetData(productId)) {}

// The base asks this on each tick, and the first false makes it run its start again.
bool IAPPackageTimer::IsShowing() { return Products().CanShowOfferBasedOnBuyTimeAndUnlockCondition(_configItem, true); }
double IAPPackageTimer::Remaining() const { return Products().GetRemainTimeToStopTheIAPPackage(_configItem); }

// ---- Boosts of profit

ShopBoostProfitTimer::ShopBoostProfitTimer(const ShopBoostProfitConfigItem& configItem)
    : _productId(configItem.productId) {}

double ShopBoostProfitTimer::Remaining() const {
    // The time depends on the world being played, so it is asked anew each time and may jump when
    // the player changes worlds.
    return Products().GetRemainBoostProfitTotalSeconds(_productId, Get<GameplayManager>().IsInEventWorld());
}

void ShopBoostProfitTimer::CheckAndInitialize() {
    // Without time left the clock is not started, but the windows are still told, and Welcome then
    // reports the end.
    if (Remaining() > 0) Start(Interval());
    PushToAll([this](IShopBoostProfitUI& ui) { Welcome(ui); });
}

void ShopBoostProfitTimer::Tick() {
    const double remaining = Remaining();
    PushToAll([&](IShopBoostProfitUI& ui) {
        remaining > 0 ? ui.UpdateCurrentShopBoostTimeRemain(remaining) : ui.EndTimeShopBoost();
    });
    // Stops after the push, so that the windows still hear of the end. Both use the one time read
    // above: with 0.4 left they get 0.4 and the clock goes on; at 0 they get the end and it stops.
    if (remaining <= 0) DeInitialize();
}

void ShopBoostProfitTimer::Welcome(IShopBoostProfitUI& ui) {
    const double remaining = Remaining();
    // A window that opens after the boost gets the end alone, without a setup or a time.
    if (remaining <= 0) return ui.EndTimeShopBoost();
    ui.SetUpShopBoostVisual();
    ui.UpdateCurrentShopBoostTimeRemain(remaining);
}

// ---- Counts that start anew

void ShopNormalResetTimer::CheckAndInitialize() {
    Start();
    // Done before the push, so a window that reads the counts during its setup finds them renewed.
    if (Products().ShouldResetNormalShop(_configItem)) {
        Products().ResetNormalShop(_configItem.productId);
        Get<SaveLoadManager>().Save();
    }
    PushToAll([this](IShopNormalResetUI& ui) { Welcome(ui); });
}

void ShopNormalResetTimer::Tick() {
    // The reset's message brings the windows up to date.
    if (Products().ShouldResetNormalShop(_configItem)) return Products().ResetNormalShop(_configItem.productId);
    const double time = Products().GetRemainTimeToResetNormalShop(_configItem);
    PushToAll([time](IShopNormalResetUI& ui) { ui.UpdateCurrentShopNormalRemain(time); });
}

void ShopNormalResetTimer::Welcome(IShopNormalResetUI& ui) {
    ui.SetUpShopNormalReset();
    ui.UpdateCurrentShopNormalRemain(Products().GetRemainTimeToResetNormalShop(_configItem));
}

// ---- Free rewards

ShopDailyRewardTimer::ShopDailyRewardTimer(const ShopIntervalRewardsConfigItem& configItem) : _id(configItem.id) {}

// Asked more than once within a tick when the answer has changed, and again for each window that
// is welcomed, so it must stay a plain question.
bool ShopDailyRewardTimer::CanClaim() const { return Products().CanClaimDailyRewards(_id); }
double ShopDailyRewardTimer::Remaining() const { return Products().GetRemainTimeToTheNextDailyRewards(_id); }
// The base calls this after the windows have been set up with the new state.
void ShopDailyRewardTimer::Announce() const {
    WorldMessenger::Publish(DataScope{}, UpdatedShopDailyRewardMessage{_id});
}

bool ShopEventOfferDailyRewardTimer::CanClaim() const {
    return Get<SaveLoadManager>().PlayerEventOfferOperation->CanClaimDailyRewards();
}
double ShopEventOfferDailyRewardTimer::Remaining() const {
    return Get<SaveLoadManager>().PlayerEventOfferOperation->GetRemainTimeToTheNextDailyRewards();
}
void ShopEventOfferDailyRewardTimer::Announce() const {
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdatedShopDailyRewardMessage{});
}

// ---- The rewards of the VIP club

bool VIPClaimItemTimer::CanClaim() const {
    return Get<SaveLoadManager>().PlayerVipOperation->CanClaimIntervalReward(RewardId);
}

// Only stores the time. NotifyAllUIs sends the stored value, so this has to run first or the
// windows get an old one.
void VIPClaimItemTimer::UpdateRemainingTime() {
    RemainingTime = Get<SaveLoadManager>().PlayerVipOperation->GetTimeRemainingSeconds(RewardId);
}

// The opposite of the present answer is stored before Start, while IsInitialized still tells
// whether this is the first run. With CanClaim true, false is stored, so the Tick below sees a
// change, sets the windows up and publishes. A repeated call keeps the stored answer and reports
// only a real change.
void VIPClaimItemTimer::CheckAndInitialize() {
    if (!IsInitialized()) _previousCanClaim = !CanClaim();  // so that the first look is told as a change
    Start();
    Tick();
}

void VIPClaimItemTimer::Tick() {
    UpdateRemainingTime();
    NotifyAllUIs();
}

void VIPClaimItemTimer::NotifyAllUIs() {
    const bool canClaim = CanClaim();
    // The answer is replaced before anything is told, so each flip is reported once.
    const bool hasChanged = std::exchange(_previousCanClaim, canClaim) != canClaim;
    PushToAll([&](IVIPClaimItemTimerUI& ui) {
        if (hasChanged) ui.SetupVIPClaimItemVisual();
        ui.UpdateVIPClaimItemTime(RewardId, RemainingTime);
    });
    if (hasChanged) WorldMessenger::Publish(DataScope{}, VipIntervalRewardUpdatedMessage{RewardId});
}

// Leaves _previousCanClaim alone: a change that the other windows have not heard of is still found
// by the next tick.
void VIPClaimItemTimer::Welcome(IVIPClaimItemTimerUI& ui) {
    UpdateRemainingTime();
    ui.SetupVIPClaimItemVisual();
    ui.UpdateVIPClaimItemTime(RewardId, RemainingTime);
}

}  // namespace Runtime
