#pragma once
#include <string>

namespace Runtime {

struct CharacterLootingExtensions {
    /// Two decimals, or three where two would show nothing.
    static float RoundFloat(float value);
    /// A fraction as the percent that players read, rounded the same way.
    static float RoundPercentFloat(float value) { return RoundFloat(value * 100); }
    /// Combat power and the like: "999", "1.23k", "1.50m", "2.00b".
    static std::string ToFormatString(float number);
};

}  // namespace Runtime
