#pragma once
#include <functional>

#include "core/types/Products.h"
#include "core/types/Resources.h"
#include "shop/purchase/Checkout.h"
#include "shop/ui/ShopCard.h"

namespace engine {
class Button;
class ControlContainer;
class Text;
}  // namespace engine

namespace Runtime {

class ResourceItemControl;
class StoreButton;
struct IAPConfigItem;

/// Shows and sells a product of the store: the base of such cards, and a component for any window that sells one. It
/// needs a `<store-button name="_buyBtn"/>` and fills those of its other parts that the markup has.
class ProductCard : public ShopCard {
public:
    IAPProductId ProductId() const { return _productId; }
    /// Begins the card's life anew before its first wait, so call `Listen` after it.
    engine::Task<> Show(const IAPConfigItem& row, Seller seller = {});
    engine::Task<> SetUp() override { return Show(Row(_productId)); }

    static const IAPConfigItem& Row(IAPProductId productId);
    /// Into the text of an `<old-price/>`, which hides when there is none.
    static void ShowOldPrice(engine::Text& text, IAPProductId productId, float sale);
    static void describe(engine::Fields<ProductCard>& f);

protected:
    /// The same within the life that it has; the newest call wins.
    engine::Task<> Fill(const IAPConfigItem& row, Seller seller);

    IAPProductId _productId = IAPProductId::None;
    engine::Ref<StoreButton> _buyBtn;
    engine::Ref<engine::Text> _nameText, _oldPriceText;
    engine::Ref<engine::Text> _profitText;       ///< its value: "500%"
    engine::Ref<engine::Text> _rewardValueText;  ///< the amount of the first reward
    engine::Ref<engine::ControlContainer> _rewardContainer;
    bool _roundsProfit = false;                         ///< else it is rounded down
    ResourceType _shownElsewhere = ResourceType::None;  ///< rewards of this type get no cell
};

/// A pack of one currency, named in the markup.
class ShopIAPItemControl : public ProductCard {
public:
    engine::Task<> Initialize(const IAPConfigItem& configItem, std::function<void()> boughtAction = {});
    engine::Task<> SetUp() override { return Initialize(Row(_productId)); }

    static void describe(engine::Fields<ShopIAPItemControl>& f);

private:
    void ShowFirstTimeTag();

    engine::Ref<engine::Button> _infoButton;
    engine::Ref<engine::Object> _firstTimeTag;  ///< while the first purchase pays more
};

/// One that is chosen while the game runs.
class CustomShopIAPItemControl : public ShopIAPItemControl {
public:
    engine::Task<> Initialize(IAPProductId productId, std::function<void()> boughtAction);  ///< `None` changes nothing
    engine::Task<> SetUp() override { return {}; }

    static void describe(engine::Fields<CustomShopIAPItemControl>& f);

private:
    engine::Ref<ResourceItemControl> _itemControl;
};

}  // namespace Runtime
