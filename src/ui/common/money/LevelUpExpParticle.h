#pragma once
#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"

namespace engine {
class Emitter;
}

namespace Runtime {

class LootingPlayerInfoControl;
class PoolManager;

/// One flight of experience to the level of the looting hero. It gives itself back to the pool.
class LevelUpExpParticle : public engine::Component {
public:
    void InitData(const engine::BigInt& value, engine::vec3 spawnPosition, engine::Ref<LootingPlayerInfoControl> target,
                  engine::Ref<PoolManager> poolManager);
    void OnLastParticleFinished();
    void OnParticleStop();

    static void describe(engine::Fields<LevelUpExpParticle>& f);
    CALLS(LevelUpExpParticle, OnLastParticleFinished, OnParticleStop)

private:
    engine::Ref<engine::Emitter> _particleImage;
    engine::Ref<PoolManager> _poolManager;
    engine::Ref<LootingPlayerInfoControl> _target;
};

}  // namespace Runtime
