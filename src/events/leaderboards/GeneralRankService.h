#pragma once
#include "engine/base/Ref.h"

namespace Runtime {

/// The hosted leaderboards.
class GeneralRankService : public engine::Shared {
public:
    void Initialize() {}
};

}  // namespace Runtime
