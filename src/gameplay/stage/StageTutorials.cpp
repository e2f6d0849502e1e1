#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

engine::Task<> GameplayManager::SetupTutorial() { return {}; }
void GameplayManager::TurnOffTutorial() {}
bool GameplayManager::IsTutorialRunning(TutorialId) { return false; }

}  // namespace Runtime
