#pragma once
#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {
class ControlContainer;
}

namespace Runtime {

/// Shows short notices over everything: whoever has one publishes ShowToastMessage, ShowPowerChangeMessage or
/// ShowProfitChangeMessage on the UI scope. Each shows at once and goes when its animation has ended.
class ToastManager : public engine::Component {
public:
    void Initialize();
    void Deinitialize();
    void CleanItem(int32_t controlId);

    static void describe(engine::Fields<ToastManager>& f);

private:
    engine::Task<> Show(std::string path, engine::Ref<engine::Shared> data);
    engine::Task<> ShowChange(const char* path, const engine::Object& place, float current, float delta);

    engine::Ref<engine::Object> _defaultPosition, _powerPosition;
    engine::Ref<engine::ControlContainer> _container;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
