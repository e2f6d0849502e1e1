/*
 * Chooses the flash sale row by the remote configuration; dataId is one above the type, so type 0
 * asks for dataId 1.
 */
#include "core/tables/shop/FlashPacksConfig.h"

#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "core/config/TableTypes.h"

namespace Runtime {

TABLE(FlashPacksConfig);

const FlashPacksConfigItem& FlashPacksConfig::GetData() const {
    const int dataId = Get<RemoteConfigManager>().GetFlashSaleSkipAdsType() + 1;
    const FlashPacksConfigItem& row = FirstRow(items, &FlashPacksConfigItem::dataId, dataId);
    // The id is compared again because FirstRow may return a row that does not match.
    return row.dataId == dataId ? row : items.at(0);
}

}  // namespace Runtime
