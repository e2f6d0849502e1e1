/*
 * Answers the running stage's questions about who and what is where: a queue place, the nearest
 * tip, an idle worker, a stall for an order, a path to a stall. It searches members of the
 * manager, many of them filled while the stage is built, with the small templates at the top. A
 * search that finds nothing gives a null Ref or an empty list, so callers must test the answer.
 * The lookups are const and reserve nothing: two calls in a row can name the same worker or place
 * until the caller marks it.
 */
#include "core/util/CollectionExtensions.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/event_offer/EventOfferFigures.h"
#include "gameplay/event_offer/EventOfferStageContainer.h"
#include "gameplay/objects/ThrowToEnemyPoint.h"
#include "gameplay/objects/Thrower.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/points/MainSpawnPoint.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/ReceiveFoodPoint.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/StaffSpawnPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/points/WaitingPoints.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallMachine.h"

namespace Runtime {

using engine::Ref;
using engine::vec3;

namespace {

template <class T>
const std::vector<Ref<T>>& LineOf(const std::map<int, std::vector<Ref<T>>>& lines, int key) {
    // Static because a reference is returned: a local vector would be gone before the caller reads
    // it. A missing key thus reads as an empty list, and no entry is added.
    static const std::vector<Ref<T>> none;
    const auto found = lines.find(key);
    return found == lines.end() ? none : found->second;
}

// List order is priority: a worker whom AddCharacter puts at the front of _characters is met
// before the others.
template <class T, class Condition>
Ref<T> FirstWhere(const std::vector<Ref<T>>& things, Condition condition) {
    for (const Ref<T>& thing : things)
        if (thing && condition(*thing)) return thing;
    return nullptr;
}

template <class T, class Condition>
Ref<T> AnyWhere(const std::vector<Ref<T>>& things, Condition condition) {
    std::vector<Ref<T>> found;
    for (const Ref<T>& thing : things)
        if (thing && condition(*thing)) found.push_back(thing);
    return found.empty() ? nullptr : CollectionExtensions::GetRandomFromList(found);
}

/// The first one met at the smallest distance.
template <class T, class Condition>
Ref<T> Nearest(const std::vector<Ref<T>>& things, const vec3& centre, Condition condition) {
    Ref<T> nearest;
    float least = std::numeric_limits<float>::max();
    for (const Ref<T>& thing : things) {
        if (!thing || !condition(*thing)) continue;
        const float distance = glm::distance(thing->object().position(), centre);
        // An equal distance does not replace the holder: with 5, 3 and 3 the second thing is
        // returned, not the third.
        if (distance >= least) continue;
        least = distance;
        nearest = thing;
    }
    return nearest;
}

// True when no unlocked place has a smaller index. With 2, 3 and 4 unlocked, index 2 passes and 3
// fails. The index itself is not looked up, so 1 would pass too. An empty queue also passes, which
// is why both callers rule it out first.
template <class Place>
bool IsBackEnd(const std::vector<Ref<Place>>& queue, int index) {
    return std::none_of(queue.begin(), queue.end(),
                        [&](const auto& place) { return place->IsUnlocked() && place->PointIndex() < index; });
}

/// The place of that index, or the free one that is farthest in front.
template <class Place>
Ref<Place> FindPlace(const std::vector<Ref<Place>>& queue, int index, bool foremostFree, bool mayBeTaken) {
    // With a fixed index, a taken place counts as missing unless mayBeTaken is set. That flag has
    // no say in the search for the foremost free place below.
    if (!foremostFree) {
        const Ref<Place> place = FirstWhere(queue, [&](const Place& p) { return p.PointIndex() == index; });
        return place && (mayBeTaken || place->IsAvailable()) ? place : nullptr;
    }
    Ref<Place> foremost;
    // A larger index is farther in front: with 0 and 2 free and 3 taken, 2 is returned. If nothing
    // is free, foremost stays null.
    for (const Ref<Place>& place : queue)
        if (place->IsAvailable() && (!foremost || place->PointIndex() > foremost->PointIndex())) foremost = place;
    return foremost;
}

// Any of three grounds is enough: the worker cooks everything, the food is on his list, or he has
// a list of exclusions that lacks it. An empty exclusion list says nothing; otherwise a worker
// with both lists empty could cook everything.
bool CanCook(const Character& worker, FoodType foodType) {
    const auto has = [&](const std::vector<FoodType>& foods) {
        return std::find(foods.begin(), foods.end(), foodType) != foods.end();
    };
    return worker.CanProduceAll() || has(worker.FoodsCanProduce()) ||
           (!worker.FoodsCantProduce().empty() && !has(worker.FoodsCantProduce()));
}

}  // namespace

bool GameplayManager::IsTheLowestCarWaitingPointIndexUnlocked(int orderId, int index) const {
    const auto& lane = LineOf(_carWaitingPoints, orderId);
    return !lane.empty() && IsBackEnd(lane, index);
}

Ref<CarWaitingPoint> GameplayManager::TryGetCarWaitingPoint(int orderId, int index, bool lastestAvailable,
                                                            bool notNeedAvailable) const {
    return FindPlace(LineOf(_carWaitingPoints, orderId), index, lastestAvailable, notNeedAvailable);
}

bool GameplayManager::IsTheLowestWaitingReceiveOrderPointIndexUnlocked(int orderId, int rowId, int index) const {
    // QueueKey folds order and row into one map key. SetUpStagePoints files the places under the
    // same key, so both sides must change together.
    const auto& queue = LineOf(_waitingReceiveOrderPoints, QueueKey(orderId, rowId));
    return !queue.empty() && IsBackEnd(queue, index);
}

Ref<WaitingReceiveOrderPoint> GameplayManager::TryGetWaitingReceiveOrderPoint(int orderId, int rowOrderId, int index,
                                                                              bool foundLastestAvailable,
                                                                              bool notNeedAvailable) const {
    return FindPlace(LineOf(_waitingReceiveOrderPoints, QueueKey(orderId, rowOrderId)), index, foundLastestAvailable,
                     notNeedAvailable);
}

Ref<WaitingReceiveOrderPoint> GameplayManager::TryGetFinalWaitingOrderPoint(int orderId, int rowId) const {
    return FirstWhere(LineOf(_waitingReceiveOrderPoints, QueueKey(orderId, rowId)),
                      [](const auto& place) { return place.IsFinal(); });
}

Ref<ReceiveOrderPoint> GameplayManager::TryGetReceiveOrderPoint(int id, int rowId) const {
    return FirstWhere(LineOf(_receiveOrderPoints, id), [&](const auto& point) { return point.RowId() == rowId; });
}

std::vector<Ref<ReceiveOrderPoint>> GameplayManager::GetSelfServePoints(const Ref<StallMachine>& machine) const {
    std::vector<Ref<ReceiveOrderPoint>> found;
    for (const auto& [id, points] : _receiveOrderPoints)
        for (const Ref<ReceiveOrderPoint>& point : points)
            if (point->SelfServeSpecificFood() && point->StallMachine() == machine) found.push_back(point);
    return found;
}

Ref<ProcessOrderPoint> GameplayManager::TryGetProcessPoint(int receiveOrderPointId, bool isForProcess) const {
    return FirstWhere(LineOf(_processOrderPoints, receiveOrderPointId),
                      [&](const auto& point) { return isForProcess ? point.CanProcess() : point.CanServeFood(); });
}

Ref<TipPoint> GameplayManager::TryGetTipPoint(int receiveOrderPointId, const vec3& searchCenter) const {
    const auto own = _tipPoints.find(receiveOrderPointId);
    // The id's own tip point wins whatever its distance; searchCenter matters just when the id has
    // none.
    if (own != _tipPoints.end()) return own->second;
    return Nearest(AllTipPoints(), searchCenter, [](const TipPoint&) { return true; });
}

Ref<TipPoint> GameplayManager::TryGetTipPointHaveTip(const vec3& searchCenter) const {
    return Nearest(AllTipPoints(), searchCenter, [](const TipPoint& point) { return point.HaveTip(); });
}

std::vector<Ref<TipPoint>> GameplayManager::AllTipPoints() const {
    std::vector<Ref<TipPoint>> points;
    for (const auto& [id, point] : _tipPoints) points.push_back(point);
    return points;
}

Ref<ReceiveFoodPoint> GameplayManager::TryGetAvailablePointToPlaceFood(const vec3& currentPosition) const {
    // Two passes, so that an empty shelf beats a nearer one that holds food: with an empty shelf
    // at distance 9 and a filled one at 2, the one at 9 is returned.
    const Ref<ReceiveFoodPoint> empty = Nearest(_receiveFoodPoints, currentPosition, [](const ReceiveFoodPoint& shelf) {
        return shelf.FoodPlaceNumber() == 0;
    });
    if (empty) return empty;
    return Nearest(_receiveFoodPoints, currentPosition, [](const ReceiveFoodPoint&) { return true; });
}

Ref<ReceiveFoodPoint> GameplayManager::TryGetAvailableFoodToServe() const {
    return AnyWhere(_receiveFoodPoints, [](const ReceiveFoodPoint& shelf) { return shelf.CanSelectedToServeFood(); });
}

Ref<ThrowToEnemyPoint> GameplayManager::TryGetAvailablePointToAttackZombie(const vec3& currentPosition, bool isRandom,
                                                                           bool shouldHaveZombie) const {
    if (!_map) return nullptr;
    const auto& places = _map->ThrowToEnemyPoints();
    // The big target is work enough, also while the zombies around it are gone.
    const bool anyWillDo = _map->HasStandingTarget() || (_eventOfferMap && !shouldHaveZombie);
    const auto isFree = [&](const ThrowToEnemyPoint& place) {
        return !place.IsSelected && (anyWillDo || place.IsAvailable());
    };
    // Without an event map isRandom is not used, and the answer is null when each suitable place
    // is already selected.
    if (!_eventOfferMap) return Nearest(places, currentPosition, isFree);
    // Here the food is the player's score: guests rather share a place than take it home.
    const Ref<ThrowToEnemyPoint> free = isRandom ? AnyWhere(places, isFree) : Nearest(places, currentPosition, isFree);
    return free ? free : AnyWhere(places, [&](const auto& place) { return anyWillDo || place.IsAvailable(); });
}

Ref<Thrower> GameplayManager::TryGetAvailableThrower() const {
    if (!_map || _map->Throwers().empty()) return nullptr;
    const Ref<Thrower> free = FirstWhere(_map->Throwers(), [](const Thrower& t) { return !t.IsSelected; });
    // When all throwers are selected the first is shared, so the caller may get one that is in
    // use.
    return free ? free : _map->Throwers().front();
}

Ref<Stall> GameplayManager::TryGetStallAvailable(FoodType foodType) const {
    // The first stall with this food decides alone: if it is not available, a later stall with the
    // same food is not tried.
    const Ref<Stall> stall = FirstWhere(_stalls, [&](const Stall& s) { return s.FoodType() == foodType; });
    return stall && stall->IsAvalable() ? stall : nullptr;
}

Ref<Guest> GameplayManager::TryGetAvailbleGuestToProcessOrder() const {
    return FirstWhere(_guests, [](const Guest& guest) { return guest.CanReachToProcess(); });
}

std::vector<std::pair<Ref<GuestOrder>, Ref<Stall>>> GameplayManager::GetPossibleGuestOrderToProduceFood() const {
    std::vector<std::pair<Ref<GuestOrder>, Ref<Stall>>> possible;
    for (const Ref<Guest>& guest : _guests) {
        if (!guest || !guest->Orders() || guest->SelfServed) continue;
        // Nothing is reserved between orders: two waiting orders of one type both come back with
        // the same stall. Taking one pair can therefore make another stale.
        for (const Ref<GuestOrder>& order : guest->Orders())
            if (!order->isProcessing)
                if (const Ref<Stall> stall = TryGetStallAvailable(order->type)) possible.emplace_back(order, stall);
    }
    return possible;
}

// A worker in _leavingWorkers gets no new work, even while he still reports himself available. He
// is compared by address, because the argument is a plain reference.
bool GameplayManager::IsFree(const Character& worker) const {
    return worker.IsAvailable() &&
           std::ranges::none_of(_leavingWorkers, [&](const Ref<Character>& other) { return other.get() == &worker; });
}

Ref<Character> GameplayManager::TryGetAvailableStaffCanOrderOrServeFood() const {
    return FirstWhere(_characters,
                      [&](const Character& worker) { return IsFree(worker) && worker.CanOrderAndServe(); });
}

Ref<Character> GameplayManager::TryGetAvailableStaffCanProduceFood(FoodType foodType) const {
    return FirstWhere(_characters,
                      [&](const Character& worker) { return IsFree(worker) && CanCook(worker, foodType); });
}

Ref<ITarget> GameplayManager::TryGetNearByTakeARestPoint(const Character& staff) const {
    if (_eventOfferMap)
        return Nearest(_eventOfferMap->StaffSpawnPoints(), staff.object().position(),
                       [](const RestPoint& point) { return !point.IsSelected(); });
    if (!_stageContainer) return nullptr;
    Ref<ITarget> best;
    float least = std::numeric_limits<float>::max();
    const auto distanceTo = [&](const engine::Component& point) {
        return glm::distance(point.object().position(), staff.object().position());
    };
    const Ref<Runtime::MainSpawnPoint> main = _stageContainer->MainSpawnPoint();
    // The main spawn point is open just to staff of the main character's type. When it does not
    // qualify, least keeps its maximum, so the nearest matching staff spawn point wins below. At
    // equal distance the main one is kept.
    if (_characterMain && staff.StaffType() == _characterMain->StaffType() && main && !main->IsSelected()) {
        best = main;
        least = distanceTo(*main);
    }
    const Ref<StaffSpawnPoint> spawn = Nearest(
        _stageContainer->StaffSpawnPoints(), staff.object().position(),
        [&](const StaffSpawnPoint& point) { return point.StaffType() == staff.StaffType() && !point.IsSelected(); });
    if (spawn && distanceTo(*spawn) < least) best = spawn;
    return best;
}

bool GameplayManager::IsHaveCharacterNearBy(const Character& current, const vec3& center, float radius) const {
    // The worker himself is left out, or he would be found whenever he stands inside the circle. A
    // distance of exactly radius counts as outside.
    return bool(FirstWhere(_characters, [&](const Character& worker) {
        return &worker != &current && glm::distance(worker.object().position(), center) < radius;
    }));
}

std::vector<Ref<StaffTravelPath>> GameplayManager::TryGetStaffTravelPathsToReachTheStall(int stallId) const {
    // Reads the index that IndexPathsTo fills during SetUpStalls; a stall without an entry gets an
    // empty list.
    return LineOf(_pathsToStallIds, stallId);
}

Ref<StaffTravelPath> GameplayManager::GetTravelGoPath(int goPathIndex) const {
    if (!_map) return nullptr;
    return FirstWhere(_map->StaffTravelPaths(), [&](const StaffTravelPath& path) {
        return path.PathIndex() == goPathIndex && !path.IsBackPath();
    });
}

Ref<StaffTravelPath> GameplayManager::GetTravelBackPath(int goPathIndex) const {
    // The outward path names its counterpart: if path 3 has OppositePathIndex 7, the result is the
    // path with index 7 that is marked as a way back. A null go also covers the missing map, so
    // _map can be dereferenced below.
    const Ref<StaffTravelPath> go = GetTravelGoPath(goPathIndex);
    if (!go) return nullptr;
    return FirstWhere(_map->StaffTravelPaths(), [&](const StaffTravelPath& path) {
        return path.PathIndex() == go->OppositePathIndex() && path.IsBackPath();
    });
}

}  // namespace Runtime
