#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/reflect/Fields.h"

namespace Runtime {

/// Puts another table row or target in the place of a stage's own.
struct WorldBalanceRemoteConfig {
    int32_t worldId = 0, stageId = 0, dataId = 0;
    std::string targetValue;  ///< a short amount such as "1.5K"

    static void describe(engine::Fields<WorldBalanceRemoteConfig>& f) {
        f.saved<&WorldBalanceRemoteConfig::worldId>("worldId", "world_id");
        f.saved<&WorldBalanceRemoteConfig::stageId>("stageId", "stage_id");
        f.saved<&WorldBalanceRemoteConfig::dataId>("dataId", "data_id");
        f.saved<&WorldBalanceRemoteConfig::targetValue>("targetValue", "target_value");
    }
};

struct WorldBalanceRemoteConfigCollection {
    std::vector<WorldBalanceRemoteConfig> quests, stalls, upgrades, targets, infos;
    FIELDS(WorldBalanceRemoteConfigCollection, quests, stalls, upgrades, targets, infos)
};

/// What the world tables know of the remote configuration. Its manager fills this in; before the first fetch there is
/// nothing.
struct RemoteBalance {
    static inline std::function<WorldBalanceRemoteConfigCollection()> Get = [] {
        return WorldBalanceRemoteConfigCollection();
    };
};

}  // namespace Runtime
