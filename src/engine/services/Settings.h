#pragma once
#include <filesystem>
#include <string>

#include "engine/json/Value.h"

namespace engine {

/// What an installation may set: a JSON file of names and values such as {"remote.url": "https://…"}. An environment
/// variable goes before the file: GRAVELOT_REMOTE_URL for "remote.url". Keys and passwords are taken from the
/// environment only, so that they never lie in a file of the game.
class Settings {
public:
    Settings() = default;  ///< only the environment
    /// A file that doesn't exist sets nothing; a broken one is an InputError.
    explicit Settings(const std::filesystem::path& file);

    std::string text(const std::string& name, std::string otherwise = "") const;
    int64_t integer(const std::string& name, int64_t otherwise = 0) const;
    bool flag(const std::string& name, bool otherwise = false) const;
    std::string secret(const std::string& name) const;

private:
    json::Value values_;
};

}  // namespace engine
