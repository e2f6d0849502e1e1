#pragma once
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace Runtime {

/// The fighters and scenery of the looting run and of arena fights.
class LootingPVPArenaEntitiesManager : public engine::Component {
public:
    engine::Task<> Initialize() { return {}; }
    void DeInitialize() {}
    engine::Task<> StartFightOpponent() { return {}; }
    void HandlePVPArenaBattleEnded() {}

    FIELDS(LootingPVPArenaEntitiesManager)
};

}  // namespace Runtime
