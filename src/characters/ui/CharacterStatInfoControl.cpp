#include "characters/ui/CharacterStatInfoControl.h"

#include "characters/ui/CostumeWindow.h"
#include "core/util/FieldLists.h"

namespace Runtime {

COMPONENT(CharacterStatInfoControl);

void CharacterStatInfoControl::describe(engine::Fields<CharacterStatInfoControl>& f) {
    f.base<BaseControl>();
    FIELD_LIST(CharacterStatInfoControl, _nameText, _valueText, _emptyMarker, _filledRow)
}

Task<int> CharacterStatInfoControl::Show(ControlContainer& container, Gameplay::StatType stat, float raise) {
    const Args args{make<Data>(Words(LocalizeKeys::GetStatDescription(stat)), FlooredPercent(raise))};
    return container.show({ControlIds::CHARACTER_STAT_ITEM, false}, args);
}

Task<> CharacterStatInfoControl::BaseInitialize(Ref<Data> data) {
    _nameText->setText(data->description);
    _valueText->setText(formatText("+{0}%", data->percent));
    _emptyMarker->setActive(data->isEmpty);
    _filledRow->setActive(!data->isEmpty);
    co_return;
}

}  // namespace Runtime
