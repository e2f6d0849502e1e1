/*
 * Mirrors its object on enabling when the language reads from the right.
 */
#include "engine/ui/PointsForward.h"

#include "engine/localize/Strings.h"

namespace engine {

COMPONENT(PointsForward);

void PointsForward::onEnable() { object().setLocalScale(vec3(readsFromRight() ? -1 : 1, 1, 1)); }

}  // namespace engine
