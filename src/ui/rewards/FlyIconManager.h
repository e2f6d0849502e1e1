#pragma once
#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"

namespace engine {
class ControlContainer;
}

namespace Runtime {

struct StartFlyIconMessage;

/// Lets the icon of what has just opened fly to its button. A request without an active target shows nothing.
class FlyIconManager : public engine::Component {
public:
    void Initialize();
    void Deinitialize();

    static void describe(engine::Fields<FlyIconManager>& f);

private:
    engine::Task<> SpawnFlyIcon(StartFlyIconMessage message);
    void CleanItem(int32_t controlId);

    engine::Ref<engine::Object> _defaultPosition;
    engine::Ref<engine::ControlContainer> _container;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
