#pragma once
#include "core/tables/Rows.h"
#include "core/tables/events/MiniEventRows.h"
#include "core/types/Products.h"
#include "core/types/Resources.h"

namespace Runtime {

struct MiniEventBattlePassConfigItem {
    MoneyType playMoneyType{};
    IAPProductId iapProductId{};
    std::vector<MiniEventBattlePassMilestoneConfigItem> milestones;
    FIELDS(MiniEventBattlePassConfigItem, playMoneyType, iapProductId, milestones)
};

/// A pass of its own; those in use stand in the tables of their events.
struct MiniEventBattlePassConfig : engine::Table {
    std::vector<MiniEventBattlePassConfigItem> items;

    /// The same for all.
    const MiniEventBattlePassConfigItem& GetData(int) const {
        return items.empty() ? EmptyRow<MiniEventBattlePassConfigItem>() : items[0];
    }
    FIELDS(MiniEventBattlePassConfig, items)
};

}  // namespace Runtime
