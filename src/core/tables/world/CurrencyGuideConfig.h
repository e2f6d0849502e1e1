/*
 * Maps each currency to a list of destinations, with flags for how the guide presents them. A
 * caller finds the currency's row through GetData() and then walks its items.
 */
#pragma once
#include "core/tables/Rows.h"
#include "core/types/Features.h"
#include "core/types/Resources.h"

namespace Runtime {

struct CurrencyGuideGoToConfigItem {
    GoToType goToType{};
    // notShow is a negative flag: its default, false, does not mark the destination as hidden.
    bool isRecommend = false, notShow = false;
    FIELDS(CurrencyGuideGoToConfigItem, goToType, isRecommend, notShow)
};

/// Where the player is sent to earn a currency.
struct CurrencyGuideConfigItem {
    MoneyType moneyType{};
    UnlockFeatureType restrictFeatureType{};  ///< the feature that spends it
    bool haveUseDescription = false, haveUseGoToButton = false;
    std::vector<CurrencyGuideGoToConfigItem> items;
    FIELDS(CurrencyGuideConfigItem, moneyType, restrictFeatureType, haveUseDescription, haveUseGoToButton, items)
};

struct CurrencyGuideConfig : engine::Table {
    std::vector<CurrencyGuideConfigItem> items;

    // Compares moneyType itself, so the order of the rows matters only if a currency is listed
    // twice.
    const CurrencyGuideConfigItem& GetData(MoneyType moneyType) const {
        return FirstRow(items, &CurrencyGuideConfigItem::moneyType, moneyType);
    }
    FIELDS(CurrencyGuideConfig, items)
};

}  // namespace Runtime
