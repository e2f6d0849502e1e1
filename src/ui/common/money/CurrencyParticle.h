#pragma once
#include <deque>

#include "core/types/Resources.h"
#include "engine/number/BigInt.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {
class Emitter;
}

namespace Runtime {

class CurrencyParticleTarget;
class PoolManager;

/// One flight of currency icons to their counter. The amount is split over them, so that the counter climbs as they
/// land. It gives itself back to the pool.
class CurrencyParticle : public engine::Component {
public:
    /// From a place within its parent. `maxParticle` below 1 takes the template's number. With `notChangeTargetValue`
    /// the icons carry nothing.
    engine::Task<> InitData(engine::BigInt value, MoneyType moneyType, engine::Ref<CurrencyParticleTarget> target,
                            engine::vec3 spawnPosition, engine::Ref<PoolManager> poolManager, int32_t maxParticle,
                            bool notChangeTargetValue);
    /// The shares of an amount, which add up to it: one for each particle.
    static std::deque<engine::BigInt> Split(const engine::BigInt& value, int32_t maxParticle);

    void LandAtOnce();
    void OnAnyParticleFinished();
    void OnLastParticleFinished();
    void OnParticleStop();

    static void describe(engine::Fields<CurrencyParticle>& f);
    CALLS(CurrencyParticle, OnAnyParticleFinished, OnLastParticleFinished, OnParticleStop)

private:
    engine::Ref<engine::Emitter> _particleImage;
    int32_t _maxParticle = 10;
    float _maxTime = 1;  ///< seconds
    float _timeStep = 0.1f;
    engine::Ref<CurrencyParticleTarget> _target;
    engine::Ref<PoolManager> _poolManager;
    std::deque<engine::BigInt> _particleValue;
};

}  // namespace Runtime
