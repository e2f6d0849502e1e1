/*
 * Makes the two relays for clip events known to the engine.
 */
#include "looting/fighters/ClipEvents.h"

namespace Runtime::Looting {

COMPONENT(CharacterBridgeAnimationEvent);
COMPONENT(PetAnimationHolder);

}  // namespace Runtime::Looting
