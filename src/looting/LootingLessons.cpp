#include "looting/LootingLessons.h"

#include "core/Get.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

void TeachLootingAgain() {
    TutorialManager& lessons = Get<TutorialManager>();
    if (!lessons.IsShowing()) lessons.StartQuickTutorial(TutorialId::INTRODUCE_LOOTING_AFTER_LOSE);
}

}  // namespace Runtime
