#pragma once
#include "core/tables/Rows.h"
#include "core/tables/event_offer/EventsOfferPackContent.h"
#include "core/types/Products.h"

namespace Runtime {

struct EventsOffersSegmentsSlotContentConfigItem : EventsOfferPackContent {
    float cooldownToNext = 0;              ///< seconds between the end of this offer and the next of its chain
    std::vector<IAPProductId> disableIds;  ///< switched off when this offer starts
    FIELDS_AND_BASE(EventsOffersSegmentsSlotContentConfigItem, EventsOfferPackContent, cooldownToNext, disableIds)
};

/// The chain of packs for one kind of players.
struct EventsOffersSegmentsSlotUserConfigItem {
    int32_t userType = 0;  ///< 0: never paid, 1: paid before, -1: anybody
    std::vector<EventsOffersSegmentsSlotContentConfigItem> contents;

    const EventsOffersSegmentsSlotContentConfigItem& GetContent(IAPProductId productId) const {
        return PackOf(contents, productId);
    }
    FIELDS(EventsOffersSegmentsSlotUserConfigItem, userType, contents)
};

struct EventsOffersSegmentsSlotConfigItem {
    int32_t slotId = 0;
    std::vector<EventsOffersSegmentsSlotUserConfigItem> userConfigs;

    const EventsOffersSegmentsSlotUserConfigItem& GetUserConfig(IAPProductId productId) const;
    const EventsOffersSegmentsSlotContentConfigItem& GetContent(IAPProductId productId) const {
        return GetUserConfig(productId).GetContent(productId);
    }
    FIELDS(EventsOffersSegmentsSlotConfigItem, slotId, userConfigs)
};

struct EventsOffersSegementsConfigItem {
    int32_t dataId = 0;
    std::vector<EventsOffersSegmentsSlotConfigItem> slots;

    const EventsOffersSegmentsSlotConfigItem& GetSlot(int slotId) const {
        return FirstRow(slots, &EventsOffersSegmentsSlotConfigItem::slotId, slotId);
    }
    const EventsOffersSegmentsSlotConfigItem& GetSlot(IAPProductId productId) const;
    const EventsOffersSegmentsSlotUserConfigItem& GetUserConfig(IAPProductId productId) const {
        return GetSlot(productId).GetUserConfig(productId);
    }
    const EventsOffersSegmentsSlotContentConfigItem& GetContent(IAPProductId productId) const {
        return GetSlot(productId).GetContent(productId);
    }
    FIELDS(EventsOffersSegementsConfigItem, dataId, slots)
};

/// Packs of the event world that depend on the player, one table for each data set. A data set without it has only
/// the packs of the matrix.
struct EventsOffersSegmentsConfig : engine::Table {
    std::vector<EventsOffersSegementsConfigItem> items;

    /// Test groups from 2 on have rows of their own.
    const EventsOffersSegementsConfigItem& GetData(int dataId, int abTestType) const {
        return FirstRow(items, &EventsOffersSegementsConfigItem::dataId,
                        abTestType >= 2 ? dataId * 100 + abTestType - 1 : dataId);
    }
    FIELDS(EventsOffersSegmentsConfig, items)
};

}  // namespace Runtime
