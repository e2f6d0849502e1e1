#include "engine/debug/DeveloperScene.h"

#include "engine/debug/DebugPanel.h"
#include "engine/templates/Templates.h"

namespace engine {

COMPONENT(DeveloperScene);

void DeveloperScene::toggle() {
    if (!isDeveloperBuild()) return;
    if (loaded_) return scene().destroy(*loaded_);
    loaded_ = the<Templates>().get(address)->create();
    scene().add(*loaded_);
}

void DeveloperScene::onUpdate() {
    if (!isDeveloperBuild() || loaded_ || !input().wentDown(DebugPanel::HotKey)) return;
    toggle();
    // In the next frame, when the scene has started and its groups are there.
    if (const Ref<DebugPanel> panel = loaded_->findBelow<DebugPanel>()) panel->callLater(0, [panel] { panel->show(); });
}

}  // namespace engine
