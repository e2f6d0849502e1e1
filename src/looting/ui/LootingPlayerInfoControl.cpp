#include "looting/ui/LootingPlayerInfoControl.h"

namespace Runtime {

COMPONENT(LootingPlayerInfoControl);

}  // namespace Runtime
