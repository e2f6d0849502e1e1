/*
 * Fills two modal windows that tell the player where to get something. ShowWays turns each config
 * entry that can be reached into a MoneyGuideItemData and shows it in the list as a
 * MoneyGuideItemControl, whose button hands currency and destination to DataUtils::TriggerGoTo.
 * The currency window first loads its config row, then settles the use section, the purchase area
 * and the list in that order, because the note for "no way" reads what the last two left behind.
 * The simple window skips this and lists the items it was given.
 */
#include "ui/routes/MoneyGuideModalData.h"

#include "app/ui/BaseControl.h"
#include "app/ui/BaseModal.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "core/util/StringExtensions.h"
#include "core/util/UIExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/text/Format.h"
#include "engine/windows/ControlContainer.h"
#include "shop/sales/SaleCards.h"
#include "ui/common/LoadedIcon.h"
#include "ui/common/Words.h"

namespace Runtime {
namespace {

using engine::Args;
using engine::Button;
using engine::ControlContainer;
using engine::Object;
using engine::Ref;
using engine::Task;
using engine::Text;
using Ways = std::vector<CurrencyGuideGoToConfigItem>;

/// One way of earning a currency, and the button that leads there.
struct MoneyGuideItemControl : BaseControl {
    Ref<Object> _recommendObject;
    Ref<Text> _recommendText;
    Ref<engine::Image> _iconImage;
    Ref<Button> _goToButton;
    Ref<MoneyGuideItemData> _data;
    LoadedIcon _icon;

    Task<> Initialize(Args args) override {
        co_await BaseControl::Initialize(args);
        // Takes the item data that ShowWays packed into the Args. It has to come first: the label,
        // the icon and the later click all read _data.
        MemoryExtensions::BeginGet(args).Get(_data);
        const GoToType type = _data->goToItem.goToType;
        _recommendObject->setActive(_data->goToItem.isRecommend);
        _recommendText->setText(Words(LocalizeKeys::GetGoToDescription(type)));
        // The sprite key is built from the enum's own name in snake case, so renaming a GoToType
        // value also changes which sprite is looked up.
        _icon.Show(_iconImage, "sprite-ui-go-to-" + StringExtensions::SnakeCase(engine::enumName(type)), Life());
        UIExtensions::SetClickListener(_goToButton, [this] { OnGoTo(); });
    }

    void OnGoTo() const { DataUtils::TriggerGoTo(_data->moneyType, _data->goToItem.goToType); }

    FIELDS_AND_BASE(MoneyGuideItemControl, BaseControl, _recommendObject, _recommendText, _iconImage, _goToButton)
};
COMPONENT(MoneyGuideItemControl);

/// Lists those that lead somewhere.
Task<> ShowWays(Ref<ControlContainer> list, MoneyType moneyType, Ways ways) {
    // The ways come by value because this coroutine reads them again after each co_await, when the
    // caller's list may be gone. Each line is awaited before the next is asked for, so they are
    // requested in the order of the config.
    for (const CurrencyGuideGoToConfigItem& way : ways)
        if (DataUtils::CanGoTo(moneyType, way.goToType))
            co_await list->show(engine::ViewOptions(ControlIds::MONEY_GUIDE, true),
                                Args(engine::make<MoneyGuideItemData>(moneyType, way)));
}

// Also serves as the test for whether a currency can be bought directly: ShowPurchaseArea keeps
// the product area hidden when the answer is None. A new currency with a product needs its case
// here, or it falls to the default and shows no offer.
IAPProductId ProductOf(MoneyType moneyType) {
    switch (moneyType) {
        case MoneyType::Gem:
            return IAPProductId::BuyGem2;
        case MoneyType::TacticalTicket:
            return IAPProductId::BuyTacticalTicket;
        case MoneyType::LootingTicket:
            return IAPProductId::BuyShovels;
        case MoneyType::PetTicket:
            return IAPProductId::BuyPetTicket;
        case MoneyType::PetBone:
            return IAPProductId::BuyPetBones;
        case MoneyType::Thread:
            return IAPProductId::BuyThread;
        case MoneyType::PVPTicker:
            return IAPProductId::BuyArenaTicket;
        default:
            return IAPProductId::None;
    }
}

// The window for one currency. Which of its parts are visible depends on three things: the config
// row, whether the restricting feature is reached, and which destinations DataUtils::CanGoTo
// allows at the moment of opening.
struct MoneyGuideModal : BaseModal<MoneyGuideModalData> {
    Ref<Text> _titleText, _descriptionText, _howToUseTextDescription, _unlockFeatureText;
    Ref<engine::Image> _iconImage;
    Ref<Button> _closeButton, _howToUseButton, _bunkclubButton;
    Ref<ControlContainer> _container;
    std::vector<Ref<Object>> _howToUseContainers;
    Ref<Object> _howToUseButtonContainer, _iapObject, _bunkclubObject, _noWayObject;
    Ref<CustomShopIAPItemControl> _customIAPProductControl;
    Ref<QuickFlashSaleItemControl> _quickFlashSaleItemControl;

