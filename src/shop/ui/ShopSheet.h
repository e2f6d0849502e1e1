#pragma once
#include "app/ui/BaseSheet.h"
#include "shop/ui/ShopWindowData.h"

namespace Runtime {

/// A page of the shop: it sets up the cards that its markup holds. It is handed the shop's own data.
class ShopSheet : public BaseSheet<ShopModalData> {
public:
    FIELDS_AND_BASE(ShopSheet, BaseSheet)

protected:
    engine::Task<> BaseInitialize(engine::Ref<ShopModalData> data) override;
};

}  // namespace Runtime
