#include "characters/CharacterEquipmentHolder.h"

#include "core/util/FieldLists.h"
#include "engine/animation/Animator.h"

namespace Runtime {

COMPONENT(CharacterEquipmentHolder);

void CharacterEquipmentHolder::describe(engine::Fields<CharacterEquipmentHolder>& f){
    OPTIONAL_LIST(CharacterEquipmentHolder, animator)}

engine::Task<> CharacterEquipmentHolder::Initialize(int, bool) {
    _isInitialized = true;
    return {};
}

engine::Task<> CharacterEquipmentHolder::Equip(CostumePositionType, int, bool) { return {}; }

void CharacterEquipmentHolder::SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate) {
    if (!animator) return;
    animator->speed = std::min(animationSpeed, 6.f);
    if (!forceUpdate && animation == currentAnim) return;
    currentAnim = animation;
    animator->update(0);
    animator->play(animation);
}

}  // namespace Runtime
