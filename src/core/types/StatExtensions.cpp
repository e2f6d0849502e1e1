/*
 * Turns the value of a buff into the short text that players read. The way the buff combines is
 * checked first, then whether the stat or the combination counts in percent, and what remains is
 * shown as a plain bonus.
 */
#include "core/types/StatExtensions.h"

#include "engine/number/Round.h"
#include "engine/text/Format.h"

namespace Runtime {

bool StatModifyTypeExtension::IsPercentValue(StatModifyType type) {
    return type == StatModifyType::BaseMultiply || type == StatModifyType::TotalMultiply;
}

bool StatModifyTypeExtension::IsMultiplyValue(StatModifyType type) {
    return type == StatModifyType::BaseMultiplyWithBase || type == StatModifyType::TotalMultiplyWithBase;
}

// Every stat but these two counts as a fraction, so a new one reads as percent unless it is
// excluded here.
bool StatTypeExtensions::IsPercentValue(Gameplay::StatType type) {
    return type != Gameplay::StatType::MoveSpeed && type != Gameplay::StatType::StartingCash;
}

std::string StatTypeExtensions::GetStatValueText(Gameplay::StatType statType, StatModifyType modifyType, float value) {
    // Has to come before the percent test: nearly all stats are percent stats, and a factor of 2
    // on TipRate would read "+200%" instead of "x2".
    if (StatModifyTypeExtension::IsMultiplyValue(modifyType)) return engine::formatText("x{0}", value);
    if (IsPercentValue(statType) || StatModifyTypeExtension::IsPercentValue(modifyType))
        return engine::formatText("+{0}%", int(engine::roundEven(double(value * 100))));
    // Only MoveSpeed and StartingCash with one of the two bonus types get here.
    return engine::formatText("+{0}", value);
}

std::string StatTypeExtensions::GetStatDescription(const std::string& format, Gameplay::StatType statType,
                                                   StatModifyType modifyType, float value) {
    return engine::formatText(format, GetStatValueText(statType, modifyType, value));
}

}  // namespace Runtime
