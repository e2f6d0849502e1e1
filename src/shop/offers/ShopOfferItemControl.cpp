/*
 * Fills the card of a limited offer and keeps it current. Initialize stores the table row that the
 * later methods read, waits for the base card to fill, then adds the discount, the rewards and
 * what is left of the limit. UpdateUI reads that row without a check, so it needs a finished
 * setup; it also decides whether the card shows at all. A followed timer feeds the countdown.
 */
#include "shop/offers/ShopOfferItemControl.h"

#include "data/operations/events/IPlayerMiniGameEventOperation.h"
#include "shop/offers/OfferParts.h"

namespace Runtime {

COMPONENT(ShopOfferItemControl);

void ShopOfferItemControl::describe(engine::Fields<ShopOfferItemControl>& f) {
    f.base<ProductCard>();
    FIELD_LIST(ShopOfferItemControl, _saleTexts, _saleTagObjects, _containers)
    OPTIONAL_LIST(ShopOfferItemControl, _remainBuyTimeText, _remainTimeText)
}

Task<> ShopOfferItemControl::Initialize(const IAPConfigItem& configItem, Seller seller) {
    BeginLife();
    co_await Newest();
    _configItem = &configItem;
    _roundsProfit = true;
    co_await Fill(configItem, seller);
    TransformExtensions::SetActive(_saleTagObjects, configItem.sale != 0);
    for (const Ref<Text>& text : _saleTexts) text->setText(ProductWords::RoundedPercent(configItem.sale));
    co_await ShowRewards();
    UpdateUI();
    // A card without a countdown text follows no timer, so UpdateCurrentIAPPackageTime can rely on
    // having one.
    if (configItem.shouldCountTime && configItem.duration >= 1 && _remainTimeText)
        Offer::Follow(this, Get<GameManager>().TryGetIAPPackageTimer(_productId));
}

// Deals the rewards out from the back. With 5 rewards and 2 containers a row takes up to 3, as
// slot 2 still passes 2 * 2 < 5: container 1 gets the fifth, fourth and third, container 0 the
// second and first. A flag uses up its slot but isn't shown.
Task<> ShopOfferItemControl::ShowRewards() {
    co_await Newest();
    ResourceRows left = _configItem->rewards;
    const size_t count = left.size();
    for (size_t row = _containers.size(); row-- > 0;) {
        ResourceRows shown;
        for (size_t slot = 0; slot * _containers.size() < count && !left.empty(); ++slot) {
            if (left.back().resourceType != ResourceType::Flag) shown.push_back(left.back());
            left.pop_back();
        }
        co_await ResourceItemControl::ShowAll(_containers[row], shown);
    }
}

void ShopOfferItemControl::UpdateUI() {
    const auto event = Get<SaveLoadManager>().GetMiniGameEventOperation(_configItem->eventId);
    ShowIf(Offer::Shop().CanShowOfferBasedOnBuyTimeAndUnlockCondition(*_configItem, true) &&
           (!event || event->CanBoughtProductId(_productId)));
    if (!IsActive() || !_remainBuyTimeText || _configItem->eventId == EventId::SpecialOffer) return;
    // A mini game event that was found keeps its own limit and count; otherwise the row's limit
    // and the shop's count apply.
    if (event)
        ShowLimit(event->GetProductBuyTimeLimit(_productId), event->GetCurrentBoughtTime(_productId));
    else
        ShowLimit(_configItem->limit, Offer::Shop().GetBoughtCount(_productId));
}

void ShopOfferItemControl::ShowLimit(int limit, int bought) {
    // A limit of 3 with 1 bought shows 2/3. A limit below 1 counts as none and empties the text.
    _remainBuyTimeText->setText(
        limit < 1 ? "" : formatText(Words("limit_with_number"), formatText("{0}/{1}", limit - bought, limit)));
}

bool ShopOfferItemControl::IsActive() const { return object().active(); }

void ShopOfferItemControl::UpdateCurrentIAPPackageTime(double remainTotalSeconds) {
    Offer::ShowTime(*_remainTimeText, remainTotalSeconds);
}

}  // namespace Runtime