    Task<> BaseInitialize(Ref<MoneyGuideModalData> data) override {
        // Copied out so that the click handlers hold the plain value and don't need the window's
        // data. They are set before the first co_await here, so the buttons have their handlers
        // while the config is still loading.
        const MoneyType money = data->moneyType;
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        UIExtensions::SetClickListener(_howToUseButton, [money] { DataUtils::TriggerGoToUse(money); });
        UIExtensions::SetClickListener(_bunkclubButton,
                                       [money] { DataUtils::TriggerGoTo(money, GoToType::BunkerClub); });
        _titleText->setText(engine::formatText(Words(LocalizeKeys::KEY_GET_WITH_NAME),
                                               Words(LocalizeKeys::GetResourceName(ResourceType::Money, int(money)))));
        _descriptionText->setText(Words(LocalizeKeys::GetResourceDescription(ResourceType::Money, int(money))));

        // A copy of the row, so setting the currency and erasing items below leaves the loaded
        // table as it was. Both helpers read the currency from this copy, not from the window's
        // data.
        CurrencyGuideConfigItem guide = (co_await Get<DataConfigManager>().Load<CurrencyGuideConfig>())->GetData(money);
        guide.moneyType = money;  // also of one that has no row
        ShowHowToUse(guide);
        co_await ShowPurchaseArea(guide);
        // Entries marked notShow are dropped only here. SimpleGuideModal hands its items to
        // ShowWays without this filter.
        std::erase_if(guide.items, [](const CurrencyGuideGoToConfigItem& way) { return way.notShow; });
        co_await ShowWays(_container, money, guide.items);
        // Must follow both ShowPurchaseArea and ShowWays, since it reads the visibility and the
        // count they produce. With no lines in the list, Gem still hides the note while its
        // product area is shown. A locked Gem has that area hidden, so the note appears next to
        // the unlock text. The quick sale doesn't count as a way.
        _noWayObject->setActive(_container->count() == 0 && !_iapObject->active() && !_bunkclubObject->active());
        // Loaded last, so waiting for the sprite holds back none of the texts and lists above.
        _iconImage->setSprite(co_await Get<AssetLoader>().LoadSprite(UISpriteKeys::GetSpriteMoney(money), Life()));
    }

    void ShowHowToUse(const CurrencyGuideConfigItem& guide) {
        // One flag switches the whole section. Without a description the method ends here, and
        // neither the text nor the button's container is touched.
        for (const Ref<Object>& part : _howToUseContainers) part->setActive(guide.haveUseDescription);
        if (!guide.haveUseDescription) return;
        _howToUseTextDescription->setText(Words(LocalizeKeys::GetHowToUseMoney(guide.moneyType)));
        _howToUseButtonContainer->setActive(guide.haveUseGoToButton);
    }

    // Sets the visibility of its parts before its first co_await, then fills only those that
    // apply. Gem with its feature open shows the product area for BuyGem2 and hides the club. With
    // the feature locked, the sale, club and product areas are hidden and the unlock text takes
    // their place.
    Task<> ShowPurchaseArea(CurrencyGuideConfigItem guide) {
        const MoneyType money = guide.moneyType;
        const UnlockFeatureType feature = guide.restrictFeatureType;
        // None means the currency has no restriction. It is tested first, so the player's progress
        // is asked only for a real feature.
        const bool isOpen = feature == UnlockFeatureType::None ||
                            Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature);
        // SkipAds is offered through the club and not as a product: ProductOf gives None for it,
        // which keeps _iapObject hidden, and the product control is left uninitialized below.
        const bool isClubs = money == MoneyType::SkipAds;
        _quickFlashSaleItemControl->object().setActive(isOpen);
        _bunkclubObject->setActive(isOpen && isClubs && DataUtils::CanGoTo(money, GoToType::BunkerClub));
        _iapObject->setActive(isOpen && ProductOf(money) != IAPProductId::None);
        _unlockFeatureText->object().setActive(!isOpen);
        // Leaves early for a locked feature, so neither the sale nor the product control is
        // initialized while its area is hidden.
        if (!isOpen) co_return co_await ShowWhereItUnlocks(feature);
        _quickFlashSaleItemControl->Initialize(money);
        if (!isClubs) co_await _customIAPProductControl->Initialize(ProductOf(money), nullptr);
    }

    Task<> ShowWhereItUnlocks(UnlockFeatureType feature) {
        constexpr const char* RED = "danger";
        const auto table = co_await Get<DataConfigManager>().Load<UnlockFeatureConfig>();
        const std::string name = Words(LocalizeKeys::GetUnlockFeatureName(feature, 0, EventId::None));
        // The same colour goes to the feature's name and into GetUnlockCondition, which applies it
        // to the place alone. The dash between them keeps the default colour.
        _unlockFeatureText->setText(InColor(RED, name) + " - " +
                                    DataUtils::GetUnlockCondition(table->GetData(feature), RED));
    }

    FIELDS_AND_BASE(MoneyGuideModal, BaseModal, _titleText, _descriptionText, _howToUseTextDescription,
                    _unlockFeatureText, _iconImage, _closeButton, _howToUseButton, _bunkclubButton, _container,
                    _howToUseContainers, _howToUseButtonContainer, _iapObject, _bunkclubObject, _noWayObject,
                    _customIAPProductControl, _quickFlashSaleItemControl)
};
COMPONENT(MoneyGuideModal);

struct SimpleGuideModal : BaseModal<SimpleGuideModalData> {
    Ref<Button> _closeButton;
    Ref<ControlContainer> _container;

    Task<> BaseInitialize(Ref<SimpleGuideModalData> data) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        // Not a coroutine itself: it passes on the task of ShowWays, which owns a copy of the
        // items and so doesn't depend on data once this has returned. With no currency at hand,
        // MoneyType::None goes along to CanGoTo and to each line.
        return ShowWays(_container, MoneyType::None, data->items);
    }

    FIELDS_AND_BASE(SimpleGuideModal, BaseModal, _closeButton, _container)
};
COMPONENT(SimpleGuideModal);

}  // namespace
}  // namespace Runtime
