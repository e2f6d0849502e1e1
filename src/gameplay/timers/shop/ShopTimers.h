/*
 * Declares the shop's clocks and, for each, the interface through which a UI hears from it. An
 * interface has a call that sets the visual and one or more that update a time. The limited offers
 * and the membership hand these calls to shared templates as member pointers, while the exclusive
 * sale, the stash and the piggy bank write their own start, tick and welcome.
 */
#pragma once
#include "gameplay/timers/shop/OfferTimers.h"

namespace Runtime {

// Times are seconds that are left.

class IFlashSaleUI {
public:
    virtual ~IFlashSaleUI() = default;
    virtual void UpdateCurrentFlashSaleTime(double time) = 0;
    virtual void SetFlashSaleVisual() = 0;
};

// The template gets the two UI calls as arguments, so only the questions whether the sale shows
// and how long it lasts are answered here.
class FlashSaleTimer : public LimitedOfferTimer<IFlashSaleUI, &IFlashSaleUI::SetFlashSaleVisual,
                                                &IFlashSaleUI::UpdateCurrentFlashSaleTime> {
    bool IsShowing() override;
    double Remaining() const override;
};

class IExclusiveSaleUI {
public:
    virtual ~IExclusiveSaleUI() = default;
    virtual void SetExclusiveSaleVisual() = 0;
    virtual void UpdateCurrentExclusiveSaleTime(double time) = 0;
};

/// Moves the sale on to its next pack, and runs between two packs as well.
class ExclusiveSaleTimer : public FeatureTimerOf<IExclusiveSaleUI> {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IExclusiveSaleUI& ui) override;
    bool MoveOn();  ///< true when windows have something else to show

    // As found by the last MoveOn, which compares it with the present state. Times are sent only
    // while it is true.
    bool _isShowing = false;
};

class IUpsaleUI {
public:
    virtual ~IUpsaleUI() = default;
    virtual void SetUpsaleVisual() = 0;
    virtual void UpdateCurrentUpsaleEventTime(double time) = 0;
};

class UpsaleTimer
    : public LimitedOfferTimer<IUpsaleUI, &IUpsaleUI::SetUpsaleVisual, &IUpsaleUI::UpdateCurrentUpsaleEventTime> {
    bool IsShowing() override;
    double Remaining() const override;
};

class IHiddenStashUI {
public:
    virtual ~IHiddenStashUI() = default;
    virtual void SetUpHiddenStash() = 0;
    virtual void UpdateCurrentHiddenStashRemainToReset(double time) = 0;
};

// Needs no flag of its own: the shop operation's reset check tells in its answer whether the
// visual must be set again.
class HiddenStashTimer : public FeatureTimerOf<IHiddenStashUI> {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IHiddenStashUI& ui) override;
};

class IPiggyBankUI {
public:
    virtual ~IPiggyBankUI() = default;
    // Called when a UI is welcomed and again at each change of phase or reset, so an
    // implementation must bear repeated calls.
    virtual void SetupPiggyBankVisual(bool canCollect) = 0;
    virtual void UpdateCurrentPiggyBankTimeToReset(double time) = 0;
    virtual void UpdateCurrentPiggyBankTimeToCollect(double time) = 0;
};

// Sends one of two countdowns, to the end of collecting or to the reset, depending on whether the
// bank can be collected.
class PiggyBankTimer : public FeatureTimerOf<IPiggyBankUI> {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IPiggyBankUI& ui) override;

    bool _canCollect = false;  // at the last look
};

class IBunkerClubUI {
public:
    virtual ~IBunkerClubUI() = default;
    virtual void SetUpBunkerClub() = 0;
    virtual void UpdateCurrentBunkerClubRemainToClaimDaily(double time) = 0;
    virtual void UpdateCurrentBunkerClubToExpired(double time) = 0;
};

// The member pointers go in the order set-up, time to the daily claim, time to expiry. The last
// two have the same signature, so swapping them would still compile.
class BunkerClubTimer : public MembershipTimer<IBunkerClubUI, &IBunkerClubUI::SetUpBunkerClub,
                                               &IBunkerClubUI::UpdateCurrentBunkerClubRemainToClaimDaily,
                                               &IBunkerClubUI::UpdateCurrentBunkerClubToExpired> {
public:
    BunkerClubTimer() : MembershipTimer(IAPProductId::BunkerClub) {}
};

}  // namespace Runtime
