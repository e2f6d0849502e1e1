#pragma once
#include "core/tables/shop/VipConfig.h"

namespace Runtime {

class PlayerResourceOperation;
class PlayerTrackingOperation;
struct PlayerSegmentData;

/// The VIP club.
class PlayerVipOperation : public engine::Shared {
public:
    PlayerVipOperation(engine::Ref<PlayerSegmentData> data, engine::Ref<PlayerResourceOperation> resourceOperation,
                       engine::Ref<PlayerTrackingOperation> trackingOperation);

    int GetCurrentVipLevel() const;  ///< 0 when no member
    /// What can be claimed again and again on the current level.
    std::vector<VipConfigLevelRewarditem> GetCurrentLevelRewards() const;

private:
    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerResourceOperation> _resourceOperation;
    engine::Ref<PlayerTrackingOperation> _trackingOperation;
};

}  // namespace Runtime
