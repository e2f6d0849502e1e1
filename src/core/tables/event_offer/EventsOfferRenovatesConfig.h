/*
 * Gives the profit multiplier and the costs of a stall's renovation levels. The multiplier arrives
 * as text, and Convert has to turn it into a number before GetProfitMultiplier is used. Level 0
 * means not renovated and has no row of its own, so the getters answer for it themselves.
 */
#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/tables/Rows.h"
#include "engine/number/BigInt.h"

namespace Runtime {

struct EventsOfferRenovatesStallLevelConfigItem {
    int32_t level = 0;
    std::string profitMultiply;
    int32_t coinRequired = 0, cardRequired = 0;  ///< to reach this level from the one below
    engine::BigInt profitMultiplyBigInt;
    FIELDS(EventsOfferRenovatesStallLevelConfigItem, level, profitMultiply, coinRequired, cardRequired)
};

struct EventsOfferRenovatesStallConfigItem {
    int32_t stallId = 0;
    std::vector<EventsOfferRenovatesStallLevelConfigItem> levels;

    // Below level 1 the result is 1, which leaves a profit unchanged when multiplied. It is
    // returned by value because that 1 isn't stored in a row.
    engine::BigInt GetProfitMultiplier(int level) const {
        return level < 1 ? engine::BigInt(1) : RowAt(levels, level).profitMultiplyBigInt;
    }
    // Level 0 costs nothing, and other levels are looked up, so pass the level to be reached and
    // not the current one.
    int GetCardRequired(int level) const { return level == 0 ? 0 : RowAt(levels, level).cardRequired; }
    int GetCoinRequired(int level) const { return level == 0 ? 0 : RowAt(levels, level).coinRequired; }
    // Takes the last row as the highest level, so levels must be in rising order and must not be
    // empty.
    const EventsOfferRenovatesStallLevelConfigItem& MaxLevelConfig() const { return levels.back(); }
    int MaxLevel() const { return MaxLevelConfig().level; }
    FIELDS(EventsOfferRenovatesStallConfigItem, stallId, levels)
};

struct EventsOfferRenovatesConfigItem {
    int32_t dataId = 0;
    std::vector<EventsOfferRenovatesStallConfigItem> stalls;  ///< 1, 2, 3 … in this order
    FIELDS(EventsOfferRenovatesConfigItem, dataId, stalls)
};

/// The renovations of event stalls, one table for each data set.
struct EventsOfferRenovatesConfig : engine::Table, IShouldConvertConfig {
    std::vector<EventsOfferRenovatesConfigItem> items;

    const EventsOfferRenovatesConfigItem& GetData() const { return items.at(0); }
    void Convert() override;
    FIELDS(EventsOfferRenovatesConfig, items)
};

}  // namespace Runtime
