#pragma once
#include <functional>

#include "core/types/Products.h"
#include "core/types/Resources.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace Runtime {

// Cards that other windows show of what is sold. As long as nothing is, they switch themselves off.

/// A product of the store.
class CustomShopIAPItemControl : public engine::Component {
public:
    engine::Task<> Initialize(IAPProductId productId, std::function<void()> /*boughtAction*/) {
        _productId = productId;
        object().setActive(false);
        return {};
    }
    engine::Task<> DeInitialize() {
        _productId = IAPProductId::None;
        return {};
    }
    IAPProductId ProductId() const { return _productId; }

    FIELDS(CustomShopIAPItemControl)

private:
    IAPProductId _productId = IAPProductId::None;
};

/// The flash sale that runs for lack of a currency.
class QuickFlashSaleItemControl : public engine::Component {
public:
    void Initialize(MoneyType moneyType) {
        _currentMoneyType = moneyType;
        object().setActive(false);
    }
    void Deinitialize() { _currentMoneyType = MoneyType::None; }

    FIELDS(QuickFlashSaleItemControl)

private:
    MoneyType _currentMoneyType = MoneyType::None;
};

}  // namespace Runtime
