/*
 * Pairs the listener interface of each shop feature with a timer type that keeps a list of such
 * listeners. The timers inherit registration and PushToAll from FeatureTimerOf and declare nothing
 * themselves, so CheckAndInitialize, Tick and Welcome do nothing until a derived class overrides
 * them.
 */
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

// The interface is the template argument, so a window that follows two sales registers with two
// timers, once as each type.
class FlashSaleTimer : public FeatureTimerOf<IFlashSaleUI> {};

class IExclusiveSaleUI {
public:
    virtual ~IExclusiveSaleUI() = default;
    virtual void SetExclusiveSaleVisual() = 0;
    virtual void UpdateCurrentExclusiveSaleTime(double time) = 0;
};

class ExclusiveSaleTimer : public FeatureTimerOf<IExclusiveSaleUI> {};

class IUpsaleUI {
public:
    virtual ~IUpsaleUI() = default;
    virtual void SetUpsaleVisual() = 0;
    virtual void UpdateCurrentUpsaleEventTime(double time) = 0;
};

class UpsaleTimer : public FeatureTimerOf<IUpsaleUI> {};

class IHiddenStashUI {
public:
    virtual ~IHiddenStashUI() = default;
    virtual void SetUpHiddenStash() = 0;
    virtual void UpdateCurrentHiddenStashRemainToReset(double time) = 0;
};

class HiddenStashTimer : public FeatureTimerOf<IHiddenStashUI> {};

class IPiggyBankUI {
public:
    virtual ~IPiggyBankUI() = default;
    // The state comes with the call here, while the other set-up calls in these interfaces carry
    // none.
    virtual void SetupPiggyBankVisual(bool canCollect) = 0;
    virtual void UpdateCurrentPiggyBankTimeToReset(double time) = 0;
    virtual void UpdateCurrentPiggyBankTimeToCollect(double time) = 0;
};

class PiggyBankTimer : public FeatureTimerOf<IPiggyBankUI> {};

class IBunkerClubUI {
public:
    virtual ~IBunkerClubUI() = default;
    virtual void SetUpBunkerClub() = 0;
    virtual void UpdateCurrentBunkerClubRemainToClaimDaily(double time) = 0;
    virtual void UpdateCurrentBunkerClubToExpired(double time) = 0;
};

class BunkerClubTimer : public FeatureTimerOf<IBunkerClubUI> {};

}  // namespace Runtime
