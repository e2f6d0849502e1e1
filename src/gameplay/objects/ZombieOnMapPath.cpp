#include "gameplay/objects/ZombieOnMapPath.h"

namespace Runtime {

COMPONENT(ZombieOnMapPath);

engine::Task<> ZombieOnMapPath::Initialize(const DefaultConfigItem&) { return {}; }
void ZombieOnMapPath::DeInitialize() {}

}  // namespace Runtime
