/*
 * Registers the home screen component, which adds nothing to its base.
 */
#include "events/event_offer/ui/EventOfferHomeScreen.h"

namespace Runtime {

COMPONENT(EventOfferHomeScreen);

}  // namespace Runtime
