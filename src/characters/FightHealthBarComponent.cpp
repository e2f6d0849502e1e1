/*
 * Drives two fills, one in front that jumps to the new health and one behind that catches up. Both
 * the catching up and the filling from empty use the one tween _moving, so starting either ends
 * the other.
 */
#include "characters/FightHealthBarComponent.h"

#include "engine/graphics/Image.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"

namespace Runtime {

COMPONENT(FightHealthBarComponent);

namespace {

engine::Tween TweenBar(const engine::Ref<engine::Image>& bar, float to, float seconds) {
    return engine::tween(bar, &engine::Image::fill, &engine::Image::setFill, to, seconds);
}

}  // namespace

void FightHealthBarComponent::describe(engine::Fields<FightHealthBarComponent>& f) {
    FIELD_LIST(FightHealthBarComponent, _healthBarSlider, _followHealthSlider, _timeToFollow, _delayToFollow, _easeType)
}

void FightHealthBarComponent::UpdateHealth(float healthAmount, bool isDecrease) {
    _moving.kill();
    _healthBarSlider->setFill(healthAmount);
    // Only a loss is followed slowly. From 0.8 to 0.5 the front bar jumps to 0.5, while this one
    // by default waits 0.3 seconds and then takes 0.5 seconds to get there.
    if (!isDecrease || _followHealthSlider->fill() < healthAmount) return _followHealthSlider->setFill(healthAmount);
    _moving = TweenBar(_followHealthSlider, healthAmount, _timeToFollow).delay(_delayToFollow).easing(_easeType);
}

void FightHealthBarComponent::PlayEffectScroll() {
    UpdateHealth(0, false);
    _moving = TweenBar(_healthBarSlider, 1, 1).easing(engine::Easing::OutSine).onComplete([this] {
        _followHealthSlider->setFill(1);
        engine::punchScale(&object(), engine::vec3(0.5f), 0.3f);
    });
}

}  // namespace Runtime
