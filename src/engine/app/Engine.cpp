/*
 * Puts the world, the interface and the window together into frames. The constructor hangs the
 * camera and the drawing into the frame loop, and step drives both. Opening a window creates the
 * display and fits the game's screen to it; after that draw fills the visible part and paints bars
 * over the rest. Pictures can also be taken without a window on the desktop, through one that is
 * opened off the screen.
 */
#include "engine/app/Engine.h"

#include <cmath>

#include "engine/camera/VirtualCamera.h"
#include "engine/frame/StillPicture.h"
#include "engine/gl/Target.h"
#include "engine/graphics/CanvasPainter.h"
#include "engine/render/ModelPicture.h"
#include "engine/render/Renderer.h"
#include "engine/render/WorldRenderer.h"
#include "engine/ui/Graphic.h"

namespace engine {
namespace {

constexpr float PictureTime = 0.004f;               // seconds of a frame for new pictures of models
constexpr Colour BarColour{0.1f, 0.07f, 0.11f, 1};  // darker than a dimmed game

}  // namespace

/// Draws the world and the interface over it.
class Display {
public:
    Display() : world_(&canvases_.painter()) {
        world_.afterCamera.add([this](const Camera& camera) { canvases_.drawWorld(camera); });
    }
    void draw(ivec2 low, ivec2 size) {
        canvases_.begin();
        world_.draw(size, low);
        Window::startPixels();
        canvases_.drawScreen();
    }

private:
    CanvasPainter canvases_;
    WorldRenderer world_;
};

Engine::Engine(const std::filesystem::path& assets) : catalogue_(assets), face_(assets) {
    // Nobody looks yet. openWindow turns posing on for a visible window; picture poses everything
    // itself.
    motion_.animators->setPosing(false);
    core_.frames->add(Phase::Camera, [] { stepVirtualCamera(); });
    core_.frames->add(Phase::Draw, [this] {
        // Stands before the return, so that renderers advance with time even in frames that aren't
        // drawn.
        Renderer::advanceAll(frameTime().delta);
        if (!window_ || window_->offscreen() || StillPicture::isKept()) return;
        draw();
        window_->present();
    });
}

Engine::~Engine() = default;

Ref<Object> Engine::load(const std::string& address) {
    const Ref<Object> root = templates_->get(address)->create();
    core_.scene->add(*root);
    return root;
}

void Engine::step(float seconds) { core_.step(seconds); }

Window& Engine::openWindow(const Window::Options& options) {
    window_ = std::make_unique<Window>(options);
    display_ = std::make_unique<Display>();
    core_.screen->changed.add([this] { window_->setFullScreen(core_.screen->fullScreen()); });
    the<Sprites>().photographer = takePicture;
    fitScreen();
    if (!options.offscreen) {
        motion_.animators->setPosing(true);
        audio_->open();
        vibration_->open();
    }
    return *window_;
}

void Engine::fitScreen() {
    const vec2 size = window_->size();
    Screen& screen = *core_.screen;
    // The smaller ratio decides, so the least width and height both fit. One axis gets its least,
    // the other what room there is, up to the limits below; what goes beyond them becomes bars.
    screen.pixelScale = std::min(size.x / Screen::LeastWidth, size.y / Screen::LeastHeight);
    const ivec2 room = glm::round(size / screen.pixelScale);
    screen.setResolution(std::min(room.x, Screen::MostWidth), std::min(room.y, Screen::MostHeight),
                         screen.fullScreen());
    // Pictures of models and cameras are as fine as the window: until it opened there were none.
    for (const Ref<Graphic>& graphic : core_.scene->findAll<Graphic>(true)) graphic->repaint();
}

// The largest part of the window with the screen's proportions, centred. A screen of 1000 x 2000
// in a window of 1600 x 1000 is scaled by 0.5 to 500 x 1000, with its low corner at 550, 0.
Engine::Part Engine::visiblePart() const {
    const vec2 window = window_->size();
    const vec2 screen(engine::screen().width(), engine::screen().height());
    const vec2 size = glm::round(screen * std::min(window.x / screen.x, window.y / screen.y));
    return {ivec2((window - size) * 0.5f), ivec2(size)};
}

vec2 Engine::screenPoint(vec2 windowPixel) const {
    const Part part = visiblePart();
    // Window pixels count from the top, the screen from the bottom. In the example above, pixel
    // 800, 250 is 250, 750 from the low corner and becomes 500, 1500. Points on the bars come out
    // beyond the screen's edges.
    const vec2 fromLow = vec2(windowPixel.x, float(window_->size().y) - windowPixel.y) - vec2(part.low);
    return fromLow / vec2(part.size) * vec2(screen().width(), screen().height());
}

void Engine::draw() {
    the<Sprites>().takePictures(PictureTime);
    const Part part = visiblePart();
    const ivec2 window = window_->size();
    useScreen(part.size, part.low);
    clearTarget(BarColour);
    display_->draw(part.low, part.size);
    // The camera has filled the whole window with its sky.
    for (int axis = 0; axis < 2; ++axis) {
        // Bars are needed only along an axis with room left over: there they cover 0 to 550 and
        // 1050 to 1600.
        if (part.size[axis] == window[axis]) continue;
        ivec2 before = window, after(0);
        before[axis] = part.low[axis];
        after[axis] = part.low[axis] + part.size[axis];
        clearPart({0, 0}, before, BarColour);
        clearPart(after, window - after, BarColour);
    }
}

Picture Engine::picture() {
    if (!window_) {
        const ivec2 half(core_.screen->width() / 2, core_.screen->height() / 2);
        openWindow({.title = "picture", .size = half, .offscreen = true});
    }
    motion_.animators->poseAll();
    // Drawing gives new model pictures only a few milliseconds. Here they get unlimited time, and
    // as long as takePictures answers true the game is drawn again, so that the result shows them.
    do draw();
    while (the<Sprites>().takePictures(std::numeric_limits<float>::max()));
    return readPicture(window_->size());
}

}  // namespace engine
