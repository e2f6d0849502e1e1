// One pack of the shop, sold outside its pages.
#include "shop/offers/OfferParts.h"
#include "shop/ui/OfferWindowData.h"
#include "shop/ui/ProductCards.h"

namespace Runtime {
namespace {

template <class Data>
struct OneProductModal : BaseModal<Data> {
    Ref<Button> _closeButton;
    Ref<CustomShopIAPItemControl> _control;

    Task<> BaseInitialize(Ref<Data> data) override {
        UIExtensions::SetClickListener(_closeButton, [] { BaseModal<>::Close(); });
        return _control->Initialize(data->productId, [this] { this->CloseOnceOpen(false); });
    }

    FIELDS_AND_BASE(OneProductModal, BaseModal<Data>, _closeButton, _control)
};

/// For a currency that has just run out.
struct QuickIAPModal : OneProductModal<QuickIAPModalData> {
    FIELDS_AND_BASE(QuickIAPModal, OneProductModal)
};
COMPONENT(QuickIAPModal);

/// Explains skip tickets and sells a pack of them.
struct ShopAdsOffersModal : OneProductModal<ShopAdsOffersModalData> {
    Task<> BaseInitialize(Ref<ShopAdsOffersModalData> data) override {
        Offer::MarkAsShown(SessionDisplayPopupType::OfferAds);
        return OneProductModal::BaseInitialize(data);
    }

    FIELDS_AND_BASE(ShopAdsOffersModal, OneProductModal)
};
COMPONENT(ShopAdsOffersModal);

/// A card for any window: it sets itself up whenever it appears.
struct QuickShopIAPItemControl : engine::Component {
    Ref<ResourceItemControl> _resourceItemControl;
    Ref<ShopIAPItemControl> _itemControl;

    void onEnable() override {
        const IAPConfigItem& row = ProductCard::Row(_itemControl->ProductId());
        const ResourceData& reward = row.rewards.at(0);
        run(_itemControl->Initialize(row));
        run(MemoryExtensions::InitializeControl(
            _resourceItemControl,
            make<ResourceItemControl::Data>(reward.ResourceId(), reward.resourceNumber, RarityType::Rare)));
    }

    void onDisable() override { run(_itemControl->CloseWithWindow()); }

    FIELDS(QuickShopIAPItemControl, _resourceItemControl, _itemControl)
};
COMPONENT(QuickShopIAPItemControl);

}  // namespace
}  // namespace Runtime
