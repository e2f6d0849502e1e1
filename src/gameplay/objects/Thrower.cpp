/*
 * Runs a launcher that serves one guest's food at a time and throws at that guest's runners in
 * turn. ProcessAsync makes arriving guests wait on _isProcessing, starts ThrowProcessingAsync and
 * sends the guest off. The throw itself is an action stored in _holder, which the animation
 * triggers. Initialize must run before guests arrive again, as it renews the cancel source that
 * DeInitialize has cancelled.
 */
#include "gameplay/objects/Thrower.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/util/TransformExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/objects/CharacterGoOnPath.h"
#include "gameplay/objects/CharacterGoOnPathMap.h"
#include "gameplay/points/GuestMovePoints.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using engine::Token;

COMPONENT(Thrower);

void Thrower::describe(engine::Fields<Thrower>& f) {
    FIELD_LIST(Thrower, _endPoint, _targetPlaceItemTransform, _targetStandTransform, _paths, _animators, _animSpeed,
               _holder);
}

void Thrower::Initialize() {
    _cts = {};
    _isProcessing = false;
}

void Thrower::DeInitialize() {
    _cts.cancel();
    // The stored action captures this launcher and a loaded item, so it is dropped before the item
    // goes back to the pool.
    _holder->SetThrowAction({});
    Unload();
}

void Thrower::ProcessWhenReach(BaseCharacter& character) {
    if (auto* guest = dynamic_cast<Guest*>(&character)) run(ProcessAsync(guest));
}

Task<> Thrower::ProcessAsync(Ref<Guest> guest) {
    const Token token = _cts.token();
    if (_isProcessing) guest->SetAnimation("Idle", 1);
    while (_isProcessing) co_await engine::nextFrame(token);
    // The guest may have been given another state while it waited; then nothing is loaded for it.
    if (guest->CurrentState() != GuestStateType::WalkToThrower) co_return;
    run(ThrowProcessingAsync(guest->OrderedFoodType, guest->CharacterGoOnPathTargets, token));
    guest->WalkAwayTo(_endPoint);
}

Task<> Thrower::ThrowProcessingAsync(FoodType foodType, RunnerTargets runners, Token token) {
    _isProcessing = true;
    for (const RunnerTarget& runner : runners) {
        const Ref<GuestHoldItem> item = co_await GuestHoldItem::PutInto(_targetPlaceItemTransform, foodType, token);
        while (runner.IsStarting()) co_await engine::nextFrame(token);
        if (!runner.IsAlive()) continue;
        for (const auto& animator : _animators) TransformExtensions::SetAnimation(*animator, "ThrowItem", _animSpeed);
        _holder->SetThrowAction([this, item, runner] { run(StartShooting(item, runner)); });
        co_await _holder->UntilFinished(token);
    }
    Unload();
    _isProcessing = false;
}

void Thrower::Unload() { Get<PoolManager>().ReturnChildren(*_targetPlaceItemTransform); }

Task<> Thrower::StartShooting(Ref<GuestHoldItem> item, RunnerTarget runner) {
    if (!runner.IsAlive()) co_return;
    // The flight is started first and awaited last, so the launcher is emptied while the food is
    // still in the air.
    const Task<> flight = item->StartShootingAsync(&object(), runner->object().position());
    Unload();
    co_await flight;
    runner.Kill();
}

}  // namespace Runtime
