#pragma once

namespace Runtime {

/// Experience from a level to the next: the base, growing by a factor with each level. None below level 1.
int ExpToNextLevel(int baseExp, float expStep, int level);
/// Experience from level 1 to the beginning of a level.
int ExpOfLevel(int baseExp, float expStep, int level);

}  // namespace Runtime
