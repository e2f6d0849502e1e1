#pragma once
#include <span>
#include <string>
#include <string_view>

namespace engine {

/// A language that the game speaks.
struct Language {
    std::string_view name;            ///< of its folder of texts
    std::string_view code;            ///< what devices call it, and the theme the fonts that are only for it
    std::string_view otherCode = {};  ///< another one that devices have for it
    bool readsFromRight = false;

    static std::span<const Language> all();  ///< in the order in which players see them; English is the first
    static const Language& named(std::string_view name);   ///< English for one that the game lacks
    static const Language& ofDevice(std::string setting);  ///< of "de_AT.UTF-8" and the like; likewise
};

}  // namespace engine
