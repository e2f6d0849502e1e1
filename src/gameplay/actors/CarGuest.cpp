#include "gameplay/actors/CarGuest.h"

namespace Runtime {

using engine::Task;

COMPONENT(CarGuest);

Task<> CarGuest::SetupStates() { return {}; }

}  // namespace Runtime
