/*
 * Wraps a sale card in a pop-up that lives as long as the sale does. ShowSale gives the card a
 * callback, and each rebuild of the card then either refreshes the window through OnSetup or
 * closes it. The flash sale window adds the stats of its weapon and up to two other ways to get
 * what the player lacks.
 */
#include "shop/offers/OfferParts.h"
#include "shop/sales/SaleCards.h"
#include "shop/ui/OfferWindowData.h"
#include "shop/ui/ShopArenaItem.h"
#include "ui/routes/MoneyGuideModalData.h"

namespace Runtime {
namespace {

/// A pop-up around the card of a sale. It closes itself when that is bought or over.
template <class Data>
struct SaleModal : BaseModal<Data> {
    Ref<Button> _closeButton;
    Ref<Object> _content;
    Ref<SaleCard> _card;

    void ShowSale(SessionDisplayPopupType popup) {
        UIExtensions::SetClickListener(_closeButton, [] { BaseModal<>::Close(); });
        Offer::MarkAsShown(popup);
        // This can run at once as well as on later rebuilds, so OnSetup must bear being called
        // repeatedly.
        _card->Initialize([this] {
            _content->setActive(_card->IsShowing());
            _card->IsShowing() ? OnSetup() : this->CloseOnceOpen(false);
        });
    }

    virtual void OnSetup() {}

    FIELDS_AND_BASE(SaleModal, BaseModal<Data>, _closeButton, _content, _card)
};

struct ExclusiveSaleModal : SaleModal<EmptyModalData> {
    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        ShowSale(SessionDisplayPopupType::ExclusiveSale);
        return {};
    }

    FIELDS_AND_BASE(ExclusiveSaleModal, SaleModal)
};
COMPONENT(ExclusiveSaleModal);

/// Also tells what its weapon can do, and how else to get what the player lacks.
struct FlashSaleModal : SaleModal<FlashSaleModalData> {
    static constexpr size_t MAX_DISPLAY_GUIDE = 2;

    Ref<ControlContainer> _guideContainer, _statsContainer;
    Ref<Object> _guideObject;

    Task<> BaseInitialize(Ref<FlashSaleModalData> data) override {
        // The card comes before the guide, so the sale need not wait for the guide table to load.
        ShowSale(SessionDisplayPopupType::FlashSale);
        const MoneyType money = data->lackMoneyType;
        std::vector<CurrencyGuideGoToConfigItem> ways;
        // A lacking currency takes its ways from the table. After a lost fight there is a single
        // fixed way, and in other cases the list stays empty and the guide hides.
        if (money != MoneyType::None)
            ways = (co_await Get<DataConfigManager>().Load<CurrencyGuideConfig>())->GetData(money).items;
        else if (data->afterLoseFight)
            ways.push_back({.goToType = GoToType::ByLootingGear, .isRecommend = true});
        // Unusable ways go before the cut to two, or they would take the place of usable ones.
        std::erase_if(ways, [&](const auto& way) { return way.notShow || !DataUtils::CanGoTo(money, way.goToType); });
        // Recommended ways move to the front and table order holds within both groups: A, B, C
        // with B and C recommended become B, C, A, and A is then cut.
        std::ranges::stable_partition(ways, &CurrencyGuideGoToConfigItem::isRecommend);
        // The min matters because resize would pad a shorter list with blank ways.
        ways.resize(std::min(ways.size(), MAX_DISPLAY_GUIDE));
        _guideObject->setActive(!ways.empty());
        for (const CurrencyGuideGoToConfigItem& way : ways) {
            const Args row{make<MoneyGuideItemData>(money, way)};
            co_await _guideContainer->show({ControlIds::MONEY_GUIDE, true}, row);
        }
    }

    void OnSetup() override {
        const ResourceData& pack = FirstRow(Offer::Shop().GetCurrentFlashSaleIAPConfigItem().rewards,
                                            &ResourceData::resourceType, ResourceType::LootingItemPack);
        // The type is checked again, since FirstRow hands back a row to look at even when the sale
        // has no pack.
        const bool hasWeapon = pack.resourceType == ResourceType::LootingItemPack;
        _statsContainer->object().setActive(hasWeapon);
        if (hasWeapon) run(ArenaPackCard::ShowStats(_statsContainer, pack.resourceId));
    }

    FIELDS_AND_BASE(FlashSaleModal, SaleModal, _guideContainer, _statsContainer, _guideObject)
};
COMPONENT(FlashSaleModal);

}  // namespace
}  // namespace Runtime
