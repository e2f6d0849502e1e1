/*
 * Declares the event offer's clocks and the interfaces through which they tell their windows. Two
 * templates hold the shared flow and take the interface's methods as member pointers, so a
 * concrete clock supplies only its data: SeasonClock asks Look() for a snapshot and compares it
 * with the last one, MiniGamePeriodTimer asks Remaining() and stops itself when nothing is left.
 * CheckAndInitialize is the way in for all of them; it starts the clock where that applies and
 * tells the registered windows at once, after which Tick keeps them up to date.
 */
#pragma once
#include "core/util/CurrentPlayer.h"
#include "data/leaderboards/ScoreUpload.h"
#include "gameplay/timers/FeatureTimer.h"
#include "gameplay/timers/shop/OfferTimers.h"

namespace Runtime {

// The clocks of the event offer, which the gameplay manager owns. Times are seconds that are left.

class IEventOfferUI {
public:
    virtual ~IEventOfferUI() = default;
    // Both flags may be false, when no season runs or is awaited; the clock then sends no time
    // after it.
    virtual void SetupEventOfferVisual(bool isShow, bool isWaiting) = 0;
    // A window gets this and the waiting time when it registers, whatever the state; later only
    // the one that applies.
    virtual void UpdateEventOfferVisual(double remainTime) = 0;
    virtual void UpdateEventOfferVisualWaitingNextEvent(double remainTime) = 0;
};

/// Seasons that run, or are waited for. The clock never stops.
template <class UI, void (UI::*SetVisual)(bool, bool), void (UI::*UpdateRunning)(double),
          void (UI::*UpdateWaiting)(double)>
class SeasonClock : public FeatureTimerOf<UI> {
public:
    void CheckAndInitialize() override {
        this->Start();
        Tell(true);
    }

protected:
    // One snapshot, taken once per look, so that all windows are told the same state and times.
    struct Season {
        bool isShow = false, isWaiting = false;
        double toEnd = 0, toStart = 0;
    };
    virtual Season Look() const = 0;
    // Called when a season starts to show, and again at each CheckAndInitialize while one shows,
    // so an override must bear repeats.
    virtual void OnOpened() {}

    // With `anew` the visuals are set even if nothing has changed. Otherwise they are set only on
    // a change: from waiting to running, a window gets SetVisual(true, false) and then toEnd, and
    // in the looks after that only toEnd.
    void Tell(bool anew) {
        const Season now = Look();
        // Comes before the windows are told, so they draw what the opening has prepared.
        if (now.isShow && (anew || !_last.isShow)) OnOpened();
        anew = anew || now.isShow != _last.isShow || now.isWaiting != _last.isWaiting;
        // Stored before the push, so that a window which causes another Tell is compared with the
        // new state.
        _last = now;
        this->PushToAll([&](UI& ui) {
            if (anew) (ui.*SetVisual)(now.isShow, now.isWaiting);
            if (now.isShow) (ui.*UpdateRunning)(now.toEnd);
            if (now.isWaiting) (ui.*UpdateWaiting)(now.toStart);
        });
    }

private:
    void Welcome(UI& ui) override {
        // Looks for itself instead of using _last, which is still empty before the first check.
        // Until the clock has started, the season is given as not showing.
        const Season now = Look();
        (ui.*SetVisual)(this->IsInitialized() && now.isShow, now.isWaiting);
        (ui.*UpdateRunning)(now.toEnd);
        (ui.*UpdateWaiting)(now.toStart);
    }

