#include "gameplay/objects/CharacterGoOnPath.h"

namespace Runtime {

COMPONENT(CharacterGoOnPath);

}  // namespace Runtime
