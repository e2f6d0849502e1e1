#include "tutorial/TutorialManager.h"

#include "engine/ui/Rect.h"

namespace Runtime {

COMPONENT(TutorialManager);

void TutorialManager::DefineButton(const std::string& key, engine::Ref<engine::Rect> control) {
    _defineButtons[key] = std::move(control);
}

void TutorialManager::DefineButton(TutorialKey key, engine::Ref<engine::Rect> control) {
    DefineButton(std::string(engine::enumName(key)), std::move(control));
}

}  // namespace Runtime
