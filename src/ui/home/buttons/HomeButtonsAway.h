#pragma once
#include "app/ui/WindowLife.h"

namespace Runtime {

class HomeButtonControl;
class HomeMiniGameEventContainer;

/// Buttons like the home screen's that stand in a window of a mode. The home screen starts them when that enters.
class HomeButtonsAway : public BaseWidget {
public:
    void Initialize();

    static void describe(engine::Fields<HomeButtonsAway>& f);

private:
    engine::Ref<HomeButtonControl> _starterPackItemControl, _homeHiddenStashItemControl;
    engine::Ref<HomeMiniGameEventContainer> _zombieHuntEventControl;
};

}  // namespace Runtime
