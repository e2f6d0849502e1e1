#include "shop/ui/StoreButton.h"

#include "app/ui/Window.h"
#include "core/messages/ShopMessages.h"
#include "data/operations/shop/PlayerShopOperation.h"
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
    _productId = productId;
    _refresh = seller.refresh;
    _closesWindow = seller.closesWindow;
    if (isRunning()) Watch();
    get<AbstractCommonButton>()->SetClickListener([productId, seller] { Checkout::Buy(productId, seller); });
}

/// The store may deliver late, what an earlier opening of the window has bought: this product, or another that leaves
/// no room for it, as of the starter packs a player gets one.
void StoreButton::Watch() {
    _bought.dispose();
    if (!_refresh && !_closesWindow) return;
    const auto isOffered = [product = _productId] {
        return Get<SaveLoadManager>().PlayerShopOperation->CanShowOfferBasedOnBuyTimeAndUnlockCondition(product, false);
    };
    const auto onBought = [this, isOffered, wasOffered = isOffered()](const BoughtIAPMessage& message) {
        if (message.ProductId == _productId || (wasOffered && !isOffered())) run(Refresh());
    };
    _bought += WorldMessenger::Subscribe<BoughtIAPMessage>(ShopScope{}, onBought);
}

Task<> StoreButton::Refresh() {
    co_await engine::nextFrame(destroyToken());  // by then it is booked
    if (!isRunning()) co_return;
    if (_refresh) _refresh();
    const Ref<BaseModal<>> window = _closesWindow ? object().findAbove<BaseModal<>>() : nullptr;
    if (!window) co_return;
    const engine::Token opening = window->Life();
    co_await engine::waitUntil([] { return !Checkout::IsBusy(); }, opening);  // who buys here closes it as well
    window->CloseOnceOpen();
}

}  // namespace Runtime
