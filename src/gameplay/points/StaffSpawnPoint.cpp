#include "gameplay/points/StaffSpawnPoint.h"

#include "gameplay/actors/Staff.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(StaffSpawnPoint);

Task<Ref<Staff>> StaffSpawnPoint::Initialize() { return {}; }
void StaffSpawnPoint::DeInitialize() { _subscription.dispose(); }

void StaffSpawnPoint::ProcessWhenReach(BaseCharacter& character) {
    if (auto* worker = dynamic_cast<Character*>(&character)) run(worker->ChangeToState(CharacterStateType::Idle));
}

}  // namespace Runtime
