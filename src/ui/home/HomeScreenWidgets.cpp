/*
 * Ties the home screen to the controls that lie on it: binds them as fields, starts and ends them,
 * and passes updates on to them. InitializeWidgets and DeInitializeWidgets are coroutines that
 * wait for some of the controls, while the methods below them forward plain calls. The boost
 * methods keep the display of the ad boost and the total in step, and the screen registers itself
 * with the timers behind them. The controls are used without a null test, apart from the hidden
 * stash, so the fields have to be bound before these methods run.
 */
#include "app/launch/GameManager.h"
#include "core/Get.h"
#include "engine/reflect/FieldLists.h"
#include "features/activity/HomeIntervalActivityEventItemControl.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/home/HomeMoneyDisplayerContainer.h"
#include "ui/home/HomeNextMapItemControl.h"
#include "ui/home/HomeScreen.h"
#include "ui/home/HomeStageQuestsItemControl.h"
#include "ui/home/HomeTotalBoostItemControl.h"
#include "ui/home/PlayerAvatarItemControl.h"
#include "ui/home/buttons/EventButtons.h"
#include "ui/home/buttons/FeatureButtons.h"
#include "ui/home/buttons/HomeBoostAdsItemControl.h"
#include "ui/home/buttons/HomeInvestorItemControl.h"
#include "ui/home/buttons/HomeLoopAdsOfferItemControl.h"
#include "ui/home/buttons/MiniEventButtons.h"
#include "ui/home/buttons/OfferButtons.h"
#include "ui/home/buttons/TournamentButton.h"

