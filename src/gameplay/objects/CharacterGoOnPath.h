#pragma once
#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace Runtime {

/// An enemy that runs along a path until a guest's food hits it.
class CharacterGoOnPath : public engine::Component, public IShouldDeInitialize {
public:
    void SetTarget(const engine::BigInt& holdValue) { _holdValue = holdValue; }  ///< what killing it pays
    void DeInitialize() override {}

    bool IsSelected = false;  ///< some guest's target

    FIELDS(CharacterGoOnPath)

private:
    engine::BigInt _holdValue;
};

}  // namespace Runtime
