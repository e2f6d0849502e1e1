#pragma once
#include "engine/tween/Tween.h"
#include "gameplay/actors/ITarget.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace Runtime {

/// Pulses while an order is taken.
class ProcessOrderVisual : public engine::Component {
public:
    void Process();
    void FinishProcess() { _animation.kill(); }
    FIELDS(ProcessOrderVisual)

private:
    engine::Tween _animation;
};

/// The place at the counter where workers take a line's orders and hand over its food.
class ProcessOrderPoint : public TargetPoint, public IShouldProcess, public IShouldDeInitialize {
public:
    void Initialize(float defaultProcessTime) { _defaultProcessTime = defaultProcessTime; }
    void DeInitialize() override;
    void ProcessWhenReach(BaseCharacter& character) override;
    bool ProcessWhenReach(Pet& pet) override;
    void ProccessWhenFinished(BaseCharacter& character) override;
    float GetProcessTime(BaseCharacter&) override { return _defaultProcessTime; }

    int Id() const { return id; }
    bool CanProcess() const { return !_cantProcess; }
    bool CanServeFood() const { return !_cantServeFood; }

    static void describe(engine::Fields<ProcessOrderPoint>& f);

private:
    void CollectTip();

    int id = 1;
    bool _cantProcess = false;
    bool _cantServeFood = false;
    engine::Ref<ProcessOrderVisual> _visual;
    float _defaultProcessTime = 0;  ///< seconds to take an order
};

}  // namespace Runtime
