#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/tables/Rows.h"
#include "core/types/Events.h"
#include "engine/number/BigInt.h"

namespace Runtime {

struct EventsOfferManagersCardLevelConfigItem {
    int32_t level = 0;
    int32_t cardRequired = 0, currencyRequired = 0;  ///< to reach this level from the one below
    std::string buffMultiplier;
    bool autoClaim = false;  ///< from this level on the stall runs by itself
    std::string autoClaimPrice;
    engine::BigInt buffMultiplierBigInt, autoClaimPriceBigInt;
    FIELDS(EventsOfferManagersCardLevelConfigItem, level, cardRequired, currencyRequired, buffMultiplier, autoClaim,
           autoClaimPrice)
};

/// A manager of the event world, collected as cards.
struct EventsOfferManagersCardConfigItem {
    int32_t id = 0;
    EventOfferCardBuffType type{};
    int32_t buffProfitTargetId = 0;  ///< a stall
    std::vector<EventsOfferManagersCardLevelConfigItem> levels;

    const EventsOfferManagersCardLevelConfigItem& GetLevel(int level) const { return RowAt(levels, level); }
    int MaxLevel() const { return levels.empty() ? 0 : levels.back().level; }
    /// A row of zeros when the manager never runs its stall.
    const EventsOfferManagersCardLevelConfigItem& GetAutomateLevel() const {
        return FirstRow(levels, &EventsOfferManagersCardLevelConfigItem::autoClaim, true);
    }
    FIELDS(EventsOfferManagersCardConfigItem, id, type, buffProfitTargetId, levels)
};

struct EventsOfferManagersConfigItem {
    int32_t dataId = 0;
    std::vector<EventsOfferManagersCardConfigItem> cards;
    FIELDS(EventsOfferManagersConfigItem, dataId, cards)
};

/// One table for each data set of the event.
struct EventsOfferManagersConfig : engine::Table, IShouldConvertConfig {
    std::vector<EventsOfferManagersConfigItem> items;

    void Convert() override;
    FIELDS(EventsOfferManagersConfig, items)
};

}  // namespace Runtime
