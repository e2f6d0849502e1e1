#pragma once
#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"

namespace Runtime {

class FightCamera;
class LootingBackground;
namespace Looting {
class ModelHolder;
}

/// The road: the hero walks on the spot while backdrop, crate and tomb stones go by. It also goes on while the player
/// looks elsewhere, for it is what brings the crates.
class LootingBackgroundManager : public engine::Component {
public:
    /// Shows the backdrop of the player's world, now and with each new stage.
    void Initialize();

    void StopScrolling() { _stopScrolling = true; }
    void ContinueScrolling() { _stopScrolling = false; }
    void SetScrollingSpeed(float scrollingSpeed);  ///< and goes on

    void onUpdate() override;
    void onDestroy() override { _subscriptions.dispose(); }
    static void describe(engine::Fields<LootingBackgroundManager>& f);

private:
    engine::Task<> LoadBackground();

    engine::Ref<FightCamera> _lootingCamera;
    engine::Ref<Looting::ModelHolder> _backgroundContainer;
    engine::Ref<LootingBackground> _lootingBackground;
    float _scrollingSpeed = 0;
    bool _stopScrolling = false;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
