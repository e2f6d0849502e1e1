#pragma once
#include <cstdint>

#include "core/types/Products.h"

namespace Runtime {

// On ShopScope.

/// A normal shop product was bought.
struct BoughtNormalMessage {
    NormalProductId ProductId{};
};

/// A world-event package was bought.
struct BoughtWorldEventIAPMessage {
    IAPProductId ProductId{};
};

/// A normal shop product was reset.
struct ResetShopNormalMessage {
    NormalProductId ProductId{};
};

/// A bought profit boost started.
struct UpdatedShopBoostProfitMessage {
    NormalProductId ProductId{};
};

/// The piggy bank changed.
struct UpdatePiggyBankMessage {
    int32_t UpgradeId = 0;
};

/// A triggered store package was offered, expired or bought.
struct UpdateTriggeredIAPPackageStateMessage {
    IAPProductId ProductId{};
};

/// The flash sale changed.
struct UpdateFlashSaleMessage {};

/// The exclusive sale changed.
struct UpdateExclusiveSaleMessage {};

/// An upsale was triggered.
struct UpdateUpsaleTriggeredMessage {};

/// An upsale reward was claimed.
struct UpdateUpsaleClaimedMessage {};

/// A purchase (or a gift-code request) started.
struct StartIAPProcessMessage {};

/// It ended.
struct StopIAPProcessMessage {};

/// On BoostAdsScope: the boost of profit by ads started or grew.
struct UpdateBoostAdsMessage {};

/// An interstitial ad was shown.
struct DisplayedInterstitialAds {};

}  // namespace Runtime
