// Pets don't walk yet. Whoever gives these their bodies removes this file.
#include "gameplay/actors/Pet.h"

namespace Runtime {

void Pet::UpdateStateByMainState(bool) {}
bool Pet::SearchAndGoToTipPoint() { return false; }
void Pet::Clean() {}
engine::Task<> Pet::ChangeToState(PetStateType) { return {}; }

}  // namespace Runtime
