#include "gameplay/actors/Character.h"
#include "gameplay/actors/Guest.h"
#include "gameplay/objects/ThrowPoints.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/ReceiveFoodPoint.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/points/WaitingPoints.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"

namespace Runtime {

using engine::Ref;
using engine::vec3;

bool GameplayManager::IsTheLowestCarWaitingPointIndexUnlocked(int, int) const { return false; }
Ref<CarWaitingPoint> GameplayManager::TryGetCarWaitingPoint(int, int, bool, bool) const { return {}; }
bool GameplayManager::IsTheLowestWaitingReceiveOrderPointIndexUnlocked(int, int, int) const { return false; }
Ref<WaitingReceiveOrderPoint> GameplayManager::TryGetWaitingReceiveOrderPoint(int, int, int, bool, bool) const {
    return {};
}
Ref<WaitingReceiveOrderPoint> GameplayManager::TryGetFinalWaitingOrderPoint(int, int) const { return {}; }
Ref<ReceiveOrderPoint> GameplayManager::TryGetReceiveOrderPoint(int, int) const { return {}; }
Ref<ProcessOrderPoint> GameplayManager::TryGetProcessPoint(int, bool) const { return {}; }
Ref<TipPoint> GameplayManager::TryGetTipPoint(int, const vec3&) const { return {}; }
Ref<TipPoint> GameplayManager::TryGetTipPointHaveTip(const vec3&) const { return {}; }
Ref<ReceiveFoodPoint> GameplayManager::TryGetAvailablePointToPlaceFood(const vec3&) const { return {}; }
Ref<ReceiveFoodPoint> GameplayManager::TryGetAvailableFoodToServe() const { return {}; }
Ref<ThrowToEnemyPoint> GameplayManager::TryGetAvailablePointToAttackZombie(const vec3&, bool, bool) const { return {}; }
Ref<Thrower> GameplayManager::TryGetAvailableThrower() const { return {}; }

Ref<Stall> GameplayManager::TryGetStallAvailable(FoodType) const { return {}; }
Ref<Guest> GameplayManager::TryGetAvailbleGuestToProcessOrder() const { return {}; }
std::vector<std::pair<Ref<GuestOrder>, Ref<Stall>>> GameplayManager::GetPossibleGuestOrderToProduceFood() const {
    return {};
}
Ref<Character> GameplayManager::TryGetAvailableStaffCanOrderOrServeFood() const { return {}; }
Ref<Character> GameplayManager::TryGetAvailableStaffCanProduceFood(FoodType) const { return {}; }
Ref<ITarget> GameplayManager::TryGetNearByTakeARestPoint(const Character&) const { return {}; }

std::vector<Ref<StaffTravelPath>> GameplayManager::TryGetStaffTravelPathsToReachTheStall(int) const { return {}; }
Ref<StaffTravelPath> GameplayManager::GetTravelGoPath(int) const { return {}; }
Ref<StaffTravelPath> GameplayManager::GetTravelBackPath(int) const { return {}; }

}  // namespace Runtime
