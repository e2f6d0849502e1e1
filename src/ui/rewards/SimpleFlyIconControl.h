#pragma once
#include <functional>

#include "app/ui/BaseControl.h"
#include "ui/rewards/FlyIconTarget.h"

namespace Runtime {

struct SimpleFlyIconControlData : engine::Shared {
    engine::vec3 spawnPosition{};
    engine::Ref<IBaseFlyIconTriggered> target;
    std::function<void(int32_t controlId)> cleanAction;
    float stayTime = 0;     ///< seconds before it sets off
    float scaleTarget = 1;  ///< on arrival
};

/// A picture that rests for a moment and then flies to its target.
class SimpleFlyIconControl : public BaseControl {
public:
    engine::Task<> Initialize(engine::Args args) override;
    void DidEnter(engine::Args args) override;

    FIELDS_AND_BASE(SimpleFlyIconControl, BaseControl)

private:
    engine::Task<> FlyToTarget();

    engine::Ref<SimpleFlyIconControlData> _data;
};

}  // namespace Runtime
