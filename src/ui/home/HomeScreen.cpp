/*
 * Opens the home screen and turns what happens on the stage, to the player and in the windows into
 * calls on the widgets. BaseInitialize loads the tables, subscribes to the bus, sets up the
 * widgets and draws the first state; from then on the message handlers do the work. They call
 * plain updates directly and start asynchronous ones with run, without waiting for them to finish.
 * Clean-up is registered with WhenClosed near the step that it undoes.
 */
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
#include "core/util/UIExtensions.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/reflect/FieldLists.h"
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
    // The level must match exactly: a row for level 10 answers the message for level 10, but not
    // those for 9 or 11. A shouldWaitTutId of 0 means that the row waits for no tutorial;
    // otherwise that tutorial has to be completed first.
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
    // Registered before the first co_await, so that closing while the tables still load also
    // restores the audio and stops the waiting tasks.
    WhenClosed([this] {
        Get<AudioManager>().BackToPreviousEnvironment();
        StopWaiting();
    });
    co_await Get<DataConfigManager>().Load<IAPConfig>();
    co_await Get<DataConfigManager>().Load<RatingTriggerConfig>();
    // Has to be loaded before SubscribeToPlayer, because CloseStallPanel reads this table as soon
    // as a stall level message arrives.
    co_await Get<DataConfigManager>().Load<UnlockFeatureConfig>();
    CanvasGroupExtensions::SetActive(*_homeScreenAllContentCanvasGroup, true);
    CanvasGroupExtensions::SetActive(*_homeScreenMainContentCanvasGroup, true);
    BindButtons();
    _upgradesBtn->object().setActive(false);
    ShowUpgradeHand(false);
    // Forgets the flights of an earlier opening, so that a reward which is still waiting gets its
    // standing hint again.
    _triggeredOnlinStreak = _triggeredClaimHours = false;

    // Listening starts before the widgets are set up, so a handler can run while InitializeWidgets
    // is suspended. Keep that in mind when a handler comes to need more from a widget.
    SubscribeToStage();
    SubscribeToPlayer();
    SubscribeToWindows();
    // Comes before the awaited set-up, so that closing halfway through still takes the widgets
    // down.
    WhenClosed([this] { return DeInitializeWidgets(); });
    co_await InitializeWidgets();
    ListenerChangeCharacterMain();
    // The timers pass their calls on to the boost widgets, so they are registered after
    // InitializeWidgets has finished.
    RegisterWithBoostTimers();
    WhenClosed([this] { UnregisterFromBoostTimers(); });
    UpdateTopVisual();
    run(CheckAndDisplayTutUpgradeAgain());
    // Awaited, unlike the hand above, so initialization ends with the upgrade button already
    // decided.
    co_await CheckAndUpdateButtonsOrFeatures(true);
}

// Runs on closing and also from onDestroy, so it has to bear being called twice.
void HomeScreen::StopWaiting() {
    _tutSupportCts.cancel();
    StopPopups();
}

void HomeScreen::SubscribeToStage() {
    // Popups that still wait belong to the stage that is left.
    Listen<ChangeStageMessage>(GameplayScope{}, [this] { StopPopups(); });
    Listen<FinishedFirstOrderMessage>(FinishedProcessScope{}, [this] { UpdateTopVisual(); });
    Listen<StartStageAfterFinishedSetupTut>(GameplayScope{}, [this] { OnStageStarted(); });
    Listen<UpdatedCurrentKillTargetMessage>(GameplayScope{}, [this] { run(CheckAndUpdateButtonsOrFeatures(false)); });
    Listen<FinishedPrepareStageMessage>(GameplayScope{}, [this] { OnStagePrepared(); });
}

