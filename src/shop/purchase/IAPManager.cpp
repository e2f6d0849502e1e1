#include "shop/purchase/IAPManager.h"

#include "core/Get.h"
#include "core/tables/IAPConfig.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"

namespace Runtime {

engine::Task<ResourceRows> IAPManager::ProcessPurchaseValid(std::string productId,
                                                            const std::vector<IAPConfigItem>& items) {
    for (const IAPConfigItem& item : items)
        if (engine::enumName(item.productId) == productId)
            co_return Get<SaveLoadManager>().PlayerResourceOperation->AddResources(
                item.rewards, ResourceEarnSourceType::Iap, productId);
    co_return ResourceRows();
}

engine::Task<ResourceRows> IAPManager::ProcessPackGrantValid(std::string productId) {
    engine::log::warning("the game has no subscriptions: nothing is granted for " + productId);
    co_return ResourceRows();
}

}  // namespace Runtime
