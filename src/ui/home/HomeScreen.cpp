#include "ui/home/HomeScreen.h"

#include <algorithm>

#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/OrderMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/world/RatingTriggerConfig.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/FieldLists.h"
#include "core/util/UIExtensions.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/ui/Canvas.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/home/HomeMoneyDisplayerContainer.h"
#include "ui/home/HomeNextMapItemControl.h"
#include "ui/home/HomeStageQuestsItemControl.h"
#include "ui/home/buttons/HomeModeSlot.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(HomeScreen);

namespace {

/// The level that opens a feature ends the player's business with the stall: the feature introduces itself.
void CloseStallPanel(const UpdatedStallLevelMessage& message) {
    const GameplayManager& game = Get<GameplayManager>();
    const PlayerTrackingOperation& tracking = *Get<SaveLoadManager>().PlayerTrackingOperation;
    const auto& features = Get<DataConfigManager>().GetData<UnlockFeatureConfig>()->items;
    const bool opens = std::any_of(features.begin(), features.end(), [&](const UnlockFeatureConfigItem& row) {
        return row.requireStall && row.unlockWorldId == game.CurrentWorldId() &&
               row.unlockStageId == game.CurrentStageId() && !row.notNeedTurnOffPopup &&
               row.unlockStallId == message.StallId && row.unlockStallLevel == message.Level &&
               (row.shouldWaitTutId == 0 || tracking.IsCompletedTutorialId(TutorialId(row.shouldWaitTutId)));
    });
    if (opens) Get<InputManager>().UnClickAll();
}

}  // namespace

void HomeScreen::describe(engine::Fields<HomeScreen>& f) {
    f.base<BaseScreen<EmptyScreenData>>();
    FIELD_LIST(HomeScreen, _settingBtn, _menuBtn, _upgradesBtn, _bunkerClubBtn, _returnRewardBtn,
               _introduceUpgradeAgainObject, _onlineStreakTutObject, _claimHoursTutObject, _topObjects)
    FIELD_LIST(HomeScreen, _homeScreenAllContentCanvasGroup, _homeScreenMainContentCanvasGroup, _modeSlots,
               _adsOfferContainer, _investorContainer)
    FIELD_LIST(HomeScreen, _adsOfferVisual, _investorVisual)
    DescribeWidgets(f);
}

Task<> HomeScreen::BaseInitialize(Ref<EmptyScreenData>) {
    Get<AudioManager>().SetEnvironmentType(AudioEnvironmentType::Home);
    co_await Get<DataConfigManager>().Load<IAPConfig>();
    co_await Get<DataConfigManager>().Load<RatingTriggerConfig>();
    co_await Get<DataConfigManager>().Load<UnlockFeatureConfig>();
    CanvasGroupExtensions::SetActive(*_homeScreenAllContentCanvasGroup, true);
    CanvasGroupExtensions::SetActive(*_homeScreenMainContentCanvasGroup, true);
    BindButtons();
    _upgradesBtn->object().setActive(false);
    ShowUpgradeHand(false);
    _triggeredOnlinStreak = _triggeredClaimHours = false;

    _subscriptions.dispose();
    SubscribeToStage();
    SubscribeToPlayer();
    SubscribeToWindows();
    co_await InitializeWidgets();
    ListenerChangeCharacterMain();
    RegisterWithBoostTimers();
    UpdateTopVisual();
    run(CheckAndDisplayTutUpgradeAgain());
    co_await CheckAndUpdateButtonsOrFeatures(true);
}

Task<> HomeScreen::Cleanup() {
    Get<AudioManager>().BackToPreviousEnvironment();
    StopWaiting();
    UnregisterFromBoostTimers();
    co_await DeInitializeWidgets();
    co_await BaseScreen::Cleanup();
}

void HomeScreen::StopWaiting() {
    _tutSupportCts.cancel();
    _subscriptions.dispose();
    StopPopups();
}

void HomeScreen::SubscribeToStage() {
    // Popups that still wait belong to the stage that is left.
    _subscriptions += WorldMessenger::Subscribe<ChangeStageMessage>(GameplayScope{}, [this] { StopPopups(); });
    _subscriptions +=
        WorldMessenger::Subscribe<FinishedFirstOrderMessage>(FinishedProcessScope{}, [this] { UpdateTopVisual(); });
    _subscriptions +=
        WorldMessenger::Subscribe<StartStageAfterFinishedSetupTut>(GameplayScope{}, [this] { OnStageStarted(); });
    _subscriptions += WorldMessenger::Subscribe<UpdatedCurrentKillTargetMessage>(
        GameplayScope{}, [this] { run(CheckAndUpdateButtonsOrFeatures(false)); });
    _subscriptions +=
        WorldMessenger::Subscribe<FinishedPrepareStageMessage>(GameplayScope{}, [this] { OnStagePrepared(); });
}

