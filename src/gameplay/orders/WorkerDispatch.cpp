// Who goes where next: workers after a task, guests when a place ahead of them is free.
#include "core/Get.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/guests/CarGuest.h"
#include "gameplay/actors/guests/GuestVehicles.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/ReceiveFoodPoint.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/points/WaitingPoints.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using enum GuestStateType;

// Settles the worker who has just finished, if there is one, then hands out work in a fixed order:
// one guest to take an order from, one shelf of food to serve, then cooking for every order that
// can be started. An event offer has its own routine instead.
Task<> OrderProcessManager::UpdateStaffStateAfterTask(Ref<Character> staff, bool shouldNotFindPlace) {
    // Taken before the first co_await, because the stage may end while this coroutine is
    // suspended. The token is tested after the waits, before the stage is used again.
    const engine::Token stage = _stage->StageToken();
    if (staff) {
        // The worker leaves the state of its last task before work is looked for. With no resting
        // place found or wanted, it idles where it is.
        const Ref<ITarget> rest = shouldNotFindPlace ? nullptr : _stage->TryGetNearByTakeARestPoint(*staff);
        if (rest) staff->SetTarget(rest);
        co_await staff->ChangeToState(rest ? CharacterStateType::WalkToIdle : CharacterStateType::Idle);
        if (stage.isCancelled()) co_return;
    }
    if (_stage->IsInEventOffer()) co_return ServeGuestOrderInEventOffer();
    if (const Ref<Guest> guest = _stage->TryGetAvailbleGuestToProcessOrder())
        if (const Ref<Character> worker = _stage->TryGetAvailableStaffCanOrderOrServeFood())
            co_await ProcessStaffToGuestOrder(guest, worker);
    if (stage.isCancelled()) co_return;
    if (const Ref<ReceiveFoodPoint> shelf = _stage->TryGetAvailableFoodToServe())
        if (const Ref<Character> worker = _stage->TryGetAvailableStaffCanOrderOrServeFood()) {
            worker->SetTarget(shelf);
            co_await worker->ChangeToState(CharacterStateType::WalkToReceiveFood);
        }
    if (!stage.isCancelled()) ProduceGuestOrders();
}

// Without a counter for the guest's line nothing is changed, so the guest can be tried again at a
// later dispatch.
Task<> OrderProcessManager::ProcessStaffToGuestOrder(Ref<Guest> guest, Ref<Character> worker) {
    const Ref<ProcessOrderPoint> counter = _stage->TryGetProcessPoint(guest->ReceiveOrderId(), true);
    if (!counter) co_return;
    // The worker carries the guest along: when the order is taken, the handler of
    // FinishedProcessOrderMessage reads the guest back from the worker.
    worker->SetGuest(guest);
    StaffTravelPath::SendTo(*worker, counter);
    co_await worker->ChangeToState(CharacterStateType::WalkToProcessOrder);
}

// Sends at most one worker to collect tips, if the pack was bought, and then spends the available
// workers on orders that nobody is handling yet.
void OrderProcessManager::ServeGuestOrderInEventOffer() {
    const bool collectsTips =
        Get<SaveLoadManager>().PlayerEventOfferOperation->IsBoughtIAPPackage(IAPProductId::EventOfferAutomatePack);
    const auto isCollecting = [](const Ref<Character>& worker) {
        return worker->CurrentState() == CharacterStateType::WalkToCollectTip;
    };
    // A worker already on the way to a tip blocks another, so tips never take up a second worker
    // at the same time.
    if (collectsTips && std::ranges::none_of(_stage->CurrentCharacters(), isCollecting))
        if (const Ref<TipPoint> tip = _stage->TryGetTipPointHaveTip(object().position())) {
            const Ref<ProcessOrderPoint> counter = _stage->TryGetProcessPoint(tip->Id(), false);
            // A worker is asked for only once the counter is known.
            if (const Ref<Character> worker = counter ? _stage->TryGetAvailableStaffCanOrderOrServeFood() : nullptr) {
                worker->SetTarget(counter);
                run(worker->ChangeToState(CharacterStateType::WalkToCollectTip));
            }
        }

    // Walks over a copy, since the state changes started below may alter the stage's own list
    // during the loop.
    for (const Ref<Guest>& guest : std::vector(_stage->CurrentGuests())) {
        if (!guest->Orders() || guest->SelfServed) continue;
        for (const Ref<GuestOrder>& order : guest->Orders()) {
            const Ref<EventOfferStall> stall = _stage->TryGetEventOfferStall(order->stallId);
            // Skips just this order, because another order of the same guest may belong to a stall
            // that is ready.
            if (order->isProcessing || !stall || !stall->CanSelectdToServeFood()) continue;
            const Ref<Character> worker = _stage->TryGetAvailableStaffCanOrderOrServeFood();
            // The request doesn't depend on the order, so if no worker is available for this one,
            // the rest needn't be tried.
            if (!worker) return;
            worker->SetGuestOrder(order);
            stall->ForceSelected();
            SendToFetch(*worker, stall, stall->StallId());
            run(worker->ChangeToState(CharacterStateType::WalkToReceiveFoodAtStall));
        }
    }
}

