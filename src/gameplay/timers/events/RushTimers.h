#pragma once
#include "core/types/Events.h"
#include "data/leaderboards/ScoreUpload.h"
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

class PlayerEventRushOperation;

/// Every call names its rush, so that one listener can follow several. A new one is told both times, of which only one
/// applies.
class IEventRushUI {
public:
    virtual ~IEventRushUI() = default;
    virtual void SetupEventRushVisual(bool isShow, bool isWaiting, RushEventType eventType) = 0;
    virtual void UpdateEventRushVisual(double remainTime, RushEventType eventType) = 0;
    virtual void UpdateEventRushVisualWaitingNextEvent(double remainTime, RushEventType eventType) = 0;
};

/// Begins and ends the seasons of one rush, and sends its score.
class EventRushTimer : public FeatureTimerOf<IEventRushUI> {
public:
    explicit EventRushTimer(RushEventType type) : _type(type) {}
    void CheckAndInitialize() override;

private:
    void Welcome(IEventRushUI& ui) override;
    void Tick() override;
    engine::Ref<PlayerEventRushOperation> Rush() const;
    void ShowState();
    void ShowTime();
    void FollowSeason();

    RushEventType _type;
    int64_t _season = 0;
    bool _isShow = false, _isWaiting = false;
    ScoreUpload _upload;
};

class IEventRushShopUI {
public:
    virtual ~IEventRushShopUI() = default;
    virtual void SetupUpdateEventRushShopTimer() = 0;
    virtual void UpdateEventRushShopTimer(double time) = 0;  ///< until the next reset
};

/// Resets the rush shop. The reset's message has it checked again, which tells the windows.
class EventRushShopTimer : public FeatureTimerOf<IEventRushShopUI> {
public:
    void CheckAndInitialize() override;

private:
    void Welcome(IEventRushShopUI& ui) override;
    void Tick() override;
};

}  // namespace Runtime
