/*
 * Both controls fill an item face from a single id. Each turns the id into a resource id of its
 * own type, a manager's card or a stall's shard, and ResourceInfo supplies the icon and rarity for
 * it.
 */
#include "events/event_offer/EventOfferCards.h"

#include "core/util/FieldLists.h"
#include "ui/common/ItemFace.h"
#include "ui/common/resources/ResourceInfo.h"

namespace Runtime {

COMPONENT(EventOffersManagerItemControl);
COMPONENT(EventOfferRenovateSimpleItemControl);

void EventOffersManagerItemControl::describe(engine::Fields<EventOffersManagerItemControl>& f) {
    f.base<BaseControl>();
    FIELD_LIST(EventOffersManagerItemControl, _face)
}

engine::Task<> EventOffersManagerItemControl::BaseInitialize(engine::Ref<EventOfferCardData> data) {
    // The cast keeps 16 bits, so ids have to stay within 0 to 65535.
    const ResourceId card(ResourceType::EventCharacterCard, uint16_t(data->id));
    _face->Show(ResourceInfo::Icon(card), ResourceInfo::Rarity(card));
    return {};
}

void EventOfferRenovateSimpleItemControl::describe(engine::Fields<EventOfferRenovateSimpleItemControl>& f) {
    f.base<BaseControl>();
    FIELD_LIST(EventOfferRenovateSimpleItemControl, _face)
}

engine::Task<> EventOfferRenovateSimpleItemControl::BaseInitialize(engine::Ref<EventOfferCardData> data) {
    const ResourceId card(ResourceType::EventMachineShard, uint16_t(data->id));
    _face->Show(ResourceInfo::Icon(card), ResourceInfo::Rarity(card));
    return {};
}

}  // namespace Runtime
