#pragma once
#include "app/world/CameraHelpers.h"
#include "app/world/IClickable.h"
#include "core/resources/ResourceData.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/stage/GameplayManager.h"

namespace engine {
class Button;
class CanvasGroup;
class ControlContainer;
class Image;
class Rect;
class Slider;
class Sprite;
class Text;
}  // namespace engine

namespace Runtime {

class CommonAdsButton;
class AbstractCommonButton;
class PressedButton;
class Stall;
class StallUIFeature;
class StallUIStar;

/// The panel over a stall, in which the player unlocks and levels it. Closed, it is a dot when there is something to
/// buy.
class StallUI : public engine::Component, public IClickableHasParent, public IWorldPanel {
public:
    void Initialize(engine::Ref<Stall> stall, const engine::Ref<engine::Sprite>& icon);
    void DeInitialize();

    bool Show();  ///< false when it was open
    engine::Task<> Hide();
    void ForceHidePanel();
    bool IsShowing() const;

    // Each answers whether the stall gained a level.
    bool OnUpgrade();
    bool OnUnlock();
    void OnFastUpgrade();  ///< several levels for an ad

    void CheckDisplayNoti();
    /// Answers the last star that is filled, or none.
    engine::Ref<StallUIStar> ApplyDataToVisual();
    /// `isDecreased`: because the player has spent gold.
    void UpdateButtons(bool isDecreased);
    bool IsEnoughToUpgrade() const;
    const engine::Ref<Runtime::PlayerStallData>& PlayerStallData() const;

    void SetUpCameraForCanvas(const engine::Ref<engine::Camera>& camera) override;
    void ScaleUIFollowCamera();

    engine::Ref<IClickable> Parent() const override;
    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return !IsShowing(); }
    void Click() override {}
    void UnClick(bool forceClick) override;

    void onDestroy() override { _cts.cancel(); }
    static void describe(engine::Fields<StallUI>& f);

private:
    int MaxStar() const;
    void FinishLevels(const GameplayManager::StallChange& change, const ResourceData& starReward);
    void ShowGains(const GameplayManager::StallChange& change);
    void CelebrateStar(const ResourceData& reward);
    void OnFastUpgradeAdsCallback(bool isSucceed);
    void SpawnEffect() const;

    engine::Ref<StallUIStar> ShowStars();
    void ShowProgress();
    void ScrollIntoView();
    engine::Task<> LoadEquipments(engine::Ref<engine::ControlContainer> side);
    void DisplayOffer() const;
    bool ShouldOfferProfit() const;

    engine::Ref<engine::Object> _notiObject;
    engine::Ref<engine::ControlContainer> _rightShowProfitControls, _leftShowProfitControls;  ///< worn costumes
    std::vector<engine::Ref<StallUIFeature>> _stallUIFeatures;  ///< new machines, more profit
    std::vector<engine::Ref<StallUIStar>> _stallUIStars;
    engine::Ref<engine::Rect> _panelGO;  ///< kept inside the view
    engine::Ref<engine::Object> _panelContainer;
    engine::Ref<engine::Object> _lockContainerGO, _unlockContainerGO;  ///< the page before the purchase and after it
    engine::Ref<engine::Object> _gemIconGO;                            ///< what the next star brings
    engine::Ref<engine::Object> _fastUpgradeButtonContainer;
    engine::Ref<engine::Rect> _coinDisplayTransform;
    engine::Ref<PressedButton> _upgradeButton;
    engine::Ref<AbstractCommonButton> _upgradeCommonButton;
    engine::Ref<CommonAdsButton> _fastUpgradeCommonButton;
    engine::Ref<engine::Button> _maxButton;
    engine::Ref<engine::Slider> _progressBar;  ///< to the next star
    engine::Ref<engine::Text> _levelText;
    std::vector<engine::Ref<engine::Text>> _stallNameTexts;
    engine::Ref<engine::Text> _upgradePriceGoldText, _timeProduceText, _profitGoldText, _fastUpgradeText;
    engine::Ref<engine::Text> _actionText;  ///< on the button: unlock or upgrade
    engine::Ref<engine::Image> _stallIconImage, _rewardCurrencyImage;
    engine::Ref<engine::CanvasGroup> _panelCanvasGroup;
    std::vector<engine::Ref<engine::Canvas>> _canvases;
    std::vector<engine::Ref<engine::Object>> _turnOffWhenShowed;
    std::vector<engine::Ref<engine::Object>> _scaleTransforms;
    float _defaultSize = 0.01f;
    engine::Ref<engine::Image> _secondRewardIconImage, _thirdRewardIconImage;  ///< of running events

    engine::Ref<Stall> _stall;
    ResourceId _goldResourceId;
    bool _shouldDisplayOffer = false;
    bool _isClosing = false;
    engine::CancelSource _cts;  ///< of one opening
    std::string _rewardIcon;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
