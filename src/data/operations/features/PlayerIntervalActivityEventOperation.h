#pragma once
#include "engine/base/Ref.h"

namespace Runtime {

class PlayerTrackingOperation;
struct PlayerResourceInventoryData;
struct PlayerSegmentData;
struct PlayerWorldData;

/// Events that reward what the player does anyway.
class PlayerIntervalActivityEventOperation : public engine::Shared {
public:
    PlayerIntervalActivityEventOperation(engine::Ref<PlayerSegmentData> data,
                                         engine::Ref<PlayerResourceInventoryData> resourceData,
                                         engine::Ref<PlayerWorldData> worldData,
                                         engine::Ref<PlayerTrackingOperation> trackingOperation)
        : _data(std::move(data)),
          _resourceData(std::move(resourceData)),
          _worldData(std::move(worldData)),
          _trackingOperation(std::move(trackingOperation)) {}

    void UnlockPremium(bool /*isTycoon*/) {}  ///< its pass isn't sold

private:
    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerResourceInventoryData> _resourceData;
    engine::Ref<PlayerWorldData> _worldData;
    engine::Ref<PlayerTrackingOperation> _trackingOperation;
};

}  // namespace Runtime
