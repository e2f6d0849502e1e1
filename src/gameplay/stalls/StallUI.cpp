#include "gameplay/stalls/StallUI.h"

#include "core/util/FieldLists.h"
#include "gameplay/stalls/Stall.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(StallUI);

void StallUI::describe(engine::Fields<StallUI>& f){FIELD_LIST(StallUI, _panelContainer)}

Ref<IClickable> StallUI::Parent() const {
    return _stall;
}
bool StallUI::IsShowing() const { return _panelContainer->active(); }

Task<> StallUI::Initialize(Ref<Stall> stall, Ref<engine::Sprite>) {
    _stall = stall;
    _panelContainer->setActive(false);
    return {};
}
void StallUI::DeInitialize() {}
bool StallUI::Show() {
    _panelContainer->setActive(true);
    return true;
}
void StallUI::UnClick(bool) { _panelContainer->setActive(false); }

}  // namespace Runtime
