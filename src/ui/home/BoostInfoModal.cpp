/*
 * Shows how the player's total profit boost compares with what the stage calls for, and lists shop
 * boosts, the ads boost and worn gear. BaseInitialize loads the tables, subscribes to messages and
 * registers the window and its rows with their timers. From then on callbacks drive it: a boost
 * that starts or ends, a change of gear or a purchase leads to UpdateValue, which recomputes the
 * total, the gauge and the warning. Ticks of the remaining time touch only the clocks and their
 * sliders.
 */
#include <algorithm>
#include "app/launch/GameManager.h"
#include "app/ui/BaseModal.h"
#include "app/ui/CommonButton.h"
#include "characters/ui/EquipmentShowProfitData.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/CharacterMessages.h"
#include "core/messages/DataMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "core/tables/shop/ShopBoostProfitConfig.h"
#include "core/util/StringExtensions.h"
#include "core/util/TransformExtensions.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Slider.h"
#include "engine/text/Format.h"
#include "engine/tween/Tween.h"
#include "engine/windows/ControlContainer.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/timers/shop/ProductTimers.h"
#include "gameplay/timers/world/StageTimers.h"
#include "shop/purchase/Checkout.h"
#include "ui/common/money/PriceButton.h"
#include "ui/home/HomeTotalBoostItemControl.h"
#include "ui/home/buttons/HomeBoostAdsItemControl.h"
#include "ui/rewards/storage/IntroduceLegendaryChestBannerItemControl.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::Task;
using engine::Text;

namespace {

template <class Value>
std::string Words(const char* key, const Value& value) {
    return engine::formatText(LocalizationManager::GetLocalize(key), value);
}

std::vector<Ref<PlayerCostumeData>> WornCostumes() {
    using enum CostumePositionType;
    // Positions with nothing on are left out, so the list has none to four entries, in this order,
    // which is also the order of the gear rows.
    std::vector<Ref<PlayerCostumeData>> worn;
    for (const CostumePositionType position : {Hat, Cloth, LeftTool, RightTool})
        if (const auto costume = Get<SaveLoadManager>().PlayerCostumeOperation->TryGetEquippedData(position))
            worn.push_back(costume);
    return worn;
}

}  // namespace

/// A boost of the shop: its price, or how long it still runs.
struct ShopBoostInfoItemControl : BaseWidget, IShopBoostProfitUI {
    Ref<Text> _titleText, _valueText, _durationText, _timeRemainText;
    bool _notNeedOffer = false;  ///< it is won elsewhere, and only listed while it runs
    Ref<PriceButton> _buyButton;
    std::vector<Ref<Object>> _activeObjects;
    Ref<Object> _inactiveObject;
    Ref<engine::Slider> _profitSlider;
    ShopBoostProfitConfigItem _configItem;
    std::function<void()> _updateVisualAction;

    void Initialize(const ShopBoostProfitConfigItem& configItem, std::function<void()> updateVisualAction) {
        BeginLife();
        // This and the callback must be set before the timer is fetched and told of this row:
        // Timer looks up by the product id, and ShowRunning calls _updateVisualAction without
        // testing for an empty one.
        _configItem = configItem;
        _updateVisualAction = std::move(updateVisualAction);
        // Shown before registering, so that a call from the timer to ShowRunning can still hide
        // the row.
        object().setActive(true);
        // A boost may have no timer, and then the row isn't registered. With one, the row must be
        // unregistered on close, as the timer was given a bare pointer to it.
        if (const auto timer = Timer()) {
            timer->RegisterUI(this);
            WhenClosed([this, timer] { timer->UnregisterUI(this); });
        }
        _titleText->setText(Words(LocalizeKeys::SHOP_BOOST_PROFIT, configItem.profitMultiplier));
        _valueText->setText(engine::formatText("x{0}", configItem.profitMultiplier));
        // The duration is in seconds: 1800 gives +30 in the localized minutes text, with at most
        // two decimals.
        _durationText->setText("+" + engine::formatText(LocalizationManager::GetLocalize("time_minutes"),
                                                        engine::formatText("{0:0.##}", configItem.duration / 60)));
        _buyButton->SetPrice(configItem.cost);
        _buyButton->OnBuy(ResourceSpendSourceType::ShopBoostProfit, std::string(engine::enumName(configItem.productId)),
                          [this] { StartBoost(); });
    }

