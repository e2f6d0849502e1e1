#pragma once

namespace Runtime {

/// Whether the player can go on from the last stage of a world. The tables reach further than the maps do.
bool HasWorldAfter(int worldId);
bool HasMap(int worldId, int stageId);

}  // namespace Runtime
