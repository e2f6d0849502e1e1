#pragma once
#include "core/types/Products.h"
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

struct IAPConfig;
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

class IAPPackageTimer : public FeatureTimerOf<IIAPPackageUI> {
public:
    IAPPackageTimer(const IAPConfig&, IAPProductId) {}

private:
    void Welcome(IIAPPackageUI& ui) override {
        ui.SetIAPPackageVisual();
        ui.UpdateCurrentIAPPackageTime(0);
    }
};

class ISubscriptionUI {
public:
    virtual ~ISubscriptionUI() = default;
    virtual void SetUpSubscription() = 0;
    virtual void UpdateCurrentSubscriptionRemainToClaimDaily(double time) = 0;
    virtual void UpdateCurrentSubscriptionToExpired(double time) = 0;
};

class SubscriptionTimer : public FeatureTimerOf<ISubscriptionUI> {
public:
    explicit SubscriptionTimer(IAPProductId) {}
};

class IShopBoostProfitUI {
public:
    virtual ~IShopBoostProfitUI() = default;
    virtual void SetUpShopBoostVisual() = 0;
    virtual void UpdateCurrentShopBoostTimeRemain(double time) = 0;
    virtual void EndTimeShopBoost() = 0;
};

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
    explicit ShopNormalResetTimer(const ShopNormalConfigItem&) {}
};

class IShopDailyRewardUI {
public:
    virtual ~IShopDailyRewardUI() = default;
    virtual void SetUpVisualShopDailyReward(bool canFreeClaim) = 0;
    virtual void UpdateCurrentShopDailyReward(double time) = 0;
};

class ShopDailyRewardTimer : public FeatureTimerOf<IShopDailyRewardUI> {
public:
    explicit ShopDailyRewardTimer(const ShopIntervalRewardsConfigItem&) {}
};

class IVIPClaimItemTimerUI {
public:
    virtual ~IVIPClaimItemTimerUI() = default;
    virtual void SetupVIPClaimItemVisual() = 0;
    virtual void UpdateVIPClaimItemTime(int rewardId, float time) = 0;
};

class VIPClaimItemTimer : public FeatureTimerOf<IVIPClaimItemTimerUI> {
public:
    explicit VIPClaimItemTimer(int rewardId) : RewardId(rewardId) {}
    int RewardId;
};

}  // namespace Runtime
