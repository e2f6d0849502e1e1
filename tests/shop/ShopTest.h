#pragma once
#include "app/ui/UIManager.h"
#include "engine/controls/ScrollView.h"
#include "shop/ui/ShopWindowData.h"
#include "support/FeatureTest.h"
#include "ui/common/ScrollToCard.h"

namespace Runtime {

/// A player who goes shopping.
struct ShopTest : FeatureTest {
    void openShop(ShopOpenType type) { open(ModalIds::SHOP, engine::make<ShopModalData>(type)); }
    /// Scrolls until the card is in sight.
    std::string card(const std::string& name) {
        const engine::Ref<engine::Object> object = find(name);
        if (!object) throw std::runtime_error("no card " + name);
        finish(ScrollToCard(object->findAbove<engine::ScrollView>(), object, {}));
        return name;
    }
    /// Until only so many windows are left.
    void closeRewards(int left = 1) {
        for (int tries = 0; tries < 20 && int(Get<UIManager>().NumberOfModals()) > left; ++tries) {
            pressBack();
            run(0.5f);
        }
    }
};

}  // namespace Runtime
