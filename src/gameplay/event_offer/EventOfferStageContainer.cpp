/*
 * Lists the fields of the event map's container for the engine and passes the shutdown on to the
 * parts that stand on the map.
 */
#include "gameplay/event_offer/EventOfferStageContainer.h"

#include "engine/reflect/FieldLists.h"
#include "gameplay/event_offer/EventOfferFigures.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/points/ProcessOrderPoint.h"

namespace Runtime {

COMPONENT(EventOfferStageContainer);

void EventOfferStageContainer::describe(engine::Fields<EventOfferStageContainer>& f) {
    f.base<MapContainer>();
    FIELD_LIST(EventOfferStageContainer, _autoGenerateCharacterEnemies, _characters, _stalls, _staffPoints,
               _centerToView5Stall)
}

// The references are used unchecked, so the lists must hold no empty ones. The order points come
// from the base container.
void EventOfferStageContainer::Deinitialize() {
    for (const auto& stall : _stalls) stall->Deinitialize();
    for (const auto& point : _staffPoints) point->DeInitialize();
    for (const auto& point : ProcessOrderPoints()) point->DeInitialize();
}

}  // namespace Runtime
