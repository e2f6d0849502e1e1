/*
 * Tells how long the chosen favorite food still runs or has to wait, and passes changes of that
 * choice on to the world's record. Times are worked out anew from the stored start, and each
 * change publishes a message on which GameplayManager has its timer checked again.
 */
#include <limits>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/world/IWorldOperation.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

/// Without a chosen stall nothing runs, not even when the device's clock was set back.
double SecondsSinceStart(const IWorldOperation& world) {
    if (!world.TryGetStallData(world.SelectedFavoriteStallId())) return std::numeric_limits<double>::infinity();
    return (Get<TimeManager>().Now() - world.TimeStartSelectedFavoriteFood()).totalSeconds();
}

void TellOfChange() { WorldMessenger::Publish(GameplayScope{}, UpdateSelectFavoriteFoodMessage{}); }

}  // namespace

int GameplayManager::GetSelectedFavoriteStallId() const { return _currentWorldOperation->SelectedFavoriteStallId(); }

GameplayManager::FavoriteFoodTime GameplayManager::TryGetRemainSelectedFoodFavoriteTime() const {
    // With a duration of 60 and a delay of 30, 45 seconds after the start give 15 left to run.
    // After 70 seconds running is -10, so 20 are left to wait. After 95, or without a stall, the
    // result is empty.
    const double running = _defaultConfig.favoriteFoodDuration - SecondsSinceStart(*_currentWorldOperation);
    if (running > 0) return {false, running, false};
    const double waiting = running + _defaultConfig.favoriteFoodDelay;
    if (waiting > 0) return {false, waiting, true};
    return {};
}

bool GameplayManager::IsActivateFavoriteFood() const {
    return SecondsSinceStart(*_currentWorldOperation) <= _defaultConfig.favoriteFoodDuration;
}

void GameplayManager::StartSelectFavoriteFood(int stallId) {
    _currentWorldOperation->StartSelectFavoriteFood(stallId);
    TellOfChange();
}

void GameplayManager::StopSelectFavoriteFood() {
    _currentWorldOperation->StopSelectFavoriteFood();
    TellOfChange();
}

void GameplayManager::SkipDelaySelectFavoriteFood() {
    _currentWorldOperation->SkipDelaySelectFavoriteFood();
    TellOfChange();
}

}  // namespace Runtime
