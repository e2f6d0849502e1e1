/*
 * Switches one object on while an in-app purchase is processed and off when that stops.
 */
#include "app/ui/UIProcessing.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/ShopMessages.h"
#include "engine/scene/Object.h"

namespace Runtime {

COMPONENT(UIProcessing);

void UIProcessing::Intialize() {
    _visual->setActive(false);
    // Calling this again thus replaces the subscriptions instead of doubling them.
    _subscriptions.dispose();
    _subscriptions +=
        WorldMessenger::Subscribe<StartIAPProcessMessage>(IAPScope{}, [this] { _visual->setActive(true); });
    _subscriptions +=
        WorldMessenger::Subscribe<StopIAPProcessMessage>(IAPScope{}, [this] { _visual->setActive(false); });
}

}  // namespace Runtime
