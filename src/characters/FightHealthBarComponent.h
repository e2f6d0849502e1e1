#pragma once
#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

namespace engine {
class Image;
}

namespace Runtime {

/// A health bar that shows a loss at once, and behind it a second one that follows a moment later.
class FightHealthBarComponent : public engine::Component {
public:
    void UpdateHealth(float healthAmount, bool isDecrease);  ///< 0 to 1
    void PlayEffectScroll();                                 ///< fills from empty to full

    static void describe(engine::Fields<FightHealthBarComponent>& f);

private:
    engine::Ref<engine::Image> _healthBarSlider, _followHealthSlider;
    float _timeToFollow = 0.5f, _delayToFollow = 0.3f;
    engine::Easing _easeType = engine::Easing::OutSine;
    engine::Tween _moving;
};

}  // namespace Runtime
