#include "characters/CharacterHUD.h"

#include "core/util/FieldLists.h"
#include "engine/graphics/Image.h"

namespace Runtime {

using engine::Ref;

COMPONENT(CharacterHUD);

void CharacterHUD::describe(engine::Fields<CharacterHUD>& f) { FIELD_LIST(CharacterHUD, _container, _bar, _trail) }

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

void CharacterHUD::PlayUpdateHealAnimation() {
    _bar->object().setActive(false);
    _bar->object().setActive(true);
}

}  // namespace Runtime
