#pragma once
#include <functional>

#include "engine/task/Task.h"

namespace Runtime {

struct GameReload {
    /// Starts the game anew in place, behind the loading screen: `prepare` loads the player with whom it goes on. False
    /// when that failed; the player is told.
    static engine::Task<bool> Run(std::function<engine::Task<>()> prepare = {});
};

}  // namespace Runtime
