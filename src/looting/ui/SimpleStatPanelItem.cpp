#include "looting/ui/SimpleStatPanelItem.h"

#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/types/LootingStatExtensions.h"
#include "core/util/FieldLists.h"
#include "core/util/StringExtensions.h"
#include "engine/graphics/Text.h"
#include "engine/text/Format.h"
#include "looting/CharacterLootingExtensions.h"

namespace Runtime {

COMPONENT(SimpleStatPanelItem);

namespace {

std::string ValueText(const SimpleStatPanelItem::Data& stat) {
    const float percent = CharacterLootingExtensions::RoundPercentFloat(stat.statValue);
    if (stat.isHighLightBonus && stat.isPercentBuff) return engine::formatText("+{0}%", percent);
    if (CharacterLootingStatTypeExtensions::IsPercentValue(stat.statType)) return engine::formatText("{0}%", percent);
    return NumberExtensions::GetFormatNumber(engine::BigInt(stat.statValue));
}

}  // namespace

void SimpleStatPanelItem::describe(engine::Fields<SimpleStatPanelItem>& f) {
    f.base<BaseControl>();
    FIELD_LIST(SimpleStatPanelItem, _statNameText, _statValueText, _valueIncreaseTextColor, _valueDecreaseTextColor,
               _defaultTextColor)
    OPTIONAL_LIST(SimpleStatPanelItem, _updownContainer, _statIncreaseIconGameObject, _statDecreaseIconGameObject)
}

engine::Task<> SimpleStatPanelItem::Initialize(engine::Args args) {
    co_await BaseControl::Initialize(args);
    engine::Ref<Data> data;
    MemoryExtensions::BeginGet(args).Get(data);
    _statNameText->setText(LocalizationManager::GetLocalize(LocalizeKeys::GetLootingStatName(data->statType)));
    _statValueText->setText(ValueText(*data));
    const bool isGain = data->isHighLightBonus || data->isUp;
    const bool isLoss = !isGain && data->isDown;
    const bool showsUp = data->isUp && !data->isHighLightBonus;
    _statValueText->setColour(isGain ? _valueIncreaseTextColor : isLoss ? _valueDecreaseTextColor : _defaultTextColor);
    if (_updownContainer) _updownContainer->setActive(showsUp || isLoss);
    if (_statIncreaseIconGameObject) _statIncreaseIconGameObject->setActive(showsUp);
    if (_statDecreaseIconGameObject) _statDecreaseIconGameObject->setActive(isLoss);
}

}  // namespace Runtime
