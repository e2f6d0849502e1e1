/*
 * Describes the small wheel: its waiting times, its limit of spins and its weighted slots.
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"

namespace Runtime {

struct LuckyDrawSlotConfigItem {
    int32_t id = 0;
    // Counts only against the other slots: with weights 1 and 3 the first slot has one chance in
    // four.
    float rate = 0;  ///< weight
    ResourceData reward;
    FIELDS(LuckyDrawSlotConfigItem, id, rate, reward)
};

/// The small wheel.
struct LuckyDrawConfigItem {
    int32_t intervalTimeFree = 0, intervalTime = 0;
    int32_t limit = 0;  ///< spins for advertisements
    std::vector<LuckyDrawSlotConfigItem> slots;
    FIELDS(LuckyDrawConfigItem, intervalTimeFree, intervalTime, limit, slots)
};

struct LuckyDrawConfig : engine::Table {
    std::vector<LuckyDrawConfigItem> items;

    // Throws std::out_of_range on an empty table.
    const LuckyDrawConfigItem& GetData() const { return items.at(0); }
    FIELDS(LuckyDrawConfig, items)
};

}  // namespace Runtime
