/*
 * Picks the window that sells a product and opens it by message. Of pairs a modal id with its
 * data, and Open publishes that pair to the UI scope.
 */
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/types/ProductExtensions.h"
#include "events/event_offer/ui/EventOfferWindowData.h"

namespace Runtime {

EventOfferPackWindow EventOfferPackWindow::Of(IAPProductId productId) {
    using Products = IAPProductIdExtensions;
    // The first match wins, so the order matters for a product that fits several tests. The
    // last-day window gets the whole list of items rather than this product.
    if (Products::IsLastDayEventOffer(productId))
        return {ModalIds::EVENT_OFFER_MULTI_PACK,
                engine::make<EventOfferMultiPackModalData>(Products::GetLastDayEventOfferItems())};
    if (Products::IsAutomatePack(productId))
        return {ModalIds::EVENT_OFFER_AUTOMATE_PACK, engine::make<EmptyModalData>()};
    if (Products::IsUnlockStallsPack(productId))
        return {ModalIds::EVENT_OFFER_UNLOCK_STALLS_PACK, engine::make<EmptyModalData>()};
    return {ModalIds::EVENT_OFFER_SINGLE_PACK, engine::make<EventOfferSinglePackModalData>(productId)};
}

void EventOfferPackWindow::Open() const { WorldMessenger::Publish(UIScope{}, ShowModalMessage(id, data)); }

}  // namespace Runtime
