/*
 * Makes an arriving worker idle; the place stays selected until UnSelect, so nobody else should be
 * sent there.
 */
#include "gameplay/points/RestPoint.h"

#include "gameplay/actors/Character.h"
#include "gameplay/points/MainSpawnPoint.h"

namespace Runtime {

COMPONENT(MainSpawnPoint);

void RestPoint::ProcessWhenReach(BaseCharacter& character) {
    if (auto* worker = dynamic_cast<Character*>(&character)) run(worker->ChangeToState(CharacterStateType::Idle));
}

}  // namespace Runtime
