/*
 * Moves the small things around actors. A decorating figure waits a random time after it is
 * enabled and then plays its default animation, unless it is disabled first; a shadow copies its
 * target's place on the ground.
 */
#include "gameplay/actors/CharacterParts.h"

#include "core/util/Constants.h"
#include "engine/animation/Animator.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"

namespace Runtime {

COMPONENT(CharacterRider);
COMPONENT(GuestRider);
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

void CharacterEnvironment::onEnable() {
    // onDisable cancelled the old source; without a new one, a figure enabled again would get a
    // cancelled token.
    _cts = {};
    // The figure is passed as a parameter, not captured, because the lambda object is gone when
    // the coroutine resumes after the delay.
    engine::run([](engine::Ref<CharacterEnvironment> self, engine::Token token) -> engine::Task<> {
        co_await engine::delay(engine::Random::range(self->_delayMin, self->_delayMax), token);
        self->SetAnimation(self->_defaultAnim, self->_animationSpeed);
    }(this, _cts.token()));
}

void CharacterEnvironment::SetAnimation(const std::string& animation, float animationSpeed) {
    _animator->speed = std::min(animationSpeed, float(Constants::MAX_ANIM_SPEED));
    _animator->update(0);
    _animator->play(animation, 0);
}

void CharacterEnvironment::onDisable() { _cts.cancel(); }

void ShadowFollower::onUpdate() {
    const engine::vec3 place = target->position();
    // Height is the shadow's own: with a target at (3, 2, 5) and a shadow at height 0.1, it goes
    // to (3, 0.1, 5).
    object().setPosition({place.x, object().position().y, place.z});
}

}  // namespace Runtime
