#pragma once
#include "core/types/Actors.h"
#include "engine/bus/Hub.h"
#include "engine/task/Task.h"
#include "gameplay/points/RestPoint.h"

namespace Runtime {

class NewBox;
class Staff;
struct UpdatedUpgradeMessage;

/// Where a worker appears, out of a crate when it is new, and rests.
class StaffPlace : public RestPoint {
public:
    void DeInitialize() { _subscription.dispose(); }
    int Id() const { return id; }
    int CharacterId() const { return _characterId; }
    engine::Ref<NewBox> Crate() const;  ///< none when nobody waits in one

    FIELDS(StaffPlace, id, _characterId, _passedPathIds)

protected:
    engine::Task<> PlaceCrate(std::string address, std::function<engine::Task<>()> onOpened) const;
    engine::Task<engine::Ref<Staff>> PlaceStaff(std::string address, Runtime::StaffType type, bool isEventOffer,
                                                bool keepsItsModel);

    int id = 1;
    int _characterId = 1;
    std::vector<int> _passedPathIds;  ///< travel paths that lie between it and the counter
    bool _isSpawned = false;
    engine::Subscriptions _subscription;
};

/// That of a worker whom an upgrade hires.
class StaffSpawnPoint : public StaffPlace {
public:
    /// The worker, or none when the upgrade isn't bought yet.
    engine::Task<engine::Ref<Staff>> Initialize();

    int TriggeredUpgradeId() const { return _triggeredUpgradeId; }
    Runtime::StaffType StaffType() const { return _staffType; }

    FIELDS_AND_BASE(StaffSpawnPoint, StaffPlace, _triggeredUpgradeId, _staffType)

private:
    engine::Task<> HandleMessage(UpdatedUpgradeMessage message);
    engine::Task<engine::Ref<Staff>> SpawnStaff(bool fireEvent);
    void CountHired(bool isNew) const;

    int _triggeredUpgradeId = 0;
    Runtime::StaffType _staffType{};
};

}  // namespace Runtime