    Season _last;
};

/// Follows the seasons, sends the player home at the end of one, and keeps the ranking fresh. It rests while the maps
/// change.
class EventOfferTimer
    : public SeasonClock<IEventOfferUI, &IEventOfferUI::SetupEventOfferVisual, &IEventOfferUI::UpdateEventOfferVisual,
                         &IEventOfferUI::UpdateEventOfferVisualWaitingNextEvent> {
    Season Look() const override;
    void Tick() override;
    void KeepRanking();

    // Seconds until the next rank check, lowered only by looks during the event; 0 makes the first
    // of them check at once.
    float _untilRanking = 0;
    ScoreUpload _upload;
};

class IEventOfferDiscountMiniGameUI {
public:
    virtual ~IEventOfferDiscountMiniGameUI() = default;
    // Called at the start and at the end of a period without saying which, so the window has to
    // find out for itself.
    virtual void SetupEventOfferDiscountMiniGameVisual() = 0;
    virtual void UpdateEventOfferDiscountMiniGameVisual(double remainTime) = 0;
};

/// A period of the mini-game. The clock runs only that long, and starts only on the map.
template <class UI, void (UI::*SetVisual)(), void (UI::*UpdateTime)(double)>
class MiniGamePeriodTimer : public FeatureTimerOf<UI> {
public:
    void CheckAndInitialize() override {
        // Outside the event offer nothing is started, stopped or told.
        if (!CurrentPlayer::IsInEventOffer()) return;
        // The first Tick is put off by a second because the push below already gives the time. On
        // a clock that runs, Start changes nothing. With no time left, each check calls OnOver,
        // not just the first.
        if (Remaining() > 0)
            this->Start(1);
        else
            OnOver();
        this->PushToAll([this](UI& ui) { Welcome(ui); });
    }

protected:
    virtual double Remaining() const = 0;
    virtual void OnOver() {}

private:
    void Welcome(UI& ui) override {
        (ui.*SetVisual)();
        // Once the period is over a window gets its visual but no time, so zero or less is never
        // shown.
        if (const double time = Remaining(); time > 0) (ui.*UpdateTime)(time);
    }
    void Tick() override {
        // With 0.4 seconds left the windows are told 0.4; the look a second later finds less than
        // zero and ends the period.
        if (const double time = Remaining(); time > 0) return this->PushToAll([&](UI& ui) { (ui.*UpdateTime)(time); });
        // Settled before the windows redraw, so that they show the outcome.
        OnOver();
        this->PushToAll([](UI& ui) { (ui.*SetVisual)(); });
        // From here on a new period is noticed only when CheckAndInitialize is called again.
        this->DeInitialize();
    }
};

class EventOfferDiscountMiniGameTimer
    : public MiniGamePeriodTimer<IEventOfferDiscountMiniGameUI,
                                 &IEventOfferDiscountMiniGameUI::SetupEventOfferDiscountMiniGameVisual,
                                 &IEventOfferDiscountMiniGameUI::UpdateEventOfferDiscountMiniGameVisual> {
    double Remaining() const override;
};

class IEventOfferRankMiniGameUI {
public:
    virtual ~IEventOfferRankMiniGameUI() = default;
    virtual void SetupEventOfferRankMiniGameVisual() = 0;
    virtual void UpdateEventOfferRankMiniGameVisual(double remainTime) = 0;
};

class EventOfferRankMiniGameTimer
    : public MiniGamePeriodTimer<IEventOfferRankMiniGameUI,
                                 &IEventOfferRankMiniGameUI::SetupEventOfferRankMiniGameVisual,
                                 &IEventOfferRankMiniGameUI::UpdateEventOfferRankMiniGameVisual> {
    double Remaining() const override;
    void OnOver() override;
};

class IEventOfferGiveCurrencyUI {
public:
    virtual ~IEventOfferGiveCurrencyUI() = default;
    virtual void SetupEventOfferGiveCurrencyVisual() = 0;
    virtual void UpdateEventOfferGiveCurrencyVisual(double remainTime) = 0;
};

/// The wait for the next gift.
class EventOfferGiveCurrencyTimer : public FeatureTimerOf<IEventOfferGiveCurrencyUI> {
public:
    // Starts the clock whether or not a gift is ready; nothing in this class stops it.
    void CheckAndInitialize() override;

private:
    void Welcome(IEventOfferGiveCurrencyUI& ui) override;
    void Tick() override;

    // Only a difference from this redraws the windows and publishes the message.
    bool _canWatchAds = false;  // at the last look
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
    // Also called when the pack may no longer be shown, and then no time follows.
    virtual void SetEventOfferIAPPackageVisual() = 0;
    virtual void UpdateCurrentEventOfferIAPPackageTime(double remainTotalSeconds) = 0;
};

/// One for each pack that is offered for a limited time. A check begins that time when the pack's turn has come.
class EventOfferIAPPackageTimer : public FeatureTimerOf<IEventOfferIAPPackageUI> {
public:
    explicit EventOfferIAPPackageTimer(IAPProductId productId) : _productId(productId) {}
    void CheckAndInitialize() override;

private:
    void Welcome(IEventOfferIAPPackageUI& ui) override;
    void Tick() override;
    double Remaining() const;

    // Only the id is kept; the pack is looked up in the event's tables at each use.
    IAPProductId _productId;
};

}  // namespace Runtime
