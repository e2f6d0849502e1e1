/*
 * Declares the screen that lies under the windows, one class whose methods are grouped by concern:
 * the stage, its own buttons and hints, the modes, the widgets and the popups. Bus messages and
 * boost timers drive it, and it passes them on to the widgets it refers to. Its own state is
 * small: two cancel sources for tasks that wait, and flags that record which hint or popup pass is
 * under way. Several methods are tasks, so state can change between their start and their end.
 */
#pragma once
#include "app/ui/BaseScreen.h"
#include "core/messages/SceneMessages.h"
#include "engine/bus/Hub.h"
#include "engine/controls/Button.h"
#include "engine/task/Cancel.h"
#include "gameplay/timers/shop/ProductTimers.h"
#include "gameplay/timers/world/StageTimers.h"
#include "ui/home/ArrivalPopups.h"

namespace engine {
class CanvasGroup;
}

namespace Runtime {

// Declarations are enough here because the widgets are held by Ref alone. A source that calls one
// has to include its header, and a change in a widget's header doesn't rebuild everything that
// includes the screen.
class HomeBoostAdsItemControl;
class HomeInvestorItemControl;
class HomeLoopAdsOfferItemControl;
class HomeTotalBoostItemControl;
class HomeModeSlot;
class HomeMoneyDisplayerContainer;
class HomeNextMapItemControl;
class HomeStageQuestsItemControl;
// Passed by reference only, so the full message type is needed just where its members are read.
struct UpdatedStallLevelMessage;

class HomeButtonControl;
class HomeDailyTasksItemControl;
class HomeEventOfferItemControl;
class HomeEventRushItemControl;
class HomeFirstPurchaseItemControl;
class HomeGachaItemControl;
class HomeHiddenStashItemControl;
class HomeIntervalActivityEventItemControl;
class HomeLifetimeBattlePassItemControl;
class HomeLuckyWheelItemControl;
class HomeMiniGameEventContainer;
class HomeNormalIAPPackageItemControl;
class HomeOnboardQuestItemControl;
class HomePackagesLoopItemControl;
class HomeReturnRewardItemControl;
class HomeSelectFavoriteItemControl;
class HomeSevenDaysRewardItemControl;
class HomeStarterPackItemControl;
class HomeTournamentActivityEventItemControl;
class HomeUpsaleItemControl;
class HomeVaultItemControl;
class PiggyBankItemControl;
class PlayerAvatarItemControl;

/// What stands under every window while the player is in the stall world: counters, quests, and the ways to upgrades
/// and to the next stage. It tells its widgets what happens on the stage.
class HomeScreen : public BaseScreen<EmptyScreenData>, public IBoostAdsUI, public IShopBoostProfitUI {
public:
    void onFocus(bool hasFocus) override;
    // Cancels the hint delay and the popups, as closing does, so that neither outlives the screen.
    void onDestroy() override { StopWaiting(); }
    static void describe(engine::Fields<HomeScreen>& f);

    // The timers of the boosts, passed on to their widgets.
    void SetupBoostAds() override;
    void UpdateTimeBoostAds(double remainTotalSeconds) override;
    void EndTimeBoostAds() override;
    // Start and end of the shop boost both recalculate the total. The ticks in between are
    // ignored, since no remaining time is shown for it here.
    void SetUpShopBoostVisual() override { UpdateTotalBoost(); }
    void UpdateCurrentShopBoostTimeRemain(double) override {}
    void EndTimeShopBoost() override { UpdateTotalBoost(); }

protected:
    // Ignores its data, which is empty by type, and finishes only when tables, widgets and buttons
    // are ready.
    engine::Task<> BaseInitialize(engine::Ref<EmptyScreenData> data) override;

private:
    void SubscribeToStage();
    void SubscribeToPlayer();
    void SubscribeToWindows();
    void StopWaiting();
    void OnStageStarted();
    // Hides the quests and the hand for a stage that is being set up; OnStageStarted brings the
    // quests back.
    void OnStagePrepared();
    void OnGoldChanged();
    void OnStallLevel(const UpdatedStallLevelMessage& message);
    // A task because the quests are filled asynchronously and shown only afterwards.
    engine::Task<> ShowQuests();

