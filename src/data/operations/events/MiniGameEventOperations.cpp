/*
 * Answers small questions about the slot machine and zombie hunt events from the player's
 * document, the zone table and the clock, and counts found zombies.
 */
#include "data/operations/events/MiniGameEventOperations.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/EventMessages.h"
#include "core/tables/events/ZombieZoneConfig.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerMiniGameData.h"

namespace Runtime {

int PlayerSlotMachineEventOperation::VisualId() const { return _data->SlotMachineVisualId; }

int PlayerSlotMachineEventOperation::NumberUnlockedOfSet(int setId) const {
    // Neither a missing map nor a set without an entry is an error; both count as 0 pieces.
    const int32_t* pieces = _data->SlotMachineSets ? _data->SlotMachineSets.find(setId) : nullptr;
    return pieces ? *pieces : 0;
}

ZombieZoneConfigItem PlayerZombieHuntEventOperation::GetEarliestUnlockCondition() const {
    // Relies on the table having at least one row, with the earliest zone first.
    return Get<DataConfigManager>().GetData<ZombieZoneConfig>()->items.at(0);
}

void PlayerZombieHuntEventOperation::FoundZombie(int number) {
    _data->ZombieHuntCurrentFoundNumber += number;
    // Published after the count is raised, so listeners read the new total.
    WorldMessenger::Publish(ZombieHuntScope{}, UpdateZombieHuntProgressStateMessage{});
}

double PlayerZombieHuntEventOperation::GetRemainTime() const {
    // Turns negative after the end: 90 seconds late gives -90.
    return (_data->ZombieHuntEventEndTime - Get<TimeManager>().Now()).totalSeconds();
}

int PlayerZombieHuntEventOperation::CachedRankOrder() const { return _data->ZombieHuntCachedRankOrder; }

}  // namespace Runtime
