#pragma once
#include <map>
#include <string>

#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {
class ControlContainer;
}

namespace Runtime {

/// Shows short notices over everything: whoever has one publishes ShowToastMessage, ShowPowerChangeMessage or
/// ShowProfitChangeMessage on the UI scope. Each goes when its animation has ended. Changes wait until no window moves,
/// and stand where nothing is read or tapped.
class ToastManager : public engine::Component {
public:
    void Initialize();
    void Deinitialize();
    void CleanItem(int32_t controlId);

    static void describe(engine::Fields<ToastManager>& f);

private:
    engine::Task<> Show(std::string path, engine::Ref<engine::Shared> data);
    engine::Task<> ShowChange(std::string path, float current, float delta);
    void FindFreePlace() const;

    engine::Ref<engine::Object> _defaultPosition, _changePosition;
    engine::Ref<engine::ControlContainer> _container;
    std::map<std::string, int> _changes;  ///< the last notice of each kind
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
