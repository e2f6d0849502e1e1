#pragma once
#include <memory>
#include <optional>

#include "engine/app/DesktopEvents.h"
#include "engine/app/GameClock.h"
#include "engine/app/RunApplication.h"
#include "engine/app/RunState.h"
#include "engine/app/Switches.h"
#include "engine/app/TouchScript.h"
#include "engine/services/Services.h"
#include "engine/store/FolderLock.h"

namespace engine {

/// The running program: an engine, its window, the services around it, and time.
class Program {
public:
    Program(const Switches& switches, const GameState& game);
    ~Program();

    /// Until the player closes the window, or as long as the switches say.
    void run();

private:
    void start();
    void end();
    void throwIfFailed() const;
    void runInRealTime();
    void runFast(float seconds);
    void step(float seconds);
    void pace(double frameStart) const;
    bool ended() const;

    Switches switches_;
    GameState makeGame_;
    TouchScript touches_;
    FolderLock lock_;
    Engine engine_;
    Installed<RunState> state_;
    std::optional<Services> services_;
    std::shared_ptr<void> game_;
    DesktopEvents events_{engine_};
    Task<> playing_;                     // the touches
    std::vector<std::string> pictures_;  // to be saved at the end of the frame
    std::optional<GameClock> clock_;
};

}  // namespace engine
