/*
 * Lists the packs that a rush sells, with what is left of their limits. The sheet wraps the
 * configured packs in RushPackData and shows their controls one by one in its container. A control
 * puts up the product's card, then writes the count left and the state of the buy button through
 * UpdateUI, which the seller's refresh callback runs again later.
 */
#include "core/tables/shop/IAPConfig.h"
#include "events/rush/RushWindow.h"
#include "events/rush/item/RushEventItemSheetData.h"
#include "shop/ui/ProductCards.h"

namespace Runtime {

struct RushPackData : engine::Shared {
    // The pack is taken and held by value, so a row doesn't depend on the list that the sheet
    // looped over.
    RushPackData(RushEventType rushType, RushEventConfigPackItem pack) : rushType(rushType), configItem(pack) {}
    RushEventType rushType;
    RushEventConfigPackItem configItem;
};

/// A pack that is sold a few times in a season.
struct RushEventPackItemControl : DataControl<RushPackData> {
    Ref<ProductCard> _card;
    Ref<AbstractCommonButton> _buyButton;
    Ref<Text> _limitText;

    Task<> BaseInitialize(Ref<RushPackData> data) override {
        const IAPProductId product = data->configItem.packProductId;
        const Seller seller{.refresh = IfStillOpen([this, data] { UpdateUI(*data); })};
        co_await _card->Show(ProductCard::Row(product), seller);
        UpdateUI(*data);
    }

    void UpdateUI(const RushPackData& data) {
        const int bought = RushWindow::Rush(data.rushType)->GetCurrentBoughtTime(data.configItem.packProductId);
        const int limit = data.configItem.packLimit;
        _limitText->setText(formatText(Words("limit_with_number"), RushWindow::LeftOfLimit(bought, limit)));
        // With a limit of 3, the button works at 2 bought and stops at 3.
        _buyButton->SetInteractable(bought < limit);
    }

    FIELDS_AND_BASE(RushEventPackItemControl, DataControl, _card, _buyButton, _limitText)
};
COMPONENT(RushEventPackItemControl);

struct RushEventItemPackSheet : BaseSheet<RushEventItemSheetData> {
    Ref<ControlContainer> _container;

    Task<> BaseInitialize(Ref<RushEventItemSheetData> data) override {
        for (const RushEventConfigPackItem& pack : RushWindow::Rush(data->rushEventType)->GetPacks()) {
            const Args args{make<RushPackData>(data->rushEventType, pack)};
            co_await _container->show({ControlIds::RUSH_EVENT_PACK, false}, args);
        }
    }

    FIELDS_AND_BASE(RushEventItemPackSheet, BaseSheet, _container)
};
COMPONENT(RushEventItemPackSheet);

}  // namespace Runtime
