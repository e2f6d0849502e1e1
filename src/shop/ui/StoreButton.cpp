#include "shop/ui/StoreButton.h"

#include "app/ui/Window.h"
#include "engine/reflect/FieldLists.h"
#include "features/notifications/NotificationVIP.h"
#include "shop/purchase/IAPManager.h"

namespace Runtime {

COMPONENT(StoreButton);

void StoreButton::describe(engine::Fields<StoreButton>& f) {
    FIELD_LIST(StoreButton, _priceLabel)
    OPTIONAL_LIST(StoreButton, _vipChip)
}

void StoreButton::Sell(IAPProductId productId, Seller seller) {
    _priceLabel->setText(Get<IAPManager>().GetLocalizedPriceString(productId));
    if (_vipChip) _vipChip->ShowProduct(productId);
    if (!seller.from) seller.from = &object();
    get<AbstractCommonButton>()->SetClickListener([productId, seller] { Checkout::Buy(productId, seller); });
}

}  // namespace Runtime
