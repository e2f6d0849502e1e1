/*
 * Drives the vehicles that bring guests, a group with one common order point or a container with a
 * point for each rider. A trip goes from None through SpawningGuest, MoveToTarget,
 * IdleWaitingGuest and BackToStart to None again. StartMove seats the riders before the vehicle
 * may drive, UpdateTime moves it and acts when a path ends, and StartBack succeeds only when all
 * riders wait to be removed. At the end of the way back the riders return to the pool and the
 * order points are announced as available.
 */
#include "gameplay/actors/guests/GuestVehicles.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/OrderMessages.h"
#include "core/time/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/actors/MoveStates.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using enum GroupGuestTravelState;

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

void GuestVehicle::Park() {
    state = None;
    // Only forgets the riders and returns nobody to the pool; Freeze or EndTrip has to have dealt
    // with them before.
    guests.clear();
    object().setPosition(startPoint->position());
    Get<TimeManager>().RegisterUpdateTime(this);
}

/// The guests stay in their seats: the stage may still be seen, and returns them with all others.
void GuestVehicle::Freeze() {
    Get<TimeManager>().UnRegisterUpdateTime(this);
    // The list is emptied before the first call, so that whatever a guest's DeInitialize sets off
    // finds no riders here. The state keeps its value until Park.
    for (const Ref<Guest>& guest : std::exchange(guests, {})) guest->DeInitialize();
}

bool GuestVehicle::BeginTrip(const engine::Object& stop) {
    // The state changes before StartMove waits for its first guest, so a second call during the
    // spawning is turned away here.
    if (state != None) return false;
    state = SpawningGuest;
    object().setPosition(startPoint->position());
    trip = CurveTrip(goPath, startPoint->position(), stop.position());
    return true;
}

bool GuestVehicle::BeginWayBack(const engine::Object& end) {
    const auto isDone = [](const Ref<Guest>& guest) {
        return guest->CurrentState() == GuestStateType::IdleWaitToRemove;
    };
    // Also true without riders, so an empty vehicle may leave at once. On false nothing has
    // changed, and the caller can simply try again later.
    if (!std::ranges::all_of(guests, isDone)) return false;
    state = BackToStart;
    trip = CurveTrip(backPath, object().position(), end.position());
    return true;
}

void GuestVehicle::EndTrip() {
    state = None;
    for (const Ref<Guest>& guest : std::exchange(guests, {})) {
        // Closed down before the pool gets it, since the pool may hand the object out again.
        guest->DeInitialize();
        Get<PoolManager>().Return(&guest->object());
    }
}

bool GuestVehicle::IsDriving() const { return state == MoveToTarget || state == BackToStart; }

Task<Ref<Guest>> GuestVehicle::SpawnRider(Ref<GuestData> data, const DefaultConfigItem& defaultConfigItem,
                                          engine::Token token) {
    // Takes the prefabs in turn: with three names, index 2 is followed by 0. There has to be at
    // least one name.
    currentIndex = (currentIndex + 1) % int(guestPrefabNames.size());
    return Guest::Spawn(guestPrefabNames[size_t(currentIndex)], object().position(), std::move(data), defaultConfigItem,
                        std::move(token));
}

void GuestVehicle::Seat(const Ref<Guest>& guest, engine::Object& seat) {
    guest->object().setParent(&seat, false);
    // Position and scale count from the new parent, so they are set after the guest has been put
    // under the seat.
    guest->object().setLocalPosition({});
    guest->object().setLocalScale(1);
    run(guest->ChangeToState(GuestStateType::Idle));
    guests.push_back(guest);
}

void GuestVehicle::TurnRiders() {
    for (const Ref<Guest>& guest : guests) guest->Visual().setRotation(visual->rotation());
}

void GroupGuest::Initialize(Ref<engine::CurvePath> go, Ref<engine::CurvePath> back, Ref<engine::Object> start,
                            Ref<engine::Object> end, Ref<ReceiveOrderPoint> target) {
    goPath = std::move(go);
    backPath = std::move(back);
    startPoint = std::move(start);
    endPoint = std::move(end);
    targetPoint = std::move(target);
    Park();
}

Task<Ref<Guest>> GroupGuest::SpawnGuest(int id, Ref<BaseCharacter> main, const DefaultConfigItem& defaultConfigItem,
                                        engine::Token token) {
    return SpawnRider(engine::make<GuestData>(id, std::move(main), 0.f, Ref<GroupGuest>(this), 0.f), defaultConfigItem,
                      std::move(token));
}

Task<> GroupGuest::StartMove() {
    if (!BeginTrip(targetPoint->object())) co_return;
    // The seats are filled one after the other. UpdateTime does nothing meanwhile, because
    // SpawningGuest doesn't count as driving.
    for (const Ref<engine::Object>& seat : spawnPoints) {
        const Ref<Guest> guest = co_await Get<GameplayManager>().SpawnGuest(targetPoint);
        guest->SetOrderPosition(targetPoint->Id(), targetPoint->RowId());
        Seat(guest, *seat);
        guest->Visual().setRotation(engine::NoRotation);
    }
    state = MoveToTarget;
}

// Leaves towards endPoint, not back to the start; the next BeginTrip puts the vehicle on
// startPoint again.
void GroupGuest::StartBack() { BeginWayBack(*endPoint); }

