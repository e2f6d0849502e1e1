#pragma once
#include "app/ui/BaseScreen.h"

namespace Runtime {

/// The same for the map of the event offer.
class EventOfferHomeScreen : public BaseScreen<EmptyScreenData> {
public:
    FIELDS_AND_BASE(EventOfferHomeScreen, BaseScreen<EmptyScreenData>)
};

}  // namespace Runtime
