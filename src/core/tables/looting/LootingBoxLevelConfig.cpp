#include "core/tables/looting/LootingBoxLevelConfig.h"

#include <cmath>

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingBoxLevelConfig);

int LootingBoxLevelConfigItem::GetFinishNowGem(double remainTime) const {
    return remainTime <= 0 ? 0 : int(std::ceil(float(remainTime / 60) * finishNowGem));
}

}  // namespace Runtime
