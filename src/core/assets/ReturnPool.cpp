/*
 * Sends objects back to their pool through `PoolManager`, which finds the pool by the object's
 * name. The base starts a timer whenever its object is enabled and asks the subclass for the delay
 * at that moment. `ReturnPoolByOther` has no timer and returns the object it is given.
 */
#include "core/assets/ReturnPool.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "engine/render/Particles.h"

namespace Runtime {

COMPONENT(AutoReturnPool);
COMPONENT(ReturnPoolAfterDuration);
COMPONENT(ReturnPoolByOther);

namespace {

// Climbs from `part` to `top` and wants every object on the way switched on, without asking `top`
// itself. `part` must be `top` or lie below it, or the climb runs out of parents.
bool IsSwitchedOn(const engine::Object& part, const engine::Object& top) {
    return &part == &top || (part.active() && IsSwitchedOn(*part.parent(), top));
}

}  // namespace

void ReturnPool::onEnable() {
    // The delay is read once here; changing the fields afterwards has no effect until the next
    // enabling.
    callLater(ReturnDelayTime(), [this] { InvokeReturnPool(); });
}

void ReturnPool::InvokeReturnPool() { Get<PoolManager>().Return(&object()); }

float AutoReturnPool::ReturnDelayTime() const {
    float delay = returnDelayTime;
    if (!isReturnByParticleTime) return delay;
    // While this object is being enabled, its children don't count as active in the scene yet.
    for (const engine::Ref<engine::Particles>& particles : object().findAllBelow<engine::Particles>(true)) {
        // Effects that are switched off, by themselves or by a parent below this object, don't
        // count.
        if (!IsSwitchedOn(particles->object(), object())) continue;
        const float longest = particles->startLifetime.high;
        if (longest > delay) delay = longest / particles->simulationSpeed;
    }
    return delay;
}

void ReturnPoolByOther::ReturnPool(engine::Ref<engine::Object> go) { Get<PoolManager>().Return(go); }

}  // namespace Runtime
