#include "ui/rewards/FlyIconManager.h"

namespace Runtime {

COMPONENT(FlyIconManager);

}  // namespace Runtime