    // The screen's own buttons and hints: HomeScreenButtons.cpp

    void BindButtons();
    // With fromInit true it also checks the bunker club button, which otherwise keeps its state.
    // Opening the screen and preparing or starting a stage pass true; tutorials, kill targets and
    // stall levels pass false.
    engine::Task<> CheckAndUpdateButtonsOrFeatures(bool fromInit);
    void ShowReturnRewardButton(bool isRunning);
    void UpdateTopVisual();
    // Asks asynchronously whether an upgrade can be bought, so the button may change a little
    // after the call.
    engine::Task<> UpdateUpgradeButton();
    engine::Task<> CheckAndDisplayTutUpgradeAgain();
    // The one place that sets the flag and the hand, which keeps the two in step.
    void ShowUpgradeHand(bool isShown);
    void OnClickUpgrade();
    // True hides both hints whatever the rewards say; false shows them only while no modal is
    // open.
    void UpdateHints(bool forceHide);
    void HideHints();
    // A new call replaces one that still waits, so a quick series of closing windows ends in a
    // single update.
    engine::Task<> ShowHintsSoon();

    engine::Ref<engine::Button> _settingBtn, _menuBtn, _upgradesBtn, _bunkerClubBtn, _returnRewardBtn;
    engine::Ref<engine::Object> _introduceUpgradeAgainObject, _onlineStreakTutObject, _claimHoursTutObject;
    std::vector<engine::Ref<engine::Object>> _topObjects;
    // Covers the hint delay. A cancelled source stays cancelled, so ShowHintsSoon puts a new one
    // in its place each time.
    engine::CancelSource _tutSupportCts;
    // While true, the check for the hand returns at once, so the hand stays until a click or a new
    // stage takes it away, even if the gold drops meanwhile.
    bool _isDisplayingTutIntroduceUpgradeAgain = false;
    // Set when the icon flies and reset when the screen is initialized, so a reward that is still
    // waiting gets the standing hint at the next opening.
    bool _triggeredOnlinStreak = false, _triggeredClaimHours = false;  ///< its icon has flown, which is hint enough

    // The bottom bar, and making way for windows: HomeScreenModes.cpp

    static void HandleClickBottomButtonScene(GameSceneType scene);
    void OnSceneChanged(const GameSceneChangedMessage& message);
    // Answers null for a window that has no button in the bottom bar; callers test for it.
    engine::Ref<HomeModeSlot> SlotOf(const std::string& window) const;
    void OnWindowEnters(const WillEnterModalMessage& message);
    void OnWindowLeaves(const WillPopExitModalMessage& message);
    // Undoes the move that OnWindowEnters asks of a window that hosts the visitors.
    void TakeVisitorsBack();

    // Covers everything, top row and bottom bar included. It is switched off for scenes that need
    // the whole screen.
    engine::Ref<engine::CanvasGroup> _homeScreenAllContentCanvasGroup;
    engine::Ref<engine::CanvasGroup> _homeScreenMainContentCanvasGroup;  ///< all but the top row and the bottom bar
    std::vector<engine::Ref<HomeModeSlot>> _modeSlots;
    // The containers stay on the home screen, while the visuals can be moved into a window and are
    // put back under their containers when it leaves.
    engine::Ref<engine::Rect> _adsOfferContainer, _adsOfferVisual, _investorContainer, _investorVisual;

    // The widgets, and all that the screen tells them: HomeScreenWidgets.cpp

    static void DescribeWidgets(engine::Fields<HomeScreen>& f);
    engine::Task<> InitializeWidgets();
    // Registered to run on closing before InitializeWidgets is awaited, so it has to cope with
    // widgets that are only partly set up.
    engine::Task<> DeInitializeWidgets();
    void RegisterWithBoostTimers();
    // Pairs with RegisterWithBoostTimers and runs on closing, so the timers don't keep calling a
    // closed screen.
    void UnregisterFromBoostTimers();
    void ListenerChangeCharacterMain();
    void UpdateBoostAds();
    void UpdateTotalBoost();
    // Called when a stage is prepared and again when it starts.
    void ResetVisitors();
    void UpdateGachaButton();
    void UpdateFeatureButtons(bool fromInit);

