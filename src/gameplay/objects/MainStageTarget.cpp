#include "gameplay/objects/MainStageTarget.h"

#include "core/Get.h"
#include "core/util/FieldLists.h"
#include "core/util/StringExtensions.h"
#include "data/operations/IWorldOperation.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

COMPONENT(MainStageTarget);

void MainStageTarget::describe(engine::Fields<MainStageTarget>& f) {
    FIELD_LIST(MainStageTarget, _initValueStr, _shootTargetTransform)
}

void MainStageTarget::Initialize() { _initValue = StringExtensions::ParseToBigInteger(_initValueStr); }

bool MainStageTarget::CanAttack() const { return !Get<GameplayManager>().CurrentWorldOperation()->IsFinishedTarget(); }

void MainStageTarget::IncreaseValue(const engine::BigInt& value) {
    if (!CanAttack()) return;
    const engine::Ref<IWorldOperation> world = Get<GameplayManager>().CurrentWorldOperation();
    world->IncreaseKillTarget(value);
    if (world->CurrentKillTarget() >= _initValue) world->UpdateFinishedTarget(true);
}

void MainStageTarget::ForceKill() { IncreaseValue(_initValue); }

}  // namespace Runtime
