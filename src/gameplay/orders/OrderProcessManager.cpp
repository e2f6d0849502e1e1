/*
 * Connects the order loop to the message bus and loads the stalls it draws orders from. Initialize
 * stores the stage and then subscribes the handlers, which all rely on that pointer; messages
 * about workers and finished tasks mostly end in UpdateStaffStateAfterTask. SetStageData replaces
 * _stalls and the waiting counts together, for a normal stage or for an event offer. DeInitialize
 * ends the subscriptions.
 */
#include "gameplay/orders/OrderProcessManager.h"

#include "core/bus/WorldMessenger.h"
#include "core/messages/GameplayMessages.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/guests/CarGuest.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallMachine.h"

namespace Runtime {

COMPONENT(OrderProcessManager);

engine::Task<> OrderProcessManager::Initialize(GameplayManager& gameplayManager) {
    _stage = &gameplayManager;
    _isFirstOrderCompleted = _generateTipForTut = false;
    // Without this a second Initialize would leave every handler subscribed twice.
    _subscriptions.dispose();
    // The message type is deduced from the handler's parameter, so a scope and a method are
    // enough.
    const auto on = [this]<class Record>(auto scope, void (OrderProcessManager::*handler)(const Record&)) {
        _subscriptions += WorldMessenger::Subscribe<Record>(
            scope, [this, handler](const Record& message) { (this->*handler)(message); });
    };
    on(GetToPointScope{}, &OrderProcessManager::OnGuestAtOrderPoint);
    on(GetToPointScope{}, &OrderProcessManager::OnCarAtWaitingPoint);
    on(GetToPointScope{}, &OrderProcessManager::OnCarAtFoodPoint);
    on(AvailablePointScope{}, &OrderProcessManager::OnMachineFree);
    on(AvailablePointScope{}, &OrderProcessManager::OnOrderPointFree);
    on(AvailablePointScope{}, &OrderProcessManager::OnCarPlaceFree);
    on(AvailablePointScope{}, &OrderProcessManager::OnQueuePlaceFree);

    const auto dispatch = [this](engine::Ref<Character> staff, bool stays) {
        run(UpdateStaffStateAfterTask(std::move(staff), stays));
    };
    // The flag is inverted: the message says whether to look for a resting place, the parameter
    // whether not to.
    _subscriptions += WorldMessenger::Subscribe<FreeStaffMessage>(
        FinishedProcessScope{},
        [dispatch](const FreeStaffMessage& m) { dispatch(m.Staff, !m.ShouldFindPlaceToTakeRest); });
    _subscriptions += WorldMessenger::Subscribe<CompletePlaceFoodMessage>(
        FinishedProcessScope{}, [dispatch](const CompletePlaceFoodMessage& m) { dispatch(m.Staff, false); });
    _subscriptions += WorldMessenger::Subscribe<FinishedAutoProduceFoodMessage>(
        FinishedProcessScope{}, [dispatch] { dispatch(nullptr, false); });
    _subscriptions +=
        WorldMessenger::Subscribe<NewStaffMessage>(StaffScope{}, [this, dispatch](const NewStaffMessage& m) {
            // The newcomer must be known to the stage before the dispatch, which asks the stage
            // for available staff.
            _stage->AddCharacter(m.Staff, m.Priority);
            dispatch(m.Staff, false);
        });
    _subscriptions += WorldMessenger::Subscribe<FinishedProcessOrderMessage>(
        FinishedProcessScope{}, [this](const FinishedProcessOrderMessage& m) -> engine::Task<> {
            // The orders must exist before the worker is dispatched, so that this same call can
            // find work in them. The guest is the one ProcessStaffToGuestOrder gave the worker.
            FinishedProcessOrderAsync(m.StaffInCharge->Guest(), nullptr);
            return UpdateStaffStateAfterTask(m.StaffInCharge, false);
        });
    _subscriptions += WorldMessenger::Subscribe<CompletedOrderMessage>(
        FinishedProcessScope{}, [this](const CompletedOrderMessage& m) { return OnOrderCompleted(m); });
    return {};
}

void OrderProcessManager::DeInitialize() { _subscriptions.dispose(); }

void OrderProcessManager::SetStageData(std::vector<engine::Ref<Stall>> stalls) {
    _foodsDictionary.clear();
    // Every stall starts at zero, and AdjustPendingFoods ignores stalls without an entry.
    for (const engine::Ref<Stall>& stall : stalls) _foodsDictionary[stall->StallId()] = 0;
    _stalls = std::move(stalls);
}

void OrderProcessManager::SetStageData(const std::vector<engine::Ref<EventOfferStall>>& stalls) {
    _foodsDictionary.clear();
    for (const engine::Ref<EventOfferStall>& stall : stalls) _foodsDictionary[stall->StallId()] = 0;
    // With no normal stalls left, GetRandomStallToOrder draws from the counts alone.
    _stalls.clear();
}

}  // namespace Runtime
