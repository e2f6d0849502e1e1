#pragma once
#include "engine/reflect/MathTypes.h"
#include "engine/scene/Object.h"

namespace Runtime {

/// The places of one side of a fight.
struct BattleSide {
    engine::vec3 spawn{0}, fight{0};
    engine::vec3 attack{0};  ///< where an opponent without a weapon, or a pet, stands to hit this side
    engine::vec3 combo{0};   ///< where an opponent steps back to before its next blow
    FIELDS(BattleSide, spawn, fight, attack, combo)
};

/// Where fighters stand in one scene, as seen from its object. The player's side is the left one.
class BattlePoints : public engine::Component {
public:
    BattleSide InWorld(bool isRight) const;

    FIELDS(BattlePoints, left, right)

private:
    BattleSide left, right;
};

}  // namespace Runtime
