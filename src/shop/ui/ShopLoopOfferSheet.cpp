// Packs in limited stock, which is refilled group by group.
#include "app/ui/Window.h"
#include "core/messages/RowMessages.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/shop/LoopOfferIAPConfig.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/task/Scheduler.h"
#include "shop/ui/ProductCards.h"
#include "shop/ui/ShopSheet.h"
#include "shop/ui/StoreButton.h"

namespace Runtime {
namespace {

struct ShopLoopOfferItemControl : ProductCard {
    Ref<Text> _leftInStockText;
    Ref<Object> _purchasedButton;

    Task<> SetUp() override {
        // The task is handed back instead of awaited, so the listener and the stock below don't
        // wait for the card to be filled.
        const Task<> filled = Show(Row(_productId));
        Listen<BoughtIAPMessage>(ShopScope{}, [this] { UpdateUI(); });
        // A card with this label needs a row with at least one reward, as only the first is
        // counted here.
        if (_rewardValueText) _rewardValueText->setText(std::to_string(Row(_productId).rewards.at(0).resourceNumber));
        UpdateUI();
        return filled;
    }

    void UpdateUI() {
        // With a limit of 5 and 3 bought, 2 are left and the buy button shows. At 5 bought, 0 are
        // left and _purchasedButton takes its place.
        const int limit = Get<DataConfigManager>().GetData<LoopOfferIAPConfig>()->GetLimitData(_productId).limit;
        const int left = limit - Get<SaveLoadManager>().PlayerShopOperation->GetBoughtTimeInLoopOffer(_productId);
        _purchasedButton->setActive(left < 1);
        _buyBtn->object().setActive(left >= 1);
        // More may be booked than the limit allows: 3 minus 5 gives -2, which is shown as 0.
        _leftInStockText->setText(formatText(Words("left_in_stock"), std::max(left, 0)));
    }

    FIELDS_AND_BASE(ShopLoopOfferItemControl, ProductCard, _leftInStockText, _purchasedButton)
};
COMPONENT(ShopLoopOfferItemControl);

/// The cards of one row of the table, under the time to their refill.
struct ShopLoopOfferItem : engine::Component {
    int32_t id = 0;
    Ref<Text> remainTimeText;

    void Refresh() {
        PlayerShopOperation& shop = *Get<SaveLoadManager>().PlayerShopOperation;
        if (shop.ShouldResetLoopOffer(id)) {
            shop.ResetLoopOffer(id);
            // The cards refresh themselves only on a purchase, so a refill has to be passed on to
            // them here.
            for (const auto& card : object().findAllBelow<ShopLoopOfferItemControl>(true)) card->UpdateUI();
        }
        const std::string time = StringExtensions::GetFormatedTime(shop.GetRemainTimeToResetLoopOffer(id));
        remainTimeText->setText(formatText(Words("refresh_in"), time));
    }

    FIELDS(ShopLoopOfferItem, id, remainTimeText)
};
COMPONENT(ShopLoopOfferItem);

struct ShopLoopOfferSheet : ShopSheet {
    static constexpr float INTERVAL = 1;

    std::vector<Ref<ShopLoopOfferItem>> _items;

    Task<> BaseInitialize(Ref<ShopModalData> data) override {
        co_await ShopSheet::BaseInitialize(data);
        // Started without co_await, because the loop has no end of its own and the opening would
        // never finish.
        run(KeepStock(Life()));
    }

    Task<> KeepStock(engine::Token life) {
        for (;;) {
            for (const Ref<ShopLoopOfferItem>& group : _items) group->Refresh();
            // Unscaled time keeps the countdown running when game time is slowed or paused. The
            // first refresh comes before the first wait, so the texts are filled at once.
            co_await engine::unscaledDelay(INTERVAL, life);
        }
    }

    FIELDS_AND_BASE(ShopLoopOfferSheet, ShopSheet, _items)
};
COMPONENT(ShopLoopOfferSheet);

}  // namespace
}  // namespace Runtime
