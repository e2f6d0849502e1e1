#pragma once
#include "core/time/IUpdateTime.h"
#include "engine/scene/Object.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace engine {
class Animator;
}

namespace Runtime {

class Character;

/// Food that is an animal and walks behind the worker who serves it.
class FoodPetFollower : public engine::Component, public IUpdateTime, public IShouldDeInitialize {
public:
    void Initialize();
    void SetFollowTarget(engine::Ref<Character> target);
    void DeInitialize() override;

    engine::Ref<Character> FollowTarget;

    void UpdateTime(float deltaTime) override;
    static void describe(engine::Fields<FoodPetFollower>& f);

private:
    float _rotateSpeed = 180;  ///< degrees a second
    engine::Ref<engine::Object> visual;
    std::vector<engine::Ref<engine::Animator>> animators;
};

}  // namespace Runtime
