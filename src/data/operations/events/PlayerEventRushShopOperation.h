#pragma once
#include "engine/base/Ref.h"

namespace Runtime {

struct PlayerMiniGameData;

/// The shop of the rush events.
class PlayerEventRushShopOperation : public engine::Shared {
public:
    explicit PlayerEventRushShopOperation(engine::Ref<PlayerMiniGameData> data) : _data(std::move(data)) {}

private:
    engine::Ref<PlayerMiniGameData> _data;
};

}  // namespace Runtime
