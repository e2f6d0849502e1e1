/*
 * Decides whether a lesson still blocks something; the saved progress is consulted only for a real
 * lesson that TutorialManager knows.
 */
#include "ui/common/Lessons.h"

#include "core/Get.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

bool IsLessonDone(TutorialId lesson) {
    return lesson == TutorialId::None || !Get<TutorialManager>().HasTutorial(int(lesson)) ||
           Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedTutorialId(lesson, true);
}

}  // namespace Runtime
