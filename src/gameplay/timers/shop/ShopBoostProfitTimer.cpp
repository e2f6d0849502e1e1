/*
 * Counts down one product's profit boost and passes the seconds left to the listening UIs. The
 * time is read anew from the shop operation at each look, with the event world told apart from the
 * main one, so this class stores no countdown. The clock starts only while time is left.
 */
#include "core/Get.h"
#include "core/tables/shop/ShopBoostProfitConfig.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/timers/shop/ProductTimers.h"

namespace Runtime {

ShopBoostProfitTimer::ShopBoostProfitTimer(const ShopBoostProfitConfigItem& configItem)
    : _productId(configItem.productId) {}

double ShopBoostProfitTimer::Remaining() const {
    return Get<SaveLoadManager>().PlayerShopOperation->GetRemainBoostProfitTotalSeconds(
        _productId, Get<GameplayManager>().IsInEventWorld());
}

void ShopBoostProfitTimer::CheckAndInitialize() {
    if (Remaining() > 0) Start(Interval());
    PushToAll([this](IShopBoostProfitUI& ui) { Welcome(ui); });
}

void ShopBoostProfitTimer::Tick() {
    const double remaining = Remaining();
    PushToAll([&](IShopBoostProfitUI& ui) {
        remaining > 0 ? ui.UpdateCurrentShopBoostTimeRemain(remaining) : ui.EndTimeShopBoost();
    });
    // Stops after the push, so that the UIs have been told of the end before the clock goes.
    if (remaining <= 0) DeInitialize();
}

void ShopBoostProfitTimer::Welcome(IShopBoostProfitUI& ui) {
    const double remaining = Remaining();
    if (remaining <= 0) return ui.EndTimeShopBoost();
    ui.SetUpShopBoostVisual();
    ui.UpdateCurrentShopBoostTimeRemain(remaining);
}

}  // namespace Runtime