    Ref<ShopBoostProfitTimer> Timer() const {
        return Get<GameManager>().TryGetShopBoostProfitTimer(_configItem.productId);
    }

    // Whether the player is in an event world is asked when he buys, not when the row is set up.
    // No widget changes here; that is left to ShowRunning.
    void StartBoost() const {
        Get<SaveLoadManager>().PlayerShopOperation->StartBoostProfitBuyTime(
            _configItem.productId, _configItem.duration, Get<GameplayManager>().IsInEventWorld(), false);
    }

    void SetUpShopBoostVisual() override { ShowRunning(true); }
    void UpdateCurrentShopBoostTimeRemain(double remainTotalSeconds) override {
        _timeRemainText->setText(StringExtensions::GetFormatedTime(remainTotalSeconds));
        // The share still left: 900 of 1800 seconds gives 0.5.
        _profitSlider->setValue(float(remainTotalSeconds / _configItem.duration));
    }
    void EndTimeShopBoost() override { ShowRunning(false); }

    void ShowRunning(bool isRunning) {
        _updateVisualAction();
        TransformExtensions::SetActive(_activeObjects, isRunning);
        _inactiveObject->setActive(!isRunning);
        // A row that isn't for sale is seen only while its boost runs; the others stay in both
        // states.
        object().setActive(isRunning || !_notNeedOffer);
    }

    FIELDS(ShopBoostInfoItemControl, _titleText, _valueText, _durationText, _timeRemainText, _notNeedOffer, _buyButton,
           _activeObjects, _inactiveObject, _profitSlider)
};
COMPONENT(ShopBoostInfoItemControl);

