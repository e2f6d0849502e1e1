#pragma once
#include "core/tables/Rows.h"
#include "core/types/Products.h"
#include "core/types/Resources.h"

namespace Runtime {

/// A pack, and what brings its offer up: running out of a currency, an advertisement, a lost fight.
struct FlashPacksTriggeredConditionConfigItem {
    IAPProductId iapProductId{};
    MoneyType triggeredMoneyType{};
    bool isTriggeredAfterWatchAds = false, isTriggeredAfterLoseBattle = false;
    FIELDS(FlashPacksTriggeredConditionConfigItem, iapProductId, triggeredMoneyType, isTriggeredAfterWatchAds,
           isTriggeredAfterLoseBattle)
};

struct FlashPacksFomoPhaseConfigItem {
    int32_t phaseId = 0, startWorldId = 0, startStageId = 0;
    std::vector<FlashPacksTriggeredConditionConfigItem> packs;
    FIELDS(FlashPacksFomoPhaseConfigItem, phaseId, startWorldId, startStageId, packs)
};

/// Flash sales; all times in seconds.
struct FlashPacksConfigItem {
    int32_t dataId = 0;
    int32_t flashSaleCooldown = 0, cooldownAfterExpired = 0, cooldownAfterExpiredFomo = 0;
    int32_t cooldownAfterBuy = 0, cooldownAfterBuyAnyPack = 0;
    int32_t dayOfferAds = 0;  ///< days of playing
    int32_t cooldownAfterExpiredFomoAds = 0;
    std::vector<FlashPacksFomoPhaseConfigItem> phases;
    std::vector<FlashPacksTriggeredConditionConfigItem> paidPacks;
    FIELDS(FlashPacksConfigItem, dataId, flashSaleCooldown, cooldownAfterExpired, cooldownAfterExpiredFomo,
           cooldownAfterBuy, cooldownAfterBuyAnyPack, dayOfferAds, cooldownAfterExpiredFomoAds, phases, paidPacks)
};

struct FlashPacksConfig : engine::Table {
    std::vector<FlashPacksConfigItem> items;

    /// The row that the remote configuration chooses, else the first.
    const FlashPacksConfigItem& GetData() const;
    FIELDS(FlashPacksConfig, items)
};

}  // namespace Runtime
