#pragma once
#include <optional>
#include <string>

#include "engine/base/Math.h"

struct SDL_Window;

namespace engine {

/// The window with its OpenGL ES 3 context, or the same without any display. One at a time; everything else in this
/// folder needs it alive.
class Window {
public:
    struct Options {
        std::string title;
        ivec2 size{540, 960};
        bool offscreen = false;
        std::optional<bool> smooth{};  ///< edges; unset: in a window, if there is a graphics card
    };

    explicit Window(const Options& options);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    static bool isOpen();  ///< false in tests that draw nothing
    /// A software renderer places triangles on our thread and fills them on the other cores, but only once the frame
    /// has ended. This lets them begin with what is there. Does nothing with a graphics card, where it would cost.
    static void startPixels();

    ivec2 size() const;         ///< in pixels of the picture, which can be more than the desktop counts
    ivec2 desktopSize() const;  ///< in the units of the mouse
    bool offscreen() const { return offscreen_; }
    void setFullScreen(bool fullScreen);
    void present();  ///< shows what was drawn
    SDL_Window* handle() const { return window_; }

private:
    void open(const Options& options, bool smooth);
    void close();

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    bool offscreen_ = false;
};

}  // namespace engine
