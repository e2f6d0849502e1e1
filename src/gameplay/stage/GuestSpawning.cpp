#include "gameplay/actors/Guest.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;

engine::Task<Ref<Guest>> GameplayManager::SpawnGuest(Ref<ReceiveOrderPoint>) { return {}; }

void GameplayManager::RemoveGuest(const Ref<Guest>& guest) {
    if (const auto found = std::find(_guests.begin(), _guests.end(), guest); found != _guests.end())
        _guests.erase(found);
}

bool GameplayManager::CanDisplayGuestTalk(TalkType) const { return false; }

}  // namespace Runtime
