#pragma once
#include "engine/base/Ref.h"

namespace Runtime {

/// The arena's hosted side.
class PVPService : public engine::Shared {
public:
    void Initialize() {}
};

}  // namespace Runtime
