#include "core/tables/looting/LootingRarityFlagConfig.h"

#include <algorithm>

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(LootingRarityFlagConfig);

const LootingRarityFlagLevelConfigItem& LootingRarityFlagConfigItem::GetLevelConfigData(int level) const {
    if (level == 0) return EmptyRow<LootingRarityFlagLevelConfigItem>();
    return RowAt(levelConfigItems, std::min(level, int(levelConfigItems.size())));
}

}  // namespace Runtime
