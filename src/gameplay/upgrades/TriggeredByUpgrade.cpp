#include "gameplay/upgrades/TriggeredByUpgrade.h"

namespace Runtime {

COMPONENT(TriggeredByUpgrade);
COMPONENT(ToggleByUpgrade);

void TriggeredByUpgrade::Initialize() { isAvailable = upgradeIdTrigger == 0 && !multipleUpgrade; }
void TriggeredByUpgrade::DeIntialize() { _subscriptions.dispose(); }
void ToggleByUpgrade::Initialize() {}
void ToggleByUpgrade::DeInitialize() { _subscription.dispose(); }

}  // namespace Runtime
