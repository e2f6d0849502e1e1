/*
 * Computes geometric experience curves, the total being a sum of single steps.
 */
#include "core/tables/LevelCurves.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Runtime {

int ExpToNextLevel(int baseExp, float expStep, int level) {
    if (level < 1) return 0;
    // Base 100 and factor 1.5 give 100, 150 and 225 for levels 1 to 3.
    const double exp = double(baseExp) * std::pow(double(expStep), level - 1);
    // Capped while still a double, because converting a value beyond int's range is undefined.
    return int(std::min(exp, double(std::numeric_limits<int>::max())));
}

int ExpOfLevel(int baseExp, float expStep, int level) {
    int sum = 0;
    // The level itself is left out: level 3 begins at 100 + 150 = 250, and level 1 at 0.
    for (int below = 1; below < level; ++below) sum += ExpToNextLevel(baseExp, expStep, below);
    return sum;
}

}  // namespace Runtime
