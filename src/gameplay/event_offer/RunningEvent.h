#pragma once
#include "core/Get.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

// Short words for those who build and play the event's map. Keep neither: a load from the cloud replaces them.

inline PlayerEventOfferOperation& RunningEvent() { return *Get<SaveLoadManager>().PlayerEventOfferOperation; }
inline const EventOfferTables& EventTables() { return RunningEvent().Tables(); }

}  // namespace Runtime
