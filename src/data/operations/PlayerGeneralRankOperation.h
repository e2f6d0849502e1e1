#pragma once
#include "engine/base/Ref.h"

namespace Runtime {

struct PlayerMiniGameData;

/// Leaderboards as they were last read.
class PlayerGeneralRankOperation : public engine::Shared {
public:
    explicit PlayerGeneralRankOperation(engine::Ref<PlayerMiniGameData> data) : _data(std::move(data)) {}

private:
    engine::Ref<PlayerMiniGameData> _data;
};

}  // namespace Runtime
