#pragma once

namespace Runtime {

struct CharacterLootingExtensions {
    /// A fraction as the percent that players read: two decimals, or three where two would show nothing.
    static float RoundPercentFloat(float value);
};

}  // namespace Runtime
