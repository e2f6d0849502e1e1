/*
 * Carries what the shop's windows must know to open: why the shop was opened, or which starter
 * pack to show. Neither can be made without its value, as the constructors demand it.
 */
#pragma once
#include "app/ui/WindowData.h"
#include "core/types/Products.h"
#include "engine/reflect/Enum.h"

namespace Runtime {

/// What the shop scrolls to when it opens.
ENUM(ShopOpenType, int32_t, None = -1, BuyGem = 1, BuyGold = 2, OpenNormalShop = 3, SpecialOffer = 4, LoopOffer = 5,
     ArenaOffer = 6, BuySkipAds = 7, BuyEventCurrency = 8)

struct ShopModalData : IModalData {
    explicit ShopModalData(ShopOpenType openType) : openType(openType) {}
    ShopOpenType openType;
};

struct ShopStarterPackSheetData : engine::Shared {
    explicit ShopStarterPackSheetData(IAPProductId productId) : productId(productId) {}
    IAPProductId productId;
};

}  // namespace Runtime
