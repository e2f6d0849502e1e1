#include "core/util/FieldLists.h"
#include "ui/home/HomeBoostAdsItemControl.h"
#include "ui/home/HomeMoneyDisplayerContainer.h"
#include "ui/home/HomeNextMapItemControl.h"
#include "ui/home/HomeScreen.h"
#include "ui/home/HomeStageQuestsItemControl.h"

namespace Runtime {

using engine::Task;

void HomeScreen::DescribeWidgets(engine::Fields<HomeScreen>& f){
    FIELD_LIST(HomeScreen, _stageQuestsItemControl, _nextMapItemControl, _moneyDisplayerContainer)

    // Boosts and visitors
    FIELD_LIST(HomeScreen, _boostAdsItemControl)

    // Features, events and offers
}

Task<> HomeScreen::InitializeWidgets() {
    _stageQuestsItemControl->Initialize();

    _nextMapItemControl->Initialize();
    _boostAdsItemControl->Initialize();

    _moneyDisplayerContainer->Initialize();
    co_return;
}

Task<> HomeScreen::DeInitializeWidgets() {
    _boostAdsItemControl->DeInitialize();

    _moneyDisplayerContainer->DeInitialize();

    co_await _stageQuestsItemControl->DeInitialize();
}

// ---- Boosts and visitors

void HomeScreen::RegisterWithBoostTimers() {}

void HomeScreen::UnregisterFromBoostTimers() {}

void HomeScreen::ListenerChangeCharacterMain() {}

void HomeScreen::UpdateBoostAds() { _boostAdsItemControl->UpdateUI(); }

void HomeScreen::UpdateTotalBoost() {}

/// The investor and the ad offers begin anew on each stage.
void HomeScreen::ResetVisitors() {}

// ---- Features

void HomeScreen::UpdateGachaButton() {}

/// Lucky wheel, daily tasks, vault, favourite food and lifetime pass: each shows itself once it is reached.
void HomeScreen::UpdateFeatureButtons([[maybe_unused]] bool fromInit) {}

}  // namespace Runtime
