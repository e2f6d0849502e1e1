/*
 * Opens an SDL window with an OpenGL ES 3 context, on the desktop or offscreen. The constructor
 * sets hints, starts SDL, sets the context's attributes and then opens, in this order, as each
 * step reads what was set before. It may close and open a second time without smoothing. What it
 * learns about the renderer stays in a variable of this file, which startPixels() reads.
 */
#include "engine/gl/Window.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

#include <algorithm>
#include <stdexcept>
#include <string_view>

#if __has_feature(address_sanitizer)
// The graphics driver stays loaded: what it keeps for itself would otherwise count as our leak.
extern "C" int dlclose(void*) noexcept { return 0; }
// The leak checker asks this by name and leaves out leaks that come from modules matching the
// pattern.
extern "C" const char* __lsan_default_suppressions() { return "leak:_dri.so"; }
#endif

namespace engine {
namespace {

// Counts windows whose constructor came to its end; one that throws is never counted.
int openWindows = 0;
bool isSoftware = false;

[[noreturn]] void fail(const char* what) { throw std::runtime_error(std::string(what) + ": " + SDL_GetError()); }

// Needs a current context, since glGetString gives null without one. The names are those of
// software renderers.
bool hasGraphicsCard() {
    const std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return name.find("llvmpipe") == name.npos && name.find("softpipe") == name.npos &&
           name.find("SwiftShader") == name.npos;
}

/// In the middle of the desktop and no larger than it has room for: what lies beyond its edge is out of reach.
SDL_Rect placeOnDesktop(ivec2 size) {
    constexpr int TitleBar = 40;
    SDL_Rect room{}, screen{};
    SDL_GetDisplayUsableBounds(0, &room);
    SDL_GetDisplayBounds(0, &screen);
    // A panel between two screens can seem to take all of ours, or most of it.
    if (room.w < screen.w / 2 || room.h < screen.h / 2) room = screen;
    const vec2 most(room.w, room.h - 2 * TitleBar);  // the bar comes on top, or pushes the window down
    // Shrinks both sides alike and never enlarges. With room for 1366 x 728, a window of 540 x 960
    // may be 648 high, so the factor is 0.675 and the width 364. Centred, it leaves 40 above for
    // the bar.
    size = vec2(size) * std::min({1.f, most.x / size.x, most.y / size.y});
    return {room.x + (room.w - size.x) / 2, room.y + (room.h - size.y) / 2, size.x, size.y};
}

}  // namespace

Window::Window(const Options& options) : offscreen_(options.offscreen) {
    SDL_SetMainReady();
    if (offscreen_) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // Otherwise SDL catches the interrupt signal and turns it into a quit event. Hints count from
    // the start of SDL, so they come first.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO | SDL_INIT_EVENTS) != 0) fail("no way to open a window");
    const std::string driver = SDL_GetCurrentVideoDriver();
    if (!offscreen_ && (driver == "offscreen" || driver == "dummy"))
        throw InputError("there is no display to open a window on");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, offscreen_ ? 8 : 0);
    const bool smooth = options.smooth.value_or(!offscreen_);
    open(options, smooth);
    // `!options.smooth` means unset here, not false: a caller's explicit wish is kept on a
    // software renderer. The renderer's name is known only once a context exists, and the samples
    // are fixed with the window, hence the second opening. A context that failed with smoothing
    // gets another try without.
    if (!context_ || (smooth && !options.smooth && !hasGraphicsCard())) {
        close();
        open(options, false);
    }
    if (!window_) fail("no window");
    if (!context_) fail("no OpenGL ES 3");
    SDL_GL_SetSwapInterval(offscreen_ ? 0 : 1);
    isSoftware = !hasGraphicsCard();
    ++openWindows;
}

void Window::open(const Options& options, bool smooth) {
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, smooth);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, smooth ? 4 : 0);
    const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    const SDL_Rect place = offscreen_ ? SDL_Rect{0, 0, options.size.x, options.size.y} : placeOnDesktop(options.size);
    window_ = SDL_CreateWindow(options.title.c_str(), place.x, place.y, place.w, place.h, flags);
    if (window_) context_ = SDL_GL_CreateContext(window_);
}

// Clears the pointers, as the constructor may open again and then checks them. The context goes
// before its window.
void Window::close() {
    if (context_) SDL_GL_DeleteContext(context_);
    if (window_) SDL_DestroyWindow(window_);
    context_ = nullptr;
    window_ = nullptr;
}

Window::~Window() {
    --openWindows;
    close();
    SDL_QuitSubSystem(SDL_INIT_VIDEO | SDL_INIT_EVENTS);
}

bool Window::isOpen() { return openWindows > 0; }

void Window::startPixels() {
    if (isSoftware) glFlush();
}

ivec2 Window::size() const {
    ivec2 size;
    SDL_GL_GetDrawableSize(window_, &size.x, &size.y);
    return size;
}

ivec2 Window::desktopSize() const {
    ivec2 size;
    SDL_GetWindowSize(window_, &size.x, &size.y);
    return size;
}

void Window::setFullScreen(bool fullScreen) {
    if (!offscreen_) SDL_SetWindowFullscreen(window_, fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void Window::present() { SDL_GL_SwapWindow(window_); }

}  // namespace engine
