/*
 * Draws each camera's view of the world. The shared Drawing is restarted for every camera, filled
 * by the renderers whose layer that camera sees, and then worked off in four passes: meshes,
 * shadow spots, ribbons and standing pictures. Meshes go first, with depth writing on, so that the
 * later, blended passes can be hidden behind them. A camera and its overlays form a stack over one
 * target, which must be in use before the stack is drawn.
 */
#include "engine/render/WorldRenderer.h"

#include "engine/camera/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/gl/Window.h"
#include "engine/render/Renderer.h"

namespace engine {
namespace {

// Light is computed at the corners: enough for small round bodies, and cheap without a graphics card.
const char* const MeshVertexShader = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec4 row0;
layout(location = 4) in vec4 row1;
layout(location = 5) in vec4 row2;
layout(location = 6) in vec4 cover;
layout(location = 7) in vec4 look;
layout(location = 8) in vec3 ink0;
layout(location = 9) in vec3 ink1;
layout(location = 10) in vec3 ink2;
uniform mat4 view;
uniform vec3 towards;  // from the world to the camera
uniform vec3 sunlight, shadelight;  // how much there is of both
out vec3 shade;

const vec3 sun = vec3(-0.43, 0.85, -0.3);
const vec3 bright = vec3(1.12, 1.08, 1.0);
const vec3 dim = vec3(0.6, 0.54, 0.72);

void main() {
    vec4 point = vec4(position, 1);
    gl_Position = view * vec4(dot(row0, point), dot(row1, point), dot(row2, point), 1);
    vec3 n = normalize(vec3(dot(row0.xyz, normal), dot(row1.xyz, normal), dot(row2.xyz, normal)));
    float lit = dot(n, sun) * 0.5 + 0.5;
    float edge = clamp(1.0 - dot(n, towards), 0.0, 1.0);
    float rim = pow(edge, look.y * 10.0) * 0.35 * (0.6 + 0.4 * n.y);
    vec3 light = mix(dim * shadelight, bright * sunlight, lit) + vec3(0.1, 0.07, 0.02) * max(-n.y, 0.0);
    vec3 own = mix(ink0 * colour.r + ink1 * colour.g + ink2 * colour.b, cover.rgb, cover.a);
    shade = (own * mix(vec3(1), light, colour.a) + rim * colour.a * mix(own, vec3(1), 0.5)) * look.x * 4.0;
})";

// The colour was worked out at the corners and is merely interpolated here. Alpha is fixed at 1,
// which fits the pass being drawn without blending.
const char* const MeshFragmentShader = R"(
in vec3 shade;
out vec4 result;
void main() { result = vec4(shade, 1); })";

// Lays a flat rectangle on the ground. The corners run from -1 to 1 and the two halves of `axes`
// are its half sides in x and z, so corner (1, -1) lands at the centre plus axes.xy minus axes.zw.
const char* const ShadowVertexShader = R"(
layout(location = 0) in vec2 corner;
layout(location = 1) in vec3 centre;
layout(location = 2) in vec4 axes;
layout(location = 3) in vec2 kind;  // roundness, strength
uniform mat4 view;
out vec2 place;
flat out vec2 look;
void main() {
    vec2 ground = axes.xy * corner.x + axes.zw * corner.y;
    gl_Position = view * vec4(centre + vec3(ground.x, 0, ground.y), 1);
    gl_Position.z -= 0.001;  // over low bumps of the ground
    place = corner;
    look = kind;
})";

// Measures how far a point lies inside the rounded border. With roundness 1 the spot is an
// ellipse: at 0.375 of the way out (1 - 0.375) * 1.6 is 1, still full strength, and from there it
// fades smoothly to nothing at the rim. With less roundness only the strip along the edges fades.
// Roundness is a divisor, so it has to be above 0.
const char* const ShadowFragmentShader = R"(
in vec2 place;
flat in vec2 look;
out vec4 result;
void main() {
    vec2 outside = max(abs(place) - (1.0 - look.x), 0.0) / look.x;
    float faint = clamp((1.0 - length(outside)) * 1.6 * max(look.x, 0.35) / look.x, 0.0, 1.0);
    result = vec4(0.13, 0.12, 0.32, look.y * faint * faint * (3.0 - 2.0 * faint));
})";

