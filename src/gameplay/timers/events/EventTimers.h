#pragma once
#include "data/operations/events/PlayerEventRushOperation.h"
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

// Times are seconds that are left.

class IMiniGameEventUI {
public:
    virtual ~IMiniGameEventUI() = default;
    virtual void SetupMiniGameEventVisual() = 0;
    virtual void UpdateMiniGameEventTime(double time) = 0;
    virtual void UpdateCurrentMiniGameEventToResetQuests(double time) = 0;
};

class IZombieHuntEventUI : public virtual IMiniGameEventUI {
public:
    virtual void UpdateZombieHuntVisualWaitingNextEvent(double remainTime) = 0;
};

/// What the timers of all mini events have in common.
class IMiniGameEventTimer : public FeatureTimerOf<IMiniGameEventUI> {
    void Welcome(IMiniGameEventUI& ui) override {
        ui.SetupMiniGameEventVisual();
        ui.UpdateMiniGameEventTime(0);
        ui.UpdateCurrentMiniGameEventToResetQuests(0);
    }
};

class BoatBreakerEventTimer : public IMiniGameEventTimer {};
class EasterEggEventTimer : public IMiniGameEventTimer {};
class SlotMachineEventTimer : public IMiniGameEventTimer {};
class SpecialOfferEventTimer : public IMiniGameEventTimer {};
class ZombieHuntEventTimer : public IMiniGameEventTimer {};
class IntervalTournamentTimer : public IMiniGameEventTimer {};

/// Every call names its rush, so that one listener can follow several.
class IEventRushUI {
public:
    virtual ~IEventRushUI() = default;
    virtual void SetupEventRushVisual(bool isShow, bool isWaiting, RushEventType eventType) = 0;
    virtual void UpdateEventRushVisual(double remainTime, RushEventType eventType) = 0;
    virtual void UpdateEventRushVisualWaitingNextEvent(double remainTime, RushEventType eventType) = 0;
};

class EventRushTimer : public FeatureTimerOf<IEventRushUI> {
public:
    explicit EventRushTimer(engine::Ref<PlayerEventRushOperation> operation) : _operation(std::move(operation)) {}

private:
    void Welcome(IEventRushUI& ui) override {
        const RushEventType type = _operation->RushEventType();
        ui.SetupEventRushVisual(_operation->IsCanShow(), _operation->IsWaitingNextEvent(), type);
        ui.UpdateEventRushVisual(_operation->GetRemainTime(), type);
        ui.UpdateEventRushVisualWaitingNextEvent(_operation->GetRemainTimeToStart(), type);
    }

    engine::Ref<PlayerEventRushOperation> _operation;
};

class IWorldEventUI {
public:
    virtual ~IWorldEventUI() = default;
    virtual void SetupWorldEventVisual(bool isShow, bool isWaiting) = 0;
    virtual void UpdateWorldEventVisual(double remainTime) = 0;
    virtual void UpdateWorldEventVisualWaitingNextEvent(double remainTime) = 0;
};

/// World events are retired: nobody makes one.
class WorldEventTimer : public FeatureTimerOf<IWorldEventUI> {};

class IEventRushShopUI {
public:
    virtual ~IEventRushShopUI() = default;
    virtual void SetupUpdateEventRushShopTimer() = 0;
    virtual void UpdateEventRushShopTimer(double time) = 0;
};

class EventRushShopTimer : public FeatureTimerOf<IEventRushShopUI> {
    void Welcome(IEventRushShopUI& ui) override {
        ui.SetupUpdateEventRushShopTimer();
        ui.UpdateEventRushShopTimer(0);
    }
};

}  // namespace Runtime
