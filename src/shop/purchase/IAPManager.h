#pragma once
#include "core/resources/ResourceData.h"
#include "engine/base/Ref.h"
#include "engine/task/Task.h"

namespace Runtime {

struct IAPConfigItem;

/// Purchases in the store.
class IAPManager : public engine::Shared {
public:
    engine::Task<> LoadAsync() { return {}; }

    // Each grants a product by its name and answers what the player got.
    engine::Task<ResourceRows> ProcessPurchaseValid(std::string productId, const std::vector<IAPConfigItem>& items);
    engine::Task<ResourceRows> ProcessPackGrantValid(std::string productId);
};

}  // namespace Runtime
