/*
 * A worker that names itself as the main character and leaves its life, animations and state
 * changes to Character. Its pet targets answer true to whichever pet reaches them.
 */
#include "gameplay/actors/CharacterMain.h"

#include "characters/CharacterEquipmentHolder.h"
#include "core/util/FieldLists.h"
#include "gameplay/actors/Pet.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(CharacterMain);
COMPONENT(CharacterMainPetTarget);

void CharacterMain::describe(engine::Fields<CharacterMain>& f) {
    f.base<Character>();
    FIELD_LIST(CharacterMain, checkMask, _petTargets)
    OPTIONAL_LIST(CharacterMain, _equipmentHolder)
}

// The method is const but hands out a reference through which the actor can be changed, hence the
// cast.
Ref<BaseCharacter> CharacterMain::Main() const { return const_cast<CharacterMain*>(this); }
void CharacterMain::SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate) {
    Character::SetAnimation(animation, animationSpeed, forceUpdate);
}
Task<> CharacterMain::Initialize(Ref<CharacterData> characterData) { return Character::Initialize(characterData); }
void CharacterMain::DeInitialize() { Character::DeInitialize(); }
Task<> CharacterMain::ChangeToState(CharacterStateType state) { return Character::ChangeToState(state); }
Task<> CharacterMain::UpdateAfterInitStaffs() { return {}; }

bool CharacterMainPetTarget::ProcessWhenReach(Pet&) { return true; }

}  // namespace Runtime
