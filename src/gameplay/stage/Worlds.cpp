#include "gameplay/stage/Worlds.h"

#include "core/ids/AssetKeys.h"
#include "core/util/Constants.h"
#include "engine/base/The.h"
#include "engine/templates/Templates.h"

namespace Runtime {

bool HasWorldAfter(int worldId) {
    return worldId < Constants::MAX_WORLD &&
           engine::the<engine::Templates>().markup(PrefabKeys::GetStage(worldId + 1, 1)) != nullptr;
}

}  // namespace Runtime
