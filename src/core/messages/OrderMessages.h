#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"

namespace Runtime {

class CarGuest;
class CarWaitingPoint;
class Character;
class Guest;
class GuestProducedOrder;
class Pet;
class ReceiveOrderPoint;
class StallMachine;
class WaitingReceiveOrderPoint;

// On FinishedProcessScope.

/// Staff finished processing an order.
struct FinishedProcessOrderMessage {
    engine::Ref<Character> StaffInCharge;
};

/// A staff member is free (ShouldFindPlaceToTakeRest: whether it looks for a place to rest).
struct FreeStaffMessage {
    engine::Ref<Character> Staff;
    bool ShouldFindPlaceToTakeRest = false;
};

/// A guest's order was completed by Staff or, when DeliveredByPet, by Pet.
struct CompletedOrderMessage {
    engine::Ref<Runtime::GuestProducedOrder> GuestProducedOrder;
    engine::Ref<Character> Staff;
    engine::Ref<Runtime::Pet> Pet;
    bool DeliveredByPet = false;
};

/// An automated event-offer stall produced food.
struct FinishedAutoProduceFoodMessage {
    int32_t StallId = 0;
};

/// Staff placed food at a pick-up point.
struct CompletePlaceFoodMessage {
    engine::Ref<Character> Staff;
};

/// The first order was processed.
struct FinishedProcessFirstOrderMessage {};

/// The first order was finished.
struct FinishedFirstOrderMessage {};

// On AvailablePointScope.

/// A stall machine became free (IsFromFinished after finishing work).
struct AvailableStallMachinePointMessage {
    engine::Ref<StallMachine> Machine;
    bool IsFromFinished = false;
};

/// An order point became free.
struct AvailableReceiveOrderPointMessage {
    engine::Ref<ReceiveOrderPoint> Point;
};

/// A car waiting point became free.
struct AvailableCarWaitingPointMessage {
    engine::Ref<CarWaitingPoint> Point;
};

/// A queue point before an order point became free.
struct AvailableWaitingReceiveOrderPointMessage {
    engine::Ref<WaitingReceiveOrderPoint> Point;
};

// On GetToPointScope.

/// Guests reached the waiting point of order point Point.
struct GuestGetToOrderWaitingPoint {
    engine::Ref<ReceiveOrderPoint> Point;
    std::vector<engine::Ref<Guest>> Guests;
};

/// A car guest reached the food pick-up point.
struct CarGetToReceiveFoodPoint {
    engine::Ref<CarWaitingPoint> WaitingPoint;
    engine::Ref<CarGuest> Guest;
};

/// A car guest reached a waiting point.
struct CarGetToWaitingPoint {
    engine::Ref<CarWaitingPoint> WaitingPoint;
    engine::Ref<CarGuest> Guest;
};

}  // namespace Runtime
