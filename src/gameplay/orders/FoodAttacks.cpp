// Guests who use what they bought against the zombies.
#include "gameplay/actors/Guest.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/orders/OrderProcessManager.h"

namespace Runtime {

engine::Task<bool> OrderProcessManager::GoAttacking(engine::Ref<Guest>, engine::Ref<GuestProducedOrder>) {
    co_return false;
}

}  // namespace Runtime
