/*
 * Paints a sprite into a list of quads once, then hands that list to each drawing that sees it,
 * with a matrix that turns it like the camera.
 */
#include "engine/render/Billboard.h"

#include "engine/camera/Camera.h"
#include "engine/render/Drawing.h"

namespace engine {

COMPONENT(Billboard);

namespace {

constexpr float Pixels = 128;  // in which the sprite is laid out

}  // namespace

void Billboard::setSprite(Ref<Sprite> sprite) {
    sprite_ = std::move(sprite);
    // Makes the next visible draw paint the list anew under a new version.
    version_ = 0;
}

void Billboard::draw(Drawing& drawing) {
    static uint64_t versions = uint64_t(1) << 40;  // far from those of canvases
    const vec3 place = object().position();
    const float width = size * object().worldScale().x;
    if (!sprite_ || !drawing.sees(place, width)) return;
    if (version_ == 0) {
        version_ = ++versions;
        list_.clear();
        std::vector<Quad> quads;
        sprite_->paint(quads, vec2(-Pixels / 2), vec2(Pixels / 2), Colour());
        for (const Quad& quad : quads) list_.add(quad);
    }
    mat4 toWorld = glm::mat4_cast(drawing.camera().object().rotation());
    // From layout pixels to world units: a width of 0.64 gives 0.005 per pixel. The square is laid
    // out around 0, so the object's position is its middle.
    toWorld[0] *= width / Pixels;
    toWorld[1] *= width / Pixels;
    toWorld[3] = vec4(place, 1);
    drawing.add({&list_, version_, toWorld});
}

}  // namespace engine
