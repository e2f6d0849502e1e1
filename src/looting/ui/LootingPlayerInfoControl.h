#pragma once
#include "engine/scene/Object.h"
#include "engine/tween/TweenAnimation.h"

namespace Runtime {

/// The level of the looting hero: experience flies to its star.
class LootingPlayerInfoControl : public engine::Component {
public:
    const engine::Ref<engine::Object>& ParticleTarget() const { return _starContainer; }
    void TriggerWhenLastParticleFinished() { _bonusAnimation->restart(); }
    void TriggerWhenParticleStop() { _bonusAnimation->restart(); }

    FIELDS(LootingPlayerInfoControl, _starContainer, _bonusAnimation)

private:
    engine::Ref<engine::Object> _starContainer;
    engine::Ref<engine::TweenAnimation> _bonusAnimation;
};

}  // namespace Runtime
