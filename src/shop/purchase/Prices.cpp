// What products cost where the player lives, and what analytics are told of purchases.
#include <cmath>

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/config/RemoteConfigManager.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/shop/SubscriptionIAPConfig.h"
#include "core/tracking/FirebaseEvents.h"
#include "core/tracking/FirebaseManager.h"
#include "core/types/ProductExtensions.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/services/Device.h"
#include "engine/services/Tracking.h"
#include "engine/text/Format.h"
#include "shop/purchase/IAPManager.h"

namespace Runtime {

using engine::Store;

namespace {

double RevenueOf(const engine::Decimal& price) {
    // The remote factor scales the price in the buyer's currency: with a factor of 0.5, a price of
    // 4.00 is told as 2.00.
    return Get<RemoteConfigManager>().GetIAPTrackingFactor() * price.toDouble();
}

void AttributeRevenue(double revenue, const std::string& currencyCode, const std::string& productId) {
    // The revenue goes out as text here, whereas PurchaseValues passes it as a number.
    engine::the<engine::Attribution>().send("af_purchase", {{"af_revenue", engine::formatInvariant("{0}", revenue)},
                                                            {"af_currency", currencyCode},
                                                            {"af_content_id", productId},
                                                            {"version", engine::Application::Version}});
}

// The two amounts differ in kind: dollars is the cost from the table, unscaled, while the callers
// here pass a local revenue that has been through RevenueOf.
FirebaseManager::Parameters PurchaseValues(const std::string& productId, float dollars, double revenueLocal,
                                           const std::string& currencyCode) {
    return {{"product_id", productId},
            {"iap_revenue", double(dollars)},
            {"iap_revenue_local", revenueLocal},
            {"iso_currency_code", currencyCode}};
}

}  // namespace

float IAPManager::GetConfiguredCost(IAPProductId productId) {
    const DataConfigManager& tables = Get<DataConfigManager>();
    // Subscriptions and packs have their rows in a table of their own, so the kind must be known
    // before the cost is looked up.
    if (IAPProductIdExtensions::IsSubscription(productId) || IAPProductIdExtensions::IsSubscriptionPack(productId))
        return tables.GetData<SubscriptionIAPConfig>()->GetData(productId).cost;
    return tables.GetData<IAPConfig>()->GetData(productId).cost;
}

std::optional<Store::Listing> IAPManager::GetProduct(IAPProductId productId) const {
    // Not being connected yet is normal and isn't logged; a product still missing after that is an
    // error. Callers fall back to the table in both cases.
    if (!_isConnected) return {};
    const std::string name(engine::enumName(productId));
    std::optional<Store::Listing> listing = engine::the<Store>().find(name);
    if (!listing) engine::log::error("[IAP] The store has no product " + name);
    return listing;
}

std::string IAPManager::GetLocalizedPriceString(IAPProductId productId) const {
    const auto listing = GetProduct(productId);
    return listing ? listing->priceText : engine::formatText("{0}$", GetConfiguredCost(productId));
}

engine::Decimal IAPManager::GetLocalizedPrice(IAPProductId productId) const {
    const auto listing = GetProduct(productId);
    // Rounded to cents as in the catalogue: a cost of 4.99 becomes 499 with two decimals.
    return listing ? listing->price : engine::Decimal(std::lround(GetConfiguredCost(productId) * 100), 2);
}

std::string IAPManager::GetCurrencyCode(IAPProductId productId) const {
    const auto listing = GetProduct(productId);
    return listing ? listing->currency : "$";
}

std::string IAPManager::GetCurrencySymbol(IAPProductId productId) const {
    const auto listing = GetProduct(productId);
    if (!listing) return "$";
    // What is left of the price text without spaces, digits and separators is the symbol:
    // "1.234,56 €" gives "€", and "Rs. 499" gives "Rs", as the point goes too.
    std::string symbol = listing->priceText;
    // These spaces take several bytes in UTF-8, while the filter below looks at single bytes, so
    // they are cut out whole beforehand.
    for (const std::string_view space : {"\u00A0", "\u202F"})
        for (size_t at; (at = symbol.find(space)) != std::string::npos;) symbol.erase(at, space.size());
    // The bytes are taken as unsigned, because isdigit and isspace are undefined for negative
    // values, which the bytes of a sign such as "€" could have.
    std::erase_if(symbol, [](unsigned char c) { return std::isdigit(c) || std::isspace(c) || c == ',' || c == '.'; });
    return symbol;
}

// ---- Tracking

/// The product is granted by now, whatever fails here.
void IAPManager::Track(const Store::Purchase& purchase) const {
    // For products other than packs this also leaves the player's total of dollars as it was,
    // since SendFirebaseTracking is what adds to it.
    if (purchase.isTest) return;
    // An exception that got out would reach Deliver, which would then answer with a failure for
    // goods already granted.
    try {
        // Throws if the store doesn't list the product, and the purchase then goes untracked.
        const Store::Listing listing = engine::the<Store>().find(purchase.product).value();
        // Packs take the way below: OnPurchaseValidPack has already added their dollars, and their
        // cost is in the other table.
        if (!IAPProductIdExtensions::IsSubscriptionPack(purchase.product))
            return SendTrackingRevenue(listing.price, listing.currency, purchase.product);
        const double revenue = RevenueOf(listing.price);
        FirebaseManager::Parameters values = PurchaseValues(
            purchase.product, GetSubscriptionPackConfig(purchase.product).cost, revenue, listing.currency);
        values.emplace_back("transaction_id", purchase.transactionId);
        Get<FirebaseManager>().LogEvent(FirebaseEvents::IAP, std::move(values));
        AttributeRevenue(revenue, listing.currency, purchase.product);
    } catch (const std::exception&) {
        engine::log::exception("a purchase was not tracked");
    }
}

void IAPManager::SendTrackingRevenue(const engine::Decimal& localizePrice, const std::string& currencyCode,
                                     const std::string& productId) {
    AttributeRevenue(RevenueOf(localizePrice), currencyCode, productId);
    // The price comes in unscaled, but SendFirebaseTracking expects the scaled revenue, so the
    // factor is applied here.
    SendFirebaseTracking(RevenueOf(localizePrice), currencyCode, productId);
}

void IAPManager::SendFirebaseTracking(double revenueLocal, const std::string& currencyCode,
                                      const std::string& productId) {
    IAPProductId id{};
    // For an unknown name neither the total nor the event is touched.
    if (!IAPProductIdExtensions::TryParse(productId, id)) return;
    // Reads the IAPConfig table alone, which is why Track keeps subscription packs away from here.
    const float dollars = Get<DataConfigManager>().GetData<IAPConfig>()->GetData(id).cost;
    // More than tracking: this changes the player's total and saves it, so it must run just once
    // for a purchase.
    Get<SaveLoadManager>().PlayerShopOperation->AddTotalDollars(dollars);
    Get<SaveLoadManager>().Save();
    Get<FirebaseManager>().LogEvent(FirebaseEvents::IAP,
                                    PurchaseValues(productId, dollars, revenueLocal, currencyCode));
}

}  // namespace Runtime
