/*
 * Keeps what a walking actor needs on its way: the current animation, the produced order and a
 * queue of way-points. SetMoveTargets fills the queue and takes the first point at once, and each
 * later change takes the next.
 */
#include "gameplay/actors/Walker.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/ids/AssetKeys.h"
#include "core/util/Constants.h"
#include "engine/animation/Animator.h"
#include "gameplay/orders/GuestOrder.h"

namespace Runtime {

using engine::Ref;

void Walker::SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate) {
    // A repeated name returns before the speed is set, so changing only the speed needs
    // forceUpdate.
    if (!forceUpdate && animation == currentAnim) return;
    currentAnim = animation;
    for (const Ref<engine::Animator>& animator : currentAnimators) {
        animator->speed = std::min(animationSpeed, float(Constants::MAX_ANIM_SPEED));
        animator->update(0);
        animator->play(animation, 0);
    }
}

void Walker::SetGuestProduced(Ref<GuestOrder> guestOrder, const engine::BigInt& price, bool perfect, bool divine) {
    SetGuestProduced(engine::make<GuestProducedOrder>(std::move(guestOrder), price, perfect, divine));
}

void Walker::SetGuestProduced(Ref<GuestProducedOrder> producedOrder) { guestProducedOrder = std::move(producedOrder); }

void Walker::SetMoveTargets(const std::vector<engine::vec3>& moveTargets) {
    moveToTargets.assign(moveTargets.begin(), moveTargets.end());
    ChangeToNextMoveTarget();
}

void Walker::ChangeToNextMoveTarget() {
    // With the queue used up, the last way-point stays current.
    if (moveToTargets.empty()) return;
    currentMoveToTarget = moveToTargets.front();
    moveToTargets.pop_front();
}

const engine::vec3& Walker::GetNextMoveTarget() {
    ChangeToNextMoveTarget();
    return currentMoveToTarget;
}

engine::Task<Ref<engine::Object>> Walker::RentCarriedFood(engine::Token token) {
    // Kept to notice whether the order was replaced during the wait for the pool.
    const Ref<GuestProducedOrder> order = guestProducedOrder;
    const Ref<engine::Object> food =
        co_await Get<PoolManager>().Rent(PrefabKeys::GetFood(order->guestOrder->type), true, token);
    if (guestProducedOrder == order && !token.isCancelled()) co_return food;
    // The order has changed or the wait was cancelled, so the food goes back to the pool before
    // Cancelled ends the routine.
    Get<PoolManager>().Return(food);
    throw engine::Cancelled();
}

}  // namespace Runtime
