/*
 * Fills the pages of the shop and decides where they stand when entered. The base sets up the
 * cards of a page, and again those that follow purchases after each one. The scrolling pages add
 * an entry step: go to the top, then on the first entry after an initialization tell waiting
 * lessons that the page stands. The currency page delays that message until it has scrolled to
 * what the shop was opened for.
 */
#include "app/ui/Window.h"
#include "core/messages/RowMessages.h"
#include "engine/controls/ScrollView.h"
#include "engine/task/Scheduler.h"
#include "shop/ui/ProductCards.h"
#include "shop/ui/ShopSheet.h"
#include "ui/common/ScrollToCard.h"
#include "ui/common/resources/DisplayComponents.h"

namespace Runtime {

Task<> ShopSheet::BaseInitialize(Ref<ShopModalData>) {
    // A pack may be sold out now, and one offer may end with the purchase of another.
    Listen<BoughtIAPMessage>(ShopScope{}, [this] { run(ShopCard::SetUpAll(&object(), true)); });
    // The listener is already in place when this waits, so a purchase that arrives during the
    // first fill still has its effect.
    co_await ShopCard::SetUpAll(&object());
    for (const auto& part : object().findAllBelow<ToggleContentByUnlockFeature>(true)) part->Initialize();
}

namespace {

struct ShopArenaSheet : ShopSheet {
    FIELDS_AND_BASE(ShopArenaSheet, ShopSheet)
};
COMPONENT(ShopArenaSheet);

struct ShopSpecialOfferSheet : ShopSheet {
    FIELDS_AND_BASE(ShopSpecialOfferSheet, ShopSheet)
};
COMPONENT(ShopSpecialOfferSheet);

/// Starts at its top whenever it is shown, and tells lessons the first time that it stands.
struct ShopGachaSheet : ShopSheet {
    Ref<engine::ScrollView> _scrollRect;
    bool _finishedScroll = false;

    Task<> BaseInitialize(Ref<ShopModalData> data) override {
        _finishedScroll = false;
        return ShopSheet::BaseInitialize(data);
    }

    void DidEnter(Args) override {
        _scrollRect->setVerticalPosition(1);
        // The exchange returns the old flag and sets it, so this runs once for each
        // BaseInitialize. Later entries only go back to the top.
        if (!std::exchange(_finishedScroll, true)) OnFirstEntry();
    }

    virtual void OnFirstEntry() { TellThatItStands(); }
    static void TellThatItStands() { WorldMessenger::Publish(UIScope{}, FinishedSetupShopModalMessage{}); }

    FIELDS_AND_BASE(ShopGachaSheet, ShopSheet, _scrollRect)
};
COMPONENT(ShopGachaSheet);

/// The same, but it leads to the currency for which the shop was opened.
struct ShopCurrencySheet : ShopGachaSheet {
    Ref<Object> _supplies;
    ShopOpenType _openType = ShopOpenType::None;
    bool _isFirstTime = true;

    Task<> BaseInitialize(Ref<ShopModalData> data) override {
        // DidEnter isn't handed the shop's data, so the open type is kept for OnFirstEntry.
        _openType = data->openType;
        co_await ShopGachaSheet::BaseInitialize(data);
        WorldMessenger::Publish(UIScope{}, InitializedShopCurrencySheetMessage{});
    }

    void OnFirstEntry() override {
        if (_openType == ShopOpenType::BuyGem) return run(ScrollToPosition(IAPProductId::BuyGem1));
        if (_openType == ShopOpenType::BuySkipAds) return run(ScrollToPosition(IAPProductId::BuySkipAds1));
        // Each scroll publishes the message itself when it is through, hence the returns. Hidden
        // supplies can't be scrolled to, so that case falls through and tells at once.
        if (_openType == ShopOpenType::OpenNormalShop && _supplies->active()) return run(ScrollToSupplies());
        TellThatItStands();
    }

    Task<> ScrollToPosition(IAPProductId productId) {
        const engine::Token life = Life();
        co_await StandFirst();
        for (const Ref<ProductCard>& card : object().findAllBelow<ProductCard>(true))
            if (card->ProductId() == productId)
                co_await ScrollToCardAndPunch(_scrollRect, &card->object(), life, TellThatItStands);
    }

    Task<> ScrollToSupplies() {
        co_await StopOnClose();
        co_await StandFirst();
        co_await ScrollToCard(_scrollRect, _supplies, Life());
        TellThatItStands();
    }

    Task<> StandFirst() {
        // Waits 0.3 seconds before the first scroll only. Unlike _finishedScroll, this flag isn't
        // reset by BaseInitialize.
        if (std::exchange(_isFirstTime, false)) co_await engine::delay(0.3f, Life());
    }

    FIELDS_AND_BASE(ShopCurrencySheet, ShopGachaSheet, _supplies)
};
COMPONENT(ShopCurrencySheet);

}  // namespace
}  // namespace Runtime
