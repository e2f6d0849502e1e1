/*
 * Sets the drawing's two light colours; the last call wins.
 */
#include "engine/render/Daylight.h"

#include "engine/render/Drawing.h"

namespace engine {

COMPONENT(Daylight);

void Daylight::draw(Drawing& drawing) { drawing.setLight(sun, shade); }

}  // namespace engine
