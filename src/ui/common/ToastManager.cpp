#include "ui/common/ToastManager.h"

#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/util/MathHelper.h"
#include "engine/windows/ControlContainer.h"
#include "ui/common/ToastControl.h"

namespace Runtime {

using engine::make;

COMPONENT(ToastManager);

void ToastManager::describe(engine::Fields<ToastManager>& f) {
    f.field<&ToastManager::_defaultPosition>("_defaultPosition");
    f.field<&ToastManager::_powerPosition>("_powerPosition");
    f.field<&ToastManager::_container>("_container");
}

void ToastManager::Initialize() {
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<ShowToastMessage>(UIScope{}, [this](const ShowToastMessage& message) {
        engine::run(
            Show(ControlIds::TOAST, make<ToastControlData>(message.Message, _defaultPosition->position(), message.Type,
                                                           [this](int32_t id) { CleanItem(id); })));
    });
    _subscriptions +=
        WorldMessenger::Subscribe<ShowPowerChangeMessage>(UIScope{}, [this](const ShowPowerChangeMessage& message) {
            engine::run(
                ShowChange(ControlIds::TOAST_POWER_CHANGE, *_powerPosition, message.CurrentPower, message.DeltaPower));
        });
    _subscriptions +=
        WorldMessenger::Subscribe<ShowProfitChangeMessage>(UIScope{}, [this](const ShowProfitChangeMessage& message) {
            engine::run(ShowChange(ControlIds::TOAST_PROFIT_CHANGE, *_defaultPosition, message.CurrentProfit,
                                   message.DeltaProfit));
        });
}

void ToastManager::Deinitialize() {
    if (_container) engine::run(_container->cleanup());
    _subscriptions.dispose();
}

void ToastManager::CleanItem(int32_t controlId) { engine::run(_container->hide(controlId, true)); }

engine::Task<> ToastManager::Show(std::string path, engine::Ref<engine::Shared> data) {
    co_await _container->show({path}, {data});
}

engine::Task<> ToastManager::ShowChange(const char* path, const engine::Object& place, float current, float delta) {
    return Show(path, make<ToastChangePowerData>(MathHelper::Truncate(current), MathHelper::Truncate(delta),
                                                 place.position(), [this](int32_t id) { CleanItem(id); }));
}

}  // namespace Runtime
