#pragma once
#include "engine/base/Ref.h"
#include "engine/task/Task.h"

namespace Runtime {

/// Purchases in the store.
class IAPManager : public engine::Shared {
public:
    engine::Task<> LoadAsync() { return {}; }
};

}  // namespace Runtime
