#pragma once
#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace Runtime {

/// The big enemy of a stage, at which guests throw their food.
class MainStageTarget : public engine::Component, public IShouldInitialize, public IShouldDeInitialize {
public:
    void Initialize() override;
    void DeInitialize() override {}

    bool CanAttack() const;  ///< still stands
    const engine::Ref<engine::Object>& ShootTargetTransform() const { return _shootTargetTransform; }
    const engine::BigInt& InitValue() const { return _initValue; }
    void IncreaseValue(const engine::BigInt& value);  ///< a hit
    void ForceKill();

    static void describe(engine::Fields<MainStageTarget>& f);

private:
    std::string _initValueStr;  ///< what it bears, as a short number
    engine::Ref<engine::Object> _shootTargetTransform;
    engine::BigInt _initValue;
};

}  // namespace Runtime
