#pragma once
#include "core/resources/ResourceData.h"
#include "core/types/Products.h"
#include "engine/base/Ref.h"
#include "engine/task/Task.h"

namespace Runtime {

struct IAPConfigItem;

/// Purchases in the store.
class IAPManager : public engine::Shared {
public:
    engine::Task<> LoadAsync() { return {}; }

    bool CanGrant(IAPProductId) const { return false; }  ///< the game sells nothing

    // Each grants a product that can be granted, by its name, and answers what the player got.
    engine::Task<ResourceRows> ProcessPurchaseValid(std::string, const std::vector<IAPConfigItem>&) {
        co_return ResourceRows();
    }
    engine::Task<ResourceRows> ProcessPackGrantValid(std::string) { co_return ResourceRows(); }
};

}  // namespace Runtime
