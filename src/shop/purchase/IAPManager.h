#pragma once
#include <functional>
#include <optional>

#include "core/resources/ResourceData.h"
#include "core/types/Products.h"
#include "engine/base/Ref.h"
#include "engine/services/Store.h"
#include "engine/task/Task.h"

namespace Runtime {

struct IAPConfigItem;
struct SubscriptionIAPConfigItem;

/// Purchases in the store, one at a time. Windows sell through `StoreButton` or `Checkout`, which call this.
class IAPManager : public engine::Shared {
public:
    using SuccessAction = std::function<void(const ResourceRows& granted, const std::string& productId)>;
    using FailedAction = std::function<void(const std::string& message)>;

    // ---- Buying: IAPManager.cpp

    engine::Task<> LoadAsync();  ///< the launch doesn't wait for the store
    /// Once the game stands: grants what was paid before it last stopped, and asks whether subscriptions have renewed.
    engine::Task<> CatchUp();
    /// Ends with the token. Until then it shows what came late, and grants what was kept as soon as its event is there.
    engine::Task<> PresentLatePurchases(engine::Token token);

    // Each is ignored while another purchase is pending. Neither action is called when the player leaves to sign in;
    // the window that asked may be gone when one is.
    void Purchase(const IAPConfigItem& configItem, SuccessAction successAction, FailedAction failedAction,
                  bool shouldShowConfirmVIP);
    void PurchasePack(const SubscriptionIAPConfigItem& configItem, SuccessAction successAction,
                      FailedAction failedAction);
    void PurchaseSubscription(const SubscriptionIAPConfigItem& configItem, SuccessAction successAction,
                              FailedAction failedAction);
    bool IsPending() const { return _isPending; }

    // ---- Prices, and what is told of purchases: Prices.cpp. Without the store the tables answer.

    bool IsInitialized() const { return _isConnected; }
    std::optional<engine::Store::Listing> GetProduct(IAPProductId productId) const;
    std::string GetLocalizedPriceString(IAPProductId productId) const;
    engine::Decimal GetLocalizedPrice(IAPProductId productId) const;
    std::string GetCurrencyCode(IAPProductId productId) const;
    std::string GetCurrencySymbol(IAPProductId productId) const;
    static float GetConfiguredCost(IAPProductId productId);

    static void SendTrackingRevenue(const engine::Decimal& localizePrice, const std::string& currencyCode,
                                    const std::string& productId);
    static void SendFirebaseTracking(double revenueLocal, const std::string& currencyCode,
                                     const std::string& productId);

    // ---- What a product brings: Grants.cpp

    static constexpr int BOUGHT_BOX_LEVELS = 5;

    /// False for what only an older or newer version sells: a store may still owe it, and a gift code may name it.
    static bool CanGrant(IAPProductId productId);
    /// Whether the map or the season that the product's contents are made for is there: LatePurchases.cpp.
    static bool IsEventThere(const IAPConfigItem& row);

    // Each grants a product by its name, saves, and answers what the player got: nothing for an unknown name, nor for
    // one that is kept until its event is there.
    // `transactionId` is the store's, which hears then that the purchase is done. `paidAt` is never for what is paid
    // now.
    engine::Task<ResourceRows> ProcessPurchaseValid(std::string productId, const std::vector<IAPConfigItem>& items,
                                                    std::string transactionId = {}, engine::DateTime paidAt = {});
    engine::Task<ResourceRows> ProcessPackGrantValid(std::string productId, std::string transactionId = {});

    static const SubscriptionIAPConfigItem& GetSubscriptionPackConfig(const std::string& productId);
    static ResourceRows GrantSubscriptionPack(const SubscriptionIAPConfigItem& item);
    /// What a permanent pack brings as the first purchase of its membership.
    static ResourceRows WelcomeGift(IAPProductId productId);
    /// What comes on top of its rewards when a product is bought for the first time.
    static ResourceRows FirstPurchaseBonus(const IAPConfigItem& row);

    /// What the tables of the event world say of a product; empty for all others.
    struct EventPack {
        ResourceRows rewards;
        int slotId = 0;
        float cooldownToNext = 0;
    };
    static engine::Task<EventPack> LoadEventPack(const IAPConfigItem& row);

private:
    static ResourceRows Grant(const IAPConfigItem& row, const EventPack& eventPack, engine::DateTime paidAt);
    static void KeepForEvent(IAPProductId productId, engine::DateTime paidAt);
    engine::Task<> GrantKept(IAPProductId productId);

    struct Order {
        IAPProductId productId;
        const char* signInWindow;
        bool asksForVIP;
        SuccessAction successAction;
        FailedAction failedAction;
    };
    /// Granted, or refused with these words, or neither.
    struct Answer {
        std::optional<ResourceRows> granted = {};
        std::string failure = {};
    };

    engine::Task<> Connect();
    engine::Task<> Serve(Order order);
    engine::Task<Answer> Sell(const Order& order);
    engine::Task<Answer> Deliver(engine::Store::Purchase purchase);
    engine::Task<> DeliverLate(engine::Store::Purchase purchase);
    bool HasComeLate(const std::string& product) const;  ///< and waits for the end of the purchase that is pending
    engine::Task<ResourceRows> OnPurchaseValid(const engine::Store::Purchase& purchase);
    engine::Task<ResourceRows> OnPurchaseValidPack(const engine::Store::Purchase& purchase);
    engine::Task<Answer> OnPurchaseValidSubscription(const engine::Store::Purchase& purchase);
    static engine::Task<bool> RefreshSubscription(IAPProductId productId);  ///< whether it runs
    static ResourceRows GrantFirstRewards(const SubscriptionIAPConfigItem& item);
    static void Settle(const std::string& transactionId);
    void Track(const engine::Store::Purchase& purchase) const;

    bool _isConnected = false;
    bool _isGameReady = false;
    bool _isPending = false;
    std::vector<engine::Store::Purchase> _late;  ///< until they are granted
    ResourceRows _unseen;                        ///< granted when no seller waited for it
};

}  // namespace Runtime
