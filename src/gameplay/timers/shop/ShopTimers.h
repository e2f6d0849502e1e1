#pragma once
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

// Times are seconds that are left.

class IFlashSaleUI {
public:
    virtual ~IFlashSaleUI() = default;
    virtual void UpdateCurrentFlashSaleTime(double time) = 0;
    virtual void SetFlashSaleVisual() = 0;
};

class FlashSaleTimer : public FeatureTimerOf<IFlashSaleUI> {
    void Welcome(IFlashSaleUI& ui) override {
        ui.SetFlashSaleVisual();
        ui.UpdateCurrentFlashSaleTime(0);
    }
};

class IExclusiveSaleUI {
public:
    virtual ~IExclusiveSaleUI() = default;
    virtual void SetExclusiveSaleVisual() = 0;
    virtual void UpdateCurrentExclusiveSaleTime(double time) = 0;
};

class ExclusiveSaleTimer : public FeatureTimerOf<IExclusiveSaleUI> {
    void Welcome(IExclusiveSaleUI& ui) override { ui.SetExclusiveSaleVisual(); }
};

class IUpsaleUI {
public:
    virtual ~IUpsaleUI() = default;
    virtual void SetUpsaleVisual() = 0;
    virtual void UpdateCurrentUpsaleEventTime(double time) = 0;
};

class UpsaleTimer : public FeatureTimerOf<IUpsaleUI> {
    void Welcome(IUpsaleUI& ui) override {
        ui.SetUpsaleVisual();
        ui.UpdateCurrentUpsaleEventTime(0);
    }
};

class IHiddenStashUI {
public:
    virtual ~IHiddenStashUI() = default;
    virtual void SetUpHiddenStash() = 0;
    virtual void UpdateCurrentHiddenStashRemainToReset(double time) = 0;
};

class HiddenStashTimer : public FeatureTimerOf<IHiddenStashUI> {
    void Welcome(IHiddenStashUI& ui) override {
        ui.SetUpHiddenStash();
        ui.UpdateCurrentHiddenStashRemainToReset(0);
    }
};

class IPiggyBankUI {
public:
    virtual ~IPiggyBankUI() = default;
    virtual void SetupPiggyBankVisual(bool canCollect) = 0;
    virtual void UpdateCurrentPiggyBankTimeToReset(double time) = 0;
    virtual void UpdateCurrentPiggyBankTimeToCollect(double time) = 0;
};

class PiggyBankTimer : public FeatureTimerOf<IPiggyBankUI> {
    void Welcome(IPiggyBankUI& ui) override {
        ui.SetupPiggyBankVisual(false);
        ui.UpdateCurrentPiggyBankTimeToReset(0);
    }
};

class IBunkerClubUI {
public:
    virtual ~IBunkerClubUI() = default;
    virtual void SetUpBunkerClub() = 0;
    virtual void UpdateCurrentBunkerClubRemainToClaimDaily(double time) = 0;
    virtual void UpdateCurrentBunkerClubToExpired(double time) = 0;
};

class BunkerClubTimer : public FeatureTimerOf<IBunkerClubUI> {
    void Welcome(IBunkerClubUI& ui) override {
        ui.SetUpBunkerClub();
        ui.UpdateCurrentBunkerClubRemainToClaimDaily(0);
        ui.UpdateCurrentBunkerClubToExpired(0);
    }
};

}  // namespace Runtime
