/*
 * Keeps the windows of a world event in step with its operation and takes the player out once the
 * event no longer shows. The start and the ticks share one look at the operation, which sets the
 * windows up again only when the stored state differs.
 */
#include "gameplay/timers/events/WorldEventTimer.h"

#include "core/Get.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/common/MayInterrupt.h"

namespace Runtime {

WorldEventTimer::WorldEventTimer(engine::Ref<PlayerWorldEventOperation> operation) : _operation(std::move(operation)) {}
WorldEventTimer::~WorldEventTimer() = default;

void WorldEventTimer::CheckAndInitialize() {
    Start();
    Look(true);
}

void WorldEventTimer::Tick() {
    Look(false);
    // Needs the state that Look has just stored. While MayInterrupt refuses, each later tick tries
    // again.
    if (!_isShow && _operation->IsInEventData() && MayInterrupt()) Get<GameplayManager>().LeaveWorldEvent();
}

void WorldEventTimer::Look(bool setsUp) {
    const bool isShow = _operation->IsCanShow(false);
    const bool isWaiting = !isShow && _operation->IsWaitingNextEvent();
    // Compared before the fields are overwritten. Going from showing to waiting gives setup(false,
    // true), then only the time to the start.
    setsUp = setsUp || isShow != _isShow || isWaiting != _isWaiting;
    _isShow = isShow;
    _isWaiting = isWaiting;
    if (setsUp && isShow) _operation->InitQuests();
    PushToAll([&](IWorldEventUI& ui) {
        if (setsUp) ui.SetupWorldEventVisual(isShow, isWaiting);
        if (isShow) ui.UpdateWorldEventVisual(_operation->GetRemainTime());
        if (isWaiting) ui.UpdateWorldEventVisualWaitingNextEvent(_operation->GetRemainTimeToStart());
    });
}

void WorldEventTimer::Welcome(IWorldEventUI& ui) {
    ui.SetupWorldEventVisual(IsInitialized() && _operation->IsCanShow(false), _operation->IsWaitingNextEvent());
    ui.UpdateWorldEventVisual(_operation->GetRemainTime());
    ui.UpdateWorldEventVisualWaitingNextEvent(_operation->GetRemainTimeToStart());
}

}  // namespace Runtime
