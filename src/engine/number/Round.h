#pragma once
#include <cmath>

namespace engine {

/// Halves go to the even neighbour: 0.5 gives 0, 1.5 and 2.5 give 2.
inline double roundEven(double value) { return std::nearbyint(value); }
inline float roundEven(float value) { return std::nearbyint(value); }

/// The same after so many decimals.
inline double roundEven(double value, int decimals) {
    const double scale = std::pow(10., decimals);
    return std::nearbyint(value * scale) / scale;
}

}  // namespace engine
