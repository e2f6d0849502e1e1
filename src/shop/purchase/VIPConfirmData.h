#pragma once
#include <functional>

#include "app/ui/WindowData.h"
#include "core/types/Products.h"

namespace Runtime {

/// Asks before a purchase that brings VIP points. It goes on once the window has gone, if that has accepted.
struct ShopVIPConfirmPurchaseModalData : IModalData {
    ShopVIPConfirmPurchaseModalData(IAPProductId productId, std::function<void()> acceptAction,
                                    std::function<void()> refuseAction)
        : productId(productId), acceptAction(std::move(acceptAction)), refuseAction(std::move(refuseAction)) {}
    IAPProductId productId;
    std::function<void()> acceptAction, refuseAction;  ///< either may be absent
};

}  // namespace Runtime
