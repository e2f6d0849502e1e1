/*
 * Hands the drawing one flat spot whose two half axes follow the object's turn and scale, while
 * `height` is added in world units, whatever the scale.
 */
#include "engine/render/Shadow.h"

#include "engine/render/Drawing.h"

namespace engine {

COMPONENT(Shadow);

void Shadow::draw(Drawing& drawing) {
    const mat4& world = object().worldMatrix();
    const vec3 centre = vec3(world[3]) + vec3(0, height, 0);
    const vec2 half = size * 0.5f;
    if (!drawing.sees(centre, glm::length(half) * glm::length(vec3(world[0])))) return;
    drawing.add(ShadowSpot{centre, vec2(world[0].x, world[0].z) * half.x, vec2(world[2].x, world[2].z) * half.y, round,
                           strength});
}

}  // namespace engine
