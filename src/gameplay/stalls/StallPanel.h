#pragma once
#include "app/world/CameraHelpers.h"
#include "app/world/IClickable.h"
#include "core/types/EventRules.h"
#include "core/types/Foods.h"
#include "engine/bus/Hub.h"
#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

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

class AbstractCommonButton;
class PressedButton;
class StallUIStar;

/// What the panels over the stalls of a stage and of the event have in common: how they open and close, and what they
/// show of a level.
class StallPanel : public engine::Component, public IClickableHasParent, public IWorldPanel {
public:
    /// Plays the animation with which it appears.
    static void Replay(engine::Object& thing);

    bool IsShowing() const { return _panelContainer->active(); }
    virtual bool IsAtTop() const = 0;  ///< sells no more levels
    engine::Task<> Hide();
    void ForceHidePanel();

    void SetUpCameraForCanvas(const engine::Ref<engine::Camera>& camera) override;
    void ScaleUIFollowCamera();

    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return !IsShowing(); }
    void Click() override {}
    void UnClick(bool) override { run(Hide()); }

    void onDestroy() override { _cts.cancel(); }
    static void describe(engine::Fields<StallPanel>& f);

protected:
    struct Figures {
        FoodType food{};
        int level = 0;
        engine::BigInt price;
    };

    void SetUpPanel(const engine::Ref<engine::Sprite>& icon);
    /// Brings it into view. Answers the side that has room for cells.
    engine::Ref<engine::ControlContainer> PrepareToOpen();
    virtual void OnClosed() = 0;
    virtual engine::BigInt Profit() const = 0;  ///< of one order now
    virtual double Seconds() const = 0;         ///< that it takes now, rounded

    void ShowFigures(const Figures& figures);
    engine::Ref<StallUIStar> ShowStars(int star, int maxStar);  ///< answers the last filled one, or none
    void ShowRewardIcon(const std::string& icon);
    void ShowCanPay(bool isEnough);

    static void Cheer();
    void GiveEventRewardsOfStar(IntervalTournamentActivityType activity);
    static void GiveTournamentCoins(IntervalTournamentActivityType activity, const engine::Object& from);

    engine::Ref<engine::Object> _notiObject;
    engine::Ref<engine::Object> _panelContainer;
    engine::Ref<engine::Object> _gemIconGO;  ///< what the next star brings
    engine::Ref<PressedButton> _upgradeButton;
    engine::Ref<engine::Button> _maxButton;
    engine::Ref<engine::Slider> _progressBar;  ///< to the next star
    engine::Ref<engine::Text> _levelText, _profitGoldText;
    engine::CancelSource _cts;  ///< of one opening
    engine::Subscriptions _subscriptions;

private:
    void ScrollIntoView();
    void ShowEarnings();  ///< boosts begin and end while it is open

    engine::Ref<engine::ControlContainer> _rightShowProfitControls, _leftShowProfitControls;  ///< what raises profit
    std::vector<engine::Ref<StallUIStar>> _stallUIStars;
    engine::Ref<engine::Rect> _panelGO;                                ///< kept inside the view
    engine::Ref<engine::Object> _lockContainerGO, _unlockContainerGO;  ///< the page before the purchase and after it
    engine::Ref<AbstractCommonButton> _upgradeCommonButton;
    std::vector<engine::Ref<engine::Text>> _stallNameTexts;
    engine::Ref<engine::Text> _upgradePriceGoldText, _timeProduceText;
    engine::Ref<engine::Text> _actionText;  ///< on the button: unlock or upgrade
    engine::Ref<engine::Image> _stallIconImage, _rewardCurrencyImage;
    engine::Ref<engine::Image> _secondRewardIconImage, _thirdRewardIconImage;  ///< of running events
    engine::Ref<engine::CanvasGroup> _panelCanvasGroup;
    std::vector<engine::Ref<engine::Canvas>> _canvases;
    std::vector<engine::Ref<engine::Object>> _scaleTransforms;
    float _defaultSize = 0.01f;

    bool _isClosing = false;
    engine::Subscriptions _whileOpen;
    std::string _rewardIcon;
};

}  // namespace Runtime
