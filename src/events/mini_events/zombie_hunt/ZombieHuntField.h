#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "engine/tween/Easing.h"

namespace Runtime {

/// The little scene of a catch: the hunter, the zombie and the bullet between them.
class ZombieHuntField : public engine::Component {
public:
    engine::Task<> SetUp(int zombieId, engine::Token whileOpen);
    void ReturnZombie();
    /// `share` of the whole distance.
    engine::Task<> GetCloser(float share, float seconds, engine::Token token);
    /// Ends when the bullet has landed, and the zombie is stunned or gloats.
    engine::Task<> Shoot(bool hits, engine::Token token);

    static void describe(engine::Fields<ZombieHuntField>& f);

private:
    void ShowBulletFlying(bool isFlying);

    engine::Ref<engine::Object> _hunter, _zombieVisualContainer, _moveContainer;
    engine::Ref<engine::Object> _bulletTransform, _activeBulletGameObject, _inactiveBulletGameObject;
    engine::Ref<engine::Object> _shootTargetTransform, _missTargetTransform;
    engine::Ref<engine::Object> _hitEffect, _missEffect;
    float _maxMoveDistance = 0;
    std::string _shootSfx, _hitSfx, _tauntSfx;
    engine::Easing easeType = engine::Easing::InOutQuad;

    engine::Ref<engine::Object> _zombie;
};

}  // namespace Runtime
