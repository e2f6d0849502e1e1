/*
 * Registers two marker components that carry neither fields nor behaviour.
 */
#include "app/world/TutorialMarks.h"

namespace Runtime {

COMPONENT(TutorialBlock);
COMPONENT(TutorialMask);

}  // namespace Runtime
