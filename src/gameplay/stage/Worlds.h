#pragma once
#include "core/resources/ResourceData.h"

namespace Runtime {

/// Whether the player can go on from the last stage of a world. The tables reach further than the maps do.
bool HasWorldAfter(int worldId);
bool HasMap(int worldId, int stageId);

/// Pays for a finished stage and changes to the one after it.
void GoOnFromStage(int worldId, int stageId, const ResourceRows& rewards, bool isNextWorld);

}  // namespace Runtime
