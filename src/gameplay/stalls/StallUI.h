#pragma once
#include "app/world/IClickable.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class Sprite;
}

namespace Runtime {

class Stall;

/// The panel over a stall, in which the player unlocks and levels it.
class StallUI : public engine::Component, public IClickableHasParent {
public:
    engine::Task<> Initialize(engine::Ref<Stall> stall, engine::Ref<engine::Sprite> icon);
    void DeInitialize();
    bool Show();  ///< false when it was open
    engine::Task<> Hide();
    void ForceHidePanel();
    bool IsShowing() const;

    bool OnUpgrade();  ///< whether the stall gained a level
    bool OnUnlock();

    engine::Ref<IClickable> Parent() const override;
    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return !IsShowing(); }
    void Click() override {}
    void UnClick(bool forceClick) override;

    static void describe(engine::Fields<StallUI>& f);

private:
    engine::Ref<engine::Object> _panelContainer;
    engine::Ref<Stall> _stall;
};

}  // namespace Runtime
