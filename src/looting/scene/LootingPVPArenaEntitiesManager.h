#pragma once
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace Runtime {

/// What the hero is busy with.
enum class LootingStateType { None, Looting, Fight };

/// The fighters and scenery of the looting run and of arena fights.
class LootingPVPArenaEntitiesManager : public engine::Component {
public:
    bool IsHaveVisual = false;  ///< the looting scene is built
    Runtime::LootingStateType LootingStateType{};

    engine::Task<> Initialize() { return {}; }
    void DeInitialize() {}
    engine::Task<> StartFightOpponent() { return {}; }
    void HandlePVPArenaBattleEnded() {}

    FIELDS(LootingPVPArenaEntitiesManager)
};

}  // namespace Runtime
