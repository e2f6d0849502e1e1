#pragma once
#include "app/ui/WindowData.h"
#include "core/types/Products.h"
#include "core/types/Resources.h"

namespace Runtime {

/// What led to a flash sale: a currency that the player lacks, an ad or a defeat.
struct FlashSaleModalData : IModalData {
    FlashSaleModalData(MoneyType lackMoneyType, bool afterWatchAds, bool afterLoseFight)
        : lackMoneyType(lackMoneyType), afterWatchAds(afterWatchAds), afterLoseFight(afterLoseFight) {}
    MoneyType lackMoneyType;
    bool afterWatchAds, afterLoseFight;
};

struct ShopLootingBoxLevelUpModalData : IModalData {
    explicit ShopLootingBoxLevelUpModalData(std::string source) : source(std::move(source)) {}
    std::string source;  ///< for the analytics
};

struct QuickIAPModalData : IModalData {
    explicit QuickIAPModalData(IAPProductId productId) : productId(productId) {}
    IAPProductId productId;
};

struct ShopAdsOffersModalData : IModalData {
    explicit ShopAdsOffersModalData(IAPProductId productId) : productId(productId) {}
    IAPProductId productId;
};

}  // namespace Runtime
