#include "ui/home/HomeScreen.h"

#include <algorithm>

#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/UnlockFeatureConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/FieldLists.h"
#include "core/util/UIExtensions.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/services/Tracking.h"
#include "engine/ui/Canvas.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/home/HomeMoneyDisplayerContainer.h"
#include "ui/home/HomeNextMapItemControl.h"
#include "ui/home/HomeStageQuestsItemControl.h"
#include "ui/upgrades/UpgradesModal.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(HomeScreen);

namespace {

/// Some upgrade of the stage is affordable, or was bought already.
struct UpgradeState {
    UpgradeState() {
        const GameplayManager& game = Get<GameplayManager>();
        const engine::BigInt gold = Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::Gold);
        for (const StageUpgradeConfigItem& upgrade : game.UpgradeConfigItems()) {
            const bool isBought = game.IsCompletedUpgrade(upgrade.upgradeId);
            hasAny = hasAny || isBought;
            canBuy = canBuy || (!isBought && gold >= upgrade.goldRequiredBigInt);
        }
    }
    bool hasAny = false, canBuy = false;
};

bool HasOpenStall() {
    const GameplayManager& game = Get<GameplayManager>();
    const auto& stalls = game.CurrentStallsConfig();
    return std::any_of(stalls.begin(), stalls.end(), [&](const StallConfigItem& config) {
        const Ref<PlayerStallData> stall = game.TryGetStallData(config.stallId);
        return stall && stall->IsUnlocked && stall->Level > 0;
    });
}

}  // namespace

void HomeScreen::describe(engine::Fields<HomeScreen>& f) {
    f.base<BaseScreen<EmptyScreenData>>();
    FIELD_LIST(HomeScreen, _homeScreenMainContentCanvasGroup, _settingBtn, _upgradesBtn, _upgradesBadge)
    DescribeWidgets(f);
}

Task<> HomeScreen::BaseInitialize(Ref<EmptyScreenData>) {
    Get<AudioManager>().SetEnvironmentType(AudioEnvironmentType::Home);
    co_await Get<DataConfigManager>().Load<UnlockFeatureConfig>();
    _subscriptions.dispose();
    CanvasGroupExtensions::SetActive(*_homeScreenMainContentCanvasGroup, true);
    UIExtensions::SetClickListener(_settingBtn, [] {
        WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::SETTINGS, engine::make<EmptyModalData>()));
    });
    UIExtensions::SetClickListener(_upgradesBtn, [this] { OnClickUpgrade(); });
    co_await InitializeWidgets();
    ListenerChangeCharacterMain();
    RegisterWithBoostTimers();
    UpdateFeatureButtons(true);
    _upgradesBtn->object().setActive(false);
    UpdateUpgradeButton();
    SubscribeToStage();
    SubscribeToWindows();
}

Task<> HomeScreen::Cleanup() {
    Get<AudioManager>().BackToPreviousEnvironment();
    _subscriptions.dispose();
    StopPopups();
    UnregisterFromBoostTimers();
    co_await DeInitializeWidgets();
    co_await BaseScreen::Cleanup();
}

void HomeScreen::SubscribeToStage() {
    _subscriptions +=
        WorldMessenger::Subscribe<StartStageAfterFinishedSetupTut>(GameplayScope{}, [this] { OnStageStarted(); });
    _subscriptions +=
        WorldMessenger::Subscribe<FinishedPrepareStageMessage>(GameplayScope{}, [this] { OnStagePrepared(); });
    _subscriptions += WorldMessenger::Subscribe<UpdatedStallLevelMessage>(
        DataScope{}, [this](const UpdatedStallLevelMessage& message) { OnStallLevel(message); });
    _subscriptions += WorldMessenger::Subscribe<UpdatedUpgradeMessage>(DataScope{}, [this] { UpdateUpgradeButton(); });
    _subscriptions +=
        WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            if (message.ResourceId != ResourceId(MoneyType::Gold)) return;
            UpdateUpgradeButton();
            _nextMapItemControl->UpdateUI();
        });
}

/// Some windows ask for a calmer screen behind them.
void HomeScreen::SubscribeToWindows() {
    _subscriptions +=
        WorldMessenger::Subscribe<WillEnterModalMessage>(UIScope{}, [this](const WillEnterModalMessage& message) {
            if (message.Modal->ShouldDisableHomeProgress() || Get<UIManager>().ShouldHideHomeProgress())
                CanvasGroupExtensions::SetActive(*_homeScreenMainContentCanvasGroup, false);
        });
    _subscriptions +=
        WorldMessenger::Subscribe<WillPopExitModalMessage>(UIScope{}, [this](const WillPopExitModalMessage& message) {
            const int others = Get<UIManager>().NumberOfModalRequireHideHomeProgress() -
                               int(message.Modal->ShouldDisableHomeProgress());
            if (message.ShouldDisplayHomeProgress && others <= 0)
                CanvasGroupExtensions::SetActive(*_homeScreenMainContentCanvasGroup, true);
        });
}

// ---- The stage

void HomeScreen::OnStagePrepared() {
    _moneyDisplayerContainer->SetUpForHome();
    _stageQuestsItemControl->ToggleShow(false);
    _nextMapItemControl->UpdateUI();
    _upgradesBtn->object().setActive(false);
    UpdateUpgradeButton();
}

void HomeScreen::OnStageStarted() {
    ResetVisitors();
    UpdateGachaButton();
    ListenerChangeCharacterMain();
    UpdateFeatureButtons(true);
    _nextMapItemControl->UpdateUI();
    UpdateBoostAds();
    UpdateUpgradeButton();
    run(ShowQuests());
    StopPopups();
    CheckPopupsAndDisplay();
}

Task<> HomeScreen::ShowQuests() {
    _stageQuestsItemControl->CleanUp();
    co_await _stageQuestsItemControl->UpdateUI();
    _stageQuestsItemControl->ToggleShow(true);
}

void HomeScreen::OnStallLevel(const UpdatedStallLevelMessage& message) {
    if (_nextMapItemControl->UpdateUI()) {
        run(_stageQuestsItemControl->UpdateUI());
        LogStageComplete();
    } else {
        _stageQuestsItemControl->UpdateProgress(false);
    }
    UpdateBoostAds();
    UpdateUpgradeButton();
    UpdateFeatureButtons(false);
    CloseStallPanel(message);
}

void HomeScreen::LogStageComplete() const {
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    const std::string mission =
        std::to_string(world.CurrentWorldId()) + "." + std::to_string(world.CurrentStageId()) + ".0";
    Get<FirebaseManager>().LogEvent(FirebaseEvents::COMPLETE_MISSION, {{"mission_id", mission}});
    engine::the<engine::Attribution>().send("af_achievement_unlocked",
                                            {{"event_type", "complete_mission"}, {"af_description", mission}});
}

/// The level that opens a feature ends the player's business with the stall: the feature introduces itself.
void HomeScreen::CloseStallPanel(const UpdatedStallLevelMessage& message) const {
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

// ---- Upgrades

/// On the first stage it comes with the first upgrade that the player can pay, and stays.
void HomeScreen::UpdateUpgradeButton() {
    const UpgradeState upgrades;
    engine::Object& button = _upgradesBtn->object();
    const bool isKnown =
        button.active() || upgrades.hasAny || upgrades.canBuy || !Get<GameplayManager>().IsFirstStage();
    button.setActive(isKnown && HasOpenStall());
    _upgradesBadge->setActive(upgrades.canBuy);
}

void HomeScreen::OnClickUpgrade() const {
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::UPGRADES, engine::make<UpgradesModalData>()));
}

}  // namespace Runtime