// Ribbon corners arrive in world coordinates, so there is no matrix per object.
const char* const RibbonVertexShader = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 colour;
uniform mat4 view;
out vec4 shade;
void main() {
    gl_Position = view * vec4(position, 1);
    shade = colour;
})";

const char* const RibbonFragmentShader = R"(
in vec4 shade;
out vec4 result;
void main() { result = shade; })";

// Of a world unit, by quality; where there are fewer, models have fewer corners. A phone has about a hundred.
constexpr float FinePixels[GraphicsQuality::Cheapest + 1] = {60, 65, 70, 120, 160};
constexpr size_t TrianglesAtOnce = 20000;  // see Window::startPixels
const vec2 Corners[] = {{-1, -1}, {1, -1}, {-1, 1}, {1, 1}};

}  // namespace

// Must run before any renderer adds to the drawing, for it clears the lists. The meshes are not
// among them, because drawMeshes() has already emptied those through forget(). The camera is kept
// as a pointer and has to outlive the passes.
void Drawing::begin(const Camera& camera, int height) {
    camera_ = &camera;
    eye_ = camera.object().position();
    right_ = camera.right();
    up_ = camera.object().up();
    height_ = camera.orthographicSize;
    width_ = height_ * camera.aspect();
    // Pixels per world unit decide the detail; orthographicSize is half the visible height. A
    // target 1080 pixels high with a size of 10 has 1080 / 20 = 54, below every entry of the
    // table, and so gets coarse models at any quality.
    const bool isSmall = float(height) / (2 * height_) < FinePixels[GraphicsQuality::level];
    detail_ = isSmall ? Detail::Coarse : Detail::Fine;
    // Both lights return to full, so a change made for one camera doesn't reach the next.
    sun_ = shade_ = vec3(1);
    shadows_.clear();
    ribbons_.clear();
    pictures_.clear();
}

// The instances are stored in the meshes themselves. Dropping the list alone would leave them
// there, to be drawn again when the mesh is next used.
void Drawing::forget() {
    for (Mesh* mesh : meshes_) mesh->instances.clear();
    meshes_.clear();
}

WorldRenderer::WorldRenderer(Painter* painter)
    : painter_(painter),
      meshShader_(MeshVertexShader, MeshFragmentShader),
      shadowShader_(ShadowVertexShader, ShadowFragmentShader),
      ribbonShader_(RibbonVertexShader, RibbonFragmentShader) {
    Mesh::forgetAll();
    corners_.fill(std::span<const vec2>(Corners));
    shadowArray_.add(corners_, sizeof(vec2), {{0, 2, 0}});
    // These attributes advance once per spot instead of once per corner. Location 2 reads four
    // floats from `right` on and location 3 two from `round` on, so the order of the fields in
    // ShadowSpot matters to the shader.
    shadowArray_.add(shadows_, sizeof(ShadowSpot),
                     {{1, 3, offsetof(ShadowSpot, centre)},
                      {2, 4, offsetof(ShadowSpot, right)},
                      {3, 2, offsetof(ShadowSpot, round)}},
                     true);
    ribbonArray_.add(ribbons_, sizeof(RibbonVertex),
                     {{0, 3, 0}, {1, 4, offsetof(RibbonVertex, colour), Attribute::Type::Fraction8}});
}

