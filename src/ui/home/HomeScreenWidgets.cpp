#include "app/launch/GameManager.h"
#include "core/Get.h"
#include "core/util/FieldLists.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/home/HomeBoostAdsItemControl.h"
#include "ui/home/HomeInvestorItemControl.h"
#include "ui/home/HomeLoopAdsOfferItemControl.h"
#include "ui/home/HomeMoneyDisplayerContainer.h"
#include "ui/home/HomeNextMapItemControl.h"
#include "ui/home/HomeScreen.h"
#include "ui/home/HomeStageQuestsItemControl.h"
#include "ui/home/HomeTotalBoostItemControl.h"

namespace Runtime {

using engine::Task;

void HomeScreen::DescribeWidgets(engine::Fields<HomeScreen>& f){
    FIELD_LIST(HomeScreen, _stageQuestsItemControl, _nextMapItemControl, _moneyDisplayerContainer)

    // Boosts and visitors
    FIELD_LIST(HomeScreen, _boostAdsItemControl, _totalBoostItemControl, _investorItemControl, _loopAdsOfferItemControl)

    // Features, events and offers
}

Task<> HomeScreen::InitializeWidgets() {
    _stageQuestsItemControl->Initialize();

    _nextMapItemControl->Initialize();
    co_await _totalBoostItemControl->Initialize();
    _boostAdsItemControl->Initialize();
    co_await _investorItemControl->Initialize();
    co_await _loopAdsOfferItemControl->Initialize();

    _moneyDisplayerContainer->Initialize();
    co_return;
}

Task<> HomeScreen::DeInitializeWidgets() {
    _investorItemControl->DeInitialize();
    _loopAdsOfferItemControl->DeInitialize();
    _boostAdsItemControl->DeInitialize();
    _totalBoostItemControl->Deinitialize();

    _moneyDisplayerContainer->DeInitialize();

    co_await _stageQuestsItemControl->DeInitialize();
}

// ---- Boosts and visitors

void HomeScreen::RegisterWithBoostTimers() {
    Get<GameplayManager>().BoostAdsTimer()->RegisterUI(this);
    for (const auto& [product, timer] : Get<GameManager>().ShopBoostProfitTimersMap) timer->RegisterUI(this);
}

void HomeScreen::UnregisterFromBoostTimers() {
    Get<GameplayManager>().BoostAdsTimer()->UnregisterUI(this);
    for (const auto& [product, timer] : Get<GameManager>().ShopBoostProfitTimersMap) timer->UnregisterUI(this);
}

void HomeScreen::SetupBoostAds() {
    _boostAdsItemControl->SetupBoostAds();
    UpdateTotalBoost();
}

void HomeScreen::UpdateTimeBoostAds(double remainTotalSeconds) {
    _boostAdsItemControl->UpdateTimeBoostAds(remainTotalSeconds);
}

void HomeScreen::EndTimeBoostAds() {
    _boostAdsItemControl->EndTimeBoostAds();
    UpdateTotalBoost();
}

void HomeScreen::ListenerChangeCharacterMain() {
    _boostAdsItemControl->ListenChangeCharacterMain();
    _totalBoostItemControl->ListenChangeCharacterMain();
}

void HomeScreen::UpdateBoostAds() { _boostAdsItemControl->UpdateUI(); }

void HomeScreen::UpdateTotalBoost() { _totalBoostItemControl->UpdateUI(); }

/// The investor and the ad offers begin anew on each stage.
void HomeScreen::ResetVisitors() {
    _investorItemControl->ResetForNewStage();
    _loopAdsOfferItemControl->ResetForNewStage();
}

// ---- Features

void HomeScreen::UpdateGachaButton() {}

/// Lucky wheel, daily tasks, vault, favourite food and lifetime pass: each shows itself once it is reached.
void HomeScreen::UpdateFeatureButtons([[maybe_unused]] bool fromInit) {}

}  // namespace Runtime
