/*
 * Fills the cards of store products from their IAPConfig rows and leaves the sale to the store
 * button. ProductCard::Show begins a life and passes on to Fill, which writes into the parts that
 * the markup has. Derived cards go through Show and add their own parts around it. To react to a
 * purchase they pass a `refresh` callback with the seller or listen for BoughtIAPMessage.
 */
#include "shop/ui/ProductCards.h"

#include "app/ui/Window.h"
#include "core/messages/RowMessages.h"
#include "core/tables/shop/IAPConfig.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/reflect/FieldLists.h"
#include "shop/purchase/IAPManager.h"
#include "shop/ui/OfferWindowData.h"
#include "shop/ui/StoreButton.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {

COMPONENT(ProductCard);
COMPONENT(ShopIAPItemControl);
COMPONENT(CustomShopIAPItemControl);

void ProductCard::describe(engine::Fields<ProductCard>& f) {
    f.base<ShopCard>();
    FIELD_LIST(ProductCard, _productId, _buyBtn, _roundsProfit, _shownElsewhere)
    OPTIONAL_LIST(ProductCard, _nameText, _oldPriceText, _profitText, _rewardValueText, _rewardContainer)
}

const IAPConfigItem& ProductCard::Row(IAPProductId productId) {
    return Get<DataConfigManager>().GetData<IAPConfig>()->GetData(productId);
}

void ProductCard::ShowOldPrice(Text& text, IAPProductId productId, float sale) {
    const std::string price = ProductWords::OldPrice(productId, sale);
    text.setText(price);
    text.object().setActive(!price.empty());
}

// A plain function and not a coroutine: the new life has begun when the task is returned, whether
// or not the caller awaits it.
Task<> ProductCard::Show(const IAPConfigItem& row, Seller seller) {
    BeginLife();
    return Fill(row, std::move(seller));
}

// `row` is a reference that is still read after a wait, so it has to outlive the task.
Task<> ProductCard::Fill(const IAPConfigItem& row, Seller seller) {
    co_await Newest();
    _productId = row.productId;
    // Unless the caller has chosen an origin, the text with the amount serves as one.
    if (!seller.from && _rewardValueText) seller.from = &_rewardValueText->object();
    _buyBtn->Sell(_productId, seller);
    if (_nameText) _nameText->setText(ProductWords::Name(_productId));
    if (_oldPriceText) ShowOldPrice(*_oldPriceText, _productId, row.sale);
    if (_profitText)
        _profitText->setText((_roundsProfit ? ProductWords::RoundedPercent : ProductWords::Percent)(row.valueProfit));
    // Without rewards the text from the markup stays.
    if (_rewardValueText && !row.rewards.empty())
        _rewardValueText->setText(NumberExtensions::GetFormatNumber(row.rewards[0].resourceNumber));
    if (!_rewardContainer) co_return;
    // A copy, because the row belongs to the config table and must keep its full list. If it holds
    // gems, gold and tickets and gems are shown elsewhere, two cells remain.
    ResourceRows listed = row.rewards;
    std::erase_if(listed, [this](const ResourceData& reward) { return reward.resourceType == _shownElsewhere; });
    co_await ResourceItemControl::ShowAll(_rewardContainer, listed);
}

// ---- Packs of one currency

void ShopIAPItemControl::describe(engine::Fields<ShopIAPItemControl>& f) {
    f.base<ProductCard>();
    OPTIONAL_LIST(ShopIAPItemControl, _infoButton, _firstTimeTag)
}

Task<> ShopIAPItemControl::Initialize(const IAPConfigItem& configItem, std::function<void()> boughtAction) {
    // Held until the end instead of awaited, so that the tag, the listener and the visibility
    // don't wait for the reward cells.
    const Task<> filled = Show(configItem, {.refresh = std::move(boughtAction)});
    ShowFirstTimeTag();
    Listen<BoughtIAPMessage>(ShopScope{}, [this] { ShowFirstTimeTag(); });  // guides above the shop sell it, too
    ShowIf(DataUtils::CheckNormalTriggeredCondition(configItem.unlockWorldId, configItem.unlockStageId,
                                                    configItem.requireStallId, configItem.requireStallLevel,
                                                    *Get<SaveLoadManager>().PlayerWorldOperation));
    if (_infoButton) {
        // Relies on the ticket products being neighbours in the enum: an entry put between the
        // first and the last would count as tickets, too.
        const bool isTickets = _productId >= IAPProductId::BuySkipAds1 && _productId <= IAPProductId::BuySkipAds3;
        _infoButton->object().setActive(isTickets);
        UIExtensions::SetClickListener(
            _infoButton, [this] { OpenModal(ModalIds::SHOP_OFFER_ADS, make<ShopAdsOffersModalData>(_productId)); });
    }
    return filled;
}

// With a multiplier of 2 the tag shows until the product is bought; with 1 it stays hidden from
// the start.
void ShopIAPItemControl::ShowFirstTimeTag() {
    if (_firstTimeTag)
        _firstTimeTag->setActive(Row(_productId).firstTimeProfitMultiplier > 1 &&
                                 !Get<SaveLoadManager>().PlayerShopOperation->IsBought(_productId));
}

void CustomShopIAPItemControl::describe(engine::Fields<CustomShopIAPItemControl>& f) {
    f.base<ShopIAPItemControl>();
    FIELD_LIST(CustomShopIAPItemControl, _itemControl)
}

Task<> CustomShopIAPItemControl::Initialize(IAPProductId productId, std::function<void()> boughtAction) {
    // Leaves before the base begins a new life, so a card that is already filled stays as it is.
    if (productId == IAPProductId::None) co_return;
    const IAPConfigItem& row = Row(productId);
    co_await ShopIAPItemControl::Initialize(row, boughtAction);
    // Takes the first reward for the single cell, so the row must have at least one.
    co_await MemoryExtensions::InitializeControl(_itemControl, make<ResourceItemControl::Data>(row.rewards.at(0)));
}

/// Twice the profit for ever. Once it is bought, the card says that it is active.
struct ShopBonusAllProfitControl : ProductCard {
    Ref<Object> _activeContainer;

    Task<> SetUp() override {
        // Comes before Show, so that the card has the right look before the first wait. The
        // `refresh` callback repeats it after a purchase.
        UpdateUI();
        return Show(Row(_productId), {.refresh = [this] { UpdateUI(); }, .showsRewards = false});
    }

    // Shows either the active mark or the buy button, which also prevents a second purchase from
    // this card.
    void UpdateUI() {
        const bool isBought = Get<SaveLoadManager>().PlayerShopOperation->IsBought(IAPProductId::IncreaseAllProfit);
        _activeContainer->setActive(isBought);
        _buyBtn->object().setActive(!isBought);
    }

    FIELDS_AND_BASE(ShopBonusAllProfitControl, ProductCard, _activeContainer)
};
COMPONENT(ShopBonusAllProfitControl);

}  // namespace Runtime
