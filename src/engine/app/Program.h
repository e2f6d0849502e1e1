#pragma once
#include <memory>
#include <optional>

#include "engine/app/DesktopEvents.h"
#include "engine/app/GameClock.h"
#include "engine/app/RunApplication.h"
#include "engine/app/Switches.h"
#include "engine/app/TouchScript.h"
#include "engine/services/Services.h"

namespace engine {

/// The running program: an engine, its window, the services around it, and time.
class Program {
public:
    Program(const Switches& switches, const GameState& game);
    ~Program();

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
    Services services_;
    std::shared_ptr<void> game_;
    DesktopEvents events_{engine_};
    Task<> playing_;                     // the touches
    std::vector<std::string> pictures_;  // to be saved at the end of the frame
    std::optional<GameClock> clock_;
};

}  // namespace engine
