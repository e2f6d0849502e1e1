#pragma once
#include "engine/task/Task.h"

namespace Runtime {

/// What the stage sells beside its stalls, as a finger buys it.
struct UpgradesWindow {
    static bool IsOpen();
    static engine::Task<> Open();
    static engine::Task<> Buy(int upgradeId);  ///< or scrolls towards it
    static engine::Task<> Close();
};

}  // namespace Runtime
