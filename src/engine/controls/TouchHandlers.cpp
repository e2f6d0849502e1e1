/*
 * Registers the component whose pointer-down actions are defined in the header.
 */
#include "engine/controls/TouchHandlers.h"

namespace engine {
COMPONENT(TouchHandlers);
}
