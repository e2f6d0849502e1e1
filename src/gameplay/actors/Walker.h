#pragma once
#include <deque>
#include <vector>

#include "core/time/IUpdateTime.h"
#include "engine/number/BigInt.h"
#include "engine/task/Task.h"
#include "gameplay/actors/ITarget.h"

namespace engine {
class Animator;
}

namespace Runtime {

class GuestOrder;
class GuestProducedOrder;

/// What people and pets have in common: a model that turns and is animated, a way to a target, food to bring there.
class Walker : public engine::Component, public IUpdateTime {
public:
    /// The same animation goes on unless forced.
    virtual void SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate = false);
    void SetGuestProduced(engine::Ref<GuestOrder> guestOrder, const engine::BigInt& price, bool perfect, bool divine);
    void SetGuestProduced(engine::Ref<GuestProducedOrder> producedOrder);

    // The way: a queue of points and the one walked to now.
    void SetMoveTargets(const std::vector<engine::vec3>& moveTargets);
    void ChangeToNextMoveTarget();  ///< the last one stays
    const engine::vec3& GetNextMoveTarget();
    const engine::vec3& CurrentMoveToTarget() const { return currentMoveToTarget; }
    bool HasNextMoveTarget() const { return !moveToTargets.empty(); }

    const engine::Ref<ITarget>& Target() const { return target; }
    const engine::Ref<GuestProducedOrder>& ProducedOrder() const { return guestProducedOrder; }
    engine::Object& Visual() const { return *_visual; }  ///< the part that turns
    engine::Token LifeTimeToken() const { return lifeTimeCancellationTokenSource.token(); }

    float moveSpeed = 0;  ///< world units a second

protected:
    /// The model of the food that it brings. Ends as cancelled when it has another task by then.
    engine::Task<engine::Ref<engine::Object>> RentCarriedFood(engine::Token token);

    engine::Ref<engine::Object> _visual;
    engine::Ref<ITarget> target;
    engine::Ref<GuestProducedOrder> guestProducedOrder;
    std::deque<engine::vec3> moveToTargets;
    engine::vec3 currentMoveToTarget{0};
    std::string currentAnim;
    std::vector<engine::Ref<engine::Animator>> currentAnimators;  ///< with those of what it rides
    engine::CancelSource lifeTimeCancellationTokenSource;
};

}  // namespace Runtime
