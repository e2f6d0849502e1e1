/*
 * Registers a worker type whose Initialize, DeInitialize and IsAvailable pass straight on to
 * Character; of its own it describes two further fields after those of the base.
 */
#include "gameplay/actors/ExtraWorker.h"

#include "core/util/FieldLists.h"
#include "gameplay/actors/CharacterParts.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(ExtraWorker);

void ExtraWorker::describe(engine::Fields<ExtraWorker>& f) {
    f.base<Character>();
    FIELD_LIST(ExtraWorker, _animationHolder, _appearEffect)
}

Task<> ExtraWorker::Initialize(Ref<CharacterData> characterData) { return Character::Initialize(characterData); }
void ExtraWorker::DeInitialize() { Character::DeInitialize(); }
bool ExtraWorker::IsAvailable() const { return Character::IsAvailable(); }

}  // namespace Runtime