void HomeScreen::SubscribeToPlayer() {
    Listen<CompleteTutorialMessage>(TutorialScope{}, [this](const CompleteTutorialMessage& message) {
        // This tutorial also changes what the quests show, so they are rebuilt; the buttons are
        // checked after any tutorial.
        if (message.TutorialId == TutorialId::UNLOCK_UPGRADE) run(_stageQuestsItemControl->UpdateUI());
        run(CheckAndUpdateButtonsOrFeatures(false));
    });
    Listen<TurnOffTutorialMessage>(TutorialScope{}, [this] { CheckPopupsAndDisplay({PopupOccasion::TutorialEnd}); });
    Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
        // Gems and other resources are ignored here. Only the gold of the current stage affects
        // the upgrade button, the hand and the next stage button.
        if (message.ResourceId == ResourceId(Get<GameplayManager>().StageGold())) OnGoldChanged();
    });
    Listen<UpdatedStallLevelMessage>(DataScope{},
                                     [this](const UpdatedStallLevelMessage& message) { OnStallLevel(message); });
    Listen<UpdatedUpgradeMessage>(DataScope{}, [this] {
        run(UpdateUpgradeButton());
        CheckPopupsAndDisplay({});
    });
    Listen<BoughtIAPMessage>(ShopScope{}, [this](const BoughtIAPMessage& message) {
        // Other purchases leave the total boost as it is.
        if (message.ProductId == IAPProductId::IncreaseAllProfit) UpdateTotalBoost();
    });
}

void HomeScreen::SubscribeToWindows() {
    Listen<GameSceneChangedMessage>(UIScope{},
                                    [this](const GameSceneChangedMessage& message) { OnSceneChanged(message); });
    Listen<EventOfferGameSceneChangedMessage>(
        UIScope{}, [this] { CanvasGroupExtensions::SetActive(*_homeScreenAllContentCanvasGroup, true); });
    Listen<WillPopExitModalMessage>(UIScope{},
                                    [this](const WillPopExitModalMessage& message) { OnWindowLeaves(message); });
    Listen<WillEnterModalMessage>(UIScope{}, [this](const WillEnterModalMessage& message) { OnWindowEnters(message); });
    // Hints go as soon as a window is initialized and come back a moment after one is cleaned up;
    // the delay in ShowHintsSoon bridges a change from one window to another.
    Listen<CleanupModalMessage>(UIScope{}, [this] { run(ShowHintsSoon()); });
    Listen<InitializedModalMessage>(UIScope{}, [this] { HideHints(); });
    Listen<EnableReturnRewardButton>(
        UIScope{}, [this](const EnableReturnRewardButton& message) { ShowReturnRewardButton(message.IsEnabled); });
}

// ---- The stage

void HomeScreen::OnStagePrepared() {
    _moneyDisplayerContainer->SetUpForHome();
    // Quests stay hidden from here until OnStageStarted shows them through ShowQuests.
    _stageQuestsItemControl->ToggleShow(false);
    _nextMapItemControl->UpdateUI();
    ResetVisitors();
    UpdateTopVisual();
    ShowUpgradeHand(false);
    // Passes true, as on opening, so that the buttons which are checked only at a start are
    // checked for the new stage too.
    run(CheckAndUpdateButtonsOrFeatures(true));
}

void HomeScreen::OnStageStarted() {
    ResetVisitors();
    UpdateGachaButton();
    _nextMapItemControl->UpdateUI();
    UpdateBoostAds();
    run(ShowQuests());
    // Has to come before CheckPopupsAndDisplay below, or it would stop the arrival popups that
    // were just requested.
    StopPopups();
    ListenerChangeCharacterMain();
    run(CheckAndUpdateButtonsOrFeatures(true));
    CheckPopupsAndDisplay({PopupOccasion::Arrival});
}

Task<> HomeScreen::ShowQuests() {
    _stageQuestsItemControl->CleanUp();
    // Shown only after the update has finished, so the player doesn't see a list that is still
    // being filled.
    co_await _stageQuestsItemControl->UpdateUI();
    _stageQuestsItemControl->ToggleShow(true);
}

void HomeScreen::OnGoldChanged() {
    // Three things depend on what the gold can buy: the hand, the upgrade button and the next
    // stage button. The first two ask asynchronously and finish on their own.
    run(CheckAndDisplayTutUpgradeAgain());
    run(UpdateUpgradeButton());
    _nextMapItemControl->UpdateUI();
}

void HomeScreen::OnStallLevel(const UpdatedStallLevelMessage& message) {
    // The redraw doubles as the test. When it answers that all stalls are maxed, the quests are
    // rebuilt and the stage is logged as complete; otherwise moving the progress is enough.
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
    // Passes the stall and its level along, so that a popup can depend on the exact level reached.
    CheckPopupsAndDisplay({PopupOccasion::Progress, message.StallId, message.Level});
    CloseStallPanel(message);
}

}  // namespace Runtime
