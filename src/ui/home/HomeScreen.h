#pragma once
#include "app/ui/BaseScreen.h"
#include "engine/bus/Hub.h"
#include "engine/controls/Button.h"
#include "engine/task/Cancel.h"

namespace engine {
class CanvasGroup;
}

namespace Runtime {

class HomeBoostAdsItemControl;
class HomeMoneyDisplayerContainer;
class HomeNextMapItemControl;
class HomeStageQuestsItemControl;
struct UpdatedStallLevelMessage;

/// What stands under every window while the player is in the stall world: counters, quests, and the ways to upgrades
/// and to the next stage. It tells its widgets what happens on the stage.
class HomeScreen : public BaseScreen<EmptyScreenData> {
public:
    engine::Task<> Cleanup() override;
    void onFocus(bool hasFocus) override;
    void onDestroy() override { StopPopups(); }
    static void describe(engine::Fields<HomeScreen>& f);

protected:
    engine::Task<> BaseInitialize(engine::Ref<EmptyScreenData> data) override;

private:
    void SubscribeToStage();
    void SubscribeToWindows();
    void OnStageStarted();
    void OnStagePrepared();
    void OnStallLevel(const UpdatedStallLevelMessage& message);
    void LogStageComplete() const;
    void CloseStallPanel(const UpdatedStallLevelMessage& message) const;
    engine::Task<> ShowQuests();
    void UpdateUpgradeButton();
    void OnClickUpgrade() const;

    // The widgets, and all that the screen tells them: HomeScreenWidgets.cpp

    static void DescribeWidgets(engine::Fields<HomeScreen>& f);
    engine::Task<> InitializeWidgets();
    engine::Task<> DeInitializeWidgets();
    void RegisterWithBoostTimers();
    void UnregisterFromBoostTimers();
    void ListenerChangeCharacterMain();
    void UpdateBoostAds();
    void UpdateTotalBoost();
    void ResetVisitors();
    void UpdateGachaButton();
    void UpdateFeatureButtons(bool fromInit);

    engine::Ref<HomeMoneyDisplayerContainer> _moneyDisplayerContainer;
    engine::Ref<HomeNextMapItemControl> _nextMapItemControl;
    engine::Ref<HomeStageQuestsItemControl> _stageQuestsItemControl;

    // Boosts and visitors
    engine::Ref<HomeBoostAdsItemControl> _boostAdsItemControl;

    // Features, events and offers

    // What awaits a player who arrives or comes back: HomeScreenPopups.cpp

    void CheckPopupsAndDisplay();
    engine::Task<> PresentPopups();
    void StopPopups();

    engine::Ref<engine::CanvasGroup> _homeScreenMainContentCanvasGroup;
    engine::Ref<engine::Button> _settingBtn, _upgradesBtn;
    engine::Ref<engine::Object> _upgradesBadge;  ///< one can be bought now
    engine::Subscriptions _subscriptions;
    engine::CancelSource _cancellPopupSource;
    bool _isPresentingPopups = false;  ///< until no window is open any more
    bool _hasMissedReturn = false;     ///< the player came back meanwhile
    bool _losedFocus = false;
};

}  // namespace Runtime
