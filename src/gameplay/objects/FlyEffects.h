#pragma once
#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"

namespace engine {
class Text;
}

namespace Runtime {

/// An effect whose animation ends with FinishedEffect, which gives it back to its pool.
class SimpleFlyEffect : public engine::Component {
public:
    void FinishedEffect();

    FIELDS(SimpleFlyEffect)
    CALLS(SimpleFlyEffect, FinishedEffect)
};

/// The gold that a guest pays, rising above the counter.
class ReceiveCoin : public engine::Component {
public:
    void InitData(const engine::BigInt& coin);
    void FinishedEffect();

    static void describe(engine::Fields<ReceiveCoin>& f);
    CALLS(ReceiveCoin, FinishedEffect)

private:
    engine::Ref<engine::Text> _text;
};

}  // namespace Runtime