/// What the total boost is made of, how it compares with what the stage is meant for, and the ways to more.
struct BoostInfoModal : BaseModal<EmptyModalData>, IBoostAdsUI {
    Ref<Object> _boostPermanentProfitX2Container, _boostPermanentProfitX4Container, _gearsContainerObject,
        _warningObject;
    Ref<HomeBoostAdsItemControl> _boostAdsItemControl;
    Ref<IntroduceLegendaryChestBannerItemControl> _bannerControl;
    float _percentForGood = 0.85f, _percentForEnough = 0.15f;  ///< where the gauge's zones meet
    Ref<engine::Button> _closeButton;
    Ref<Text> _totalValueText, _gearBuffText, _warningText;
    std::vector<Ref<ShopBoostInfoItemControl>> _items;
    Ref<engine::Slider> _stateSlider;
    Ref<engine::ControlContainer> _gearContainer;
    std::vector<Ref<Object>> _positiveObjects, _negativeObjects;
    Ref<CostumeRarityConfig> _costumeRarityConfig;
    engine::Tween _gauge;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        const auto boosts = co_await Get<DataConfigManager>().Load<ShopBoostProfitConfig>();
        // Both tables are awaited before subscribing: UpdateValue reads _costumeRarityConfig, and
        // a message or a timer may call it from then on.
        _costumeRarityConfig = co_await Get<DataConfigManager>().Load<CostumeRarityConfig>();
        Subscribe();
        _boostAdsItemControl->Initialize();
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _stateSlider->setValue(0);
        // Rows and table entries are paired by position, and at() throws if the window has more
        // rows than the table. Each row gets UpdateValue as its callback; this method doesn't call
        // it directly, so the first total also comes through callbacks.
        for (size_t i = 0; i < _items.size(); ++i)
            _items[i]->Initialize(boosts->items.at(i), [this] { UpdateValue(); });
        Get<GameplayManager>().BoostAdsTimer()->RegisterUI(this);
        WhenClosed([this] { Get<GameplayManager>().BoostAdsTimer()->UnregisterUI(this); });
        ShowPermanentBoosts();
        _bannerControl->Initialize();
        co_await UpdateVisualEquipments();
    }

    void Subscribe() {
        Listen<UpdatedEquipmentMessage>(EquipmentScope{}, [this](const UpdatedEquipmentMessage& message) {
            // A message that neither puts on nor takes off leaves the worn set as it was, so
            // nothing is rebuilt.
            if (!message.Equipped && !message.UnEquipped) return;
            UpdateValue();
            run(UpdateVisualEquipments());
        });
        Listen<BoughtIAPMessage>(ShopScope{}, [this] {
            ShowPermanentBoosts();
            UpdateValue();
        });
    }

    void ShowPermanentBoosts() {
        const PlayerShopOperation& shop = *Get<SaveLoadManager>().PlayerShopOperation;
        _boostPermanentProfitX2Container->setActive(shop.IsBoostAllProfitPermanentX2());
        _boostPermanentProfitX4Container->setActive(shop.IsBoostAllProfitPermanentX4());
    }

    void UpdateValue() {
        const float total = HomeTotalBoostItemControl::Total(), optimal = Get<GameplayManager>().GetOptimalPercent();
        _totalValueText->setText(HomeTotalBoostItemControl::TotalText());
        // Two tweens on one slider would both write its value, so the old one has to go first.
        _gauge.kill();
        _gauge = engine::tween(_stateSlider, &engine::Slider::value, &engine::Slider::setValue, GaugeAt(total, optimal),
                               1.5f)
                     .easing(engine::Easing::InOutSine)
                     .token(Life());
        // The same test as the first case of GaugeAt, so these objects and the gauge's good zone
        // agree.
        const bool isEnough = total >= optimal;
        TransformExtensions::SetActive(_positiveObjects, isEnough);
        TransformExtensions::SetActive(_negativeObjects, !isEnough);
        _warningObject->setActive(!isEnough);
        _warningText->setText(Words(LocalizeKeys::KEY_WARNING_BOOST_PROFIT,
                                    "<color=lacking>" + ProductWords::RoundedPercent(optimal) + "</color>"));

        // The gear's own share, from the rarity, stars and level of each worn piece. It serves
        // only its own text; the total above comes from HomeTotalBoostItemControl.
        float gear = 0;
        for (const auto& costume : WornCostumes())
            gear += _costumeRarityConfig->GetData(costume->RarityType, costume->Stars).GetBuffProfit(costume->Level);
        _gearBuffText->setText(Words(LocalizeKeys::KEY_PEACEFUL_GEARS, ProductWords::RoundedPercent(gear)));
    }

    // Maps the total to three zones, at a scale where a boost of 1 would span the whole slider.
    // With the default fields and an optimal of 3, a total of 3.02 gives 0.87, and from 3.05 it
    // stays at 0.9; 2.4 gives 0.15 + 0.4 = 0.55, and from 2.7 it waits at 0.85; 2 or less gives
    // 0.1. The second cap keeps a total that falls short from entering the good zone.
    float GaugeAt(float total, float optimal) const {
        if (total >= optimal) return std::min(_percentForGood + (total - optimal), 0.9f);
        if (total > optimal - 1) return std::min(_percentForEnough + (total - (optimal - 1)), _percentForGood);
        return 0.1f;
    }

    Task<> UpdateVisualEquipments() {
        co_await Newest();
        // The old rows go before new ones come. What is worn is read after this wait, so gear
        // changed meanwhile is counted.
        co_await _gearContainer->cleanup();
        const auto worn = WornCostumes();
        _gearsContainerObject->setActive(!worn.empty());
        for (const auto& costume : worn) {
            const engine::Args args{engine::make<EquipmentShowProfitData>(costume, [this] { UpdateValue(); }, true)};
            co_await _gearContainer->show({ControlIds::EQUIPMENT_SHOW_PROFIT, false}, args);
        }
    }

    void SetupBoostAds() override {
        _boostAdsItemControl->SetupBoostAds();
        UpdateValue();
    }
    // UpdateValue is left out here: the time left doesn't change the total, and each call would
    // restart the gauge's move of 1.5 seconds.
    void UpdateTimeBoostAds(double remainTotalSeconds) override {
        _boostAdsItemControl->UpdateTimeBoostAds(remainTotalSeconds);
    }
    void EndTimeBoostAds() override {
        _boostAdsItemControl->EndTimeBoostAds();
        UpdateValue();
    }

    FIELDS_AND_BASE(BoostInfoModal, BaseModal, _boostPermanentProfitX2Container, _boostPermanentProfitX4Container,
                    _gearsContainerObject, _warningObject, _boostAdsItemControl, _percentForGood, _percentForEnough,
                    _closeButton, _totalValueText, _gearBuffText, _warningText, _items, _stateSlider, _gearContainer,
                    _positiveObjects, _negativeObjects, _bannerControl)
};
COMPONENT(BoostInfoModal);

}  // namespace Runtime
