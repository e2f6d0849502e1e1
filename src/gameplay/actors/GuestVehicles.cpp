/*
 * Drives two kinds of vehicle that bring guests along a path, wait, and take them back. StartMove
 * fills the seats and sets the state; from then on UpdateTime moves the vehicle step by step to a
 * point on the path. There GroupGuest hands itself to its order point, whereas ContainerGuest
 * sends each rider to an order point of its own. StartBack does nothing until all guests wait to
 * leave. At home the riders return to the pool, the state goes back to None and the order points
 * are announced as available.
 */
#include "gameplay/actors/GuestVehicles.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/OrderMessages.h"
#include "core/tables/DefaultConfig.h"
#include "core/time/TimeManager.h"
#include "core/util/FieldLists.h"
#include "engine/animation/Animator.h"
#include "engine/paths/CurvePath.h"
#include "gameplay/actors/Guest.h"
#include "gameplay/actors/MoveStates.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"

namespace Runtime {

using engine::Ref;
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

namespace {

constexpr float Near = 0.2f;

// A short step may cover what is left: with a step of 0.25, a distance of 0.24 counts as arrival.
// Steps over 0.3 are held to the fixed 0.2.
bool HasArrived(float step, const engine::vec3& from, const engine::vec3& to) {
    const float distance = glm::distance(from, to);
    return (distance <= step && step <= 0.3f) || distance <= Near;
}

/// The next guest of a vehicle, in its pool's object but with a number of its own.
Task<Ref<Guest>> SpawnRider(Ref<engine::Object> vehicle, std::string address, int id, Ref<GuestData> data,
                            const DefaultConfigItem& config, engine::Token token) {
    // The config is only a reference and is read after this wait, so the caller must keep it alive
    // until the task ends; the address is taken by value.
    const Ref<engine::Object> body = co_await Get<PoolManager>().Rent(address, true, token);
    body->setName(address + "." + std::to_string(id));
    body->setPosition(vehicle->position());
    const Ref<Guest> guest = body->get<Guest>();
    data->defaultMoveSpeed = config.GetSpeed(guest->CharacterSpeedType());
    data->highOffset = Get<GameplayManager>().StageContainer()->CustomerHighOffset();
    co_await guest->Initialize(data);
    co_return guest;
}

void Seat(const Ref<Guest>& guest, engine::Object& seat) {
    guest->object().setParent(&seat, false);
    // A pooled guest may bring an offset and scale from earlier use, so both are cleared to match
    // the seat.
    guest->object().setLocalPosition({});
    guest->object().setLocalScale(1);
    run(guest->ChangeToState(GuestStateType::Idle));
}

// Also true for a vehicle without guests.
bool AllWaitToLeave(const std::vector<Ref<Guest>>& guests) {
    return std::all_of(guests.begin(), guests.end(), [](const Ref<Guest>& guest) {
        return guest->CurrentState() == GuestStateType::IdleWaitToRemove;
    });
}

void SendHome(std::vector<Ref<Guest>>& guests) {
    // The list is emptied before the first guest goes, so nothing called from here finds a
    // returned guest in it.
    for (const Ref<Guest>& guest : std::exchange(guests, {})) {
        guest->DeInitialize();
        Get<PoolManager>().Return(&guest->object());
    }
}

// Steps before it reads: with three addresses, 1 gives 2 and 2 gives 0. The list must not be
// empty, as the remainder is taken by its size.
const std::string& NextOf(const std::vector<std::string>& addresses, int& current) {
    current = (current + 1) % int(addresses.size());
    return addresses[size_t(current)];
}

}  // namespace

void GroupGuest::Initialize(Ref<engine::CurvePath> go, Ref<engine::CurvePath> back, Ref<engine::Object> start,
                            Ref<engine::Object> end, Ref<ReceiveOrderPoint> target) {
    goPath = std::move(go);
    backPath = std::move(back);
    startPoint = std::move(start);
    endPoint = std::move(end);
    targetPoint = std::move(target);
    object().setPosition(startPoint->position());
    state = GroupGuestTravelState::None;
    Get<TimeManager>().RegisterUpdateTime(this);
}

void GroupGuest::DeInitialize() {
    // Comes before the guests go, so that time steps end while the riders are still there.
    Get<TimeManager>().UnRegisterUpdateTime(this);
    SendHome(guests);
}

Task<Ref<Guest>> GroupGuest::SpawnGuest(int id, Ref<BaseCharacter> main, const DefaultConfigItem& defaultConfigItem,
                                        engine::Token token) {
    return SpawnRider(&object(), NextOf(guestPrefabNames, currentIndex), id,
                      engine::make<GuestData>(id, std::move(main), 0.f, Ref<GroupGuest>(this), 0.f), defaultConfigItem,
                      std::move(token));
}

Task<> GroupGuest::StartMove() {
    // Only a vehicle at home may start. The state changes before the first wait, so a second call
    // during the spawning returns here.
    if (state != GroupGuestTravelState::None) co_return;
    state = GroupGuestTravelState::SpawningGuest;
    isProcessedReach = false;
    object().setPosition(startPoint->position());
    // Start and target are projected onto the path, since the vehicle moves by distance along it
    // and arrival is measured to a point on it.
    distanceTravelled = goPath->nearestDistance(startPoint->position());
    targetOnPath = goPath->nearestPoint(targetPoint->object().position());
    for (const Ref<engine::Object>& seat : spawnPoints) {
        const Ref<Guest> guest = co_await Get<GameplayManager>().SpawnGuest(targetPoint);
        guest->SetOrderPosition(targetPoint->Id(), targetPoint->RowId());
        Seat(guest, *seat);
        guest->Visual().setRotation(engine::NoRotation);
        guests.push_back(guest);
    }
    // UpdateTime ignores SpawningGuest, so the vehicle stands until the last seat is filled.
    state = GroupGuestTravelState::MoveToTarget;
}

void GroupGuest::StartBack() {
    // With three guests, calls made while only one or two are waiting end here.
    if (!AllWaitToLeave(guests)) return;
    state = GroupGuestTravelState::BackToStart;
    distanceTravelled = backPath->nearestDistance(object().position());
    targetOnPath = backPath->nearestPoint(endPoint->position());
}

void GroupGuest::UpdateTime(float deltaTime) {
    const bool comes = state == GroupGuestTravelState::MoveToTarget;
    if (!comes && state != GroupGuestTravelState::BackToStart) return;
    if (!HasArrived(moveSpeed * deltaTime, object().position(), targetOnPath)) {
        const engine::CurvePath& path = comes ? *goPath : *backPath;
        distanceTravelled += moveSpeed * deltaTime;
        object().setPosition(path.pointAt(distanceTravelled));
        visual->setRotation(path.rotationAt(distanceTravelled));
        for (const Ref<Guest>& guest : guests) guest->Visual().setRotation(visual->rotation());
    } else if (comes) {
        state = GroupGuestTravelState::IdleWaitingGuest;
        targetPoint->ProcessWhenGroupGuestReach(*this);
    } else {
        // The state is None and the guests are gone before the message, so a subscriber that calls
        // StartMove at once gets a free, empty vehicle.
        state = GroupGuestTravelState::None;
        SendHome(guests);
        WorldMessenger::Publish(AvailablePointScope{}, AvailableReceiveOrderPointMessage{targetPoint});
    }
}

void ContainerGuest::Initialize() {
    state = GroupGuestTravelState::None;
    // Forgets the last animation, so that SetAnim plays the next one whichever it is.
    currentAnim.clear();
    Get<TimeManager>().RegisterUpdateTime(this);
    object().setPosition(startPoint->position());
}

void ContainerGuest::DeIntialize() {
    Get<TimeManager>().UnRegisterUpdateTime(this);
    SendHome(guests);
}

Task<Ref<Guest>> ContainerGuest::SpawnGuest(int id, Ref<BaseCharacter> main, const DefaultConfigItem& defaultConfigItem,
                                            engine::Token token) {
    return SpawnRider(&object(), NextOf(guestPrefabNames, currentIndex), id,
                      engine::make<GuestData>(id, std::move(main), 0.f, Ref<ContainerGuest>(this), 0.f),
                      defaultConfigItem, std::move(token));
}

Task<> ContainerGuest::StartMove() {
    if (state != GroupGuestTravelState::None) co_return;
    state = GroupGuestTravelState::SpawningGuest;
    isProcessedReach = false;
    object().setPosition(startPoint->position());
    distanceTravelled = goPath->nearestDistance(startPoint->position());
    targetOnPath = goPath->nearestPoint(endPoint->position());
    targetTransform = endPoint;
    for (size_t i = 0; i < receiveOrderPoints.size(); ++i) {
        // Seat i and order point i belong together; at throws if there are fewer seats than
        // points.
        const Ref<ContainerGuestSpawnPoint> seat = spawnPoints.at(i);
        const Ref<Guest> guest = co_await Get<GameplayManager>().SpawnGuest(receiveOrderPoints[i]);
        guest->SetContainerStayPoint(seat);
        Seat(guest, seat->object());
        guest->Visual().setRotation(seat->object().rotation());
        guests.push_back(guest);
    }
    state = GroupGuestTravelState::MoveToTarget;
    SetAnim("Start");
}

void ContainerGuest::StartBack() {
    if (!AllWaitToLeave(guests)) return;
    state = GroupGuestTravelState::BackToStart;
    // The finish point is optional; without it the way back ends at the start.
    targetTransform = finishPoint ? finishPoint : startPoint;
    distanceTravelled = backPath->nearestDistance(object().position());
    targetOnPath = backPath->nearestPoint(targetTransform->position());
    // Goes past SetAnim, which would do nothing if currentAnim were still Start because Stop had
    // not set Finished.
    if (visualAnimator) visualAnimator->play("Start");
}

void ContainerGuest::SetAnim(const std::string& anim) {
    if (!visualAnimator || anim == currentAnim) return;
    currentAnim = anim;
    visualAnimator->play(anim);
}

void ContainerGuest::UpdateTime(float deltaTime) {
    const bool comes = state == GroupGuestTravelState::MoveToTarget;
    if (!comes && state != GroupGuestTravelState::BackToStart) return;
    if (!HasArrived(moveSpeed * deltaTime, object().position(), targetOnPath))
        Drive(comes ? *goPath : *backPath, deltaTime, comes);
    else if (comes)
        Stop(deltaTime);
    else
        ComeHome();
}

void ContainerGuest::Drive(const engine::CurvePath& path, float deltaTime, bool turnsAtOnce) {
    distanceTravelled += moveSpeed * deltaTime;
    object().setPosition(path.pointAt(distanceTravelled));
    if (!rotateVisual) return;
    const engine::vec3 way = path.directionAt(distanceTravelled);
    // On the way out the visual takes the path's direction at once; on the way back it turns
    // towards it by rotateSpeed.
    if (turnsAtOnce)
        visual->setRotation(engine::lookAlong(way));
    else
        Walking::TurnTowards(*visual, way, rotateSpeed * deltaTime);
    TurnRiders();
}

void ContainerGuest::TurnRiders() {
    for (const Ref<Guest>& guest : guests) guest->Visual().setRotation(visual->rotation());
}

void ContainerGuest::Stop(float deltaTime) {
    const bool turns = rotateVisual && rotateByTargetAtFinished;
    // The state stays MoveToTarget while it turns, so later steps can come back here until the
    // angle is 0.5 or less.
    if (turns && Walking::AngleBetween(targetTransform->forward(), visual->forward()) > 0.5f) {
        Walking::TurnTowards(*visual, targetTransform->forward(), rotateSpeed * deltaTime);
        TurnRiders();
        return;
    }
    state = GroupGuestTravelState::IdleWaitingGuest;
    // The state is already IdleWaitingGuest, so UpdateTime doesn't enter Stop again and the riders
    // are sent off once.
    run(GuestsStartMove());
    if (turns) SetAnim("Finished");
}

void ContainerGuest::ComeHome() {
    state = GroupGuestTravelState::None;
    SendHome(guests);
    // Loops over a copy, so a subscriber that changes the list doesn't disturb it.
    for (const Ref<ReceiveOrderPoint>& point : std::vector(receiveOrderPoints))
        WorldMessenger::Publish(AvailablePointScope{}, AvailableReceiveOrderPointMessage{point});
}

Task<> ContainerGuest::GuestsStartMove() {
    // Also a copy: the member list may be emptied while a rider's change of state is awaited.
    const std::vector<Ref<Guest>> riders = guests;
    for (size_t i = 0; i < riders.size(); ++i) {
        riders[i]->object().setRotation(engine::NoRotation);
        riders[i]->object().setParent(nullptr);
        // Rider i was spawned for order point i in StartMove, so the index finds its point.
        riders[i]->SetTarget(receiveOrderPoints[i]);
        co_await riders[i]->ChangeToState(GuestStateType::WalkToOrder);
    }
}

void ContainerGuestSpawnPoint::ProcessWhenReach(BaseCharacter& character) {
    // Back under the spawn point, so that it can ride home with the vehicle.
    character.object().setParent(&object());
    // The character must be a Guest that came with a ContainerGuest; for another kind the cast
    // gives null.
    run(UpdateGuestState(dynamic_cast<Guest*>(&character)));
}

Task<> ContainerGuestSpawnPoint::UpdateGuestState(Ref<Guest> guest) {
    co_await guest->ChangeToState(GuestStateType::IdleWaitToRemove);
    // Each rider calls this once it waits; StartBack goes ahead only when it finds all of them
    // waiting.
    guest->ContainerGuest()->StartBack();
}

}  // namespace Runtime