// The car just waits here. OnCarPlaceFree moves it when the place ahead is free.
void OrderProcessManager::OnCarAtWaitingPoint(const CarGetToWaitingPoint& message) {
    run(message.Guest->ChangeToState(IdleWaitToMoveCarNextWaitingPoint));
}

void OrderProcessManager::OnCarAtFoodPoint(const CarGetToReceiveFoodPoint& message) {
    // The lambda captures nothing and takes its references as parameters, because parameters are
    // copied into the coroutine, while captures would vanish with the temporary lambda at the
    // first suspension. The message isn't used after the call either.
    run([](Ref<OrderProcessManager> self, Ref<CarGuest> car) -> Task<> {
        // Must be finished before the dispatch, which looks for food to serve to waiting guests.
        co_await car->ChangeToState(IdleForReceiveFood);
        co_await self->UpdateStaffStateAfterTask(nullptr, false);
    }(this, message.Guest));
}

// The target is set before the state, as everywhere in this class, so the walk starts with the
// right destination.
void OrderProcessManager::MoveCar(const Ref<CarGuest>& car, const Ref<CarWaitingPoint>& place) {
    car->SetTarget(place);
    run(car->ChangeToState(place->IsFinal() ? WalkToReceiveFoodPoint : WalkToNextCarWaitingPoint));
}

// Cars move up one place at a time, and a lower index is further back. If place 2 becomes free,
// the car at place 1 moves there; if the lowest unlocked place does, the car comes from the order
// point in row 0.
void OrderProcessManager::OnCarPlaceFree(const AvailableCarWaitingPointMessage& message) {
    const Ref<CarWaitingPoint> place = message.Point;
    const int line = place->OrderId();
    if (!_stage->IsTheLowestCarWaitingPointIndexUnlocked(line, place->PointIndex())) {
        const Ref<CarWaitingPoint> behind = _stage->TryGetCarWaitingPoint(line, place->PointIndex() - 1, false, true);
        if (!behind || !behind->SelectedGuest()) return;
        MoveCar(behind->SelectedGuest(), place);
        // Cleaned last, for the car is read from this place just above.
        behind->Clean();
        return;
    }
    const Ref<ReceiveOrderPoint> point = _stage->TryGetReceiveOrderPoint(line, 0);
    if (!point) return;
    // Null both for an empty point and for a guest who isn't in a car.
    const Ref<CarGuest> car = point->SelectedGuest().as<CarGuest>();
    if (!car && !point->IsAvailable()) return;  // kept for one that is still to come
    if (car) {
        // A car that hasn't ordered yet stays at the point. FinishedProcessOrderAsync looks for a
        // place for it once the order is taken.
        const GuestStateType state = car->CurrentState();
        if (state == IdleForOrder || state == WalkToOrder || state == WalkForwardWhenIdleForOrder) return;
        MoveCar(car, place);
    }
    point->Clean(true);
}

