/*
 * Plays a store without money: purchases are asked on a panel and remembered in a key-value file.
 * Connecting loads the products and hands out again what was paid but not confirmed, so listeners
 * must be on `delivered` before that. Buying files the purchase under a new transaction id and
 * confirming removes it.
 */
#include "engine/services/Store.h"

#include "engine/number/StrongRandom.h"
#include "engine/task/Scheduler.h"

namespace engine {
namespace {

const std::string Paid = "paid/", Time = "time/", Owned = "owned/", Until = "until/";

}  // namespace

Task<> TestStore::connect(std::vector<Product> products) {
    co_await nextFrame();
    for (Product& product : products) products_[product.name] = product;
    for (const std::string& key : file_.keys(Paid)) {
        Purchase purchase{Outcome::Paid, file_.getString(key), key.substr(Paid.size()), true};
        fromText(file_.getString(Time + purchase.transactionId), purchase.paidAt);
        delivered(purchase);
    }
}

std::optional<Store::Listing> TestStore::find(const std::string& product) const {
    const auto found = products_.find(product);
    if (found == products_.end()) return std::nullopt;
    const Decimal& price = found->second.price;
    return Listing{"$" + price.toString(), price, "USD"};
}

Task<Store::Purchase> TestStore::buy(std::string product) {
    co_await nextFrame();
    Purchase purchase{Outcome::Unavailable, product, "", true};
    // This iterator outlives the wait for the panel, since connecting again inserts into the map
    // or overwrites values but erases nothing.
    const auto found = products_.find(product);
    if (found == products_.end()) co_return purchase;
    const bool isOnce = found->second.kind == Product::Kind::Once;
    // The outcome is set ahead of each check, so that an early return already carries the right
    // one.
    purchase.outcome = Outcome::AlreadyOwned;
    if (isOnce && file_.hasKey(Owned + product)) co_return purchase;

    purchase.outcome = Outcome::Cancelled;
    const std::string price = found->second.price.toString();
    if (!co_await ask_("A test purchase: " + product + " for $" + price + ". No money is spent.", "Buy", 0))
        co_return purchase;
    purchase.transactionId = newGuid();
    // As long as this key stands, the next connect delivers the purchase again.
    file_.setString(Paid + purchase.transactionId, product);
    file_.setString(Time + purchase.transactionId, toText(DateTime::utcNow()));
    if (isOnce) file_.setString(Owned + product, product);
    if (found->second.kind == Product::Kind::Subscription)
        file_.setString(Until + product, toText(DateTime::utcNow() + TimeSpan::fromDays(found->second.days)));
    purchase.outcome = file_.save() ? Outcome::Paid : Outcome::Failed;
    co_return purchase;
}

Task<std::optional<Store::Subscription>> TestStore::subscription(std::string product) {
    co_await nextFrame();
    DateTime expiry;
    if (!fromText(file_.getString(Until + product), expiry)) co_return std::nullopt;
    // Bought while the device's clock ran ahead, it still lasts no longer than it was bought for.
    if (const auto found = products_.find(product); found != products_.end())
        expiry = std::min(expiry, DateTime::utcNow() + TimeSpan::fromDays(found->second.days));
    const bool isActive = expiry > DateTime::utcNow();
    // As none renews, one that has run out counts as cancelled.
    co_return Subscription{isActive, !isActive, expiry};
}

void TestStore::confirm(const std::string& transactionId) {
    // The keys under `Owned` and `Until` stay: a product sold once is still refused afterwards,
    // and a subscription runs on.
    for (const std::string& what : {Paid, Time}) file_.deleteKey(what + transactionId);
    file_.save();
}

}  // namespace engine
