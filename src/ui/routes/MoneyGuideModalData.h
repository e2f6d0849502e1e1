#pragma once
#include <vector>

#include "app/ui/WindowData.h"
#include "core/tables/world/CurrencyGuideConfig.h"

namespace Runtime {

/// Opens the guide that tells where a currency comes from and what it is for.
struct MoneyGuideModalData : IModalData {
    explicit MoneyGuideModalData(MoneyType moneyType) : moneyType(moneyType) {}
    MoneyType moneyType;
};

/// Fills one line of such a guide.
struct MoneyGuideItemData : engine::Shared {
    MoneyGuideItemData(MoneyType moneyType, CurrencyGuideGoToConfigItem goToItem)
        : moneyType(moneyType), goToItem(goToItem) {}
    MoneyType moneyType;
    CurrencyGuideGoToConfigItem goToItem;
};

/// Opens a bare list of ways.
struct SimpleGuideModalData : IModalData {
    explicit SimpleGuideModalData(std::vector<CurrencyGuideGoToConfigItem> items) : items(std::move(items)) {}
    std::vector<CurrencyGuideGoToConfigItem> items;
};

}  // namespace Runtime
