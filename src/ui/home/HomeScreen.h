#pragma once
#include "app/ui/BaseScreen.h"

namespace Runtime {

/// What stands under every window while the player is in the stall world.
class HomeScreen : public BaseScreen<EmptyScreenData> {
public:
    FIELDS_AND_BASE(HomeScreen, BaseScreen<EmptyScreenData>)
};

}  // namespace Runtime
