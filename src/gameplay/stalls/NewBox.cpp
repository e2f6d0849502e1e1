#include "gameplay/stalls/NewBox.h"

#include "core/util/FieldLists.h"

namespace Runtime {

COMPONENT(NewBox);

void NewBox::describe(engine::Fields<NewBox>& f) {
    FIELD_LIST(NewBox, _visual, _waitingTime)
    OPTIONAL_LIST(NewBox, _textContainer)
}

void NewBox::Click() {}
void NewBox::onEnable() {}
void NewBox::onUpdate() {}

}  // namespace Runtime
