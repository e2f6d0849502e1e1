#pragma once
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

    static void describe(engine::Fields<StoreButton>& f);

private:
    engine::Ref<engine::Text> _priceLabel;
    engine::Ref<NotificationVIP> _vipChip;
};

}  // namespace Runtime
