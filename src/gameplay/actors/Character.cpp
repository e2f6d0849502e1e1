#include "gameplay/actors/Character.h"

#include "core/util/FieldLists.h"
#include "gameplay/actors/CharacterParts.h"
#include "gameplay/actors/CharacterUI.h"
#include "gameplay/actors/Food.h"
#include "gameplay/actors/Guest.h"
#include "gameplay/orders/GuestOrder.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

void Character::describe(engine::Fields<Character>& f) {
    f.base<BaseCharacter>();
    FIELD_LIST(Character, characterVisual, riderContainer, foodVisualContainer, ui, foodHolder, sleepEffect)
    OPTIONAL_LIST(Character, petFollowTarget)
}

bool Character::IsAvailable() const { return CharacterStateTypeExtensions::IsAvailable(CurrentState()); }
CharacterStateType Character::CurrentState() const { return stateManager->CurrentStateKey(); }
Task<> Character::ChangeToState(CharacterStateType state) {
    return stateManager->TransitionToState(state, LifeTimeToken());
}

Task<> Character::Initialize(Ref<CharacterData> characterData) { return BaseCharacter::Initialize(characterData); }
void Character::DeInitialize() { BaseCharacter::DeInitialize(); }
void Character::UpdateTime(float deltaTime) { stateManager->Update(deltaTime); }

}  // namespace Runtime
