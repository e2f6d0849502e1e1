#pragma once
#include "engine/scene/Component.h"

namespace Runtime {

/// Gives its object back to the pool some time after it was shown. Base of the two below.
class ReturnPool : public engine::Component {
public:
    virtual float ReturnDelayTime() const = 0;  ///< seconds of game time
    virtual void InvokeReturnPool();

    void onEnable() override;

    FIELDS(ReturnPool)
    CALLS(ReturnPool, InvokeReturnPool)
};

/// For effects: after a fixed time, or once their longest particles may have gone.
class AutoReturnPool : public ReturnPool {
public:
    bool isReturnByParticleTime = false;
    float returnDelayTime = 0;

    float ReturnDelayTime() const override;

    FIELDS_AND_BASE(AutoReturnPool, ReturnPool, isReturnByParticleTime, returnDelayTime)
};

class ReturnPoolAfterDuration : public ReturnPool {
public:
    float duration = 1;

    float ReturnDelayTime() const override { return duration; }

    FIELDS_AND_BASE(ReturnPoolAfterDuration, ReturnPool, duration)
};

/// Returns another object: for the events of clips and buttons.
class ReturnPoolByOther : public engine::Component {
public:
    void ReturnPool(engine::Ref<engine::Object> go);

    FIELDS(ReturnPoolByOther)
    CALLS(ReturnPoolByOther, ReturnPool)
};

}  // namespace Runtime
