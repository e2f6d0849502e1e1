/*
 * Arranges the event's packs in slots, next to the rewards tied to unlocking stalls. A product is
 * found in two steps: the data set picks the slot that contains it, and the slot then picks the
 * pack through PackOf. A miss gives an empty row at either step and no exception.
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/tables/event_offer/EventsOfferPackContent.h"
#include "core/types/Products.h"

namespace Runtime {

struct EventsOfferMatrixSlotContentConfigItem : EventsOfferPackContent {
    bool isStartPack = false;  ///< offered without any other condition
    // Names the base as well, so the fields of the common pack are listed along with isStartPack.
    FIELDS_AND_BASE(EventsOfferMatrixSlotContentConfigItem, EventsOfferPackContent, isStartPack)
};

/// A chain of packs of which one is offered at a time.
struct EventsOfferMatrixSlotConfigItem {
    int32_t slotId = 0;
    std::vector<EventsOfferMatrixSlotContentConfigItem> contents;

    const EventsOfferMatrixSlotContentConfigItem& GetContent(IAPProductId productId) const {
        return PackOf(contents, productId);
    }
    FIELDS(EventsOfferMatrixSlotConfigItem, slotId, contents)
};

struct EventOfferUnlockStallPackConfigItem {
    int32_t unlockStallRewardId = 0, unlockStallRequiredStallId = 0;
    ResourceRows rewards;
    FIELDS(EventOfferUnlockStallPackConfigItem, unlockStallRewardId, unlockStallRequiredStallId, rewards)
};

struct EventsOfferMatrixConfigItem {
    int32_t dataId = 0;
    std::vector<EventsOfferMatrixSlotConfigItem> slots;
    std::vector<EventOfferUnlockStallPackConfigItem> unlockPackRewards;

    // If no slot has the product, GetSlot returns an empty slot. Its list of contents is empty
    // too, so PackOf ends at an empty pack and callers need no check in between.
    const EventsOfferMatrixSlotContentConfigItem& GetContent(IAPProductId productId) const {
        return GetSlot(productId).GetContent(productId);
    }
    const EventsOfferMatrixSlotConfigItem& GetSlot(IAPProductId productId) const;
    // The argument's type picks the overload: an int is compared with slotId, an IAPProductId with
    // the packs inside the slots.
    const EventsOfferMatrixSlotConfigItem& GetSlot(int slotId) const {
        return FirstRow(slots, &EventsOfferMatrixSlotConfigItem::slotId, slotId);
    }
    FIELDS(EventsOfferMatrixConfigItem, dataId, slots, unlockPackRewards)
};

/// The packs of the event world, one table for each data set.
struct EventsOfferMatrixConfig : engine::Table {
    std::vector<EventsOfferMatrixConfigItem> items;

    // Reads the first row and leaves dataId unchecked; at() throws std::out_of_range when there is
    // none.
    const EventsOfferMatrixConfigItem& GetData() const { return items.at(0); }
    FIELDS(EventsOfferMatrixConfig, items)
};

}  // namespace Runtime
