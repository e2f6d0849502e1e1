#include "gameplay/orders/OrderProcessManager.h"

#include "gameplay/stalls/Stall.h"

namespace Runtime {

COMPONENT(OrderProcessManager);

engine::Task<> OrderProcessManager::Initialize(GameplayManager&) { return {}; }

void OrderProcessManager::DeInitialize() { _subscriptions.dispose(); }

void OrderProcessManager::SetStageData(std::vector<engine::Ref<Stall>> stalls) {
    _foodsDictionary.clear();
    for (const engine::Ref<Stall>& stall : stalls) _foodsDictionary[stall->StallId()] = 0;
    _stalls = std::move(stalls);
}

}  // namespace Runtime
