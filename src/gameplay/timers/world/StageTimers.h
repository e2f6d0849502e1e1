#pragma once
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

// The clocks that the gameplay manager owns. Times are seconds that are left.

class IBoostAdsUI {
public:
    virtual ~IBoostAdsUI() = default;
    virtual void SetupBoostAds() = 0;
    virtual void UpdateTimeBoostAds(double remainTotalSeconds) = 0;
    virtual void EndTimeBoostAds() = 0;
};

/// The profit boost for an ad, of the main stages or of the event offer.
class BoostAdsTimer : public FeatureTimerOf<IBoostAdsUI> {
public:
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IBoostAdsUI& ui) override;
};

class ISelectFavoriteUI {
public:
    virtual ~ISelectFavoriteUI() = default;
    virtual void SetupSelectFavoriteFoodVisual(bool isInDelay) = 0;
    virtual void UpdateFavoriteFood(double remainTotalSeconds, bool isInDelay) = 0;
    virtual void EndFavoriteFood() = 0;
};

/// The favourite food, and the wait before the next one.
class SelectFavoriteFoodTimer : public FeatureTimerOf<ISelectFavoriteUI> {
public:
    void CheckAndInitialize() override;

private:
    float Interval() const override { return 0.2f; }
    void Tick() override;
    void Welcome(ISelectFavoriteUI& ui) override;

    bool _isDelaying = false;
};

class IInviteHelperUI {
public:
    virtual ~IInviteHelperUI() = default;
    virtual void EnableInviteHelper() = 0;
    virtual void DisableInviteHelper() = 0;
    virtual void SetupInviteHelperWhenAvailableToInvite() = 0;
    virtual void SetupInviteHelperWhenWaitingToAvailable() = 0;
    virtual void SetupInviteHelperWhenInInviteDuration() = 0;
    virtual void SetupInviteHelperWhenInExtendDuration() = 0;
    virtual void SetupInviteHelperWhenInAskForExtendDuration() = 0;
    virtual void UpdateCurrentInviteHelperTimeRemain(double remainTotalSeconds, bool waitingAvailable,
                                                     bool inInviteDuration, bool inExtendDuration,
                                                     bool isAskExtendDuration) = 0;
};

/// Follows an invitation through its phases.
class InviteHelperTimer : public FeatureTimerOf<IInviteHelperUI> {
public:
    void CheckAndInitialize() override;

private:
    enum class Phase { None, Available, Invited, AskForExtend, Extended, Waiting };

    float Interval() const override { return 0; }
    void Tick() override { CheckAndUpdateState(false); }
    void Welcome(IInviteHelperUI& ui) override;
    static void ShowWhetherTriggered(IInviteHelperUI& ui);
    void CheckAndUpdateState(bool force);
    void Enter(Phase phase, bool force, void (IInviteHelperUI::*setup)());

    Phase _phase{};
};

/// Tells when the extra worker's time is over.
class ExtraWorkerTimer : public FeatureTimer {
public:
    void CheckAndInitialize() override;

private:
    float Interval() const override { return 0; }
    void Tick() override;
};

}  // namespace Runtime
