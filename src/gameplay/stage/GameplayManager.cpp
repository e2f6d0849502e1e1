#include "gameplay/stage/GameplayManager.h"

#include "core/Get.h"
#include "core/util/Constants.h"
#include "core/util/CurrentPlayer.h"
#include "data/operations/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/CharacterHelper.h"
#include "gameplay/actors/CharacterMain.h"
#include "gameplay/actors/ExtraWorker.h"
#include "gameplay/actors/Guest.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/ReceiveFoodPoint.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/points/WaitingPoints.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/Stall.h"

namespace Runtime {

COMPONENT(GameplayManager);

engine::Task<bool> GameplayManager::Initialize() {
    _currentWorldOperation = Get<SaveLoadManager>().PlayerWorldOperation;
    _inited = true;
    co_return false;
}

void GameplayManager::Dispose() { _inited = false; }
void GameplayManager::onDestroy() { _lifeTimeStage.cancel(); }

bool GameplayManager::IsFirstStage() const { return CurrentWorldId() == 1 && CurrentStageId() == 1; }
bool GameplayManager::IsInEventOffer() const { return CurrentPlayer::IsInEventOffer(); }
bool GameplayManager::IsInEventWorld() const { return ConstanstExtensions::IsWorldEventId(CurrentWorldId()); }
int GameplayManager::CurrentWorldId() const { return _currentWorldOperation->CurrentWorldId(); }
int GameplayManager::CurrentStageId() const { return _currentWorldOperation->CurrentStageId(); }
int GameplayManager::CurrentVisualWorldId() const { return _currentWorldOperation->VisualWorldId(); }

}  // namespace Runtime
