/*
 * Adds listeners to buttons, switches canvas groups and asks the event system what lies under the
 * pointer.
 */
#include "core/util/UIExtensions.h"

#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "engine/input/EventSystem.h"
#include "engine/ui/Canvas.h"

namespace Runtime {

void UIExtensions::SetOnceListener(const engine::Ref<engine::Button>& btn, std::function<void()> action) {
    // The id is shared because add returns it only after the listener that needs it is built.
    const auto id = std::make_shared<int>();
    engine::Button* button = btn.get();
    *id = btn->onClick.add([id, button, action] {
        // Removed before the action runs, so a click set off by the action does not repeat it.
        button->onClick.remove(*id);
        if (action) action();
    });
}

void UIExtensions::AddClickSound(engine::Button& btn) {
    btn.onClick.add([] { Get<AudioManager>().PlayClick(); });
}

void CanvasGroupExtensions::SetActive(engine::CanvasGroup& canvas, bool isActive) {
    // Alpha alone would leave an invisible panel that still catches touches.
    canvas.setAlpha(isActive ? 1 : 0);
    canvas.setInteractable(isActive);
    canvas.setBlocksRays(isActive);
}

std::vector<engine::Ref<engine::Object>> InputUtility::GetCurrentObjectsInPointerPosition() {
    if (!engine::has<engine::EventSystem>()) return {};
    return engine::the<engine::EventSystem>().raycastAll(engine::input().pointer());
}

bool InputUtility::IsPointerOverUIObject() {
    return !engine::has<engine::EventSystem>() || !GetCurrentObjectsInPointerPosition().empty();
}

}  // namespace Runtime
