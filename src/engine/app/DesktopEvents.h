#pragma once
#include "engine/app/Engine.h"
#include "engine/time/DateTime.h"

union SDL_Event;

namespace engine {

/// Hands the game what the desktop reports: the mouse as a finger, its wheel, Escape as the back key, what is typed
/// or pasted, focus, the window's size.
class DesktopEvents {
public:
    explicit DesktopEvents(Engine& engine) : engine_(engine) {}

    /// Everything that came since the last call.
    void take();
    /// Sleeps until something comes, for a short while at most.
    void waitForNext() const;

    bool closed() const { return closed_; }
    bool visible() const { return visible_; }

private:
    void noticeSleep();
    void askForText();  // phones show their keyboard then; some desktops report no letters before
    void take(const SDL_Event& event);
    void takeWindowEvent(int event);
    void setVisible(bool visible);  // a hidden game stands still, and so does its sound
    void takeKey(int key, bool repeated);

    Engine& engine_;
    bool closed_ = false;
    bool takesText_ = false;
    bool visible_ = true;
    bool focused_ = true;
    DateTime lastTake_ = DateTime::utcNow();
};

}  // namespace engine
