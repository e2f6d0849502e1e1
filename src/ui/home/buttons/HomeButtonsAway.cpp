#include "ui/home/buttons/HomeButtonsAway.h"

#include "core/util/FieldLists.h"
#include "ui/home/buttons/MiniEventButtons.h"

namespace Runtime {

COMPONENT(HomeButtonsAway);

void HomeButtonsAway::describe(engine::Fields<HomeButtonsAway>& f) {
    FIELD_LIST(HomeButtonsAway, _starterPackItemControl, _zombieHuntEventControl)
}

void HomeButtonsAway::Initialize() {
    BeginLife();
    _starterPackItemControl->Initialize();
    _zombieHuntEventControl->Initialize();
    WhenClosed([this] {
        _starterPackItemControl->DeInitialize();
        _zombieHuntEventControl->Deinitialize();
    });
}

}  // namespace Runtime
