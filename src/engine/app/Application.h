#pragma once
#include <memory>

#include "engine/app/DesktopEvents.h"
#include "engine/app/Switches.h"
#include "engine/app/TouchScript.h"

namespace engine {

/// The running program: an engine, its window, and time.
class Application {
public:
    explicit Application(const Switches& switches);

    /// Until the player closes the window, or as long as the switches say.
    void run();

private:
    void runInRealTime();
    void runFast(float seconds);
    void step(float seconds);
    void pace(double frameStart) const;
    bool ended() const;

    Switches switches_;
    TouchScript touches_;
    Engine engine_;
    DesktopEvents events_{engine_};
    Task<> playing_;                     // the touches
    std::vector<std::string> pictures_;  // to be saved at the end of the frame
};

}  // namespace engine
