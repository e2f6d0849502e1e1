/*
 * A clickable scene component whose PresentTut a lesson finds in the scene and awaits as one piece
 * of its work. What it hears from the bus is tied to the time it is enabled.
 */
#pragma once
#include "app/world/IClickable.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace engine {
class TweenAnimation;
}

namespace Runtime {

/// Waits beside the third stage's big target, until a lesson turns it into the first looting tickets.
class TutCrowbar : public engine::Component, public IClickable, public IShouldInitialize {
public:
    engine::Task<> PresentTut();

    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return false; }
    void Click() override;
    // Letting go has no effect here; only Click acts.
    void UnClick(bool) override {}

    void Initialize() override;
    // Drops every handler at once, so that no message reaches the component while it is disabled.
    void onDisable() override { _subscriptions.dispose(); }
    static void describe(engine::Fields<TutCrowbar>& f);

private:
    void ShowLook(bool isGiven);
    void GoIfGiven();

    engine::Ref<engine::Object> _anim, _clickGo, _effectContainer, _visualNormal, _visualTut;
    engine::Ref<engine::TweenAnimation> _normalAnimation;
    float _scaleTo = 2, _flyTime = 0.8f, _delayTime = 0.5f;
    engine::vec3 _flyToPosition{0, 2, 0};

    bool _isPresenting = false;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
