/*
 * Gives icons a place to land where no balance is shown. They fly to this component's own object
 * and their amounts are ignored; only the end of the flight is made known, as a message.
 */
#include "core/bus/WorldMessenger.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "ui/common/money/CurrencyParticleTarget.h"

namespace Runtime {

/// A place for a currency to land that counts nothing.
struct NormalCurrencyParticleTarget : CurrencyParticleTarget {
    Runtime::MoneyType _moneyType{};
    int32_t _priority = 0;

    Runtime::MoneyType MoneyType() const override { return _moneyType; }
    engine::Ref<engine::Object> TargetTransform() const override { return &object(); }
    int32_t Priority() const override { return _priority; }
    void StartWaitingParticle(const engine::BigInt&) override {}
    void TriggerWhenAnyParticleFinished(const engine::BigInt&) override {}
    void TriggerWhenLastParticleFinished() override {
        // The message names the currency, so a listener can tell which flight has ended.
        WorldMessenger::Publish(UIScope{}, FinishedReceiveCurrencyParticle{_moneyType});
    }
    // CurrencyParticle calls this right after the last landing, which has already been published.
    void TriggerWhenParticleStop() override {}

    FIELDS_AND_BASE(NormalCurrencyParticleTarget, CurrencyParticleTarget, _moneyType, _priority)
};
COMPONENT(NormalCurrencyParticleTarget);

}  // namespace Runtime
