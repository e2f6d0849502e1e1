#pragma once
#include <functional>
#include <map>
#include <string>

namespace Runtime {

/// What is saved, which features' clocks run, which buttons the home screen has, and what is heard in which language:
/// by names, so that two games can be compared.
struct GameState {
    static GameState Now();
    /// A line for each thing that differs, unless its name is excused.
    std::string DifferencesTo(const GameState& other,
                              const std::function<bool(const std::string& name)>& isExcused) const;

    std::map<std::string, std::string> things;
};

}  // namespace Runtime
