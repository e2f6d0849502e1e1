#pragma once
#include "gameplay/timers/shop/ShopTimers.h"
#include "shop/ui/ProductCards.h"
#include "ui/common/LoadedIcon.h"

namespace Runtime {

class Countdown;

/// The product of a sale that runs by the clock. It hides itself while there is none.
class SaleCard : public ProductCard {
public:
    /// `setupAction` runs whenever the card was rebuilt or has hidden itself, the first time at once.
    void Initialize(std::function<void()> setupAction);
    engine::Task<> SetUp() override;
    virtual bool IsShowing() const = 0;

    static void describe(engine::Fields<SaleCard>& f);

protected:
    void Rebuild();
    void ShowTime(double seconds);

private:
    virtual void FollowTimer() = 0;
    virtual const IAPConfigItem& CurrentRow() const = 0;
    virtual engine::Task<> ShowContents(const IAPConfigItem& row) = 0;
    void ShowCurrencies(const IAPConfigItem& row);

    engine::Ref<Countdown> _remainTimeText;
    std::vector<engine::Ref<engine::Image>> _resourceImages;  ///< of the first currencies that it brings
    std::vector<LoadedIcon> _icons;
    std::function<void()> _setupAction;
};

/// A main reward, which may be a weapon, and a bonus.
class ShopFlashSaleItemControl : public SaleCard, public IFlashSaleUI {
public:
    bool IsShowing() const override;
    void SetFlashSaleVisual() override { Rebuild(); }
    void UpdateCurrentFlashSaleTime(double time) override { ShowTime(time); }

    static void describe(engine::Fields<ShopFlashSaleItemControl>& f);

private:
    void FollowTimer() override;
    const IAPConfigItem& CurrentRow() const override;
    engine::Task<> ShowContents(const IAPConfigItem& row) override;

    engine::Ref<ResourceItemControl> _mainReward, _bonusReward;
    std::vector<engine::Ref<engine::Object>> _bonusItemObjects;      ///< shown with a weapon
    std::vector<engine::Ref<engine::Object>> _bonusResourceObjects;  ///< shown with a second reward
    engine::Ref<engine::Image> _weaponImage;
    LoadedIcon _weapon;
};

/// The flash sale in place of the usual pack, while it sells the currency that a window explains.
class QuickFlashSaleItemControl : public engine::Component {
public:
    void Initialize(MoneyType moneyType);
    void Deinitialize();
    void UpdateUI();

    void onEnable() override;
    void onDisable() override;

    static void describe(engine::Fields<QuickFlashSaleItemControl>& f);

private:
    std::vector<engine::Ref<engine::Object>> _disableObjects, _enableObjects;  ///< hidden and shown by such a sale
    engine::Ref<ShopFlashSaleItemControl> _flashSaleItemControl;
    bool _isAuto = false;  ///< sets itself up for `_moneyType` whenever it appears
    MoneyType _moneyType = MoneyType::None, _currentMoneyType = MoneyType::None;
};

}  // namespace Runtime