void GroupGuest::UpdateTime(float deltaTime) {
    if (!IsDriving()) return;
    if (trip.Advance(moveSpeed * deltaTime)) {
        object().setPosition(trip.Position());
        visual->setRotation(trip.Rotation());
        TurnRiders();
    } else if (state == MoveToTarget) {
        // Set before the call, which may already send the vehicle back; set afterwards, it would
        // overwrite BackToStart.
        state = IdleWaitingGuest;
        targetPoint->ProcessWhenGroupGuestReach(*this);
    } else {
        // Comes before the message: whoever answers it with a new trip needs the state None, or
        // BeginTrip refuses.
        EndTrip();
        WorldMessenger::Publish(AvailablePointScope{}, AvailableReceiveOrderPointMessage{targetPoint});
    }
}

void ContainerGuest::Initialize() {
    currentAnim.clear();
    Park();
}

Task<Ref<Guest>> ContainerGuest::SpawnGuest(int id, Ref<BaseCharacter> main, const DefaultConfigItem& defaultConfigItem,
                                            engine::Token token) {
    return SpawnRider(engine::make<GuestData>(id, std::move(main), 0.f, Ref<ContainerGuest>(this), 0.f),
                      defaultConfigItem, std::move(token));
}

Task<> ContainerGuest::StartMove() {
    if (!BeginTrip(*endPoint)) co_return;
    // Seat, guest and order point belong together by index, and GuestsStartMove relies on the same
    // order. There must be at least as many seats as points, or at() throws.
    for (size_t i = 0; i < receiveOrderPoints.size(); ++i) {
        const Ref<ContainerGuestSpawnPoint> seat = spawnPoints.at(i);
        const Ref<Guest> guest = co_await Get<GameplayManager>().SpawnGuest(receiveOrderPoints[i]);
        guest->SetContainerStayPoint(seat);
        Seat(guest, seat->object());
        guest->Visual().setRotation(seat->object().rotation());
    }
    state = MoveToTarget;
    SetAnim("Start");
}

void ContainerGuest::StartBack() {
    // Played directly: if Stop did not play "Finished", "Start" is still the current name and
    // SetAnim would skip it.
    if (BeginWayBack(finishPoint ? *finishPoint : *startPoint) && visualAnimator) visualAnimator->play("Start");
}

void ContainerGuest::SetAnim(const std::string& anim) {
    if (!visualAnimator || anim == currentAnim) return;
    currentAnim = anim;
    visualAnimator->play(anim);
}

void ContainerGuest::UpdateTime(float deltaTime) {
    if (!IsDriving()) return;
    if (trip.Advance(moveSpeed * deltaTime))
        Drive(deltaTime);
    else if (state == MoveToTarget)
        Stop(deltaTime);
    else
        ComeHome();
}

void ContainerGuest::Drive(float deltaTime) {
    object().setPosition(trip.Position());
    if (!rotateVisual) return;
    // On the way out the visual follows the curve exactly. On the way back it may start out facing
    // elsewhere, so it turns in steps of at most rotateSpeed * deltaTime instead of jumping.
    if (state == MoveToTarget)
        visual->setRotation(trip.Rotation());
    else
        Walking::TurnTowards(*visual, trip.Direction(), rotateSpeed * deltaTime);
    TurnRiders();
}

void ContainerGuest::Stop(float deltaTime) {
    const bool turns = rotateVisual && rotateByTargetAtFinished;
    // The state stays MoveToTarget while the vehicle turns, so UpdateTime comes back here in every
    // frame. The tolerance ends the turning without waiting for an exact match.
    if (turns && Walking::AngleBetween(endPoint->forward(), visual->forward()) > 0.5f) {
        Walking::TurnTowards(*visual, endPoint->forward(), rotateSpeed * deltaTime);
        TurnRiders();
        return;
    }
    state = IdleWaitingGuest;
    run(GuestsStartMove());
    if (turns) SetAnim("Finished");
}

void ContainerGuest::ComeHome() {
    EndTrip();
    for (const Ref<ReceiveOrderPoint>& point : receiveOrderPoints)
        WorldMessenger::Publish(AvailablePointScope{}, AvailableReceiveOrderPointMessage{point});
}

Task<> ContainerGuest::GuestsStartMove() {
    // A copy, because the member may be emptied while this waits between two guests.
    const std::vector<Ref<Guest>> riders = guests;
    for (size_t i = 0; i < riders.size(); ++i) {
        // The object is set upright and let go from its seat, which would turn the visual with it;
        // putting the old rotation back keeps the guest from jerking.
        const engine::quat facing = riders[i]->Visual().rotation();
        riders[i]->object().setRotation(engine::NoRotation);
        riders[i]->object().setParent(nullptr);
        riders[i]->Visual().setRotation(facing);
        riders[i]->SetTarget(receiveOrderPoints[i]);
        co_await riders[i]->ChangeToState(GuestStateType::WalkToOrder);
    }
}

void ContainerGuestSpawnPoint::ProcessWhenReach(BaseCharacter& character) {
    // Under the seat again, so that the vehicle takes the guest along.
    character.object().setParent(&object());
    engine::tweenLocalPosition(&character.object(), engine::vec3(0), 0.2f);  // up from the ground
    run(UpdateGuestState(dynamic_cast<Guest*>(&character)));
}

Task<> ContainerGuestSpawnPoint::UpdateGuestState(Ref<Guest> guest) {
    // The state has to be reached first, because BeginWayBack looks for it. Each rider who arrives
    // tries to send the vehicle off: of three, the first two are refused and the third succeeds.
    co_await guest->ChangeToState(GuestStateType::IdleWaitToRemove);
    guest->ContainerGuest()->StartBack();
}

}  // namespace Runtime
