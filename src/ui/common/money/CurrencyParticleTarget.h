#pragma once
#include "core/types/Resources.h"
#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"

namespace Runtime {

/// Where icons of a currency land. Of several for the same currency, the active one with the highest priority gets
/// them.
class CurrencyParticleTarget : public engine::Component {
public:
    virtual Runtime::MoneyType MoneyType() const = 0;
    virtual engine::Ref<engine::Object> TargetTransform() const = 0;
    virtual int32_t Priority() const = 0;
    virtual void StartWaitingParticle(const engine::BigInt& value) = 0;  ///< so much is on its way
    virtual void TriggerWhenAnyParticleFinished(const engine::BigInt& bonusValue) = 0;
    virtual void TriggerWhenLastParticleFinished() = 0;
    virtual void TriggerWhenParticleStop() = 0;

    FIELDS(CurrencyParticleTarget)
};

}  // namespace Runtime
