/*
 * Finds the slot whose chain of packs contains a given product.
 */
#include "core/tables/event_offer/EventsOfferMatrixConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(EventsOfferMatrixConfig);

const EventsOfferMatrixSlotConfigItem& EventsOfferMatrixConfigItem::GetSlot(IAPProductId productId) const {
    // A slot without the product answers with an empty pack, whose product is None. The first slot
    // that has it wins.
    for (const EventsOfferMatrixSlotConfigItem& slot : slots)
        if (slot.GetContent(productId).iapProductId != IAPProductId::None) return slot;
    return EmptyRow<EventsOfferMatrixSlotConfigItem>();
}

}  // namespace Runtime
