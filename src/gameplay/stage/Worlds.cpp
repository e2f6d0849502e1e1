#include "gameplay/stage/Worlds.h"

#include "core/ids/AssetKeys.h"
#include "core/util/Constants.h"
#include "engine/base/The.h"
#include "engine/templates/Templates.h"

namespace Runtime {

bool HasWorldAfter(int worldId) { return worldId < Constants::MAX_WORLD && HasMap(worldId + 1, 1); }

bool HasMap(int worldId, int stageId) {
    const std::string map = PrefabKeys::GetStage(Constants::GetVisualWorldId(worldId), stageId);
    return engine::the<engine::Templates>().markup(map) != nullptr;
}

}  // namespace Runtime
