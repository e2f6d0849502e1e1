#pragma once
#include "gameplay/timers/FeatureTimer.h"

namespace Runtime {

class PlayerWorldEventOperation;

/// Times are seconds that are left.
class IWorldEventUI {
public:
    virtual ~IWorldEventUI() = default;
    virtual void SetupWorldEventVisual(bool isShow, bool isWaiting) = 0;
    virtual void UpdateWorldEventVisual(double remainTime) = 0;
    virtual void UpdateWorldEventVisualWaitingNextEvent(double remainTime) = 0;
};

/// The clock of a world event, which also takes the player home when it ends.
class WorldEventTimer : public FeatureTimerOf<IWorldEventUI> {
public:
    explicit WorldEventTimer(engine::Ref<PlayerWorldEventOperation> operation);
    ~WorldEventTimer() override;
    void CheckAndInitialize() override;

private:
    void Tick() override;
    void Welcome(IWorldEventUI& ui) override;
    void Look(bool setsUp);

    engine::Ref<PlayerWorldEventOperation> _operation;
    bool _isShow = false, _isWaiting = false;
};

}  // namespace Runtime
