/*
 * Shows what a product costs and brings, and turns the player's reaction into at most one of the
 * two callbacks in the modal's data. Both buttons and the closing of the window end in Decide,
 * whose flag lets only the first answer through. Name, price and sale tag are set at once; the
 * reward list follows when the event pack has been loaded.
 */
#include "core/types/ProductExtensions.h"
#include "features/notifications/NotificationVIP.h"
#include "shop/offers/OfferParts.h"
#include "shop/purchase/IAPManager.h"
#include "shop/purchase/VIPConfirmData.h"
#include "shop/ui/ProductCards.h"

namespace Runtime {
namespace {

/// Lists all that a purchase brings, before the store is asked. Any way out but its button refuses.
struct ShopVIPConfirmPurchaseModal : BaseModal<ShopVIPConfirmPurchaseModalData> {
    Ref<Button> _closeButton, _confirmButton;
    Ref<NotificationVIP> _notificationVIP;
    Ref<Text> _nameText, _descriptionText, _priceText, _profitText;
    Ref<Object> _saleTag, _rewardContainer;
    Ref<ControlContainer> _container;
    bool _isExecutingAction = false;

    Task<> BaseInitialize(Ref<ShopVIPConfirmPurchaseModalData> data) override {
        _isExecutingAction = false;
        UIExtensions::SetClickListener(_closeButton, [this, data] { Answer(data->refuseAction); });
        UIExtensions::SetClickListener(_confirmButton, [this, data] { Answer(data->acceptAction); });
        WhenClosed([this, data] { Decide(data->refuseAction); });

        const IAPConfigItem& row = ProductCard::Row(data->productId);
        Describe(row);
        const IAPManager::EventPack eventPack = co_await IAPManager::LoadEventPack(row);
        // The first-purchase bonus joins the list only while the product has not been bought;
        // later the same product lists fewer rewards.
        const bool isFirst = !Offer::Shop().IsBought(row.productId);
        const ResourceRows rewards = ResourceDataExtenstions::MergeRewards(
            {IAPManager::WelcomeGift(row.productId), eventPack.rewards, row.rewards,
             isFirst ? IAPManager::FirstPurchaseBonus(row) : ResourceRows()});
        _rewardContainer->setActive(!rewards.empty());
        co_await ResourceItemControl::ShowAll(_container, rewards);
    }

    void Describe(const IAPConfigItem& row) {
        _notificationVIP->Initialize(row, false);
        _nameText->setText(ProductWords::Name(row.productId));
        const bool isExplained = IAPProductIdExtensions::ShouldDisplayVIPDescription(row.productId);
        _descriptionText->object().setActive(isExplained);
        if (isExplained) _descriptionText->setText(Words(LocalizeKeys::GetIAPPackDescriptionKey(row.productId)));
        _priceText->setText(Get<IAPManager>().GetLocalizedPriceString(row.productId));
        // A value of 1 means no gain and hides the tag; 2 shows it.
        _saleTag->setActive(row.valueProfit > 1);
        _profitText->setText(ProductWords::RoundedPercent(row.valueProfit));
    }

    // Deciding must come before closing: closing calls Decide with the refusal, which then finds
    // the flag set and does nothing. The other way round, a refusal could overtake the acceptance.
    void Answer(const std::function<void()>& action) {
        Decide(action);
        CloseOnceOpen();
    }

    // The exchange sets the flag and returns its old value, so only the first call gets past it.
    // An empty action still uses up the answer.
    void Decide(const std::function<void()>& action) {
        if (!std::exchange(_isExecutingAction, true) && action) action();
    }

    FIELDS_AND_BASE(ShopVIPConfirmPurchaseModal, BaseModal, _closeButton, _confirmButton, _notificationVIP, _nameText,
                    _descriptionText, _priceText, _profitText, _saleTag, _rewardContainer, _container)
};
COMPONENT(ShopVIPConfirmPurchaseModal);

}  // namespace
}  // namespace Runtime
