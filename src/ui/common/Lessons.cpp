#include "ui/common/Lessons.h"

#include "core/Get.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

bool IsPastLesson(TutorialId lesson, bool isCheckMain) {
    return !Get<TutorialManager>().HasTutorial(int(lesson)) ||
           Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedTutorialId(lesson, isCheckMain);
}

}  // namespace Runtime
