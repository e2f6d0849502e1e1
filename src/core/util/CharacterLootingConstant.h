#pragma once
#include <cstdint>
#include <string>

namespace Runtime {

struct CharacterLootingConstant {
    /// A boss as players know it: ten to a chapter, so that 11 is "2-1".
    static std::string GetDisplayedFightEnemyLevel(int64_t lootingEnemyIdNumber);
};

}  // namespace Runtime
