#pragma once
#include "app/world/IClickable.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class CurvePath;
}

namespace Runtime {

/// A zombie that a path follower leads round the first map. A tap pays and hides it; it walks on unseen and is back
/// when it passes a respawn point.
class Map1Zombie : public engine::Component, public IClickable {
public:
    bool IgnoreWhenClickThroughUI() const override { return false; }
    bool ShouldGetParent() const override { return false; }
    void Click() override;
    void UnClick(bool) override {}
    void Respawn();

    void onUpdate() override;
    static void describe(engine::Fields<Map1Zombie>& f);

private:
    engine::Task<> SpawnEffect(engine::vec3 position);

    engine::Ref<engine::Object> _visual;
    engine::Ref<engine::CurvePath> _path;
    std::vector<engine::Ref<engine::Object>> _respawnPoints;  ///< out of the player's reach
    bool _isKilled = false;
};

}  // namespace Runtime