namespace Runtime {

using engine::Task;

// The hidden stash is registered as optional, which is why InitializeWidgets tests it before use.
// A field moved from the lists to the optional ones needs the same test wherever it is used here.
void HomeScreen::DescribeWidgets(engine::Fields<HomeScreen>& f) {
    FIELD_LIST(HomeScreen, _stageQuestsItemControl, _nextMapItemControl, _moneyDisplayerContainer)

    // Boosts and visitors
    FIELD_LIST(HomeScreen, _boostAdsItemControl, _totalBoostItemControl, _investorItemControl, _loopAdsOfferItemControl,
               _inviteHelperItemControl)

    // Features, events and offers
    FIELD_LIST(HomeScreen, _piggyBankItemControl, _luckyWheelControl, _dailyTasksControl, _vaultItemControl,
               _homeGachaItemControl, _playerAvatarItemControl, _eventOfferItemControl, _miniGameEventContainers,
               _sevenDaysRewardItemControl, _eventRushItemControl, _firstPurchaseItemControl, _homeUpsaleItemControl,
               _starterPackItemControl, _homePackagesLoopItemControl, _homeReturnRewardItemControl,
               _homeOnboardQuestItemControl, _intervalActivityEventItemControl, _tournamentItemControl,
               _selectFavoriteItemControl, _lifetimeBattlePassItemControl, _normalIAPPackageItemControls)
    f.optional<&HomeScreen::_hiddenStashItemControl>("_hiddenStashItemControl");
}

// Starts the controls strictly one after another. Each co_await holds back all the lines below it,
// so the invite helper or the packages, for instance, are not initialized until the total boost,
// the investor, the ad offers and the gacha button have finished.
Task<> HomeScreen::InitializeWidgets() {
    _stageQuestsItemControl->Initialize();
    _piggyBankItemControl->Initialize();
    _luckyWheelControl->Initialize();
    _dailyTasksControl->Initialize();
    _vaultItemControl->Initialize();
    if (_hiddenStashItemControl) _hiddenStashItemControl->Initialize();
    _nextMapItemControl->Initialize();
    co_await _totalBoostItemControl->Initialize();
    _boostAdsItemControl->Initialize();
    co_await _investorItemControl->Initialize();
    co_await _loopAdsOfferItemControl->Initialize();
    co_await _homeGachaItemControl->Initialize();
    _playerAvatarItemControl->Initialize();
    _moneyDisplayerContainer->Initialize();
    _eventOfferItemControl->Initialize();
    for (const auto& group : _miniGameEventContainers) group->Initialize();
    _sevenDaysRewardItemControl->Initialize();
    _eventRushItemControl->Initialize();
    _firstPurchaseItemControl->Initialize();
    _homeUpsaleItemControl->Initialize();
    _starterPackItemControl->Initialize();
    _homePackagesLoopItemControl->Initialize();
    _homeReturnRewardItemControl->Initialize();
    _homeOnboardQuestItemControl->Initialize();
    _intervalActivityEventItemControl->Initialize();
    _tournamentItemControl->Initialize();
    _selectFavoriteItemControl->Initialize();
    _inviteHelperItemControl->Initialize();
    _lifetimeBattlePassItemControl->Initialize();
    for (const auto& package : _normalIAPPackageItemControls) package->Initialize();
}

/// The one that waits comes last, so that nothing listens any more meanwhile.
Task<> HomeScreen::DeInitializeWidgets() {
    // Finds the buttons by their type below this object, so a new HomeButtonControl there needs no
    // line of its own. The controls that follow are ended by name.
    for (const auto& button : object().findAllBelow<HomeButtonControl>(true)) button->DeInitialize();
    _intervalActivityEventItemControl->Deinitialize();
    _investorItemControl->DeInitialize();
    _loopAdsOfferItemControl->DeInitialize();
    _boostAdsItemControl->DeInitialize();
    _totalBoostItemControl->Deinitialize();
    _playerAvatarItemControl->DeInitialize();
    _moneyDisplayerContainer->DeInitialize();
    for (const auto& group : _miniGameEventContainers) group->Deinitialize();
    _homePackagesLoopItemControl->DeInitialize();
    co_await _stageQuestsItemControl->DeInitialize();
}

// ---- Boosts and visitors

void HomeScreen::RegisterWithBoostTimers() {
    // The ad boost timer and the whole map of shop timers are covered here and in
    // UnregisterFromBoostTimers, so a source added to one method belongs in the other too.
    Get<GameplayManager>().BoostAdsTimer()->RegisterUI(this);
    for (const auto& [product, timer] : Get<GameManager>().ShopBoostProfitTimersMap) timer->RegisterUI(this);
}

// Undoes the registration above. The map is read afresh, so it should still hold the timers that
// this screen was registered with.
void HomeScreen::UnregisterFromBoostTimers() {
    Get<GameplayManager>().BoostAdsTimer()->UnregisterUI(this);
    for (const auto& [product, timer] : Get<GameManager>().ShopBoostProfitTimersMap) timer->UnregisterUI(this);
}

// The total is redrawn after the ad boost is set up, and again when it ends, so that both displays
// change together.
void HomeScreen::SetupBoostAds() {
    _boostAdsItemControl->SetupBoostAds();
    UpdateTotalBoost();
}

// Passing time does not alter the multiplier, so the total is left alone here, unlike at the start
// and the end of the boost. The time is in seconds.
void HomeScreen::UpdateTimeBoostAds(double remainTotalSeconds) {
    _boostAdsItemControl->UpdateTimeBoostAds(remainTotalSeconds);
}

void HomeScreen::EndTimeBoostAds() {
    _boostAdsItemControl->EndTimeBoostAds();
    UpdateTotalBoost();
}

// Has to follow a change of the main character: the total boost listens to stats of that character
// and would otherwise stay tied to those of the previous one.
void HomeScreen::ListenerChangeCharacterMain() {
    _boostAdsItemControl->ListenChangeCharacterMain();
    _totalBoostItemControl->ListenChangeCharacterMain();
}

void HomeScreen::UpdateBoostAds() { _boostAdsItemControl->UpdateUI(); }

// The total also redraws itself when one of its stats changes or a profit product is bought; this
// is the direct way for the screen.
void HomeScreen::UpdateTotalBoost() { _totalBoostItemControl->UpdateUI(); }

/// The investor and the ad offers begin anew on each stage.
void HomeScreen::ResetVisitors() {
    _investorItemControl->ResetForNewStage();
    _loopAdsOfferItemControl->ResetForNewStage();
}

// ---- Features

void HomeScreen::UpdateGachaButton() { _homeGachaItemControl->UpdateGachaButton(); }

/// Lucky wheel, daily tasks, vault, favourite food and lifetime pass: each shows itself once it is reached.
void HomeScreen::UpdateFeatureButtons(bool fromInit) {
    _luckyWheelControl->UpdateLuckyWheelButton(fromInit);
    _dailyTasksControl->UpdateDailyTasksButton(fromInit);
    // The vault and the favourite food get a fixed false, whatever fromInit says; the wheel, the
    // daily tasks and the lifetime pass receive the caller's value.
    _vaultItemControl->UpdateVaultButton(false);
    _selectFavoriteItemControl->UpdateUI(false);
    _lifetimeBattlePassItemControl->UpdateButton(fromInit);
}

}  // namespace Runtime