void HomeScreen::SubscribeToPlayer() {
    _subscriptions += WorldMessenger::Subscribe<CompleteTutorialMessage>(
        TutorialScope{}, [this](const CompleteTutorialMessage& message) {
            if (message.TutorialId == TutorialId::UNLOCK_UPGRADE) run(_stageQuestsItemControl->UpdateUI());
            run(CheckAndUpdateButtonsOrFeatures(false));
        });
    _subscriptions += WorldMessenger::Subscribe<TurnOffTutorialMessage>(
        TutorialScope{}, [this] { CheckPopupsAndDisplay({PopupOccasion::TutorialEnd}); });
    _subscriptions +=
        WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            if (message.ResourceId == ResourceId(MoneyType::Gold)) OnGoldChanged();
        });
    _subscriptions += WorldMessenger::Subscribe<UpdatedStallLevelMessage>(
        DataScope{}, [this](const UpdatedStallLevelMessage& message) { OnStallLevel(message); });
    _subscriptions += WorldMessenger::Subscribe<UpdatedUpgradeMessage>(DataScope{}, [this] {
        run(UpdateUpgradeButton());
        CheckPopupsAndDisplay({});
    });
    _subscriptions += WorldMessenger::Subscribe<BoughtIAPMessage>(ShopScope{}, [this](const BoughtIAPMessage& message) {
        if (message.ProductId == IAPProductId::IncreaseAllProfit) UpdateTotalBoost();
    });
}

void HomeScreen::SubscribeToWindows() {
    _subscriptions += WorldMessenger::Subscribe<GameSceneChangedMessage>(
        UIScope{}, [this](const GameSceneChangedMessage& message) { OnSceneChanged(message); });
    _subscriptions += WorldMessenger::Subscribe<EventOfferGameSceneChangedMessage>(
        UIScope{}, [this] { CanvasGroupExtensions::SetActive(*_homeScreenAllContentCanvasGroup, true); });
    _subscriptions += WorldMessenger::Subscribe<WillPopExitModalMessage>(
        UIScope{}, [this](const WillPopExitModalMessage& message) { OnWindowLeaves(message); });
    _subscriptions += WorldMessenger::Subscribe<WillEnterModalMessage>(
        UIScope{}, [this](const WillEnterModalMessage& message) { OnWindowEnters(message); });
    _subscriptions += WorldMessenger::Subscribe<CleanupModalMessage>(UIScope{}, [this] { run(ShowHintsSoon()); });
    _subscriptions += WorldMessenger::Subscribe<InitializedModalMessage>(UIScope{}, [this] { HideHints(); });
    _subscriptions += WorldMessenger::Subscribe<EnableReturnRewardButton>(
        UIScope{}, [this](const EnableReturnRewardButton& message) { ShowReturnRewardButton(message.IsEnabled); });
}

// ---- The stage

void HomeScreen::OnStagePrepared() {
    _moneyDisplayerContainer->SetUpForHome();
    _stageQuestsItemControl->ToggleShow(false);
    _nextMapItemControl->UpdateUI();
    ResetVisitors();
    UpdateTopVisual();
    ShowUpgradeHand(false);
    run(CheckAndUpdateButtonsOrFeatures(true));
}

void HomeScreen::OnStageStarted() {
    ResetVisitors();
    UpdateGachaButton();
    _nextMapItemControl->UpdateUI();
    UpdateBoostAds();
    run(ShowQuests());
    StopPopups();
    ListenerChangeCharacterMain();
    run(CheckAndUpdateButtonsOrFeatures(true));
    CheckPopupsAndDisplay({PopupOccasion::Arrival});
}

Task<> HomeScreen::ShowQuests() {
    _stageQuestsItemControl->CleanUp();
    co_await _stageQuestsItemControl->UpdateUI();
    _stageQuestsItemControl->ToggleShow(true);
}

void HomeScreen::OnGoldChanged() {
    run(CheckAndDisplayTutUpgradeAgain());
    run(UpdateUpgradeButton());
    _nextMapItemControl->UpdateUI();
}

void HomeScreen::OnStallLevel(const UpdatedStallLevelMessage& message) {
    if (_nextMapItemControl->UpdateUI()) {
        run(_stageQuestsItemControl->UpdateUI());
        const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
        Get<FirebaseManager>().LogCompleteMission(world.CurrentWorldId(), world.CurrentStageId(), 0);
    } else {
        _stageQuestsItemControl->UpdateProgress(false);
    }
    UpdateBoostAds();
    UpdateTopVisual();
    run(CheckAndUpdateButtonsOrFeatures(false));
    CheckPopupsAndDisplay({PopupOccasion::Progress, message.StallId, message.Level});
    CloseStallPanel(message);
}

}  // namespace Runtime
