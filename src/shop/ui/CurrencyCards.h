#pragma once
#include "core/tables/shop/ShopNormalConfig.h"
#include "core/types/Tracking.h"
#include "shop/ui/ShopCard.h"
#include "ui/common/LoadedIcon.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

class PriceButton;

/// Base of the cards that sell for one of the game's currencies. `_buyBtn` is a `<price-button/>`.
class CurrencyCard : public ShopCard {
public:
    NormalProductId ProductId() const { return _productId; }

    static void describe(engine::Fields<CurrencyCard>& f);

protected:
    /// Begins the card's life, and shows it from one world until before another (0: for ever). A tap takes the cost,
    /// calls `OnPaid` and saves.
    void Offer(int unlockWorldId, int limitDisplayWorldId, const ResourceData& cost, ResourceSpendSourceType source);
    virtual void OnPaid() = 0;
    virtual void OnInfoClick() {}
    std::string SourceId() const;

    NormalProductId _productId{};
    engine::Ref<PriceButton> _buyBtn;

private:
    engine::Ref<engine::Button> _infoButton;
    engine::Ref<engine::Text> _nameText;
};

/// Base of those that sell a row of `ShopNormalConfig`.
class NormalProductCard : public CurrencyCard {
public:
    engine::Task<> SetUp() override;
    virtual void Initialize(const ShopNormalConfigItem& configItem);

    static void describe(engine::Fields<NormalProductCard>& f);

protected:
    void ReceiveReward(const ResourceData& reward, const engine::Object& from);
    void LoadIcon();

    ShopNormalConfigItem _configItem;

private:
    engine::Ref<engine::Image> _icon;
    bool _isUpdatedIcons = false;  ///< the picture is the reward's own, not that of the markup
    LoadedIcon _loadedIcon;
};

/// Gold, tickets and other amounts.
class ShopNormalItemControl : public NormalProductCard {
public:
    void Initialize(const ShopNormalConfigItem& configItem) override;

    static void describe(engine::Fields<ShopNormalItemControl>& f);

private:
    void OnPaid() override;
    engine::Task<> FollowProfit();
    void OfferFreeGold();
    void UpdateUI();
    bool SellsGold() const;
    engine::BigInt Amount() const;

    engine::Ref<engine::Text> _rewardText;
    engine::Ref<engine::Button> _freeButton;  ///< of the lesson on gold
    bool _isTut = false;
};

/// A box that is opened at once: of costumes, of pets or of the event world.
class ShopGachaItemControl : public NormalProductCard {
public:
    void Initialize(const ShopNormalConfigItem& configItem) override;

    FIELDS_AND_BASE(ShopGachaItemControl, NormalProductCard)

private:
    void OnPaid() override { ReceiveReward(_configItem.reward, object()); }
    void OnInfoClick() override;
};

}  // namespace Runtime