// Moves the guest from the place behind, with an index one lower, into the free one. The lowest
// unlocked place has none behind it, so there a new guest is spawned for the order point of this
// line and row.
void OrderProcessManager::OnQueuePlaceFree(const AvailableWaitingReceiveOrderPointMessage& message) {
    const Ref<WaitingReceiveOrderPoint> place = message.Point;
    const int line = place->OrderId(), row = place->RowOrderId();
    const Ref<WaitingReceiveOrderPoint> behind =
        _stage->IsTheLowestWaitingReceiveOrderPointIndexUnlocked(line, row, place->PointIndex())
            ? nullptr
            : _stage->TryGetWaitingReceiveOrderPoint(line, row, place->PointIndex() - 1, false, true);
    const Ref<Guest> guest = behind ? behind->SelectedGuest() : nullptr;
    // Also when the one behind is still to come, or the line has just opened: a gap would never close.
    if (!guest || !place->IsAvailable()) {
        if (const Ref<ReceiveOrderPoint> point = _stage->TryGetReceiveOrderPoint(line, row))
            run(_stage->SpawnGuest(point));
        return;
    }
    guest->SetTarget(place);
    run(guest->ChangeToState(WalkToWaitingOrder));
    // Cleaned only after its guest has been given the new place.
    behind->Clean();
}

// Fills a free order point from the nearest source: first the guest one row behind, then the last
// place of the queue, then a group or container guest tied to the point, and finally a new guest.
// Row 0, for example, is filled from row 1.
void OrderProcessManager::OnOrderPointFree(const AvailableReceiveOrderPointMessage& message) {
    const Ref<ReceiveOrderPoint> point = message.Point;
    const Ref<ReceiveOrderPoint> behind = point->ShouldNotCausePreviousMove()
                                              ? nullptr
                                              : _stage->TryGetReceiveOrderPoint(point->Id(), point->RowId() + 1);
    // One that has all its food is about to leave, even if it still stands there.
    if (behind && behind->SelectedGuest() && std::ranges::count(_stage->CurrentGuests(), behind->SelectedGuest())) {
        StepForward(behind, point);
        return;
    }
    const Ref<WaitingReceiveOrderPoint> queue = _stage->TryGetFinalWaitingOrderPoint(point->Id(), point->RowId());
    if (queue && queue->SelectedGuest()) {
        // Kept in a local because the place is cleaned before the guest is used for the last time.
        const Ref<Guest> guest = queue->SelectedGuest();
        guest->SetTarget(point);
        queue->Clean();
        run(guest->ChangeToState(WalkToOrder));
    } else if (point->IsUsedByGroupGuest()) {
        run(point->GroupGuest()->StartMove());
    } else if (point->IsUsedContainerGuest()) {
        run(point->ContainerGuest()->StartMove());
    } else {
        // Reached only when nobody is waiting behind or in the queue and the point belongs to no
        // group or container.
        run(_stage->SpawnGuest(point));
    }
}

// Moves a guest one row ahead without losing its progress: one who still has to order keeps
// ordering, and one who has ordered keeps waiting for food. In any other state the guest stays,
// and neither point is changed.
void OrderProcessManager::StepForward(const Ref<ReceiveOrderPoint>& from, const Ref<ReceiveOrderPoint>& to) {
    const Ref<Guest> guest = from->SelectedGuest();
    GuestStateType next;
    switch (guest->CurrentState()) {
        case IdleForOrder:
        case WalkForwardWhenIdleForOrder:
            next = WalkForwardWhenIdleForOrder;
            break;
        case IdleForReceiveFood:
        case WalkForwardWhenIdleForReceiveFood:
            next = WalkForwardWhenIdleForReceiveFood;
            break;
        case WalkToOrder:
            // Still on the way, so the state stays the same and only the target changes.
            next = WalkToOrder;
            break;
        default:
            return;
    }
    guest->SetTarget(to);
    // The guest and its next state were read beforehand, so cleaning the old point can't affect
    // them.
    from->Clean(true);
    run(guest->ChangeToState(next));
}

}  // namespace Runtime
