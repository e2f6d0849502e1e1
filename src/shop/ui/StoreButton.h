#pragma once
#include "engine/bus/Hub.h"
#include "shop/purchase/Checkout.h"

namespace engine {
class Text;
}

namespace Runtime {

class NotificationVIP;

/// The behaviour of `<store-button/>`: it shows the store's price and the VIP points, and a tap buys.
///
///     _buyBtn->Sell(IAPProductId::PiggyBank, {.closesWindow = true});
class StoreButton : public engine::Component {
public:
    /// Rewards fly from the button, unless the seller says otherwise.
    void Sell(IAPProductId productId, Seller seller = {});

    void onEnable() override { Watch(); }
    void onDisable() override { _bought.dispose(); }

    static void describe(engine::Fields<StoreButton>& f);

private:
    void Watch();
    engine::Task<> Refresh();

    IAPProductId _productId{};
    std::function<void()> _refresh;
    bool _closesWindow = false;
    engine::Subscriptions _bought;
    engine::Ref<engine::Text> _priceLabel;
    engine::Ref<NotificationVIP> _vipChip;
};

}  // namespace Runtime
