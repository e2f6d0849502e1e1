/*
 * Fills the offer cards of a world event's window one after another, then starts the countdown it
 * shares with its sister windows.
 */
#include "events/world_event/WorldEventModal.h"
#include "shop/offers/ShopOfferItemControl.h"

namespace Runtime {

struct WorldEventOfferModal : WorldEventModal {
    std::vector<Ref<ShopOfferItemControl>> _offers;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        for (const Ref<ShopOfferItemControl>& offer : _offers)
            co_await offer->Initialize(ProductCard::Row(offer->ProductId()), {.closesWindow = true});
        // Reached only after the last card is ready.
        FollowEvent();
    }

    FIELDS_AND_BASE(WorldEventOfferModal, WorldEventModal, _offers)
};
COMPONENT(WorldEventOfferModal);

}  // namespace Runtime
