#pragma once
#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"

namespace Runtime {

/// Covers the game while a purchase or a gift code is being processed.
class UIProcessing : public engine::Component {
public:
    void Intialize();
    void DeInialize() { _subscriptions.dispose(); }

    FIELDS(UIProcessing, _visual)

private:
    engine::Ref<engine::Object> _visual;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
