/*
 * Defines the order's constructor and destructor here, where Guest is a complete type; the header
 * only forward-declares it.
 */
#include "gameplay/orders/GuestOrder.h"

#include "gameplay/actors/guests/Guest.h"

namespace Runtime {

GuestOrder::GuestOrder(FoodType type, int stallId, engine::Ref<Guest> guest, bool isGolden)
    : guest(std::move(guest)), type(type), stallId(stallId), isGolden(isGolden) {}
GuestOrder::~GuestOrder() = default;

}  // namespace Runtime
