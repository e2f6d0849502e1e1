#include "characters/CharacterHUD.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/util/FieldLists.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"

namespace Runtime {

using engine::Ref;

COMPONENT(CharacterHUD);
COMPONENT(CharacterTextDamage);

void CharacterHUD::describe(engine::Fields<CharacterHUD>& f) {
    FIELD_LIST(CharacterHUD, _container, _bar, _trail);
    OPTIONAL_LIST(CharacterHUD, _healthBarFlashLight);
}

void CharacterHUD::SetHealthBarVisibility(bool isVisible) { _container->setActive(isVisible); }

void CharacterHUD::UpdateProgress(float currentHealthPercent, bool isDecrease) {
    _trailing.kill();
    _bar->setFill(currentHealthPercent);
    if (!isDecrease) return _trail->setFill(currentHealthPercent);
    const Ref<engine::Image> trail = _trail;
    _trailing = engine::tween([trail] { return trail->fill; }, [trail](float fill) { trail->setFill(fill); },
                              currentHealthPercent, 0.5f)
                    .delay(0.3f)
                    .easing(engine::Easing::OutSine);
}

void CharacterHUD::PlayUpdateDamageAnimationSimple() {
    if (!_healthBarFlashLight) return;
    _healthBarFlashLight->setActive(false);
    _healthBarFlashLight->setActive(true);
}

void CharacterHUD::PlayUpdateHealAnimation() {
    PlayUpdateDamageAnimationSimple();
    _bar->object().setActive(false);
    _bar->object().setActive(true);
}

void CharacterHUD::PlayEffectScroll() {
    _trailing.kill();
    _trail->setFill(0);
    const Ref<engine::Image> bar = _bar;
    bar->setFill(0);
    _trailing = engine::tween([bar] { return bar->fill; }, [bar](float fill) { bar->setFill(fill); }, 1.f, 1.f);
}

void CharacterTextDamage::describe(engine::Fields<CharacterTextDamage>& f) { FIELD_LIST(CharacterTextDamage, _text) }

void CharacterTextDamage::InitData(const std::string& damage) { _text->setText(damage); }

void CharacterTextDamage::FinishedEffect() { Get<PoolManager>().Return(&object()); }

}  // namespace Runtime
