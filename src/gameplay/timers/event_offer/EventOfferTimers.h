#pragma once
#include "gameplay/timers/FeatureTimer.h"
#include "gameplay/timers/shop/OfferTimers.h"

namespace Runtime {

struct EventsOfferMatrixSlotConfigItem;
struct EventsOfferMatrixSlotContentConfigItem;
struct EventsOffersSegmentsSlotConfigItem;
struct EventsOffersSegmentsSlotContentConfigItem;
struct EventsOffersSegmentsSlotUserConfigItem;

// The clocks of the event offer, which the gameplay manager owns. Times are seconds that are left.

class IEventOfferUI {
public:
    virtual ~IEventOfferUI() = default;
    virtual void SetupEventOfferVisual(bool isShow, bool isWaiting) = 0;
    virtual void UpdateEventOfferVisual(double remainTime) = 0;
    virtual void UpdateEventOfferVisualWaitingNextEvent(double remainTime) = 0;
};

/// The season.
class EventOfferTimer : public FeatureTimerOf<IEventOfferUI> {
    void Welcome(IEventOfferUI& ui) override {
        ui.SetupEventOfferVisual(false, false);
        ui.UpdateEventOfferVisual(0);
        ui.UpdateEventOfferVisualWaitingNextEvent(0);
    }
};

class IEventOfferDiscountMiniGameUI {
public:
    virtual ~IEventOfferDiscountMiniGameUI() = default;
    virtual void SetupEventOfferDiscountMiniGameVisual() = 0;
    virtual void UpdateEventOfferDiscountMiniGameVisual(double remainTime) = 0;
};

class EventOfferDiscountMiniGameTimer : public FeatureTimerOf<IEventOfferDiscountMiniGameUI> {
    void Welcome(IEventOfferDiscountMiniGameUI& ui) override { ui.SetupEventOfferDiscountMiniGameVisual(); }
};

class IEventOfferRankMiniGameUI {
public:
    virtual ~IEventOfferRankMiniGameUI() = default;
    virtual void SetupEventOfferRankMiniGameVisual() = 0;
    virtual void UpdateEventOfferRankMiniGameVisual(double remainTime) = 0;
};

class EventOfferRankMiniGameTimer : public FeatureTimerOf<IEventOfferRankMiniGameUI> {
    void Welcome(IEventOfferRankMiniGameUI& ui) override { ui.SetupEventOfferRankMiniGameVisual(); }
};

class IEventOfferGiveCurrencyUI {
public:
    virtual ~IEventOfferGiveCurrencyUI() = default;
    virtual void SetupEventOfferGiveCurrencyVisual() = 0;
    virtual void UpdateEventOfferGiveCurrencyVisual(double remainTime) = 0;
};

class EventOfferGiveCurrencyTimer : public FeatureTimerOf<IEventOfferGiveCurrencyUI> {
    void Welcome(IEventOfferGiveCurrencyUI& ui) override {
        ui.SetupEventOfferGiveCurrencyVisual();
        ui.UpdateEventOfferGiveCurrencyVisual(0);
    }
};

class IShopEventOfferDailyRewardUI {
public:
    virtual ~IShopEventOfferDailyRewardUI() = default;
    virtual void SetUpVisualShopEventOfferDailyReward(bool canFreeClaim) = 0;
    virtual void UpdateCurrentShopEventOfferDailyReward(double remainTime) = 0;
};

class ShopEventOfferDailyRewardTimer
    : public FreeRewardTimer<IShopEventOfferDailyRewardUI,
                             &IShopEventOfferDailyRewardUI::SetUpVisualShopEventOfferDailyReward,
                             &IShopEventOfferDailyRewardUI::UpdateCurrentShopEventOfferDailyReward> {
    bool CanClaim() const override;
    double Remaining() const override;
    void Announce() const override;
};

class IEventOfferIAPPackageUI {
public:
    virtual ~IEventOfferIAPPackageUI() = default;
    virtual void SetEventOfferIAPPackageVisual() = 0;
    virtual void UpdateCurrentEventOfferIAPPackageTime(double remainTotalSeconds) = 0;
};

/// One for each package that is offered for a limited time.
class EventOfferIAPPackageTimer : public FeatureTimerOf<IEventOfferIAPPackageUI> {
public:
    EventOfferIAPPackageTimer(const EventsOfferMatrixSlotContentConfigItem&, const EventsOfferMatrixSlotConfigItem&) {}
    EventOfferIAPPackageTimer(const EventsOffersSegmentsSlotContentConfigItem&,
                              const EventsOffersSegmentsSlotUserConfigItem&,
                              const EventsOffersSegmentsSlotConfigItem&) {}

private:
    void Welcome(IEventOfferIAPPackageUI& ui) override {
        ui.SetEventOfferIAPPackageVisual();
        ui.UpdateCurrentEventOfferIAPPackageTime(0);
    }
};

}  // namespace Runtime
