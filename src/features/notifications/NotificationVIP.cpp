/*
 * Shows how many VIP points a product brings, and hides itself when there are none to show. A
 * product id is looked up in the subscription table first and in the table of ordinary purchases
 * after that. Both ways end in Show, which decides once for the number and all the visuals.
 */
#include "features/notifications/NotificationVIP.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/shop/SubscriptionIAPConfig.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/PlayerVipOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"

namespace Runtime {

COMPONENT(NotificationVIP);

void NotificationVIP::describe(engine::Fields<NotificationVIP>& f) {
    FIELD_LIST(NotificationVIP, _numberText, _visuals, _productId, _selfInit, _isSmall)
}

void NotificationVIP::onEnable() {
    if (_selfInit) ShowProduct(_productId);
}

void NotificationVIP::ShowProduct(IAPProductId productId) {
    const DataConfigManager& tables = Get<DataConfigManager>();
    // A row whose productId is None stands for "not a subscription", so the test below needs no
    // null check before it falls back to IAPConfig.
    const SubscriptionIAPConfigItem& subscription = tables.GetData<SubscriptionIAPConfig>()->GetData(productId);
    if (subscription.productId != IAPProductId::None)
        Initialize(subscription, true);
    else
        Initialize(tables.GetData<IAPConfig>()->GetData(productId), true);
}

void NotificationVIP::Initialize(const IAPConfigItem& configItem, bool shouldPassCondition) {
    Show(configItem.vipPoint, _isSmall ? "+{0} VIP" : "+{0}", shouldPassCondition);
}

void NotificationVIP::Initialize(const SubscriptionIAPConfigItem& configItem, bool shouldPassCondition) {
    // Who extends a membership gets more days, but no more points.
    const bool isFirst =
        Get<SaveLoadManager>().PlayerShopOperation->CanClaimFirstTimeSubscription(configItem.productId);
    // With a vipPoint of 50 the first purchase shows "+50"; an extension passes 0, which Show
    // hides.
    Show(isFirst ? configItem.vipPoint : 0, "+{0}", shouldPassCondition);
}

void NotificationVIP::Show(int points, const char* form, bool shouldPassCondition) {
    const bool isShown = points > 0 && (!shouldPassCondition || Get<SaveLoadManager>().PlayerVipOperation->IsOpen());
    // A hidden chip keeps its old number, so the text must be set again before it reappears.
    if (isShown) _numberText->setText(engine::formatText(form, points));
    for (const engine::Ref<engine::Object>& visual : _visuals) visual->setActive(isShown);
}

}  // namespace Runtime
