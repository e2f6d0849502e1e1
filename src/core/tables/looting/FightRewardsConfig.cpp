#include "core/tables/looting/FightRewardsConfig.h"

#include <tuple>

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(FightRewardsConfig);

const FightRewardsConfigItem& FightRewardsConfig::GetData(int worldId, int stageId) const {
    for (auto row = items.rbegin(); row != items.rend(); ++row)
        if (std::tie(row->unlockWorldId, row->unlockStageId) <= std::tie(worldId, stageId)) return *row;
    return items.at(0);
}

}  // namespace Runtime
