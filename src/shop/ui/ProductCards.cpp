#include "shop/ui/ProductCards.h"

namespace Runtime {

COMPONENT(CustomShopIAPItemControl);
COMPONENT(QuickFlashSaleItemControl);

}  // namespace Runtime
