/*
 * Gives the home screen's offer buttons a common shape: each button class builds on
 * HomeButtonControl, names its window through Window() and prepares itself in SetUp(). Several
 * also implement a timer's interface; the timer reports the time left and the button hands it to
 * ShowTime, while the setup callbacks redraw or hide it. The rotating packs work differently: they
 * have no timer interface of their own, and HomePackagesLoopItemControl, a plain component and not
 * a button, holds them and receives frame time through IUpdateTime.
 */
#pragma once
#include "core/time/IUpdateTime.h"
#include "gameplay/timers/events/EventTimers.h"
#include "gameplay/timers/events/WorldEventTimer.h"
#include "gameplay/timers/shop/ProductTimers.h"
#include "gameplay/timers/shop/ShopTimers.h"
#include "ui/common/LoadedIcon.h"
#include "ui/home/buttons/HomeButtonControl.h"
#include "ui/rewards/FlyIconTarget.h"

namespace engine {
// Only held through Ref in this header, so a forward declaration is enough; code that uses its
// members needs the full type.
class TweenAnimation;
}

namespace Runtime {

// The home screen's buttons for what can be bought. Each shows only while its offer stands.

/// Its pictures take turns.
class HomeFirstPurchaseItemControl : public HomeButtonControl, public IUpdateTime {
public:
    void UpdateTime(float deltaTime) override;
    // Lists the interval, the pictures and their container; the two counters below stay out of the
    // list and start at zero with each new object.
    FIELDS_AND_BASE(HomeFirstPurchaseItemControl, HomeButtonControl, _timeToChangeContent, _displayContents,
                    _contentContainer)

private:
    std::string Window() const override;
    void SetUp() override;
    void UpdateUI();
    void ToggleContent(size_t index);

    // Compared with the per-frame time that UpdateTime receives, so it must stay in the same unit.
    float _timeToChangeContent = 6;  ///< seconds
    std::vector<engine::Ref<engine::Object>> _displayContents;
    engine::Ref<engine::Object> _contentContainer;
    // An index into _displayContents, so it is only valid while that list is not empty.
    size_t _currentIndex = 0;
    float _currentTime = 0;
};

class HomeHiddenStashItemControl : public HomeButtonControl, public IHiddenStashUI {
public:
    // The timer's setup call changes nothing here; this button takes only the remaining time from
    // it.
    void SetUpHiddenStash() override {}
    void UpdateCurrentHiddenStashRemainToReset(double time) override { ShowTime(time); }
    FIELDS_AND_BASE(HomeHiddenStashItemControl, HomeButtonControl)

private:
    std::string Window() const override;
    void SetUp() override;
    void OnClick() override;
};

// Plays two parts: it shows the piggy bank's timer, and it is a landing place for icons that fly
// across the screen.
class PiggyBankItemControl : public HomeButtonControl, public IPiggyBankUI, public IBaseFlyIconTriggered {
public:
    // The flag is ignored: UpdateUI takes no argument and has to find the state by itself.
    void SetupPiggyBankVisual(bool) override { UpdateUI(); }
    // The time to reset and the time to collect go to the same display, so whichever was reported
    // last is the one the player sees.
    void UpdateCurrentPiggyBankTimeToReset(double time) override { ShowTime(time); }
    void UpdateCurrentPiggyBankTimeToCollect(double time) override { ShowTime(time); }

    // Icons of any other type are refused, so they need another target.
    bool Receives(FlyIconType type) const override { return type == FlyIconType::PiggyBank; }
    engine::vec3 Position() const override;
    void ToggleContainer(bool) override {}
    void Triggered(engine::Ref<FlyIconTriggeredData> data) override;

    // Declared here and defined elsewhere, since _appearAnimation points to a type that is
    // incomplete in this header.
    static void describe(engine::Fields<PiggyBankItemControl>& f);

private:
    std::string Window() const override;
    void SetUp() override;
    void OnClick() override;
    void UpdateUI();

