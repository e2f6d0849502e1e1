/*
 * Fits a hired worker into the character system: animation calls, set-up and shutdown go straight
 * on to Character, and the described fields are those of Character plus an equipment holder listed
 * as optional.
 */
#include "gameplay/actors/Staff.h"

#include "characters/CharacterEquipmentHolder.h"
#include "core/util/FieldLists.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(Staff);

void Staff::describe(engine::Fields<Staff>& f) {
    f.base<Character>();
    OPTIONAL_LIST(Staff, _equipmentHolder)
}

void Staff::SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate) {
    Character::SetAnimation(animation, animationSpeed, forceUpdate);
}
Task<> Staff::Initialize(Ref<CharacterData> characterData) { return Character::Initialize(characterData); }
void Staff::DeInitialize() { Character::DeInitialize(); }

}  // namespace Runtime
