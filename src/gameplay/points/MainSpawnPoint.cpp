/*
 * Puts a worker that arrives at this point into Idle and ignores other kinds of character.
 */
#include "gameplay/points/MainSpawnPoint.h"

#include "gameplay/actors/Character.h"

namespace Runtime {

COMPONENT(MainSpawnPoint);

void MainSpawnPoint::ProcessWhenReach(BaseCharacter& character) {
    if (auto* worker = dynamic_cast<Character*>(&character)) run(worker->ChangeToState(CharacterStateType::Idle));
}

}  // namespace Runtime
