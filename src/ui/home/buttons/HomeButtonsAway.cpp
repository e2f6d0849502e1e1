/*
 * Starts up to three optional buttons and ties the shutdown of each to the closing of the window
 * that holds them.
 */
#include "ui/home/buttons/HomeButtonsAway.h"

#include "engine/reflect/FieldLists.h"
#include "ui/home/buttons/MiniEventButtons.h"

namespace Runtime {

COMPONENT(HomeButtonsAway);

void HomeButtonsAway::describe(engine::Fields<HomeButtonsAway>& f) {
    OPTIONAL_LIST(HomeButtonsAway, _starterPackItemControl, _homeHiddenStashItemControl, _zombieHuntEventControl)
}

void HomeButtonsAway::Initialize() {
    BeginLife();
    for (const engine::Ref<HomeButtonControl>& button : {_starterPackItemControl, _homeHiddenStashItemControl}) {
        if (!button) continue;
        button->Initialize();
        // Captures a copy of the reference, because the list the loop runs over is gone when the
        // window closes.
        WhenClosed([button] { button->DeInitialize(); });
    }
    if (!_zombieHuntEventControl) return;
    _zombieHuntEventControl->Initialize();
    WhenClosed([this] { _zombieHuntEventControl->Deinitialize(); });
}

}  // namespace Runtime
