/*
 * Fills one row of a stat list from the Data object passed in its arguments: name, value, colour
 * and, where the prefab has them, an icon and arrows. All of it is drawn once in Initialize, so a
 * changed value needs a new row.
 */
#include "looting/ui/SimpleStatPanelItem.h"

#include "core/ids/AssetKeys.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "looting/ui/StatList.h"

namespace Runtime {

COMPONENT(SimpleStatPanelItem);

void SimpleStatPanelItem::describe(engine::Fields<SimpleStatPanelItem>& f) {
    f.base<BaseControl>();
    // The fields of the second list may be null, so Initialize tests each of them before use.
    FIELD_LIST(SimpleStatPanelItem, _statNameText, _statValueText, _valueIncreaseTextColor, _valueDecreaseTextColor,
               _defaultTextColor)
    OPTIONAL_LIST(SimpleStatPanelItem, _statIcon, _updownContainer, _statIncreaseIconGameObject,
                  _statDecreaseIconGameObject)
}

engine::Task<> SimpleStatPanelItem::Initialize(engine::Args args) {
    co_await BaseControl::Initialize(args);
    engine::Ref<Data> data;
    MemoryExtensions::BeginGet(args).Get(data);
    _statNameText->setText(StatList::Name(data->statType));
    // A bonus without isPercentBuff gets no plus and keeps the format of its stat.
    _statValueText->setText(data->isHighLightBonus && data->isPercentBuff
                                ? "+" + StatList::PercentText(data->statValue)
                                : StatList::ValueText(data->statType, data->statValue));
    if (_statIcon) _icon.Replace({_statIcon}, UISpriteKeys::GetLootingStatIcon(data->statType), Life());
    // isUp wins over isDown when both are set, and a highlighted bonus counts as a gain even with
    // isDown.
    const bool isGain = data->isHighLightBonus || data->isUp;
    const bool isLoss = !isGain && data->isDown;
    const bool showsUp = data->isUp && !data->isHighLightBonus;
    _statValueText->setColour(isGain ? _valueIncreaseTextColor : isLoss ? _valueDecreaseTextColor : _defaultTextColor);
    if (_updownContainer) _updownContainer->setActive(showsUp || isLoss);
    if (_statIncreaseIconGameObject) _statIncreaseIconGameObject->setActive(showsUp);
    if (_statDecreaseIconGameObject) _statDecreaseIconGameObject->setActive(isLoss);
}

}  // namespace Runtime
