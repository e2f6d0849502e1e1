#pragma once
#include <filesystem>
#include <memory>

#include "engine/assets/Catalogue.h"
#include "engine/audio/Audio.h"
#include "engine/audio/Vibration.h"
#include "engine/frame/Core.h"
#include "engine/gl/Picture.h"
#include "engine/gl/Window.h"
#include "engine/graphics/Face.h"
#include "engine/input/TouchInput.h"
#include "engine/motion/Motion.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Interface.h"
#include "engine/windows/Windows.h"

namespace engine {

class Display;

/// The whole engine at work: all services, put together in the order in which they need each other. It runs without
/// any display; a window may be opened at any time.
class Engine {
public:
    explicit Engine(const std::filesystem::path& assets = Catalogue::findFolder());
    ~Engine();

    /// Puts an instance of a template into the scene, as a root object.
    Ref<Object> load(const std::string& address);
    /// Ends everything in the scene, as the engine's own end does; for a game whose services go before the engine.
    void unload() { core_.scene->clear(); }
    /// A template from a text, for tests.
    void define(const std::string& address, const std::string& text) { templates_->define(address, text); }
    /// One frame with a given time, drawn when a window on the desktop is open.
    void step(float seconds = 1 / 60.f);
    /// Tells the game that it ends, as when the player closes it. Destruction follows with the engine's own.
    void quit() { core_.scene->tellQuit(); }

    /// On the desktop the game is heard, too.
    Window& openWindow(const Window::Options& options);
    Window* window() { return window_.get(); }
    void draw();
    /// What the game looks like now. Without a window one is opened off the screen, half as wide as the game counts.
    Picture picture();
    const std::filesystem::path& assets() { return catalogue_->folder(); }
    /// Called when the window has another size: the game's width stays, its height follows.
    void fitScreen();
    /// From a pixel of the window, counted from the upper left, to the game's screen.
    vec2 screenPoint(vec2 windowPixel) const;

private:
    struct Part {
        ivec2 low, size;
    };
    Part visiblePart() const;

    std::unique_ptr<Window> window_;  // first: pictures and meshes go before it
    Core core_;
    Installed<Catalogue> catalogue_;
    Installed<Templates> templates_;
    Motion motion_;
    Face face_;
    Interface interface_;
    TouchInput touches_;
    Installed<Windows> windows_;
    Installed<Audio> audio_;
    Installed<Vibration> vibration_;
    std::unique_ptr<Display> display_;
};

}  // namespace engine
