#pragma once
#include "engine/base/Ref.h"

namespace Runtime {

/// The arena's seasons.
class PVPUtil : public engine::Shared {
public:
    void Init() {}
};

}  // namespace Runtime
