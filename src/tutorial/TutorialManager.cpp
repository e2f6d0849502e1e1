#include "tutorial/TutorialManager.h"

#include "engine/ui/Rect.h"

namespace Runtime {

COMPONENT(TutorialManager);

void TutorialManager::DefineButton(const std::string& key, engine::Ref<engine::Rect> control) {
    _defineButtons[key] = std::move(control);
}

}  // namespace Runtime
