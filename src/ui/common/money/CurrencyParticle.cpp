/*
 * Splits an amount over several icons, lets an emitter fly them to a counter and hands the counter
 * one share at each landing. InitData prepares the flight and starts it once the picture is
 * loaded; the finish and stop callbacks carry it to its end. `_particleValue` holds the shares
 * still in the air. `_target` and `_poolManager` are emptied when the flight ends, so an empty
 * pool reference also tells InitData that there is nothing left to start.
 */
#include "ui/common/money/CurrencyParticle.h"

#include <algorithm>
#include <utility>

#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/assets/PoolManager.h"
#include "core/ids/AssetKeys.h"
#include "core/util/MathHelper.h"
#include "engine/controls/Emitter.h"
#include "engine/reflect/FieldLists.h"
#include "ui/common/money/CurrencyParticleTarget.h"

namespace Runtime {

using engine::BigInt;
using engine::Ref;

COMPONENT(CurrencyParticle);

void CurrencyParticle::describe(engine::Fields<CurrencyParticle>& f) {
    FIELD_LIST(CurrencyParticle, _particleImage, _maxParticle, _maxTime, _timeStep);
}

std::deque<BigInt> CurrencyParticle::Split(const BigInt& value, int32_t maxParticle) {
    // An amount smaller than the number of particles gets one particle per unit: 3 with a maximum
    // of 10 gives three shares of 1. Zero or less gives no shares.
    if (value < maxParticle) return std::deque<BigInt>(size_t(std::max(value.toInt32(), 0)), BigInt(1));
    const BigInt share = MathHelper::Multiply(value, 1.f / float(maxParticle));
    std::deque<BigInt> shares(size_t(maxParticle), share);
    // The first share takes up what rounding left, so the sum stays exact: if 25 over 10 gives
    // shares of 2, the first becomes 7.
    shares.front() += value - share * maxParticle;
    return shares;
}

engine::Task<> CurrencyParticle::InitData(BigInt value, MoneyType moneyType, Ref<CurrencyParticleTarget> target,
                                          engine::vec3 spawnPosition, Ref<PoolManager> poolManager, int32_t maxParticle,
                                          bool notChangeTargetValue) {
    _target = target;
    _poolManager = poolManager;
    _particleValue = Split(value, maxParticle > 0 ? maxParticle : _maxParticle);
    // The number of icons stays the same, but each lands with 0 and leaves the counter's amount as
    // it is.
    if (notChangeTargetValue) std::fill(_particleValue.begin(), _particleValue.end(), 0);
    // The emitter stays off during the load, so nothing flies with the picture of an earlier use.
    _particleImage->object().setActive(false);
    _particleImage->attractorEnabled = true;
    _particleImage->attractorTarget = target ? target->TargetTransform() : nullptr;
    _particleImage->count = int32_t(_particleValue.size());
    // With the default values 5 icons take 0.5 seconds, while 30 would take 3 and are held to 1.
    _particleImage->duration = std::min(float(_particleImage->count) * _timeStep, _maxTime);
    // If the load throws, the amount must still reach the counter and the object its pool. The
    // caller gets the exception afterwards.
    try {
        const std::string address = UISpriteKeys::GetSpriteMoney(moneyType);
        _particleImage->setTexture(co_await Get<AssetLoader>().LoadTexture(address, destroyToken()));
    } catch (...) {
        LandAtOnce();
        throw;
    }
    if (!_poolManager) co_return;  // has landed meanwhile
    object().setLocalPosition(spawnPosition);
    _particleImage->object().setActive(true);
}

/// The counter holds the whole amount back until it has landed.
void CurrencyParticle::LandAtOnce() {
    BigInt rest = 0;
    // The list is emptied before the target hears of the sum, so a later landing can't count a
    // share again.
    for (const BigInt& share : std::exchange(_particleValue, {})) rest += share;
    if (_target) _target->TriggerWhenAnyParticleFinished(rest);
    OnLastParticleFinished();
}

void CurrencyParticle::OnAnyParticleFinished() {
    // A landing after LandAtOnce finds no shares and changes nothing.
    if (_particleValue.empty()) return;
    const BigInt share = _particleValue.front();
    _particleValue.pop_front();
    if (_target) _target->TriggerWhenAnyParticleFinished(share);
}

void CurrencyParticle::OnLastParticleFinished() {
    // Each reference is cleared before it is used, so a second call neither tells the target again
    // nor returns the object twice. The return to the pool comes last, as another flight may take
    // the object from then on.
    if (const Ref<CurrencyParticleTarget> target = std::exchange(_target, nullptr)) {
        target->TriggerWhenLastParticleFinished();
        target->TriggerWhenParticleStop();  // the emitter tells it only when this flight is over
    }
    if (const Ref<PoolManager> pool = std::exchange(_poolManager, nullptr)) pool->Return(&object());
}

void CurrencyParticle::OnParticleStop() {
    if (_target) _target->TriggerWhenParticleStop();
}

}  // namespace Runtime
