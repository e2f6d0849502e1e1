/*
 * Declares the clocks of the shop's products, each with the interface through which it talks to
 * its windows. The packs, subscriptions and daily rewards get their ticking from templates, which
 * take the window's functions as arguments; the boosts, the normal shop and the VIP rewards bring
 * their own. A window gets a setup when the state changes and a time on the ticks between.
 */
#pragma once
#include "core/types/Products.h"
#include "gameplay/timers/shop/OfferTimers.h"

namespace Runtime {

// Declarations are enough while these types are only named by reference; a member held by value
// would need the full header.
struct IAPConfig;
struct IAPConfigItem;
struct ShopBoostProfitConfigItem;
struct ShopIntervalRewardsConfigItem;
struct ShopNormalConfigItem;

// One timer for each product or reward. Times are seconds that are left.

class IIAPPackageUI {
public:
    virtual ~IIAPPackageUI() = default;
    virtual void SetIAPPackageVisual() = 0;
    virtual void UpdateCurrentIAPPackageTime(double time) = 0;
};

// On the tick where IsShowing turns false, the base runs its start again and then sends a time of
// 0.
class IAPPackageTimer : public LimitedOfferTimer<IIAPPackageUI, &IIAPPackageUI::SetIAPPackageVisual,
                                                 &IIAPPackageUI::UpdateCurrentIAPPackageTime> {
public:
    IAPPackageTimer(const IAPConfig& table, IAPProductId productId);  ///< of a product with a duration

private:
    bool IsShowing() override;
    double Remaining() const override;

    // A reference to the table's row, not a copy, so the row has to outlive the timer.
    const IAPConfigItem& _configItem;
};

class ISubscriptionUI {
public:
    virtual ~ISubscriptionUI() = default;
    virtual void SetUpSubscription() = 0;
    virtual void UpdateCurrentSubscriptionRemainToClaimDaily(double time) = 0;
    virtual void UpdateCurrentSubscriptionToExpired(double time) = 0;
};

// Adds nothing to the template but the window's functions. The windows are set up again when the
// daily claim or the expiry flips; whether the subscription runs is looked at only in
// CheckAndInitialize.
class SubscriptionTimer : public MembershipTimer<ISubscriptionUI, &ISubscriptionUI::SetUpSubscription,
                                                 &ISubscriptionUI::UpdateCurrentSubscriptionRemainToClaimDaily,
                                                 &ISubscriptionUI::UpdateCurrentSubscriptionToExpired> {
public:
    using MembershipTimer::MembershipTimer;
};

class IShopBoostProfitUI {
public:
    virtual ~IShopBoostProfitUI() = default;
    virtual void SetUpShopBoostVisual() = 0;
    virtual void UpdateCurrentShopBoostTimeRemain(double time) = 0;
    // Can come without a setup before it, when a window opens with no boost left.
    virtual void EndTimeShopBoost() = 0;
};

// Runs only while time is left; after it has stopped, a new boost needs CheckAndInitialize to
// start it again.
class ShopBoostProfitTimer : public FeatureTimerOf<IShopBoostProfitUI> {
public:
    explicit ShopBoostProfitTimer(const ShopBoostProfitConfigItem& configItem);
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IShopBoostProfitUI& ui) override;
    double Remaining() const;  ///< in the world that is played

    NormalProductId _productId;
};

class IShopNormalResetUI {
public:
    virtual ~IShopNormalResetUI() = default;
    virtual void SetUpShopNormalReset() = 0;
    virtual void UpdateCurrentShopNormalRemain(double time) = 0;
};

class ShopNormalResetTimer : public FeatureTimerOf<IShopNormalResetUI> {
public:
    explicit ShopNormalResetTimer(const ShopNormalConfigItem& configItem) : _configItem(configItem) {}
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IShopNormalResetUI& ui) override;

    // Not owned: the row has to live as long as the timer.
    const ShopNormalConfigItem& _configItem;
};

class IShopDailyRewardUI {
public:
    virtual ~IShopDailyRewardUI() = default;
    // The flag is the claim state at the time of the call, asked separately for each window.
    virtual void SetUpVisualShopDailyReward(bool canFreeClaim) = 0;
    virtual void UpdateCurrentShopDailyReward(double time) = 0;
};

class ShopDailyRewardTimer : public FreeRewardTimer<IShopDailyRewardUI, &IShopDailyRewardUI::SetUpVisualShopDailyReward,
                                                    &IShopDailyRewardUI::UpdateCurrentShopDailyReward> {
public:
    explicit ShopDailyRewardTimer(const ShopIntervalRewardsConfigItem& configItem);

private:
    bool CanClaim() const override;
    double Remaining() const override;
    void Announce() const override;

    // Selects the reward in each question to the shop, and goes out with the message so that
    // listeners know which one flipped.
    ShopDailyRewardType _id;
};

class IVIPClaimItemTimerUI {
public:
    virtual ~IVIPClaimItemTimerUI() = default;
    virtual void SetupVIPClaimItemVisual() = 0;
    // Carries the reward's id, so a window can tell which reward the time belongs to.
    virtual void UpdateVIPClaimItemTime(int rewardId, float time) = 0;
};

// Publishes on the first start as well as on each flip, unlike the free rewards above, which
// announce only a flip found by a tick.
class VIPClaimItemTimer : public FeatureTimerOf<IVIPClaimItemTimerUI> {
public:
    explicit VIPClaimItemTimer(int rewardId) : RewardId(rewardId) {}
    void CheckAndInitialize() override;
    bool CanClaim() const;
    void UpdateRemainingTime();
    void NotifyAllUIs();

    int RewardId;
    // As of the last UpdateRemainingTime; it does not count down by itself.
    float RemainingTime = 0;

private:
    void Tick() override;
    void Welcome(IVIPClaimItemTimerUI& ui) override;

    // The claim state last pushed to all windows; the first start overwrites it with the opposite
    // of the real one.
    bool _previousCanClaim = false;
};

}  // namespace Runtime