// Cameras with a texture go first, so that those drawing to the window can show what was rendered
// in this same frame.
void WorldRenderer::draw(ivec2 size, ivec2 low) {
    triangles_ = 0;
    for (const Camera* camera : runningCameras()) {
        // Overlays are drawn by drawStack() of the camera that lists them; one that no camera
        // lists doesn't appear.
        if (!camera->target || camera->isOverlay) continue;
        camera->target->target()->use();
        drawStack(*camera, camera->target->size());
    }
    // The loop above may have left a texture in use, so the window has to be chosen again.
    useScreen(size, low);
    for (const Camera* camera : runningCameras())
        if (!camera->target && !camera->isOverlay) drawStack(*camera, size);
}

void WorldRenderer::drawStack(const Camera& camera, ivec2 size) {
    clearTarget(camera.background);
    draw(camera, size);
    for (const Ref<Camera>& overlay : camera.overlays()) {
        // Without this, nearer things of the camera below would cut holes into the overlay.
        clearDepth();
        draw(*overlay, size);
    }
}

void WorldRenderer::draw(const Camera& camera, ivec2 size) {
    drawing_.begin(camera, size.y);
    for (Renderer* renderer : Renderer::running())
        if (camera.layers.has(renderer->object().layer())) renderer->draw(drawing_);
    const mat4 view = camera.viewProjection();
    drawMeshes(view);
    drawShadows(view);
    drawRibbons(view);
    drawPictures(view);
    afterCamera(camera);
}

void WorldRenderer::drawMeshes(const mat4& view) {
    setBlend(Blend::None);
    setDepth(true, true);
    setCulling(true, true);  // the world is left-handed
    meshShader_.use();
    meshShader_.set("view", view);
    // One direction serves all corners, since an orthographic camera looks along parallel lines.
    meshShader_.set("towards", -drawing_.camera().forward());
    meshShader_.set("sunlight", drawing_.sun_);
    meshShader_.set("shadelight", drawing_.shade_);
    size_t started = triangles_;
    for (Mesh* mesh : drawing_.meshes_) {
        triangles_ += mesh->triangles() * mesh->instances.size();
        mesh->drawInstances();
        // Long frames are handed over in portions, measured from `started` because triangles_ runs
        // on over all cameras. With meshes of 12000, 9000 and 5000 triangles, the second brings
        // the portion to 21000 and starts the pixels; the third begins a new portion.
        if (triangles_ - started < TrianglesAtOnce) continue;
        Window::startPixels();
        started = triangles_;
    }
    drawing_.forget();
    // Shadows and ribbons are flat and are to be seen from either side.
    setCulling(false);
}

void WorldRenderer::drawShadows(const mat4& view) {
    if (drawing_.shadows_.empty() || GraphicsQuality::savesPower()) return;
    setBlend(Blend::Alpha);
    // Depth is tested but not written, so overlapping shadows blend instead of hiding one another.
    setDepth(true, false);
    shadowShader_.use();
    shadowShader_.set("view", view);
    shadows_.fill(std::span<const ShadowSpot>(drawing_.shadows_), true);
    // Four corners as a strip make two triangles, repeated for each spot.
    shadowArray_.drawStrip(4, drawing_.shadows_.size());
}

void WorldRenderer::drawRibbons(const mat4& view) {
    if (drawing_.ribbons_.empty()) return;
    setBlend(Blend::Alpha);
    setDepth(true, false);
    ribbonShader_.use();
    ribbonShader_.set("view", view);
    ribbons_.fill(std::span<const RibbonVertex>(drawing_.ribbons_), true);
    // The count is of vertices, three to a triangle. Nothing sorts them, so they blend in the
    // order in which they were added.
    ribbonArray_.drawTriangles(0, drawing_.ribbons_.size());
}

// Without a painter the standing pictures are left out. With one, each list is taken from its own
// plane into the world and then into the camera's view.
void WorldRenderer::drawPictures(const mat4& view) {
    if (!painter_) return;
    setDepth(true, false);
    for (const StandingPicture& picture : drawing_.pictures_)
        painter_->draw(*picture.list, view * picture.toWorld, picture.version);
}

}  // namespace engine
