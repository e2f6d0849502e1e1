/*
 * Registers two components that pass a call on as an event.
 */
#include "ui/effects/AnimationRelays.h"

namespace Runtime {

COMPONENT(ShootLoopAnimator);
COMPONENT(UnderSeaPrepareAnimator);

}  // namespace Runtime
