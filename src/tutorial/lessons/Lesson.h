// All that the source of a lesson needs. It stands in the namespace Runtime::Lesson (../README.md).
#pragma once
#include "app/ui/Window.h"
#include "core/types/Features.h"
#include "core/util/Constants.h"
#include "tutorial/LessonRegistry.h"
#include "tutorial/sub_steps/SubSteps.h"

namespace Runtime::Lesson {

SaveLoadManager& Player();
bool IsPastStage(int stageId);  ///< of the first world
/// The player has begun to build this stage up: too late for a greeting.
bool HasSettledIn();

// For gates
Condition Unlocked(UnlockFeatureType feature);
Condition OnTop(std::string modalId);
Condition IsShown(TutorialKey control);
Task<> CloseAllWindows(engine::Token token);
Task<> BackToTheStalls(engine::Token token);  ///< from any mode or window

}  // namespace Runtime::Lesson
