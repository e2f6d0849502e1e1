#pragma once
#include "core/types/Actors.h"
#include "engine/bus/Hub.h"
#include "engine/task/Task.h"
#include "gameplay/points/RestPoint.h"

namespace Runtime {

class Staff;
struct UpdatedUpgradeMessage;

/// Where a worker that an upgrade hires appears and rests.
class StaffSpawnPoint : public RestPoint {
public:
    /// The worker, or none when the upgrade isn't bought yet.
    engine::Task<engine::Ref<Staff>> Initialize();
    void DeInitialize();

    int Id() const { return id; }
    int TriggeredUpgradeId() const { return _triggeredUpgradeId; }
    int CharacterId() const { return _characterId; }
    Runtime::StaffType StaffType() const { return _staffType; }

    FIELDS(StaffSpawnPoint, id, _triggeredUpgradeId, _characterId, _staffType, _passedPathIds)

private:
    engine::Task<> HandleMessage(UpdatedUpgradeMessage message);
    engine::Task<engine::Ref<Staff>> SpawnStaff(bool fireEvent);
    void CountHired(bool isNew) const;

    int id = 1;
    int _triggeredUpgradeId = 0;
    int _characterId = 1;
    Runtime::StaffType _staffType{};
    std::vector<int> _passedPathIds;  ///< travel paths that lie between it and the counter
    bool _isSpawned = false;
    engine::Subscriptions _subscription;
};

}  // namespace Runtime
