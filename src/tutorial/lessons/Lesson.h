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
int FirstStallLevel();
bool IsFirstStallAtItsTop();

// For gates
Condition Unlocked(UnlockFeatureType feature);
Condition OnTop(std::string modalId);
Condition IsClosed(std::string modalId);  ///< and no window moves
Condition IsShown(TutorialKey control);
Task<> CloseAllWindows(engine::Token token);
Task<> BackToTheStalls(engine::Token token);  ///< from any mode or window

// Sub-steps that several lessons share
Focus OnTile(Key control, Gate gate = {}, float pause = 0);  ///< with the frame that suits tiles and cells
Focus ToTheLootingWindow();                                  ///< passed over when it is open
Focus InTheLootingWindow(Key control, engine::vec2 border = engine::vec2(10));
Talk Monologue(Gate gate, const std::vector<std::string>& lines);

}  // namespace Runtime::Lesson
