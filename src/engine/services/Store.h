#pragma once
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/number/Decimal.h"
#include "engine/services/TestPanel.h"
#include "engine/store/KeyValueStore.h"
#include "engine/time/DateTime.h"

namespace engine {

/// Sells products for real money.
class Store {
public:
    struct Product {
        enum class Kind { Consumable, Once, Subscription };
        std::string name;     ///< of the game
        std::string storeId;  ///< of the store
        Kind kind = Kind::Consumable;
        Decimal price;  ///< in US dollars, for stores that have none of their own
        int days = 0;   ///< of a subscription, likewise
    };
    struct Listing {
        std::string priceText;
        Decimal price;
        std::string currency;  ///< ISO code
    };
    enum class Outcome { Paid = 0, Unavailable = 1, AlreadyOwned = 2, Failed = 3, Cancelled = 4 };
    struct Purchase {
        Outcome outcome = Outcome::Failed;
        std::string product, transactionId;
        bool isTest = false;
        DateTime paidAt = {};  ///< of one that is delivered late; never when the store doesn't tell
    };
    struct Subscription {
        bool isActive = false, isCancelled = false;
        DateTime expiry;
    };

    virtual ~Store() = default;
    virtual Task<> connect(std::vector<Product> products) = 0;
    /// None before the store is connected.
    virtual std::optional<Listing> find(const std::string& product) const = 0;
    virtual Task<Purchase> buy(std::string product) = 0;
    /// Call once the product was granted and saved. A paid purchase that was never confirmed, because the game stopped
    /// in between, comes again through `delivered` after the next connect.
    virtual void confirm(const std::string& transactionId) = 0;
    /// None when it was never bought.
    virtual Task<std::optional<Subscription>> subscription(std::string product) = 0;

    Event<const Purchase&> delivered;
};

/// A panel in place of a store. Purchases cost nothing and are marked as tests; the file remembers them apart from the
/// player's data.
class TestStore final : public Store {
public:
    TestStore(const std::filesystem::path& file, PanelQuestion ask) : file_(file), ask_(std::move(ask)) {}

    Task<> connect(std::vector<Product> products) override;
    std::optional<Listing> find(const std::string& product) const override;
    Task<Purchase> buy(std::string product) override;
    void confirm(const std::string& transactionId) override;
    Task<std::optional<Subscription>> subscription(std::string product) override;  ///< none renews

private:
    // "paid/<transaction>" and "owned/<product>", each with the product's name; "time/<transaction>" and
    // "until/<product>", each with a date
    KeyValueStore file_;
    PanelQuestion ask_;
    std::map<std::string, Product> products_;
};

}  // namespace engine
