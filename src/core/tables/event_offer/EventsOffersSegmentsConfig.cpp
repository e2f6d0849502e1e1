/*
 * Finds the slot or the user row that holds a product by asking the rows below it for the pack.
 */
#include "core/tables/event_offer/EventsOffersSegmentsConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(EventsOffersSegmentsConfig);

const EventsOffersSegmentsSlotUserConfigItem& EventsOffersSegmentsSlotConfigItem::GetUserConfig(
    IAPProductId productId) const {
    // A pack with the id None means "not here". Rows are tried in order whatever their userType,
    // so the first one with the product wins.
    for (const EventsOffersSegmentsSlotUserConfigItem& user : userConfigs)
        if (user.GetContent(productId).iapProductId != IAPProductId::None) return user;
    return EmptyRow<EventsOffersSegmentsSlotUserConfigItem>();
}

const EventsOffersSegmentsSlotConfigItem& EventsOffersSegementsConfigItem::GetSlot(IAPProductId productId) const {
    for (const EventsOffersSegmentsSlotConfigItem& slot : slots)
        if (slot.GetContent(productId).iapProductId != IAPProductId::None) return slot;
    return EmptyRow<EventsOffersSegmentsSlotConfigItem>();
}

}  // namespace Runtime
