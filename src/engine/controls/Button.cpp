/*
 * Applies the COMPONENT macro to Button, whose own code is in the header.
 */
#include "engine/controls/Button.h"

namespace engine {
COMPONENT(Button);
}
