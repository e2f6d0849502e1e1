#include "core/util/CharacterLootingConstant.h"

namespace Runtime {

std::string CharacterLootingConstant::GetDisplayedFightEnemyLevel(int64_t lootingEnemyIdNumber) {
    const int64_t place = lootingEnemyIdNumber % 10;
    return std::to_string((lootingEnemyIdNumber + 9) / 10) + "-" + std::to_string(place == 0 ? 10 : place);
}

}  // namespace Runtime
