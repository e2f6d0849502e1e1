#pragma once
#include "engine/task/Task.h"

namespace Runtime {

/// What changes the account or the player behind it. Each tells the player how it ended; most end with the game started
/// anew. They go on when the window that started them is gone.
struct AccountActions {
    static engine::Task<> SignIn();  ///< one at a time
    static engine::Task<> LogOut();
    static engine::Task<> DeleteAccount();
    static engine::Task<bool> Save();  ///< to the cloud
    static engine::Task<> Load();      ///< from the cloud
};

}  // namespace Runtime
