#pragma once
#include <filesystem>
#include <string>

namespace Runtime {

/// Puts a player from `tests/saves` into a data folder that has none.
void installSave(const std::string& name, const std::filesystem::path& data);

}  // namespace Runtime
