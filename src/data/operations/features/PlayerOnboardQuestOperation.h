#pragma once
#include "engine/base/Ref.h"
#include "engine/task/Task.h"

namespace Runtime {

struct PlayerLootingData;
struct PlayerSegmentData;
struct PlayerWorldData;

/// Quests of the first days.
class PlayerOnboardQuestOperation : public engine::Shared {
public:
    PlayerOnboardQuestOperation(engine::Ref<PlayerSegmentData> data, engine::Ref<PlayerWorldData> worldData,
                                engine::Ref<PlayerLootingData> lootingData)
        : _data(std::move(data)), _worldData(std::move(worldData)), _lootingData(std::move(lootingData)) {}

    engine::Task<> InitOnboardQuests() { co_return; }
    bool IsInitedOnboardQuest() const { return false; }
    bool CheckAndInit() { return false; }
    void CheckAndInitNextDay() {}
    double GetRemainTimeToEnd() const { return 0; }

private:
    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerWorldData> _worldData;
    engine::Ref<PlayerLootingData> _lootingData;
};

}  // namespace Runtime
