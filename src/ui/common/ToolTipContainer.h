#pragma once
#include "app/world/IClickable.h"
#include "core/resources/ResourceData.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class ControlContainer;
class Rect;
}  // namespace engine

namespace Runtime {

/// The small panel that lists rewards above a button, until the player taps something else.
class ToolTipResourceDisplayer : public engine::Component, public IClickable {
public:
    void Initialize() { Hide(); }
    void Deintialize() { Hide(); }
    engine::Task<> DisplayToolTip(ResourceRows resources, engine::Ref<engine::Object> targetTransform);

    bool IgnoreWhenClickThroughUI() const override { return false; }
    bool ShouldGetParent() const override { return false; }
    void Click() override {}
    void UnClick(bool) override { _visual->setActive(false); }

    void onUpdate() override;
    static void describe(engine::Fields<ToolTipResourceDisplayer>& f);

private:
    void Hide();
    void Place();

    engine::Ref<engine::ControlContainer> _container;
    engine::Ref<engine::Object> _visual;
    engine::Ref<engine::Rect> _panelView;
    engine::Ref<engine::Object> _target;
    uint32_t _run = 0;  ///< an older one gives way
};

/// There is one for the whole game:  Get<ToolTipContainer>().DisplayToolTip(rewards, &button->object());
class ToolTipContainer : public engine::Component {
public:
    void Initialize() { _tooltipResourceDisplayer->Initialize(); }
    void Deinitialize();
    void DisplayToolTip(ResourceRows resources, engine::Ref<engine::Object> targetTransform);

    FIELDS(ToolTipContainer, _tooltipResourceDisplayer)

private:
    engine::Ref<ToolTipResourceDisplayer> _tooltipResourceDisplayer;
};

}  // namespace Runtime
