#include "gameplay/actors/CharacterParts.h"

#include "core/util/FieldLists.h"
#include "engine/animation/Animator.h"

namespace Runtime {

COMPONENT(CharacterRider);
COMPONENT(CharacterEnvironment);
COMPONENT(AnimationHolder);
COMPONENT(ShadowFollower);
COMPONENT(SleepEffect);

void CharacterRider::describe(engine::Fields<CharacterRider>& f) {
    FIELD_LIST(CharacterRider, visualCharacterTransform, visualFoodTransform, animators)
}

void CharacterEnvironment::describe(engine::Fields<CharacterEnvironment>& f) {
    FIELD_LIST(CharacterEnvironment, _animator, _defaultAnim, _animationSpeed, _delayMin, _delayMax)
}

void CharacterEnvironment::onEnable() {}
void CharacterEnvironment::onDisable() { _cts.cancel(); }

void ShadowFollower::onUpdate() {
    const engine::vec3 place = target->position();
    object().setPosition({place.x, object().position().y, place.z});
}

}  // namespace Runtime
