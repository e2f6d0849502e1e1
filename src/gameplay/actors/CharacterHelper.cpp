/*
 * Adds a second condition to a worker's being free: besides a free state, the _isInTime flag must
 * be set. The start and end of its life are left to Character.
 */
#include "gameplay/actors/CharacterHelper.h"

#include "core/util/FieldLists.h"
#include "engine/physics/BoxCollider.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(CharacterHelper);

void CharacterHelper::describe(engine::Fields<CharacterHelper>& f) {
    f.base<Character>();
    FIELD_LIST(CharacterHelper, _collider, _warning, _warningAura)
}

Task<> CharacterHelper::Initialize(Ref<CharacterData> characterData) { return Character::Initialize(characterData); }
void CharacterHelper::DeInitialize() { Character::DeInitialize(); }
// The state is asked first, so this needs Initialize to have run even when the flag is false.
bool CharacterHelper::IsAvailable() const { return Character::IsAvailable() && _isInTime; }
void CharacterHelper::SetupInviteHelperWhenAvailableToInvite() {}
void CharacterHelper::SetupInviteHelperWhenWaitingToAvailable() {}
void CharacterHelper::SetupInviteHelperWhenInInviteDuration() {}
void CharacterHelper::SetupInviteHelperWhenInExtendDuration() {}
void CharacterHelper::SetupInviteHelperWhenInAskForExtendDuration() {}
void CharacterHelper::Click() {}

}  // namespace Runtime
