#include "gameplay/stalls/StallUI.h"

#include "core/util/FieldLists.h"
#include "gameplay/stalls/Stall.h"

namespace Runtime {

using engine::Ref;

COMPONENT(StallUI);

void StallUI::describe(engine::Fields<StallUI>& f){FIELD_LIST(StallUI, _panelContainer)}

Ref<IClickable> StallUI::Parent() const {
    return _stall;
}
bool StallUI::IsShowing() const { return _panelContainer->active(); }
void StallUI::UnClick(bool) {}

}  // namespace Runtime
