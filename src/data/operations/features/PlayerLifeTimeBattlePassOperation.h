#pragma once
#include "engine/base/Ref.h"

namespace Runtime {

class PlayerLootingOperation;
class PlayerShopOperation;
struct PlayerLootingData;
struct PlayerResourceInventoryData;
struct PlayerSegmentData;
struct PlayerWorldData;

/// Passes that never end.
class PlayerLifeTimeBattlePassOperation : public engine::Shared {
public:
    PlayerLifeTimeBattlePassOperation(engine::Ref<PlayerSegmentData> data, engine::Ref<PlayerWorldData> worldData,
                                      engine::Ref<PlayerLootingData> lootingData,
                                      engine::Ref<PlayerResourceInventoryData> resourceData,
                                      engine::Ref<PlayerShopOperation> shopOperation,
                                      engine::Ref<PlayerLootingOperation> lootingOperation)
        : _data(std::move(data)),
          _worldData(std::move(worldData)),
          _lootingData(std::move(lootingData)),
          _resourceData(std::move(resourceData)),
          _shopOperation(std::move(shopOperation)),
          _lootingOperation(std::move(lootingOperation)) {}

private:
    engine::Ref<PlayerSegmentData> _data;
    engine::Ref<PlayerWorldData> _worldData;
    engine::Ref<PlayerLootingData> _lootingData;
    engine::Ref<PlayerResourceInventoryData> _resourceData;
    engine::Ref<PlayerShopOperation> _shopOperation;
    engine::Ref<PlayerLootingOperation> _lootingOperation;
};

}  // namespace Runtime
