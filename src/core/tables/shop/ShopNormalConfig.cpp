/*
 * Puts the table through the TABLE macro and finds a product by the resource it gives.
 */
#include "core/tables/shop/ShopNormalConfig.h"

#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(ShopNormalConfig);

// Looks at the reward, not the cost; of several products that give the resource, the first is
// returned.
const ShopNormalConfigItem& ShopNormalConfig::GetData(ResourceId resource) const {
    for (const ShopNormalConfigItem& item : items)
        if (item.reward.ResourceId() == resource) return item;
    return EmptyRow<ShopNormalConfigItem>();
}

}  // namespace Runtime
