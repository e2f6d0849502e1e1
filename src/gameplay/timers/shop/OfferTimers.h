#pragma once
#include <optional>

#include "core/types/Products.h"
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

// Shapes that several clocks of the shop have. Each is given the functions of its windows; times are seconds that are
// left.

/// An offer that shows until its time is over. The clock runs only that long.
template <class UI, void (UI::*SetVisual)(), void (UI::*UpdateTime)(double)>
class LimitedOfferTimer : public FeatureTimerOf<UI> {
public:
    void CheckAndInitialize() override {
        const bool isShowing = this->RunIf(IsShowing());
        this->PushToAll([&](UI& ui) { isShowing ? Welcome(ui) : (ui.*SetVisual)(); });
    }

protected:
    virtual bool IsShowing() = 0;
    virtual double Remaining() const = 0;

    void Welcome(UI& ui) override {
        (ui.*SetVisual)();
        (ui.*UpdateTime)(Remaining());
    }

private:
    void Tick() override {
        const bool isShowing = IsShowing();
        if (!isShowing) CheckAndInitialize();
        this->PushToAll([time = isShowing ? Remaining() : 0](UI& ui) { (ui.*UpdateTime)(time); });
    }
};

/// A reward that is free again after a while. The clock never stops.
template <class UI, void (UI::*SetVisual)(bool canFreeClaim), void (UI::*UpdateTime)(double)>
class FreeRewardTimer : public FeatureTimerOf<UI> {
public:
    void CheckAndInitialize() override {
        this->Start();
        _canFreeClaim = CanClaim();
        this->PushToAll([this](UI& ui) { Welcome(ui); });
    }

protected:
    virtual bool CanClaim() const = 0;
    virtual double Remaining() const = 0;
    virtual void Announce() const = 0;  ///< that it has become free, or has stopped being

private:
    void Welcome(UI& ui) override {
        (ui.*SetVisual)(CanClaim());
        (ui.*UpdateTime)(Remaining());
    }
    void Tick() override {
        if (CanClaim() == _canFreeClaim) return this->PushToAll([&](UI& ui) { (ui.*UpdateTime)(Remaining()); });
        CheckAndInitialize();
        Announce();
    }

    bool _canFreeClaim = false;  // at the last look
};

/// How a subscription stands now.
struct MembershipState {
    bool isRunning = false;  ///< offered and not cancelled
    bool canClaimDaily = false, isExpired = false;
    double toNextDay = 0, toExpiry = 0;

    static MembershipState Of(IAPProductId productId);
};

/// A subscription with its daily reward.
template <class UI, void (UI::*SetUp)(), void (UI::*UpdateDaily)(double), void (UI::*UpdateExpiry)(double)>
class MembershipTimer : public FeatureTimerOf<UI> {
public:
    explicit MembershipTimer(IAPProductId productId) : _productId(productId) {}

    void CheckAndInitialize() override {
        _last = MembershipState::Of(_productId);
        const bool isRunning = this->RunIf(_last.isRunning);
        this->PushToAll([&](UI& ui) { isRunning ? Welcome(ui) : (ui.*SetUp)(); });
    }

private:
    static void ShowTimes(UI& ui, const MembershipState& state) {
        (ui.*UpdateDaily)(state.toNextDay);
        (ui.*UpdateExpiry)(state.toExpiry);
    }
    void Welcome(UI& ui) override {
        (ui.*SetUp)();
        ShowTimes(ui, MembershipState::Of(_productId));
    }
    void Tick() override {
        const MembershipState now = MembershipState::Of(_productId);
        const bool hasChanged = now.canClaimDaily != _last.canClaimDaily || now.isExpired != _last.isExpired;
        _last = now;
        this->PushToAll([&](UI& ui) { hasChanged ? Welcome(ui) : ShowTimes(ui, now); });
    }

    IAPProductId _productId;
    MembershipState _last;
};

}  // namespace Runtime
