#include "gameplay/points/GuestMovePoints.h"

namespace Runtime {

COMPONENT(GuestMoveStartPoint);
COMPONENT(GuestMoveEndPoint);

void GuestMoveStartPoint::onCreate() {}
void GuestMoveEndPoint::ProcessWhenReach(BaseCharacter&) {}

}  // namespace Runtime
