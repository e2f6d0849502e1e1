/*
 * Decides when the shop offers on the home screen are visible, what a tap on them opens and how
 * some of them take turns. A single button subscribes in SetUp to messages that can change its
 * offer, follows a timer or the clock, and asks the shop or event operation again before it calls
 * Show. HomePackagesLoopItemControl works one level up: it counts the time, asks its cells which
 * offers stand, then tells one cell to take its turn and the other standing ones to shrink.
 */
#include "ui/home/buttons/OfferButtons.h"

#include <algorithm>
#include <cmath>

#include "app/launch/GameManager.h"
#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/MathHelper.h"
#include "core/util/TransformExtensions.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Button.h"
#include "engine/graphics/Text.h"
#include "engine/input/Input.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "engine/tween/TweenAnimation.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/upgrades/UpgradesModal.h"

namespace Runtime {

using engine::Ref;

COMPONENT(HomeFirstPurchaseItemControl);
COMPONENT(HomeHiddenStashItemControl);
COMPONENT(PiggyBankItemControl);
COMPONENT(HomeUpsaleItemControl);
COMPONENT(HomeStarterPackItemControl);
COMPONENT(HomeWorldEventOfferItemControl);
COMPONENT(HomePackageX2LoopItemControl);
COMPONENT(HomePackageX4LoopItemControl);
COMPONENT(HomePackagesLoopItemControl);

namespace {

PlayerShopOperation& Shop() { return *Get<SaveLoadManager>().PlayerShopOperation; }
// Can be empty, which HomeWorldEventOfferItemControl::SetUp checks for; the other uses expect an
// event to be there.
const Ref<PlayerWorldEventOperation>& WorldEvent() { return Get<GameplayManager>().WorldEventOperation; }

void LogVisit(FirebaseSourceUI from, IAPProductId product) {
    Get<FirebaseManager>().LogVisitPackScreen(std::string(engine::enumName(from)),
                                              std::string(engine::enumName(product)));
}

}  // namespace

// ---- The first purchase

std::string HomeFirstPurchaseItemControl::Window() const { return ModalIds::FIRST_PURCHASE; }

void HomeFirstPurchaseItemControl::SetUp() {
    On<BoughtIAPMessage>(ShopScope{}, [this](const BoughtIAPMessage& message) {
        if (message.ProductId == IAPProductId::FirstPurchase) UpdateUI();
    });
    On<FinishedPrepareStageMessage>(GameplayScope{}, [this] { UpdateUI(); });
    FollowClock(this);
    // Sets index and time to a known start, so the button opens on its first content even after an
    // earlier SetUp.
    ToggleContent(0);
    UpdateUI();
}

void HomeFirstPurchaseItemControl::UpdateUI() { Show(Shop().CanDisplayFirstPurchase()); }

// With _timeToChangeContent at 3 and steps of 1, three calls fill the time and the fourth changes
// the content. The index wraps: with three contents, 2 goes back to 0.
void HomeFirstPurchaseItemControl::UpdateTime(float deltaTime) {
    if (_currentTime < _timeToChangeContent)
        _currentTime += deltaTime;
    else
        ToggleContent(_currentIndex + 1 < _displayContents.size() ? _currentIndex + 1 : 0);
}

void HomeFirstPurchaseItemControl::ToggleContent(size_t index) {
    _currentIndex = index;
    _currentTime = 0;
    _contentContainer->setActive(false);  // so that it appears anew
    for (size_t i = 0; i < _displayContents.size(); ++i) _displayContents[i]->setActive(i == index);
    _contentContainer->setActive(true);
}

// ---- The hidden stash

std::string HomeHiddenStashItemControl::Window() const { return ModalIds::HIDDEN_STASH; }

void HomeHiddenStashItemControl::SetUp() {
    // The same lambda serves the first draw and later progress, since the stash may become
    // triggered while the button is already set up.
    const auto refresh = [this] { Show(Shop().CheckAndTriggerHiddenStash().IsTriggered); };
    refresh();
    OnProgress(refresh);
    Follow(this, [] { return Get<GameManager>().HiddenStashTimer; });
}

void HomeHiddenStashItemControl::OnClick() {
    LogVisit(FirebaseSourceUI::ARENA_SCREEN, IAPProductId::HiddenStash1);  // wherever the button stands
    Open(Window());
}

// ---- The piggy bank

void PiggyBankItemControl::describe(engine::Fields<PiggyBankItemControl>& f) {
    f.base<HomeButtonControl>();
    FIELD_LIST(PiggyBankItemControl, _appearAnimation)
}

std::string PiggyBankItemControl::Window() const { return ModalIds::PIGGY_BANK; }

void PiggyBankItemControl::SetUp() {
    On<UpdatePiggyBankMessage>(ShopScope{}, [this] { UpdateUI(); });
    Follow(this, [] { return Get<GameManager>().PiggyBankTimer; });
    UpdateUI();
}

void PiggyBankItemControl::UpdateUI() { Show(Shop().IsTriggeredPiggyBank()); }

engine::vec3 PiggyBankItemControl::Position() const { return _clickButton->object().position(); }

void PiggyBankItemControl::Triggered(Ref<FlyIconTriggeredData>) {
    _appearAnimation->restart();
    UpdateUI();
}

/// Upgrades are what fills it.
void PiggyBankItemControl::OnClick() {
    // Upgrades open while the bank is not full and the shop says to display the collecting;
    // otherwise the bank's own window opens.
    if (Shop().IsMaxCurrentPiggyGem() || !Shop().ShouldDisplayCollectPiggyBank())
        Open(Window());
    else
        Open(ModalIds::UPGRADES, engine::make<UpgradesModalData>());
}

// ---- The upsale

std::string HomeUpsaleItemControl::Window() const { return ModalIds::UPSALE; }

void HomeUpsaleItemControl::SetUp() {
    Follow(this, [] { return Get<GameManager>().UpsaleTimer; });
}

void HomeUpsaleItemControl::SetUpsaleVisual() { Show(Shop().IsShowingUpsale()); }

// ---- Packages

void HomeNormalIAPPackageItemControl::SetUp() {
    // The lambda holds just this, so it can be copied into both subscriptions. Concerns filters
    // out products that do not matter to the button.
    const auto update = [this](IAPProductId productId) {
        if (Concerns(productId)) SetIAPPackageVisual();
    };
    On<BoughtIAPMessage>(ShopScope{}, [update](const BoughtIAPMessage& message) { update(message.ProductId); });
    On<UpdateTriggeredIAPPackageStateMessage>(
        ShopScope{}, [update](const UpdateTriggeredIAPPackageStateMessage& message) { update(message.ProductId); });
    Follow(this, [this] { return Get<GameManager>().TryGetIAPPackageTimer(ProductId()); });
    SetIAPPackageVisual();
}

void HomeNormalIAPPackageItemControl::SetIAPPackageVisual() {
    Show(Shop().CanShowOfferBasedOnBuyTimeAndUnlockCondition(ProductId(), true));
}

void HomeStarterPackItemControl::describe(engine::Fields<HomeStarterPackItemControl>& f) {
    f.base<HomeButtonControl>();
    FIELD_LIST(HomeStarterPackItemControl, _starterPackProfitText)
}

std::string HomeStarterPackItemControl::Window() const { return ModalIds::SHOP_OFFER_STARTER_PACK; }

bool HomeStarterPackItemControl::Concerns(IAPProductId productId) const {
    using enum IAPProductId;
    // A purchase or change of one of the three refreshes the button, even if it is not the pack
    // that ProductId gives.
    return productId == StarterPackAmethyst || productId == StarterPackTopaz || productId == StarterPackRuby;
}

void HomeStarterPackItemControl::SetIAPPackageVisual() {
    // The base call settles the visibility first; the profit is loaded only for a button that is
    // shown.
    HomeNormalIAPPackageItemControl::SetIAPPackageVisual();
    if (!IsHidedByItSelf()) run(LoadStarterPackContent());
}

engine::Task<> HomeStarterPackItemControl::LoadStarterPackContent() {
    // Both values are copied before the co_await. The code after it may resume later, when this
    // object could be gone, and so must not read its members.
    const Ref<engine::Text> text = _starterPackProfitText;
    const IAPProductId product = ProductId();
    const float profit = (co_await Get<DataConfigManager>().Load<IAPConfig>())->GetData(product).valueProfit;
    // The value is a fraction: 1.256 becomes 125.6 and is rounded down to 125.
    if (text) text->setText(engine::formatText("{0}%", MathHelper::Truncate(std::floor(profit * 100))));
}

void HomeStarterPackItemControl::OnClick() {
    LogVisit(FirebaseSourceUI::HOME_SCREEN, IAPProductId::StarterPackAmethyst);
    Open(Window());
}

// ---- The packs of a world event

std::string HomeWorldEventOfferItemControl::Window() const {
    return ModalIds::GetWorldEventOffer(WorldEvent()->EventId());
}

void HomeWorldEventOfferItemControl::SetUp() {
    // Without a world event nothing is subscribed here, so no message leads to UpdateUI, which
    // needs one.
    if (!WorldEvent()) return;
    const EventId event = WorldEvent()->EventId();
    // A repeated SetUp would otherwise list the products twice.
    _productIds.clear();
    for (const IAPConfigItem& row : Get<DataConfigManager>().GetData<IAPConfig>()->items)
        if (row.eventId == event) _productIds.push_back(row.productId);
    On<StartStageMessage>(GameplayScope{}, [this] { UpdateUI(); });
    On<BoughtWorldEventIAPMessage>(ShopScope{}, [this](const BoughtWorldEventIAPMessage& message) {
        if (std::ranges::count(_productIds, message.ProductId) > 0) UpdateUI();
    });
    Follow(this, [event] { return Get<GameplayManager>().TryGetWorldEventTimer(event); });
    _icon.Show(_iconImage, UISpriteKeys::GetWorldEventOfferIcon(event), destroyToken());
}

void HomeWorldEventOfferItemControl::UpdateUI() { SetupWorldEventVisual(WorldEvent()->IsCanShow(false), false); }

void HomeWorldEventOfferItemControl::SetupWorldEventVisual(bool isShow, bool) {
    const auto isBought = [](IAPProductId product) { return WorldEvent()->IsBoughtIAPPackage(product); };
    // With two of three packs bought the button still shows; the third purchase hides it. An event
    // without packs hides it as well, because all_of is true for an empty list.
    Show(isShow && !std::ranges::all_of(_productIds, isBought));
}

// ---- Offers that take turns

std::string HomePackageX2LoopItemControl::Window() const { return ModalIds::SHOP_OFFER_X2_PROFIT; }
std::string HomePackageX4LoopItemControl::Window() const { return ModalIds::SHOP_OFFER_X4_PROFIT_FOREVER; }

void HomePackageLoopItemControl::describe(engine::Fields<HomePackageLoopItemControl>& f) {
    f.base<HomeButtonControl>();
    FIELD_LIST(HomePackageLoopItemControl, _productId, _disappearContent, _disappearAnimation)
}

bool HomePackageLoopItemControl::UpdateOffer() {
    Show(Shop().CanShowOfferBasedOnBuyTimeAndUnlockCondition(_productId, false));
    // Read back from the visual after Show, so the caller learns what is really displayed and not
    // just the shop's answer.
    return _visual->active();
}

void HomePackageLoopItemControl::TakeTurn() {
    // Read before the content is fitted below, as that may change the scale. A scale of exactly
    // zero means the content had shrunk away completely; content caught halfway is not switched
    // off and on.
    const bool wasGone = _disappearContent->localScale() == engine::vec3(0);
    _disappearAnimation->pause();
    TransformExtensions::FitUIParent(*_disappearContent->get<engine::Rect>());
    if (wasGone) _disappearContent->setActive(false);  // so that it appears anew
    _disappearContent->setActive(true);
}

void HomePackageLoopItemControl::StartHideAnimation() { _disappearAnimation->restart(); }

void HomePackagesLoopItemControl::Initialize() {
    // Drops the subscriptions and the clock entry of an earlier Initialize, so that they do not
    // double.
    DeInitialize();
    _displayingFlashSaleType = 0;
    _subscriptions += WorldMessenger::Subscribe<BoughtIAPMessage>(ShopScope{}, [this](const BoughtIAPMessage& message) {
        const auto isBought = [&](const auto& cell) { return cell->ProductId() == message.ProductId; };
        if (std::any_of(_products.begin(), _products.end(), isBought)) SetupUI();
    });
    _subscriptions += WorldMessenger::Subscribe<FinishedPrepareStageMessage>(GameplayScope{}, [this] { SetupUI(); });
    // The cells come before SetupUI, which asks them for their offers at once.
    for (const Ref<HomePackageLoopItemControl>& cell : _products) cell->Initialize();
    SetupUI();
    Get<TimeManager>().RegisterUpdateTime(this);
}

void HomePackagesLoopItemControl::DeInitialize() {
    // The subscriptions serve as the sign that Initialize has run; without them there is nothing
    // to unregister.
    if (_subscriptions.empty()) return;
    _subscriptions.dispose();
    Get<TimeManager>().UnRegisterUpdateTime(this);
}

void HomePackagesLoopItemControl::UpdateTime(float deltaTime) {
    if (engine::input().touched()) return;  // a tap must reach what it was meant for
    if (_currentDisplaySale >= _intervalDisplaySale)
        SetupUI();
    else
        _currentDisplaySale += deltaTime;
}

// A call moves on to the next standing offer, so a purchase in the group or a prepared stage also
// ends the current turn early.
void HomePackagesLoopItemControl::SetupUI() {
    _currentDisplaySale = 0;
    std::vector<int> standing;
    for (int i = 0; i < int(_products.size()); ++i)
        if (_products[i]->UpdateOffer()) standing.push_back(i);
    _visualContainer->setActive(!standing.empty());
    if (standing.empty()) {
        // This lies below the lowest index, so upper_bound will find the first offer that stands
        // again, even offer 0.
        _displayingFlashSaleType = -1;
        return;
    }
    // upper_bound needs the list in rising order, which the loop above gives. With offers 0, 2 and
    // 3 standing, 0 is followed by 2 and 2 by 3, while 3 finds nothing higher and wraps to 0. A
    // lone offer follows itself.
    const auto next = std::upper_bound(standing.begin(), standing.end(), _displayingFlashSaleType);
    _displayingFlashSaleType = next != standing.end() ? *next : standing.front();
    for (const int i : standing)
        if (i != _displayingFlashSaleType) _products[i]->StartHideAnimation();
    _products[_displayingFlashSaleType]->TakeTurn();
}

}  // namespace Runtime
