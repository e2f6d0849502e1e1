#pragma once
#include "gameplay/timers/shop/ProductTimers.h"
#include "shop/ui/ProductCards.h"

namespace Runtime {

class Countdown;

/// A product that is offered for a while or a few times: with its discount, what is left of its limit and its time. It
/// hides itself when it may not be offered. A page of the shop sets it up; a window calls `Initialize`.
class ShopOfferItemControl : public ProductCard, public IIAPPackageUI {
public:
    engine::Task<> Initialize(const IAPConfigItem& configItem, Seller seller);
    engine::Task<> SetUp() override { return Initialize(Row(_productId), {.scene = GameSceneType::DefaultGame}); }
    bool FollowsPurchases() const override { return true; }

    void UpdateUI();  ///< after a purchase, or when its event has changed
    bool IsActive() const;

    void SetIAPPackageVisual() override { UpdateUI(); }
    void UpdateCurrentIAPPackageTime(double remainTotalSeconds) override;

    static void describe(engine::Fields<ShopOfferItemControl>& f);

private:
    engine::Task<> ShowRewards();
    void ShowLimit(int limit, int bought);

    // All may be left out.
    std::vector<engine::Ref<engine::Text>> _saleTexts;               ///< "60%"
    std::vector<engine::Ref<engine::Object>> _saleTagObjects;        ///< hidden without a discount
    std::vector<engine::Ref<engine::ControlContainer>> _containers;  ///< rows that share the rewards, last one first
    engine::Ref<engine::Text> _remainBuyTimeText;
    engine::Ref<Countdown> _remainTimeText;

    const IAPConfigItem* _configItem = nullptr;
};

}  // namespace Runtime
