#pragma once
#include "data/operations/TriggerAnswer.h"
#include "engine/base/Ref.h"

namespace Runtime {

struct PlayerDailyRewardsData;

/// Rewards for players who come back after a long time.
class PlayerReturnRewardOperation : public engine::Shared {
public:
    explicit PlayerReturnRewardOperation(engine::Ref<PlayerDailyRewardsData> data) : _data(std::move(data)) {}

    virtual TriggerAnswer CheckAndTriggerReturnReward() { return {}; }
    bool IsTriggeredLoginStreak() const { return false; }

private:
    engine::Ref<PlayerDailyRewardsData> _data;
};

}  // namespace Runtime
