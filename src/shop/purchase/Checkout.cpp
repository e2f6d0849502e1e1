/*
 * Takes a purchase from the tap to the rewards on screen. Buy notes where it began and hands the
 * product to the matching store call; on success Present does what the seller asked for, on
 * failure a toast appears. A counter of running presentations joins the store's own pending state,
 * so that IsBusy covers the whole stretch. The end of the file words prices and percentages for
 * the cards.
 */
#include "shop/purchase/Checkout.h"

#include <cmath>

#include "app/ui/Window.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/shop/SubscriptionIAPConfig.h"
#include "core/types/ProductExtensions.h"
#include "engine/base/Log.h"
#include "engine/number/Round.h"
#include "shop/purchase/IAPManager.h"
#include "ui/routes/Route.h"

namespace Runtime {

/// Where the purchase began.
struct Checkout::Counter {
    // Stays at the origin when the seller names no object.
    engine::vec3 place{0};
    Ref<BaseModal<>> window;
    engine::Token opening;
};

void Checkout::Buy(IAPProductId productId, Seller seller) {
    Counter counter;
    if (seller.from) {
        counter.place = seller.from->position();
        counter.window = seller.from->findAbove<BaseModal<>>();
        if (counter.window) counter.opening = counter.window->Life();
    }
    // Seller and counter are captured by value, because the answer may come long after Buy has
    // returned.
    const auto onBought = [seller, counter](const ResourceRows& granted, const std::string&) {
        engine::run(Get<Checkout>().Present(granted, seller, counter));
    };
    const auto onFailed = [](const std::string& message) { ShowToast(message); };

    IAPManager& store = Get<IAPManager>();
    const DataConfigManager& tables = Get<DataConfigManager>();
    // Looked up for every product but used only by the two membership branches.
    const SubscriptionIAPConfigItem& membership = tables.GetData<SubscriptionIAPConfig>()->GetData(productId);
    if (IAPProductIdExtensions::IsSubscription(productId))
        store.PurchaseSubscription(membership, onBought, onFailed);
    else if (IAPProductIdExtensions::IsSubscriptionPack(productId))
        store.PurchasePack(membership, onBought, onFailed);
    else
        store.Purchase(tables.GetData<IAPConfig>()->GetData(productId), onBought, onFailed, true);
}

bool Checkout::IsBusy() { return Get<IAPManager>().IsPending() || Get<Checkout>()._presenting > 0; }

// Takes its arguments by value, as they must outlast the waits below.
Task<> Checkout::Present(ResourceRows granted, Seller seller, Counter counter) {
    ++_presenting;
    try {
        // Remembered before the window is closed below, since that ends its life and the scene
        // change would otherwise be skipped.
        const bool isOpen = !counter.opening.isCancelled();
        if (seller.refresh && !counter.opening.isCancelled()) seller.refresh();
        // Asked anew, because refresh may itself have closed the window.
        if (seller.closesWindow && counter.window && !counter.opening.isCancelled())
            co_await counter.window->CloseOnceOpenAsync(!seller.closesAtOnce);
        if (isOpen && seller.scene) co_await Route::Follow(Route::Scene(*seller.scene));
        co_await UIManager::Idle();
        if (seller.showsRewards) DataUtils::DisplayRewards(granted, counter.place);
    } catch (const std::exception&) {
        // Swallowed on purpose: an escaping exception would skip the decrement, and IsBusy would
        // stay true from then on.
        engine::log::exception("a purchase was not shown");
    }
    --_presenting;
}

std::string ProductWords::Name(IAPProductId productId) { return Words(LocalizeKeys::GetIAPPackName(productId)); }

// The sold price is what remains after the discount: 5 at a sale of 0.75 gives 5 / 0.25 = 20. A
// sale of 1 or more returns early, which also avoids dividing by zero.
std::string ProductWords::OldPrice(IAPProductId productId, float sale) {
    if (sale >= 1) return {};
    const IAPManager& store = Get<IAPManager>();
    const double full = engine::roundEven(double(store.GetLocalizedPrice(productId).toFloat() / (1 - sale)), 2);
    return formatText("{0}{1}", store.GetCurrencyCode(productId), int64_t(engine::roundEven(full)));
}

std::string ProductWords::Percent(float factor) { return formatText("{0}%", int(std::floor(factor * 100.f))); }

// Suits discounts, where a float just below its round value should still show that value.
std::string ProductWords::RoundedPercent(float factor) {
    return formatText("{0}%", int(engine::roundEven(factor * 100.f)));
}

}  // namespace Runtime
