#pragma once
#include <span>

#include "engine/task/Task.h"

namespace Runtime {

/// The tables that the launch loads, so that everybody can read them with `GetData` from then on.
struct LaunchTables {
    static std::span<const char* const> Names();
    /// All at once; one that is missing or damaged fails the launch.
    static engine::Task<> Load();
};

}  // namespace Runtime
