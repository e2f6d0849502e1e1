/*
 * Shows a panel of resource cells at a target object. ToolTipContainer only passes requests on;
 * the displayer fills the cells, places the panel and hides it again once the target is gone or
 * has moved. Filling waits several times, so _run numbers the requests: Hide raises it, and a
 * request that finds another number than its own gives up.
 */
#include "ui/common/ToolTipContainer.h"

#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/util/TransformExtensions.h"
#include "engine/camera/Camera.h"
#include "engine/reflect/FieldLists.h"
#include "engine/ui/Layout.h"
#include "engine/windows/ControlContainer.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {

using engine::Ref;

COMPONENT(ToolTipResourceDisplayer);
COMPONENT(ToolTipContainer);

void ToolTipContainer::Deinitialize() {
    if (_tooltipResourceDisplayer) _tooltipResourceDisplayer->Deintialize();
}

void ToolTipContainer::DisplayToolTip(ResourceRows resources, Ref<engine::Object> targetTransform) {
    run(_tooltipResourceDisplayer->DisplayToolTip(std::move(resources), targetTransform));
}

void ToolTipResourceDisplayer::describe(engine::Fields<ToolTipResourceDisplayer>& f) {
    FIELD_LIST(ToolTipResourceDisplayer, _container, _visual, _panelView);
}

engine::Task<> ToolTipResourceDisplayer::DisplayToolTip(ResourceRows resources, Ref<engine::Object> targetTransform) {
    Hide();
    // Read after Hide has raised it. If this run is 1 and a newer call makes it 2, this one stops
    // at its next check.
    const uint32_t run = _run;
    co_await _container->cleanup();  // also takes the cell that an older run is waiting for
    for (const ResourceData& row : resources) {
        if (run != _run) co_return;
        const engine::Args args{engine::make<ResourceItemControl::Data>(row.ResourceId(), row.resourceNumber)};
        co_await _container->show({ControlIds::RESOURCE_ITEM}, args);
    }
    // Checked once more, since the last cell was also waited for and the target may have gone
    // meanwhile.
    if (run != _run || !targetTransform) co_return;
    _target = targetTransform;
    _visual->setActive(true);
    Place();
    Get<InputManager>().ForceClick(Ref<ToolTipResourceDisplayer>(this));
}

void ToolTipResourceDisplayer::Place() {
    object().setPosition(_target->position());
    _panelView->setAnchoredPos(engine::vec2(0, _panelView->anchoredPos.y));  // the last one may have been pushed aside
    // The panel's size depends on the cells just added, so it is laid out before being fitted into
    // the view.
    engine::rebuildNow(*_panelView);
    if (engine::mainCamera()) TransformExtensions::FitThePanelInsideTheCameraView(*_panelView, 0.5f, 0.05f);
}

void ToolTipResourceDisplayer::Hide() {
    // Also stops a request that is still loading its cells.
    ++_run;
    if (_visual) _visual->setActive(false);
}

/// The back key closes the window below it without any tap, and a drag scrolls what it explains away from it.
void ToolTipResourceDisplayer::onUpdate() {
    constexpr float NEAR = 0.3f;
    const auto isThere = [this] {
        // The panel stays where it was placed, so this distance tells how far the target has moved
        // since.
        return _target && _target->activeInScene() && glm::distance(_target->position(), object().position()) < NEAR;
    };
    if (_visual->active() && !isThere()) _visual->setActive(false);
}

}  // namespace Runtime
