#include "gameplay/actors/GuestVehicles.h"

#include "core/util/FieldLists.h"
#include "engine/animation/Animator.h"
#include "engine/paths/CurvePath.h"
#include "gameplay/actors/Guest.h"
#include "gameplay/points/ReceiveOrderPoint.h"

namespace Runtime {

using engine::Task;

COMPONENT(GroupGuest);
COMPONENT(ContainerGuest);
COMPONENT(ContainerGuestSpawnPoint);

void GroupGuest::describe(engine::Fields<GroupGuest>& f) {
    FIELD_LIST(GroupGuest, moveSpeed, visual, spawnPoints, guestPrefabNames)
}

void ContainerGuest::describe(engine::Fields<ContainerGuest>& f) {
    FIELD_LIST(ContainerGuest, rotateSpeed, visual, moveSpeed, goPath, backPath, rotateVisual, rotateByTargetAtFinished,
               startPoint, endPoint, spawnPoints, guestPrefabNames, receiveOrderPoints)
    OPTIONAL_LIST(ContainerGuest, finishPoint, visualAnimator)
}

void GroupGuest::UpdateTime(float) {}
void ContainerGuest::UpdateTime(float) {}
void ContainerGuest::Initialize() {}
void ContainerGuest::DeIntialize() {}
Task<> GroupGuest::StartMove() { return {}; }
Task<> ContainerGuest::StartMove() { return {}; }
void ContainerGuestSpawnPoint::ProcessWhenReach(BaseCharacter&) {}

}  // namespace Runtime