    engine::Ref<engine::TweenAnimation> _appearAnimation;
};

class HomeUpsaleItemControl : public HomeButtonControl, public IUpsaleUI {
public:
    void SetUpsaleVisual() override;
    void UpdateCurrentUpsaleEventTime(double time) override { ShowTime(time); }
    FIELDS_AND_BASE(HomeUpsaleItemControl, HomeButtonControl)

private:
    std::string Window() const override;
    void SetUp() override;
};

/// A product of the store that is offered for a limited time.
class HomeNormalIAPPackageItemControl : public HomeButtonControl, public IIAPPackageUI {
public:
    // Each concrete button names its one product here; the default Concerns compares against it.
    virtual IAPProductId ProductId() const = 0;
    // Reads the state of the picture itself, so there is no second flag to keep in step. _visual
    // must be set before this is asked.
    bool IsHidedByItSelf() const { return !_visual->active(); }
    void SetIAPPackageVisual() override;
    void UpdateCurrentIAPPackageTime(double remainTotalSeconds) override { ShowTime(remainTotalSeconds); }

protected:
    // Decides whether news about a product is meant for this button. A button that stands for
    // several products must override it, or it would react to the one from ProductId alone.
    virtual bool Concerns(IAPProductId productId) const { return productId == ProductId(); }
    void SetUp() override;
};

/// Stands for three packs, of which the player may buy one.
class HomeStarterPackItemControl : public HomeNormalIAPPackageItemControl {
public:
    // One id has to represent the group, so the ruby pack is returned; code that needs the whole
    // group must not rely on this id alone.
    IAPProductId ProductId() const override { return IAPProductId::StarterPackRuby; }
    void SetIAPPackageVisual() override;
    static void describe(engine::Fields<HomeStarterPackItemControl>& f);

private:
    std::string Window() const override;
    // Replaces the comparison with the single id above, because this button answers for more than
    // one pack.
    bool Concerns(IAPProductId productId) const override;
    void OnClick() override;
    engine::Task<> LoadStarterPackContent();

    engine::Ref<engine::Text> _starterPackProfitText;
};

/// The packs of a world event, until all of them are bought. No screen holds it while those events are retired.
class HomeWorldEventOfferItemControl : public HomeButtonControl, public IWorldEventUI {
public:
    bool IsHidedByItSelf() const { return !_visual->active(); }
    void SetupWorldEventVisual(bool isShow, bool isWaitingToStart) override;
    void UpdateWorldEventVisual(double remainTime) override { ShowTime(remainTime); }
    // The wait for the next event is not shown: this countdown is dropped, and only
    // UpdateWorldEventVisual reaches ShowTime.
    void UpdateWorldEventVisualWaitingNextEvent(double) override {}
    FIELDS_AND_BASE(HomeWorldEventOfferItemControl, HomeButtonControl, _iconImage)

private:
    std::string Window() const override;
    void SetUp() override;
    void UpdateUI();

    engine::Ref<engine::Image> _iconImage;
    LoadedIcon _icon;
    std::vector<IAPProductId> _productIds;
};

/// One of the offers that share a place.
class HomePackageLoopItemControl : public HomeButtonControl {
public:
    IAPProductId ProductId() const { return _productId; }
    bool UpdateOffer();  ///< answers whether it stands
    void TakeTurn();
    void StartHideAnimation();
    static void describe(engine::Fields<HomePackageLoopItemControl>& f);

private:
    // Value-initialised, so before a product is assigned it holds the enum's zero value and not a
    // random one.
    IAPProductId _productId{};
    engine::Ref<engine::Object> _disappearContent;
    engine::Ref<engine::TweenAnimation> _disappearAnimation;
};

// Differs from its base, as the X4 class below does, only in the window it names; the turn-taking
// is inherited unchanged.
class HomePackageX2LoopItemControl : public HomePackageLoopItemControl {
public:
    FIELDS_AND_BASE(HomePackageX2LoopItemControl, HomePackageLoopItemControl)

private:
    std::string Window() const override;
};

class HomePackageX4LoopItemControl : public HomePackageLoopItemControl {
public:
    FIELDS_AND_BASE(HomePackageX4LoopItemControl, HomePackageLoopItemControl)

private:
    std::string Window() const override;
};

/// That place: the offers that stand take turns in it.
class HomePackagesLoopItemControl : public engine::Component, public IUpdateTime {
public:
    void Initialize();
    void DeInitialize();
    void UpdateTime(float deltaTime) override;
    // Ends the subscriptions with the component, so that no message reaches it after it is
    // destroyed.
    void onDestroy() override { _subscriptions.dispose(); }

    FIELDS(HomePackagesLoopItemControl, _products, _visualContainer, _intervalDisplaySale)

private:
    void SetupUI();

    // Held by the base type, so X2 and X4 packs can stand in one list and be treated alike.
    std::vector<engine::Ref<HomePackageLoopItemControl>> _products;
    engine::Ref<engine::Object> _visualContainer;
    float _intervalDisplaySale = 5;    ///< seconds
    // Starts at 0 and not at -1, so a fresh object begins with the first turn. Check for -1 before
    // using it as an index.
    int _displayingFlashSaleType = 0;  ///< whose turn it is; -1 for nobody's
    float _currentDisplaySale = 0;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
