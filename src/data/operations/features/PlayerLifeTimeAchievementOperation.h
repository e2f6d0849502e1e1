#pragma once
#include "data/operations/TriggerAnswer.h"
#include "engine/base/Ref.h"
#include "engine/task/Task.h"

namespace Runtime {

class PlayerLootingOperation;
class PlayerPVPArenaOperation;
class PlayerResourceOperation;
class PlayerTrackingOperation;
class PlayerWorldOperation;
struct PlayerSegmentData;

/// Achievements that never end.
class PlayerLifeTimeAchievementOperation : public engine::Shared {
public:
    PlayerLifeTimeAchievementOperation(engine::Ref<PlayerSegmentData> data,
                                       engine::Ref<PlayerResourceOperation> resourceOperation,
                                       engine::Ref<PlayerTrackingOperation> trackingOperation,
                                       engine::Ref<PlayerWorldOperation> worldOperation,
                                       engine::Ref<PlayerLootingOperation> lootingOperation,
                                       engine::Ref<PlayerPVPArenaOperation> pvpArenaOperation)
        : _data(std::move(data)),
          _resourceOperation(std::move(resourceOperation)),
          _trackingOperation(std::move(trackingOperation)),
          _worldOperation(std::move(worldOperation)),
          _lootingOperation(std::move(lootingOperation)),
          _pvpArenaOperation(std::move(pvpArenaOperation)) {}

    engine::Task<> InitQuests() { co_return; }
    TriggerAnswer CheckAndTriggerAchievement() { return {}; }

private:
    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerResourceOperation> _resourceOperation;
    engine::Ref<PlayerTrackingOperation> _trackingOperation;
    engine::Ref<PlayerWorldOperation> _worldOperation;
    engine::Ref<PlayerLootingOperation> _lootingOperation;
    engine::Ref<PlayerPVPArenaOperation> _pvpArenaOperation;
};

}  // namespace Runtime
