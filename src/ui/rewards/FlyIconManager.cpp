#include "ui/rewards/FlyIconManager.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/util/FieldLists.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/windows/ControlContainer.h"
#include "ui/rewards/SimpleFlyIconControl.h"

namespace Runtime {

using engine::Ref;

COMPONENT(FlyIconManager);

namespace {

Ref<IBaseFlyIconTriggered> TargetOf(FlyIconType type) {
    for (const Ref<IBaseFlyIconTriggered>& target : engine::scene().findAll<IBaseFlyIconTriggered>())
        if (target->Receives(type)) return target;
    return nullptr;
}

std::string ControlOf(FlyIconType type) {
    if (type != FlyIconType::SevenDaysRewards) return ControlIds::GetFlyIcon(type);
    return ControlIds::GetFlyIcon(type, Get<SaveLoadManager>().PlayerDailyRewardsOperation->SevenDaysRewardType());
}

}  // namespace

void FlyIconManager::describe(engine::Fields<FlyIconManager>& f) {
    FIELD_LIST(FlyIconManager, _defaultPosition, _container)
}

void FlyIconManager::Initialize() {
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<StartFlyIconMessage>(
        UIScope{}, [this](const StartFlyIconMessage& message) { run(SpawnFlyIcon(message)); });
}

void FlyIconManager::Deinitialize() {
    if (_container) run(_container->cleanup());
    _subscriptions.dispose();
}

engine::Task<> FlyIconManager::SpawnFlyIcon(StartFlyIconMessage message) {
    const auto flight = engine::make<SimpleFlyIconControlData>();
    flight->target = TargetOf(message.FlyIconType);
    if (!flight->target) co_return;
    flight->spawnPosition = message.UseDefaultPosition ? _defaultPosition->position() : message.SpawnPosition;
    flight->cleanAction = [this](int32_t controlId) { CleanItem(controlId); };
    flight->stayTime = message.StayTime;
    flight->scaleTarget = message.ScaleTarget;
    if (message.HideTarget) flight->target->ToggleContainer(false);
    co_await _container->show({ControlOf(message.FlyIconType)}, {flight});
}

void FlyIconManager::CleanItem(int32_t controlId) { run(_container->hide(controlId, true)); }

}  // namespace Runtime