    engine::Ref<HomeMoneyDisplayerContainer> _moneyDisplayerContainer;
    engine::Ref<HomeNextMapItemControl> _nextMapItemControl;
    engine::Ref<HomeStageQuestsItemControl> _stageQuestsItemControl;

    // Boosts and visitors
    engine::Ref<HomeBoostAdsItemControl> _boostAdsItemControl;
    engine::Ref<HomeTotalBoostItemControl> _totalBoostItemControl;
    engine::Ref<HomeInvestorItemControl> _investorItemControl;
    engine::Ref<HomeLoopAdsOfferItemControl> _loopAdsOfferItemControl;

    // Features, events and offers
    engine::Ref<PiggyBankItemControl> _piggyBankItemControl;
    engine::Ref<HomeLuckyWheelItemControl> _luckyWheelControl;
    engine::Ref<HomeDailyTasksItemControl> _dailyTasksControl;
    engine::Ref<HomeVaultItemControl> _vaultItemControl;
    engine::Ref<HomeHiddenStashItemControl> _hiddenStashItemControl;
    engine::Ref<HomeGachaItemControl> _homeGachaItemControl;
    engine::Ref<PlayerAvatarItemControl> _playerAvatarItemControl;
    engine::Ref<HomeEventOfferItemControl> _eventOfferItemControl;
    std::vector<engine::Ref<HomeMiniGameEventContainer>> _miniGameEventContainers;
    engine::Ref<HomeSevenDaysRewardItemControl> _sevenDaysRewardItemControl;
    engine::Ref<HomeEventRushItemControl> _eventRushItemControl;
    engine::Ref<HomeFirstPurchaseItemControl> _firstPurchaseItemControl;
    engine::Ref<HomeUpsaleItemControl> _homeUpsaleItemControl;
    engine::Ref<HomeStarterPackItemControl> _starterPackItemControl;
    engine::Ref<HomePackagesLoopItemControl> _homePackagesLoopItemControl;
    engine::Ref<HomeReturnRewardItemControl> _homeReturnRewardItemControl;
    engine::Ref<HomeOnboardQuestItemControl> _homeOnboardQuestItemControl;
    engine::Ref<HomeIntervalActivityEventItemControl> _intervalActivityEventItemControl;
    engine::Ref<HomeTournamentActivityEventItemControl> _tournamentItemControl;
    engine::Ref<HomeSelectFavoriteItemControl> _selectFavoriteItemControl;
    engine::Ref<HomeButtonControl> _inviteHelperItemControl;
    engine::Ref<HomeLifetimeBattlePassItemControl> _lifetimeBattlePassItemControl;
    std::vector<engine::Ref<HomeNormalIAPPackageItemControl>> _normalIAPPackageItemControls;

    // What awaits a player who arrives or comes back: HomeScreenPopups.cpp

    void CheckPopupsAndDisplay(const PopupOccasion& occasion);
    void RequestPass(const PopupOccasion& occasion);
    // Takes its occasion by value, so the task keeps its own copy across suspensions. A reference
    // to a temporary, such as the one that OnStageStarted passes, would dangle.
    engine::Task<> PresentPopups(PopupOccasion occasion);
    // Called when the stage changes, when one starts, and when the screen closes or is destroyed.
    void StopPopups();

    engine::CancelSource _cancellPopupSource;
    bool _isPresentingPopups = false;                            ///< until no window is open any more
    bool _shouldCheckPopups = false;                             ///< the player bought something meanwhile
    PopupOccasion::Kind _missedVisit = PopupOccasion::Progress;  ///< the player came back meanwhile, if it isn't this
    bool _losedFocus = false;
};

}  // namespace Runtime
