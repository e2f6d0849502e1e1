/*
 * Turns one side's four standing places from the object's own space into world space, on a copy.
 */
#include "looting/scene/BattlePoints.h"

namespace Runtime {

COMPONENT(BattlePoints);

BattleSide BattlePoints::InWorld(bool isRight) const {
    BattleSide side = isRight ? right : left;
    for (engine::vec3* point : {&side.spawn, &side.fight, &side.attack, &side.combo}) *point = object().toWorld(*point);
    return side;
}

}  // namespace Runtime
