#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct SelectedCharacterId {
    int32_t selectedCharacterId = 0;
    FIELDS(SelectedCharacterId, selectedCharacterId)
};

/// The present for the first purchase, with a survivor of the player's choice.
struct FirstPurchaseConfigItem {
    int32_t dataId = 0;
    ResourceRows rewards;
    std::vector<SelectedCharacterId> selectedCharacterIds;
    FIELDS(FirstPurchaseConfigItem, dataId, rewards, selectedCharacterIds)
};

struct FirstPurchaseConfig : engine::Table {
    std::vector<FirstPurchaseConfigItem> items;

    const FirstPurchaseConfigItem& GetData() const {
        return items.empty() ? EmptyRow<FirstPurchaseConfigItem>() : items[0];
    }
    FIELDS(FirstPurchaseConfig, items)
};

}  // namespace Runtime
